#pragma once

#include "engine/scene/Component.hpp"

namespace Quillmere {

/// Marks a fighter on the board: whoever points at his picture means him, not the ground behind it. A friend is meant
/// only by what can be for him, and else hides nobody.
class ArenaFighter final : public Component {
public:
    bool isFriend = false;
};

} // namespace Quillmere
