#pragma once

#include "engine/scene/Component.hpp"

#include <cstdint>

namespace Quillmere {

/// Marks a monster that stands in the zone, so that the player can click its encounter.
class EncounterGroupMember final : public Component {
public:
    std::int64_t EncounterNumber = -1;
    int CreatureNumber = 0;
    int ClickRange = 0; // world units; 0: from anywhere
};

} // namespace Quillmere
