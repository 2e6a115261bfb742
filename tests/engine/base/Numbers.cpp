/*
 * Compares conversions from double to integers, directed division, wrapping arithmetic and shifts
 * with results worked out by hand. Tables put an input next to the results of several functions,
 * so that a mix-up of two directions shows in a single row. Other cases sit at the ends of the
 * integer types, where plain C++ would overflow or be undefined.
 */
#include "engine/base/Numbers.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

TEST(Numbers, EachRoundingHasItsOwnHalves)
{
    // Halves and negative values tell the five apart: 2.5 goes to 2 as the even neighbour but to 3
    // away from zero, and -2.5 is floored to -3 but truncated to -2.
    const struct {
        double value;
        int even, away, truncated, floor, ceiling;
    } cases[] = {
        {2.5, 2, 3, 2, 2, 3},    {3.5, 4, 4, 3, 3, 4},    {-2.5, -2, -3, -2, -3, -2},
        {-0.5, 0, -1, 0, -1, 0}, {0.4999, 0, 0, 0, 0, 1}, {-7, -7, -7, -7, -7, -7},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.value);
        EXPECT_EQ(RoundEven(c.value), c.even);
        EXPECT_EQ(RoundAway(c.value), c.away);
        EXPECT_EQ(Truncate(c.value), c.truncated);
        EXPECT_EQ(Floor(c.value), c.floor);
        EXPECT_EQ(Ceiling(c.value), c.ceiling);
    }
}

TEST(Numbers, WhatDoesNotFitGivesTheNearestEnd)
{
    constexpr double nan = std::numeric_limits<double>::quiet_NaN();
    constexpr double infinity = std::numeric_limits<double>::infinity();
    EXPECT_EQ(RoundEven(nan), 0);
    EXPECT_EQ(RoundEven(infinity), std::numeric_limits<int>::max());
    EXPECT_EQ(Floor(-3e9), std::numeric_limits<int>::min());
    EXPECT_EQ(Truncate(2147483647.9), 2147483647);
    EXPECT_EQ(RoundEven<std::uint8_t>(-1), 0);
    EXPECT_EQ(RoundEven<std::uint8_t>(255.4), 255);
    EXPECT_EQ(RoundEven<std::int16_t>(40000), 32767);
    EXPECT_EQ(Truncate<std::int64_t>(9.3e18), std::numeric_limits<std::int64_t>::max());
    // Above the largest signed 64-bit value but below 2^64, so a detour through std::int64_t would
    // spoil it.
    EXPECT_EQ(Truncate<std::uint64_t>(1.8e19), 18000000000000000000u);
}

TEST(Numbers, DivisionNamesItsDirection)
{
    // The rest belongs to the floored quotient and takes the sign of b: -7 = 2 * -4 + 1. In the
    // last row the true quotient, 2^31, does not fit an int, so it wraps to the minimum with
    // nothing left over.
    const struct {
        int a, b, truncated, floor, rest;
    } cases[] = {
        {7, 2, 3, 3, 1},
        {-7, 2, -3, -4, 1},
        {7, -2, -3, -4, -1},
        {-7, -2, 3, 3, -1},
        {-8, 2, -4, -4, 0},
        {-1, 16, 0, -1, 15},
        {std::numeric_limits<int>::min(), -1, std::numeric_limits<int>::min(), std::numeric_limits<int>::min(), 0},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(fmt::format("{} / {}", c.a, c.b));
        EXPECT_EQ(TruncDiv(c.a, c.b), c.truncated);
        EXPECT_EQ(FloorDiv(c.a, c.b), c.floor);
        EXPECT_EQ(FloorMod(c.a, c.b), c.rest);
    }
    EXPECT_THROW(TruncDiv(1, 0), Errors::DivideByZero);
    EXPECT_THROW(FloorDiv(1, 0), Errors::DivideByZero);
    EXPECT_THROW(FloorMod(1, 0), Errors::DivideByZero);
}

TEST(Numbers, WrappingKeepsTheLowBits)
{
    EXPECT_EQ(Wrap<std::int16_t>(0xC000), -16384); // a heading of three quarters
    EXPECT_EQ(Wrap<std::uint16_t>(-1), 65535);
    EXPECT_EQ(WrapAdd<std::int16_t>(32767, 1), -32768);
    EXPECT_EQ(WrapSubtract<std::uint8_t>(0, 1), 255);
    EXPECT_EQ(WrapMultiply(65536, 65536), 0);
    EXPECT_EQ(WrapMultiply<std::int64_t>(65536, 65536), 4294967296);
}

TEST(Numbers, ShiftsCountModuloTheWidth)
{
    // 33 modulo 32 is 1, and -1 counts as 31, which moves the bit into the sign.
    EXPECT_EQ(ShiftLeft(1, 33), 2);
    EXPECT_EQ(ShiftLeft(1, -1), std::numeric_limits<int>::min());
    EXPECT_EQ(ShiftLeft<std::uint16_t>(0x8001, 1), 2);
}
