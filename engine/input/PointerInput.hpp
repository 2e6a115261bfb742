#pragma once

#include "engine/base/Geometry.hpp"

#include <cstdint>

namespace Quillmere {

struct Modifiers {
    bool shift = false, control = false, alt = false;

    bool operator==(const Modifiers&) const = default;
};

/// As on a mouse, until a binding says otherwise.
enum class PointerButton : std::uint8_t { Primary, Secondary, Middle, Back, Forward };

/// As far as a finger slips while it only taps: the glass of a phone has many pixels an inch.
inline constexpr float FingerSlackInches = 1 / 16.f;

/// What the panel is fed with, one for each thing that a mouse or a finger does.
struct PointerInput {
    enum Kind { Down, Move, Up, Cancel, Wheel } kind = Move;
    int pointer = 0;
    bool touch = false;
    PointerButton button = PointerButton::Primary;
    Modifiers modifiers;
    Vec2 position, delta; // pixels, y upwards; the delta of a wheel counts notches
};

} // namespace Quillmere
