#pragma once

#include "game/combat/board/FightBoard.hpp"
#include "game/combat/fight/CombatRuntime.hpp"
#include "game/combat/staging/IArena.hpp"

namespace Quillmere {
class Services;
}

namespace Quillmere::Tools {

/// The first member of the party and a monster, face to face in a zone, to show fights' effects on them. Neither acts.
struct Duel {
    explicit Duel(Services& services);

    const std::shared_ptr<CombatRuntime> Fight;
    const std::shared_ptr<FightBoard> Board = std::make_shared<FightBoard>(Fight);
    const CombatantPtr Member, Foe;

    /// One spell effect of each kind.
    static const std::vector<SpellVisual>& Visuals();
};

} // namespace Quillmere::Tools
