/*
 * Runs the cheat menu that lies behind a riddle. OpenWithCipherAsync leads from the locked notice
 * through the puzzle to the menu, and checks after each wait whether the player is still where it
 * began. Once the menu is open, its buttons and the key read in Update both end in PrimaryAction,
 * which lets one action through per frame.
 */
#include "game/ui/menus/cheats/ChestCheatScreen.hpp"

#include "engine/scene/SceneObject.hpp"
#include "engine/tasks/FrameLoop.hpp"
#include "game/core/session/SessionContainers.hpp"
#include "game/core/session/StoryProgress.hpp"
#include "game/core/session/ThisGame.hpp"
#include "game/dialogue/IDialogManager.hpp"
#include "game/locations/IPuzzleService.hpp"
#include "game/records/saves/SaveGameContainerLockData.hpp"
#include "game/rules/items/RuntimeContainer.hpp"
#include "game/ui/framework/ScreenNavigator.hpp"
#include "game/ui/framework/input/GameKeys.hpp"
#include "game/ui/framework/input/LayerHost.hpp"

namespace Quillmere {

// Ids of dialogues
constexpr int Locked = 2400028, Opened = 2400029, Wrong = 2400030, SkipChapter = 2400031;

void ChestCheatScreen::Construct(Needs needs)
{
    CheatCentralScreen::Construct(std::move(needs.Menu));
    _puzzles = std::move(needs.Puzzles);
    _keys = std::move(needs.Keys);
}

CheatCentral::Effect ChestCheatScreen::EffectFor(int actionId) const
{
    return CheatCentral::ChestEffect(actionId, _keys->CheatChord());
}

/// Takes one action a frame, since a button of the template may have the same key as `Update`.
void ChestCheatScreen::PrimaryAction(int actionId)
{
    // If the key and the button both arrive in frame 120, the first finds an older number and
    // runs, and the second finds 120 and is dropped.
    const long frame = FrameLoop::Current().Now().frame;
    if (std::exchange(_latestAction, frame) != frame)
        CheatCentralScreen::PrimaryAction(actionId);
}

void ChestCheatScreen::Update()
{
    constexpr int skip = 49;
    // The key counts only while the menu's own layer gets input. The chord is checked later, in
    // EffectFor, so the key alone has no effect.
    if (_keys->WentDown(GameAction::RevealRareCredits) && Object().Find<MenuLayerHost>()->IsInputActive())
        PrimaryAction(skip);
}

RuntimeContainerPtr ChestCheatScreen::ItemChest() const
{
    const GameSession& game = *Needed().Session;
    // The chapter is part of the place, so each chapter has its own chest here.
    return game.Containers.GetRuntimeContainerAt(0, 60, game.Progress.Chapter);
}

Task<bool> ChestCheatScreen::ConfirmSkipAsync()
{
    return Needed().Dialogs->ShowConfirmById(SkipChapter);
}

Task<> ChestCheatScreen::OpenWithCipherAsync()
{
    IDialogManager& dialogs = *Needed().Dialogs;
    ScreenNavigator& navigator = *Needed().Navigator;
    const RuntimeContainerPtr chest = ItemChest();
    // Zero covers three cases: no chest, a chest without parameters, and one without a puzzle. In
    // all of them nothing opens.
    const int puzzle = chest && chest->Params ? chest->Params->PuzzleChest : 0;
    if (puzzle == 0)
        co_return;
    const ThisGame game(*Needed().Session);
    // The screen on top at the start is kept by value, to be compared with the one on top later.
    const auto isStillHere = [&, map = navigator.Current()] { return !game.IsOver() && navigator.Current() == map; };
    co_await dialogs.ShowById(Locked);
    if (!isStillHere())
        co_return;
    const DarknessPtr dark = co_await _puzzles->RunAsync(puzzle);
    // No darkness means that the riddle wasn't solved.
    if (!dark) {
        if (isStillHere())
            co_await dialogs.ShowById(Wrong);
        co_return;
    }
    const ScreenPtr self = Self();
    if (isStillHere())
        co_await navigator.PushUnfaded(self);
    // Lifted even if the menu wasn't pushed, so that the screen doesn't stay dark.
    co_await dark->LiftAsync();
    if (navigator.Current() != self)
        co_return;
    co_await dialogs.ShowById(Opened);
    co_await navigator.WhenOffStackAsync(self);
}

} // namespace Quillmere
