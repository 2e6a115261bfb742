#include "game/combat/fight/FightCues.hpp"

#include "game/combat/fight/FightState.hpp"

namespace Quillmere {

void FightCues::PlaySwings()
{
    for (Combatant* fighter : _state.Encounter.AllCombatants()) {
        if (const auto cue = std::exchange(fighter->Staging.SwingCue, {}))
            _state.Stage->PlaySfx(*cue);
    }
}

void FightCues::PlayLandings()
{
    for (Combatant* fighter : _state.Encounter.AllCombatants()) {
        for (const int cue : std::exchange(fighter->Staging.LandingCues, {}))
            _state.Stage->PlaySfx(cue);
        for (const SpellVisual& visual : std::exchange(fighter->Staging.LandingVisuals, {}))
            _state.Stage->PlaySpellVisual(visual, nullptr, fighter->shared_from_this());
    }
}

} // namespace Quillmere
