/*
 * Draws the captions of a cheat menu and carries out its buttons. An action id goes from
 * PrimaryAction through the derived class's EffectFor to ApplyAsync, which changes the session
 * directly or waits for a dialogue, a chest or the navigator. RunAsync holds the busy flag for the
 * whole of that time, so effects never overlap. The derived class also supplies the chest, the
 * chapter for it and the question before a skip.
 */
#include "game/ui/menus/cheats/CheatCentralScreen.hpp"

#include "engine/tasks/Finally.hpp"
#include "engine/ui/widgets/Label.hpp"
#include "game/assets/IResourceProviderService.hpp"
#include "game/assets/PaletteColors.hpp"
#include "game/core/session/MarchingParty.hpp"
#include "game/core/session/PartyMembers.hpp"
#include "game/core/session/StoryProgress.hpp"
#include "game/core/session/StoryValues.hpp"
#include "game/core/session/ThisGame.hpp"
#include "game/dialogue/IDialogManager.hpp"
#include "game/records/PaletteResource.hpp"
#include "game/text/UiTemplates.hpp"
#include "game/ui/framework/ScreenNavigator.hpp"
#include "game/ui/framework/letters/GameFontText.hpp"
#include "game/ui/inventory/IPackVisits.hpp"

namespace Quillmere {

// ---- Captions

void CheatCentralScreen::BuildWhileHidden()
{
    constexpr int pen = 10, shadowPen = 1;
    const auto palette = _needs.Resources->Load<const PaletteResource>("OPTIONS.PAL");
    const Ui::ElementPtr stage = Stage();
    for (const auto& [text, top] : {std::pair<std::string, float>("-> CHEAT CENTRAL <-", 120),
                                    {UiTemplates::Format(UiTemplates::CheatCentralSubtitle), 210}}) {
        const auto caption = _needs.Letters->Write(text);
        caption->SetClass("cheat-central-caption");
        caption->Style()
            .Position(Ui::Position::Absolute)
            .Left(Ui::Px(0))
            .Right(Ui::Px(0))
            .Top(Ui::Px(top))
            .TextAnchor(Ui::TextAnchor{Ui::TextAnchor::Down::Top, Ui::TextAnchor::Across::Center})
            .Color(PaletteColors::ResolvePen(palette.get(), pen, White))
            .TextShadow(Ui::TextShadow{{5, 6}, 0, PaletteColors::ResolvePen(palette.get(), shadowPen, Black)});
        stage->Add(caption);
    }
}

// ---- Effects

void CheatCentralScreen::PrimaryAction(int actionId)
{
    // EffectFor is asked at the press, so keys held at that moment decide the effect, not those
    // held later.
    if (!_isBusy)
        Forget(RunAsync(EffectFor(actionId)), _logger);
}

Task<> CheatCentralScreen::RunAsync(CheatCentral::Effect effect)
{
    // The flag is a member and covers the waiting too: while a chest or a dialogue is open,
    // PrimaryAction drops further presses.
    co_await Meanwhile(_isBusy, [=, this] { return ApplyAsync(effect); });
}

Task<> CheatCentralScreen::ApplyAsync(CheatCentral::Effect effect)
{
    constexpr int kindWord = 2400027;
    GameSession& game = *_needs.Session;
    switch (effect) {
    case CheatCentral::Effect::None:
        break;
    case CheatCentral::Effect::AddGold:
        game.Progress.PartyGold += CheatCentral::GoldBonus;
        break;
    case CheatCentral::Effect::OpenItemChest:
        co_await OpenItemChestAsync();
        break;
    case CheatCentral::Effect::PlayLine:
        co_await _needs.Dialogs->ShowById(kindWord);
        break;
    case CheatCentral::Effect::SkipChapter:
        co_await SkipChapterAsync();
        break;
    case CheatCentral::Effect::HealParty:
        game.Party.HealActiveParty(CheatCentral::FullCure);
        break;
    case CheatCentral::Effect::LearnAllSpells:
        LearnAllSpells();
        break;
    case CheatCentral::Effect::UnlockAllTeleports:
        // Sets 15 flags in a row, from 6480 to 6480 + 14 = 6494.
        for (int town = 0; town < CheatCentral::TownCount; town++)
            game.Story.SetGlobalValue(CheatCentral::TownVisitedBase + town, 1);
        break;
    case CheatCentral::Effect::Leave:
        co_await _needs.Navigator->Close(*this);
        break;
    }
}

Task<> CheatCentralScreen::OpenItemChestAsync()
{
    // Fetched before the chapter changes below, since a derived class may look the chest up by the
    // present chapter.
    const RuntimeContainerPtr chest = ItemChest();
    if (!chest) {
        _logger.LogWarning("CHEAT CENTRAL: no item chest for this menu.");
        co_return;
    }
    // A reference into the session: the assignments below change the real chapter, not a copy.
    int& chapter = _needs.Session->Progress.Chapter;
    const int before = chapter;
    // With a chest chapter of 9 and the game in chapter 3, the game is in 9 while the chest is
    // open and in 3 again afterwards. Without one, the chapter is set to itself.
    chapter = ChestChapter().value_or(before);
    const ThisGame game(*_needs.Session);
    co_await Finally(
        [&] { return _needs.Packs->OpenContainerAsync({.Container = chest, .Kind = WorldEntityType::Ground}); },
        [&] {
            // If this game has ended while the chest was open, the old number no longer belongs in
            // the session and isn't written back.
            if (!game.IsOver())
                chapter = before;
        });
}

/// The chapter ends when the player is back on the road.
Task<> CheatCentralScreen::SkipChapterAsync()
{
    // A refusal leaves the game untouched and the menu open.
    if (!co_await ConfirmSkipAsync())
        co_return;
    // Set before the menu closes, so that the mark already stands when the screen below takes
    // over.
    _needs.Session->Progress.ChapterTransitionPending = 1;
    co_await _needs.Navigator->Close(*this);
}

void CheatCentralScreen::LearnAllSpells()
{
    for (const int member : _needs.Session->Marching.ActivePartyIndices) {
        // Members for whom the party holds no spells give null and are passed over. For the
        // others, every word of the spell set gets all 16 bits.
        if (KnownSpells* const spells = _needs.Session->Party.KnownSpellsOf(member))
            spells->fill(CheatCentral::AllSpells);
    }
}

} // namespace Quillmere
