#pragma once

#include "game/combat/rules/CombatForecast.hpp"
#include "game/records/fights/EnemyNumbers.hpp"

#include <map>

namespace Quillmere {

struct Combatant;

/// The action that the player holds for the member whose turn it is. Its forecast is shown, and the next press may
/// carry it out.
struct HeldAction {
    enum class By { Pointing, Choice, Key };

    std::optional<ForecastAction> Action; // none: nothing is held
    std::optional<EnemyIndex> Foe;
    std::optional<BoardCell> Cell; // what was pointed at then; a step goes there
    By How{};
    double Since = 0; // seconds, when it was chosen

    bool operator==(const HeldAction&) const = default;
};

/// What the player means to do in an enhanced fight. The fight keeps these plans, because the display goes with each
/// look into a pack and each choice of a spell.
struct FightPlans {
    HeldAction Held;
    bool IsNewTurn = false;
    std::map<const Combatant*, EnemyIndex> Struck; // whom each member has attacked last
    std::optional<EnemyIndex> StruckLast;
    std::optional<EnemyIndex> SpellGoesTo; // while the player chooses the spell
};

} // namespace Quillmere
