#pragma once

#include "sample/art/Clay.hpp"

namespace Quillmere::Sample {

enum class Action { Walk, Fall, Swing, Thrust, Shoot, WindUp, Cast };

struct ActionMoment {
    Action action = Action::Walk;
    int frame = 0;
    int frames = 1;

    /// How far the action has come: 0 at the first picture, 1 at the last.
    float Share() const { return frames > 1 ? static_cast<float>(frame) / static_cast<float>(frames - 1) : 0; }
};

// All pictures of a fighter have the same size, in old pixels, with the feet at the same place.
inline constexpr int FighterWidth = 80;
/// Newts have lower pictures, because letters hang above a fighter's picture.
constexpr int FighterHeight(std::string_view name)
{
    return name == "NEW" ? 38 : 60;
}
constexpr Vec2 FighterFeet(std::string_view name)
{
    return {40, static_cast<float>(FighterHeight(name) - 7)};
}
/// Where the feet of a figure are in the pictures of effects.
inline constexpr Vec2 FigureFeet{12, 22};

/// Draws picture `number` of "CRA0" to "CRA2", or of another fighter, as large as `to` is.
void DrawFighter(Picture& to, std::string_view name, int set, int number);

// Creatures that aren't people. They stand on the origin and look at us.
Clay BrineNewt(const ActionMoment&);
Clay LampMoth(const ActionMoment&);
Clay PotCrab(const ActionMoment&);

} // namespace Quillmere::Sample
