#pragma once

#include "engine/scene/Component.hpp"

#include <cstdint>

namespace Quillmere {

/// Marks somebody of an encounter who stands in the zone, so that one can click them.
class EncounterGroupMember final : public Component {
public:
    std::int64_t EncounterNumber = -1;
    int CreatureNumber = 0;
    int ClickRange = 0; // world units; 0: from anywhere
};

} // namespace Quillmere
