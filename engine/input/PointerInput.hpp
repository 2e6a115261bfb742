#pragma once

#include "engine/base/Geometry.hpp"

#include <cstdint>

namespace Quillmere {

struct Modifiers {
    bool shift = false, control = false, alt = false;

    bool operator==(const Modifiers&) const = default;
};

/// The buttons of a mouse; Primary is the left one.
enum class PointerButton : std::uint8_t { Primary, Secondary, Middle, Back, Forward };

/// How far a finger may slip and still tap. In inches, for a phone's glass has many pixels an inch.
inline constexpr float FingerSlackInches = 1 / 16.f;

/// One movement, press or release of the mouse or a finger.
struct PointerInput {
    enum Kind { Down, Move, Up, Cancel, Wheel } kind = Move;
    int pointer = 0;
    bool touch = false;
    PointerButton button = PointerButton::Primary;
    Modifiers modifiers;
    Vec2 position, delta; // pixels, y upwards; the delta of a wheel counts notches
};

} // namespace Quillmere
