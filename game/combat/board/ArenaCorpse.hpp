#pragma once

#include "engine/scene/Component.hpp"

#include <cstdint>

namespace Quillmere {

/// Marks the body of an enemy who fell in a fight, so that the player can search it.
class ArenaCorpse final : public Component {
public:
    std::int64_t EncounterNumber = -1;
    int RosterSlot = 0;
    int CreatureNumber = 0;
};

} // namespace Quillmere
