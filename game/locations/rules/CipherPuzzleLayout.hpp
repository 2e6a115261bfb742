#pragma once

#include "engine/base/Geometry.hpp"

namespace Quillmere {

struct FontResource;

/// Where the wheels of a riddle chest stand, in pixels of 1600 x 1200.
namespace CipherPuzzleLayout {

// Action ids: a wheel for each letter of the answer, and the way out
inline constexpr int FirstColumnActionId = 128;
inline constexpr int MaxColumns = 20;
inline constexpr int ExitActionId = 18;

inline constexpr Vec2 Bevel{5, 6};                                // the rim of a wheel's box
inline constexpr Vec2 LatchOrigins[] = {{150, 138}, {1280, 120}}; // top left corners of the bolts, in opening order

/// The dialogue that explains a wheel or the way out. 0 for other actions.
int HelpDialogFor(int actionId);
/// The position to which a click turns a wheel.
int NextRow(int currentRow, int rowCount);

/// The size that holds any letter of a font.
Vec2 GlyphBox(const FontResource& font);
Rect ColumnBox(int column, int columns, Vec2 glyphBox);
/// The top left corner of a letter that stands in the middle of a box.
Vec2 GlyphCorner(const Rect& box, Vec2 glyph);

} // namespace CipherPuzzleLayout
} // namespace Quillmere
