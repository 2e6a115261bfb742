#pragma once

#include "engine/scene/Component.hpp"

namespace Quillmere {

/// Marks a fighter on the board: a click on his picture means him, not the ground behind. Clicks go through a friend's
/// picture, unless what is armed can be for him.
class ArenaFighter final : public Component {
public:
    bool isFriend = false;
};

} // namespace Quillmere
