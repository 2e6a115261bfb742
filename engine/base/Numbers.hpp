#pragma once

#include "engine/base/Errors.hpp"

#include <cmath>
#include <concepts>
#include <limits>
#include <type_traits>

/// Exact numbers: widths and roundings are part of the game's rules, so each has a name.
///
/// Turning a float into an integer always names its rounding. Values out of range give the type's lowest or
/// highest value, and not-a-number gives 0.
namespace Quillmere {

/// Turns a whole number into an integer type.
template <std::integral To>
constexpr To Saturate(double whole)
{
    // The largest value of a wide type isn't a double; the next power of two is.
    constexpr double end = 2.0 * static_cast<double>(std::numeric_limits<To>::max() / 2 + 1);
    if (whole != whole)
        return 0;
    if (whole <= static_cast<double>(std::numeric_limits<To>::min()))
        return std::numeric_limits<To>::min();
    return whole >= end ? std::numeric_limits<To>::max() : static_cast<To>(whole);
}

/// Halves go to the even neighbour. Where a comment just says "rounded", it means this.
template <std::integral To = int>
To RoundEven(double value)
{
    return Saturate<To>(std::nearbyint(value)); // the program never changes the rounding mode
}

/// Halves go away from zero.
template <std::integral To = int>
To RoundAway(double value)
{
    return Saturate<To>(std::round(value));
}

template <std::integral To = int>
To Truncate(double value)
{
    return Saturate<To>(std::trunc(value));
}

template <std::integral To = int>
To Floor(double value)
{
    return Saturate<To>(std::floor(value));
}

template <std::integral To = int>
To Ceiling(double value)
{
    return Saturate<To>(std::ceil(value));
}

/// Turns an integer into a smaller type by keeping the low bits.
template <std::integral To>
constexpr To Wrap(std::integral auto value)
{
    return static_cast<To>(static_cast<std::make_unsigned_t<To>>(value));
}

template <std::integral T>
constexpr T WrapAdd(T a, std::type_identity_t<T> b)
{
    return Wrap<T>(static_cast<unsigned long long>(a) + static_cast<unsigned long long>(b));
}

template <std::integral T>
constexpr T WrapSubtract(T a, std::type_identity_t<T> b)
{
    return Wrap<T>(static_cast<unsigned long long>(a) - static_cast<unsigned long long>(b));
}

template <std::integral T>
constexpr T WrapMultiply(T a, std::type_identity_t<T> b)
{
    return Wrap<T>(static_cast<unsigned long long>(a) * static_cast<unsigned long long>(b));
}

/// Division towards zero.
template <std::integral T>
constexpr T TruncDiv(T a, std::type_identity_t<T> b)
{
    if (b == 0)
        throw Errors::DivideByZero();
    if constexpr (std::is_signed_v<T>) {
        if (b == -1) // dividing the lowest number would overflow
            return WrapSubtract<T>(0, a);
    }
    return static_cast<T>(a / b);
}

/// The remainder of FloorDiv: never negative for a positive divisor.
template <std::integral T>
constexpr T FloorMod(T a, std::type_identity_t<T> b)
{
    if (b == 0)
        throw Errors::DivideByZero();
    if constexpr (std::is_signed_v<T>) {
        if (b == -1)
            return 0;
    }
    const T rest = static_cast<T>(a % b);
    return rest != 0 && (rest < 0) != (b < 0) ? static_cast<T>(rest + b) : rest;
}

/// Division downwards.
template <std::integral T>
constexpr T FloorDiv(T a, std::type_identity_t<T> b)
{
    const T quotient = TruncDiv<T>(a, b);
    if constexpr (std::is_signed_v<T>) {
        if (b != -1 && a % b != 0 && (a < 0) != (b < 0))
            return static_cast<T>(quotient - 1);
    }
    return quotient;
}

/// Shifts by a count modulo the width, as the old processor did.
template <std::integral T>
constexpr T ShiftLeft(T value, int by)
{
    const unsigned count = static_cast<unsigned>(by) % std::numeric_limits<std::make_unsigned_t<T>>::digits;
    return Wrap<T>(static_cast<unsigned long long>(value) << count);
}

} // namespace Quillmere
