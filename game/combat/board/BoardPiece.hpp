#pragma once

#include "engine/graphics/Listed.hpp"

namespace Quillmere {

/// Marks a fighter or thing on a fight's board, so that a click on its picture means its cell. Only foes take clicks
/// that do nothing there: those go through all else.
class BoardPiece final : public Listed<BoardPiece> {
public:
    bool isFoe = false;
};

} // namespace Quillmere
