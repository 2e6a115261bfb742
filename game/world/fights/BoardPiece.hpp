#pragma once

#include "engine/scene/Component.hpp"

namespace Quillmere {

/// Marks a fighter or thing on a fight's board, so that a click on its picture means its cell. Only foes take clicks
/// that do nothing there: those go through all else.
class BoardPiece final : public Component {
public:
    bool isFoe = false;
};

} // namespace Quillmere
