#pragma once

#include "engine/scene/Component.hpp"

namespace Quillmere {

/// Marks a fighter's picture, so that a click on it means the fighter. Clicks go through friends who aren't a target.
class ArenaFighter final : public Component {
public:
    bool isFriend = false;
};

} // namespace Quillmere
