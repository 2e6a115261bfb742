/*
 * Hands the sounds and visuals waiting in each fighter's Staging to the host. Nearly all of them
 * are swapped out for an empty list as they are played, so a second call finds nothing left to
 * repeat. PlaySwings has to run before PlayLandings, because the latter discards the stops that
 * still hold the shots' sounds.
 */
#include "game/combat/fight/FightCues.hpp"

#include "game/combat/fight/FightState.hpp"

namespace Quillmere {

void FightCues::Play(const std::vector<int>& sounds)
{
    for (const int sound : sounds)
        _state.Host->PlaySfx(sound);
}

void FightCues::PlayImpact(Combatant& who)
{
    Play(std::exchange(who.Staging.LandingCues, {}));
}

void FightCues::PlayLanding(Combatant& who)
{
    PlayImpact(who);
    for (const SpellVisual& visual : std::exchange(who.Staging.LandingVisuals, {}))
        _state.Host->PlaySpellVisual(visual, nullptr, who.shared_from_this());
}

void FightCues::PlaySwings()
{
    for (Combatant* const fighter : _state.Encounter.AllCombatants()) {
        Play(std::exchange(fighter->Staging.SwingCues, {}));
        // The stops themselves stay, since PlayLandings still needs their effects and hits; only
        // the shot is taken out of each.
        for (CombatantStaging::Stop& stop : fighter->Staging.Stops) {
            if (const auto shot = std::exchange(stop.Shot, {})) {
                Play(shot->FiringCues);
                Play(shot->EndCues);
            }
        }
    }
}

void FightCues::PlayLandings()
{
    for (Combatant* const fighter : _state.Encounter.AllCombatants()) {
        for (const CombatantStaging::Stop& stop : std::exchange(fighter->Staging.Stops, {})) {
            for (const auto& [effect, from, to] : stop.Effects)
                _state.Host->PlaySpellVisual(effect, from, to);
            Play(stop.Hit.LandingCues);
        }
        PlayLanding(*fighter);
    }
}

} // namespace Quillmere
