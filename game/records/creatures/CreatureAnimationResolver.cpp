#include "game/records/creatures/CreatureAnimationResolver.hpp"

#include "engine/base/Errors.hpp"

#include <boost/describe/enum_to_string.hpp>

namespace Quillmere {

const AnimationRule& CreatureAnimationResolver::Rule(const CreatureAnimationRules& rules, CreatureAnimationKind kind)
{
    const auto found = rules.Animations.find(kind);
    if (found == rules.Animations.end())
        throw Errors::Argument("kind", fmt::format("The creature animation rules have no '{}' animation.",
                                                   boost::describe::enum_to_string(kind, "")));
    return found->second;
}

auto CreatureAnimationResolver::RunFor(const CreatureAnimationRules& rules, CreatureAnimationKind kind, int octant)
    -> OriginalRun
{
    const AnimationRule& rule = Rule(rules, kind);
    int side = std::max(octant, 0);
    if (rule.Facings == FacingRule::Three)
        side -= side % 2;
    const bool isMirrored = side > 4;
    if (isMirrored)
        side = 8 - side;
    const int frames = rule.FramesPerFacing;
    int start = side / 2;
    if (frames > 1)
        start = (rule.Facings == FacingRule::Five ? frames : frames / 2) * side;
    return {start, frames, isMirrored};
}

} // namespace Quillmere
