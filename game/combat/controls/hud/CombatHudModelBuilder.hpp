#pragma once

#include "game/combat/controls/hud/CombatHudModel.hpp"

namespace Quillmere {

class CombatRuntime;
struct BoardMarks;
struct Combatant;

/// Makes the model that the enhanced displays show of a running fight.
namespace CombatHudModelBuilder {

/// What the player is doing, and how much of the log he may see.
struct Moment {
    std::optional<CombatForecast> Forecast;
    std::optional<CombatForecast> Alternative;
    std::optional<EnemyIndex> CardFoe;
    std::optional<int> CardHero; // a member's place in the party
    int LogLines = 6;            // the display has room for so many
    // How many lines of the log the player may see by now. Unset: all of them
    std::optional<std::size_t> LogUpTo;
    // The chance in percent that the aimed shot or spell hits a fighter
    std::function<std::optional<int>(const Combatant&)> ChanceToHit;
};
CombatHudModel Build(const CombatRuntime& fight, const BoardMarks& marks, const Moment& moment);

} // namespace CombatHudModelBuilder

} // namespace Quillmere
