#pragma once

#include "engine/scene/Component.hpp"

namespace Quillmere {

/// Marks an enemy on the board of a fight: whoever points at his picture means him, not the ground behind it.
class ArenaFoe final : public Component {};

} // namespace Quillmere
