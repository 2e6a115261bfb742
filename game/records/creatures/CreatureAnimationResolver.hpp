#pragma once

#include "game/records/creatures/CreatureAnimationRules.hpp"

/// Which pictures show a creature from a side. Sides are eighths of a turn; those beyond the fourth are mirrored.
namespace Quillmere::CreatureAnimationResolver {

/// Throws Argument when the rules lack this animation.
const AnimationRule& Rule(const CreatureAnimationRules& rules, CreatureAnimationKind kind);

/// Pictures in a row, among those of the rule's slot.
struct OriginalRun {
    int Start = 0;
    int Frames = 0;
    bool Mirrored = false;

    bool operator==(const OriginalRun&) const = default;
};
BOOST_DESCRIBE_STRUCT(OriginalRun, (), (Start, Frames, Mirrored))

OriginalRun RunFor(const CreatureAnimationRules& rules, CreatureAnimationKind kind, int octant);

} // namespace Quillmere::CreatureAnimationResolver
