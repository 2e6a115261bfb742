#pragma once

#include "engine/scene/Component.hpp"

namespace Quillmere {

/// Marks a fighter's picture: a click on it means the fighter, not the ground behind. Clicks go through friends, unless
/// the armed spell or thing can be used on them.
class ArenaFighter final : public Component {
public:
    bool isFriend = false;
};

} // namespace Quillmere
