/*
 * Answers a fight's requests for sounds, spell visuals, dialogues, stolen packs and ground by
 * passing them to the shared services. Dialogues and packs raise one open count, which makes the
 * host busy, and lower it when they end. A dialogue runs as a forgotten flow, so the caller goes
 * on at once, whereas the opening of a pack is a task to await. The cancel token is handed to
 * dialogues, and once cancelled it keeps the menu from opening again behind a pack.
 */
#include "game/world/fights/FightHost.hpp"

#include "engine/base/Random.hpp"
#include "engine/tasks/Finally.hpp"
#include "engine/tasks/Wait.hpp"
#include "game/audio/IMenuSoundService.hpp"
#include "game/audio/SpellArmAudio.hpp"
#include "game/combat/controls/ICombatMenu.hpp"
#include "game/combat/fight/CombatRuntime.hpp"
#include "game/combat/staging/IArena.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/SessionPlace.hpp"
#include "game/dialogue/IDialogManager.hpp"
#include "game/log/Logger.hpp"
#include "game/world/fights/FightGround.hpp"

namespace Quillmere {

void FightHost::PlaySfx(int sound)
{
    _game->Sounds->Cue(sound);
}

void FightHost::PlaySpellSound(int animation)
{
    if (!_game->Arena->IsOnScreen()) // an effect that is seen has its own sounds
        Forget(SpellArmAudio::PlayAsync(_game->Sounds, animation, EngineRandom().AsDice()), Logger::For<FightHost>());
}

void FightHost::PlaySpellVisual(const SpellVisual& visual, CombatantPtr from, CombatantPtr to)
{
    // Without the arena on screen only the visual's sound is played, and a sound of 0 means that
    // there is none.
    if (_game->Arena->IsOnScreen())
        _game->Arena->PlaySpellVisual(visual, std::move(from), std::move(to));
    else if (visual.Sound != 0)
        PlaySfx(visual.Sound);
}

void FightHost::ShowDialog(int dialog)
{
    // Raised before the flow starts, so the host is busy from the outset. If a dialogue opens over
    // a pack, the count goes 1, 2, 1, and the host stays busy until both have closed.
    _open++;
    Forget(
        [this, dialog]() -> Task<> {
            co_await Finally(
                [&]() -> Task<> {
                    co_await _game->Dialogs->ShowById(dialog, _left);
                    co_await EndOfFrame(_left); // the key that has turned the page gives no order
                },
                [this] { _open--; });
        },
        Logger::For<FightHost>());
}

Task<> FightHost::OpenStolenPack(std::shared_ptr<RuntimeContainer> pack)
{
    _open++;
    // Must be read before Close, or the menu would never be opened again afterwards.
    const bool hadStones = _game->Menu->IsOpen();
    _game->Menu->Close(); // its buttons would show while the screens fade
    co_await Finally(
        [&] {
            return _game->Packs->OpenContainerAsync(
                {.Container = pack, .Kind = WorldEntityType::Corpse, .Fight = Visit()});
        },
        [&] {
            _open--;
            if (hadStones && !_left.IsCancelled())
                _game->Menu->Open();
        });
}

/// Members exchange goods only with neighbours, and only the acting one takes goods from an enemy.
FightVisit FightHost::Visit() const
{
    // Needs a living fight that has a current combatant. The shared pointer keeps that member
    // alive for the two functions below, even if the turn passes on.
    const CombatantPtr acting = Fight.lock()->State.Encounter.Current->shared_from_this();
    const auto distance = [ofFight = Fight, acting](int from, int to) { // the screen mustn't keep the fight alive
        constexpr int tooFar = 1000;
        const auto fight = ofFight.lock();
        if (!fight)
            return tooFar;
        const auto find = [&](int character) {
            const auto& party = fight->State.Encounter.Party;
            const auto found = std::ranges::find_if(
                party, [&](const CombatantPtr& c) { return c->IsPartyMember() && c->Character == character; });
            return found == party.end() ? nullptr : found->get();
        };
        const Combatant* const there = find(to);
        // A negative origin stands for the enemy's pack. With -1 the acting member gets his
        // distance to himself, 0, and another member gets 1000. Between two members who stand 2
        // columns and 1 row apart the result is 2.
        const Combatant* const here = from < 0 ? there : find(from);
        if (!here || !there || (from < 0 && there != acting.get()))
            return tooFar;
        return CombatGrid::ChebyshevDistance(here->Cell, there->Cell);
    };
    return {.Underground = _game->Session->Place.CurrentZoneUnderground,
            .ClearPoison = [acting] { acting->Clear(CombatantFlags::Poisoned); },
            .Distance = distance};
}

void FightHost::LayOutGround(CombatGrid& grid)
{
    _game->Ground->LayOut(grid, *_game->Files);
}

CellTest FightHost::OpenGround()
{
    return _game->Ground->OpenGround(*_game->Files);
}

} // namespace Quillmere
