#pragma once

#include "game/records/creatures/CreatureAnimationRules.hpp"
#include "sample/art/Clay.hpp"

namespace Quillmere::Sample {

using Action = CreatureAnimationKind; // Idle is also how one walks

struct ActionMoment {
    Action action = Action::Idle;
    int frame = 0;
    int frames = 1;

    /// How far the action has come: 0 at the first picture, 1 at the last.
    float Share() const { return frames > 1 ? static_cast<float>(frame) / static_cast<float>(frames - 1) : 1; }
};

/// Pictures of an action, which follow one another: `frames` from each side.
struct ActionRun {
    Action action{};
    int frames = 0;
    std::vector<int> octants; // 0 is seen from the front, 2 from its right, 4 from behind
};
/// What is on the pictures of "CRA0" to "CRA2", or of another fighter, in their order.
inline constexpr int FighterSets = 3, BlowSet = 1;
std::vector<ActionRun> RunsOf(std::string_view name, int set);

// Fighters are drawn on pictures of one size, in old pixels, with the feet at the same place.
inline constexpr int FighterWidth = 80, FighterHeight = 60;
inline constexpr Vec2 FighterFeet{40, 53};
/// Where the feet of a figure are in the pictures of effects.
inline constexpr Vec2 FigureFeet{12, 22};

/// Draws picture `number` of "CRA0" to "CRA2", or of another fighter, as large as `to` is.
void DrawFighter(Picture& to, std::string_view name, int set, int number);

/// A picture as the files have it: without clear edges, so each has a size of its own, and the feet a place. Miners
/// keep their edges.
struct TrimmedFighter {
    Picture picture;
    Vec2 feet;
};
TrimmedFighter Trimmed(std::string_view name, const Picture& fighter);
TrimmedFighter DrawTrimmed(std::string_view name, int set, int number);
bool IsFighter(std::string_view set); // "CRA0"

// Creatures that aren't people. They stand on the origin and look at us.
Clay BrineNewt(const ActionMoment&);
Clay LampMoth(const ActionMoment&);
Clay PotCrab(const ActionMoment&);

} // namespace Quillmere::Sample
