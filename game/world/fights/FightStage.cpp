/*
 * Passes a fight's wishes for sounds, spell visuals, dialogues, packs and ground straight to the
 * shared services. Spell sounds and dialogues run as forgotten flows that the caller doesn't wait
 * for, while a stolen pack gives a task to await. Dialogues and packs share one count of what is
 * open.
 */
#include "game/world/fights/FightStage.hpp"

#include "engine/base/Random.hpp"
#include "engine/tasks/Finally.hpp"
#include "game/audio/SpellArmAudio.hpp"
#include "game/dialogue/IDialogManager.hpp"
#include "game/log/Logger.hpp"
#include "game/ui/framework/IMenuSoundService.hpp"
#include "game/ui/inventory/IInventoryMenu.hpp"
#include "game/world/fights/FightGround.hpp"
#include "game/world/fights/IArena.hpp"

namespace Quillmere {

void FightStage::PlaySfx(int sound)
{
    _game->Sounds->Cue(sound);
}

void FightStage::PlaySpellArm(int animation)
{
    Forget(SpellArmAudio::PlayAsync(_game->Sounds, animation, EngineRandom().AsDice()), Logger::For<FightStage>());
}

void FightStage::PlaySpellVisual(const SpellVisual& visual, CombatantPtr from, CombatantPtr to)
{
    _game->Arena->PlaySpellVisual(visual, std::move(from), std::move(to));
}

void FightStage::ShowDialog(int dialog)
{
    // Counted outside the flow, so that the dialogue is already on record when the flow begins;
    // the second function of Finally takes it back.
    _open++;
    Forget(
        [this, dialog]() -> Task<> {
            co_await Finally([&] { return _game->Dialogs->ShowById(dialog, _left); }, [this] { _open--; });
        },
        Logger::For<FightStage>());
}

Task<> FightStage::OpenStolenPack(std::shared_ptr<RuntimeContainer> pack)
{
    _open++;
    co_await Finally(
        [&] { return _game->Packs->OpenContainerAsync({.Container = pack, .Kind = WorldEntityType::Corpse}); },
        [this] { _open--; });
}

void FightStage::LayOutGround(CombatGrid& grid)
{
    _game->Ground->LayOut(grid, *_game->Files);
}

} // namespace Quillmere
