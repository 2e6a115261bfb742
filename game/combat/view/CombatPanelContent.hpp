#pragma once

#include "engine/base/Records.hpp"

namespace Quillmere {

enum class HudPanelAlign { Left, Centre, Right };
BOOST_DESCRIBE_ENUM(HudPanelAlign, Left, Centre, Right)

/// A text on the parchment, in pixels of 1600 x 1200. `X` is its left side, middle or right side, and `Y` its top.
/// Where it is wider than `Room`, its letters are smaller. 0 stands for any width.
struct HudPanelLine {
    std::string Text;
    int X = 0;
    int Y = 0;
    HudPanelAlign Align{};
    int Room = 0;

    bool operator==(const HudPanelLine&) const = default;
};
BOOST_DESCRIBE_STRUCT(HudPanelLine, (), (Text, X, Y, Align, Room))

/// A horizontal line.
struct HudPanelRule {
    static constexpr int Height = 6;

    int X = 0;
    int Y = 0;
    int Width = 0;
    int Pen = 0;

    bool operator==(const HudPanelRule&) const = default;
};
BOOST_DESCRIBE_STRUCT(HudPanelRule, (), (X, Y, Width, Pen))

/// What stands on the parchment below the board.
struct CombatPanelContent {
    std::vector<HudPanelLine> Lines;
    std::vector<HudPanelRule> Rules;

    bool operator==(const CombatPanelContent&) const = default;
};
BOOST_DESCRIBE_STRUCT(CombatPanelContent, (), (Lines, Rules))

} // namespace Quillmere
