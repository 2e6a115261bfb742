#pragma once

#include "sample/art/Clay.hpp"

namespace Quillmere::Sample {

/// What a fighter does in a picture.
enum class Action { Walk, Fall, Swing, Thrust, Shoot, WindUp, Cast };

struct Moment {
    Action action = Action::Walk;
    int frame = 0;
    int frames = 1;

    /// From 0 at the first picture to 1 at the last.
    float Share() const { return frames > 1 ? static_cast<float>(frame) / static_cast<float>(frames - 1) : 0; }
};

// The pictures of a fighter have one size, in old pixels, with the feet at one place.
inline constexpr int FighterWidth = 80;
/// Letters hang above the picture: newts are low.
constexpr int FighterHeight(std::string_view name)
{
    return name == "NEW" ? 38 : 60;
}
constexpr Vec2 FighterFeet(std::string_view name)
{
    return {40, static_cast<float>(FighterHeight(name) - 7)};
}
/// What effects stand on in their pictures.
inline constexpr Vec2 FigureFeet{12, 22};

/// Picture `number` of "CRA0" to "CRA2", or of another fighter, as large as `to` is.
void DrawFighter(Picture& to, std::string_view name, int set, int number);

// Creatures that aren't people. They stand on (0, 0, 0) and look at us.
Clay BrineNewt(const Moment&);
Clay LampMoth(const Moment&);
Clay PotCrab(const Moment&);

} // namespace Quillmere::Sample
