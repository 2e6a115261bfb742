#pragma once

#include "game/combat/fight/CombatRuntime.hpp"
#include "game/combat/staging/IArena.hpp"
#include "game/world/fights/FightBoard.hpp"

namespace Quillmere {
class Services;
}

namespace Quillmere::Tools {

/// Two who stand face to face in a zone that is built: the first of the party, and a monster. Nobody acts by himself,
/// so one can let them suffer all that is to be seen in fights.
struct Duel {
    explicit Duel(Services& services);

    const std::shared_ptr<CombatRuntime> Fight;
    const std::shared_ptr<FightBoard> Board = std::make_shared<FightBoard>(Fight);
    const CombatantPtr Member, Foe;

    /// One of each kind, as fights ask for them.
    static const std::vector<SpellVisual>& Visuals();
};

} // namespace Quillmere::Tools
