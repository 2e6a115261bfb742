#include "game/combat/fight/FightCues.hpp"

#include "game/combat/fight/FightState.hpp"

namespace Quillmere {

void FightCues::PlaySwing(Combatant& who)
{
    if (const auto cue = std::exchange(who.Staging.SwingCue, {}))
        _state.Host->PlaySfx(*cue);
}

void FightCues::PlayLanding(Combatant& who)
{
    for (const int cue : std::exchange(who.Staging.LandingCues, {}))
        _state.Host->PlaySfx(cue);
    for (const SpellVisual& visual : std::exchange(who.Staging.LandingVisuals, {}))
        _state.Host->PlaySpellVisual(visual, nullptr, who.shared_from_this());
}

void FightCues::PlaySwings()
{
    for (Combatant* const fighter : _state.Encounter.AllCombatants())
        PlaySwing(*fighter);
}

void FightCues::PlayLandings()
{
    for (Combatant* const fighter : _state.Encounter.AllCombatants())
        PlayLanding(*fighter);
}

} // namespace Quillmere
