#pragma once

#include "engine/scene/Component.hpp"

namespace Quillmere {

/// Marks a fighter on the board: a click on his picture means him, not the ground behind it. A friend is meant
/// only by what can be for him; other clicks go through his picture.
class ArenaFighter final : public Component {
public:
    bool isFriend = false;
};

} // namespace Quillmere
