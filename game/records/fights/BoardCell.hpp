#pragma once

#include <algorithm>
#include <boost/describe/class.hpp>
#include <compare>
#include <cstdlib>

namespace Quillmere {

/// A cell of a fight's board. Seen from where the party starts, row 0 is the nearest and column 0 the leftmost.
struct BoardCell {
    int Column = 0;
    int Row = 0;

    auto operator<=>(const BoardCell&) const = default;
};
BOOST_DESCRIBE_STRUCT(BoardCell, (), (Column, Row))

/// The way from one cell to another.
struct BoardStep {
    int Columns = 0;
    int Rows = 0;

    constexpr bool IsDiagonal() const { return Columns != 0 && Rows != 0; }
    /// A single step in this direction. It is diagonal unless the way keeps to one row or one column.
    constexpr BoardStep Unit() const { return {(Columns > 0) - (Columns < 0), (Rows > 0) - (Rows < 0)}; }
    /// How many steps the way takes, diagonal ones included. All rules measure distances like this.
    constexpr int Length() const { return std::max(std::abs(Columns), std::abs(Rows)); }

    constexpr BoardStep operator-() const { return {-Columns, -Rows}; }
    bool operator==(const BoardStep&) const = default;
};
BOOST_DESCRIBE_STRUCT(BoardStep, (), (Columns, Rows))

constexpr BoardCell operator+(BoardCell from, BoardStep by)
{
    return {from.Column + by.Columns, from.Row + by.Rows};
}
constexpr BoardCell operator-(BoardCell from, BoardStep by)
{
    return from + -by;
}
constexpr BoardStep operator-(BoardCell to, BoardCell from)
{
    return {to.Column - from.Column, to.Row - from.Row};
}

} // namespace Quillmere
