#pragma once

#include "game/combat/rules/CombatForecast.hpp"
#include "game/records/fights/EnemyNumbers.hpp"

#include <map>

namespace Quillmere {

struct Combatant;

/// The action that the player has chosen but not yet confirmed.
struct HeldAction {
    enum class By { Pointing, Choice, Key };

    std::optional<ForecastAction> Action; // none: nothing is held
    std::optional<EnemyIndex> Foe;
    std::optional<BoardCell> Cell; // the cell at which the player pointed
    By How{};
    double Since = 0; // when it was chosen, in seconds

    bool operator==(const HeldAction&) const = default;
};

/// What the player means to do in an enhanced fight, and how much of its log he has seen. The display, which is often
/// rebuilt, can't keep it.
struct FightPlans {
    HeldAction Held;
    bool IsNewTurn = false;
    std::map<const Combatant*, EnemyIndex> Struck; // whom each member has attacked last
    std::optional<EnemyIndex> StruckLast;
    std::optional<EnemyIndex> SpellGoesTo; // the enemy to aim at, while the player still chooses the spell
    std::size_t LinesShown = 0;
};

} // namespace Quillmere
