#pragma once

#include "game/combat/controls/hud/CombatHudModel.hpp"

namespace Quillmere {

class CombatRuntime;
struct BoardMarks;
struct Combatant;

/// Puts a running fight into words for the enhanced displays.
namespace CombatHudModelBuilder {

/// What the player does just now.
struct Moment {
    std::optional<CombatForecast> Forecast;
    std::optional<CombatForecast> Alternative;
    std::optional<EnemyIndex> CardFoe;
    std::optional<int> CardHero; // a member's slot in the party
    int LogLines = 6;
    std::optional<std::size_t> LogUpTo; // the lines that the player has seen yet; none: all
    std::function<std::optional<int>(const Combatant&)> ChanceToHit; // of the shot or spell that waits for its target
};
CombatHudModel Build(const CombatRuntime& fight, const BoardMarks& marks, const Moment& moment);

} // namespace CombatHudModelBuilder

} // namespace Quillmere
