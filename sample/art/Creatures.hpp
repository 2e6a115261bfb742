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

/// Where the feet of fighters are in all their pictures, in old pixels; and what effects stand on in theirs.
inline constexpr Vec2 FighterFeet{30, 53};
inline constexpr Vec2 FigureFeet{12, 22};

// Creatures that aren't people. They stand on (0, 0, 0) and look at us.
Clay BrineNewt(const Moment&);
Clay LampMoth(const Moment&);
Clay PotCrab(const Moment&);

} // namespace Quillmere::Sample
