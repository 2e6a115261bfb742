/*
 * Shows one member's sheet at a time and swaps it for the spell book on request. RunAsync sets the
 * slot and pushes the screen; Draw builds the sheet from `_slot`, and paging, marking a skill and
 * closing the book all end in TurnTo, which draws it anew. A non-null `_scrim` means that the book
 * is open, and then a primary action just closes it. Construct must come first, since it creates
 * the two views that the other methods use without a check.
 */
#include "game/ui/party/CharacterSheetScreen.hpp"

#include "engine/ui/Inert.hpp"
#include "engine/ui/widgets/Button.hpp"
#include "game/assets/IResourceProviderService.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/MarchingParty.hpp"
#include "game/core/session/PartyMembers.hpp"
#include "game/core/session/StoryValues.hpp"
#include "game/dialogue/IDialogManager.hpp"
#include "game/records/state/GlobalKeys.hpp"
#include "game/rules/party/SkillEmphasis.hpp"
#include "game/ui/framework/ScreenNavigator.hpp"
#include "game/ui/framework/input/GameKeys.hpp"
#include "game/ui/framework/letters/GameFontText.hpp"
#include "game/ui/framework/templates/StonePlate.hpp"
#include "game/ui/framework/templates/UserInterfaceLoader.hpp"
#include "game/ui/party/CharacterSheet.hpp"

namespace Quillmere {

/// Action ids of the screen's places. Those of the skills are in SkillEmphasis.
enum Action { Exit = 1, Spells = 31, Next = 49, Portrait = 57 };

static bool IsPortrait(int action)
{
    return action == Next || action == Portrait;
}

void CharacterSheetScreen::Construct(Needs needs)
{
    _needs = std::move(needs);
    _sheet.emplace(CharacterSheetView::Needs{_needs.Session, _needs.Pictures, _needs.Old.Text});
    _book.emplace(_needs.Pictures, _needs.Old.Text);
}

int CharacterSheetScreen::PartySize() const
{
    return static_cast<int>(_needs.Session->Marching.ActivePartyIndices.size());
}

int CharacterSheetScreen::Character() const
{
    return _slot < PartySize() ? _needs.Session->Marching.ActivePartyIndices[_slot] : -1;
}

Task<> CharacterSheetScreen::RunAsync(int partySlot)
{
    if (partySlot < 0 || partySlot >= PartySize())
        co_return;
    // Set before the push, because Draw reads the slot. While the screen is open, a second call
    // doesn't push it again but turns the page and waits for the same closing.
    _slot = partySlot;
    if (_showing.IsDone())
        _showing = _needs.Navigator->PushAndWaitAsync(Self());
    else if (IsActiveAndEnabled())
        TurnTo(partySlot);
    co_await _showing;
}

void CharacterSheetScreen::BuildWhileHidden()
{
    Draw();
}

void CharacterSheetScreen::OnDisable()
{
    _scrim = _namePlate = nullptr;
    _book->Clear();
    _sheet->Clear();
    // The marks go too, so a value marked on this visit is plain on the next.
    _sheet->ForgetMarks();
}

void CharacterSheetScreen::TurnTo(int partySlot)
{
    _slot = partySlot;
    Draw();
}

void CharacterSheetScreen::Draw()
{
    const bool isCaster = _needs.Session->Party.IsCaster(Character());
    OldTemplate().SetEntryState(Spells, isCaster, isCaster);
    DrawNamePlate();
    _sheet->Draw(*Stage(), Character(), CharacterSheetView::Size::Full);
}

/// The name stands on a plate as large as the button for spells, at the other end of the row.
void CharacterSheetScreen::DrawNamePlate()
{
    // Draw runs at each turn of the page, so the old plate goes first; otherwise plates would pile
    // up.
    if (_namePlate)
        _namePlate->Remove();
    const auto place = OldTemplate().TryGetEntryRect(Spells);
    if (!place || Character() < 0)
        return;
    _namePlate = Ui::Box("text-button", "sheet_name_plate");
    _namePlate->SetClass("sheet-name-plate");
    PlaceAt(*_namePlate, {place->x + CharacterSheetLayout::NamePlateOffsetX,
                          place->y + CharacterSheetLayout::NamePlateOffsetY, place->width, place->height});
    _needs.Old.Plate->Lay(_namePlate);
    Stage()->Add(_namePlate);
    _needs.Old.Text->Caption(*_namePlate, _needs.Session->Party.NameOf(Character()));
}

void CharacterSheetScreen::PrimaryAction(int actionId)
{
    if (!IsActiveAndEnabled())
        return;
    if (_scrim)
        return CloseBook();
    // The size check below also keeps the remainder from dividing by 0. In a party of three, slot
    // 2 turns to (2 + 1) % 3 = 0.
    if (const int row = SkillEmphasis::RowForAction(actionId); row >= 0)
        ToggleEmphasis(row);
    else if (IsPortrait(actionId) && PartySize() > 0)
        TurnTo((_slot + 1) % PartySize());
    else if (actionId == Exit)
        Forget(_needs.Navigator->Close(*this), _logger);
    else if (actionId == Spells)
        OpenBook();
}

Task<> CharacterSheetScreen::SecondaryAction(int actionId)
{
    constexpr int whoThisIs = 105;
    if (const int row = SkillEmphasis::RowForAction(actionId); row >= 0)
        co_await AskAsync(SkillEmphasis::HelpDialog, row);
    else if (IsPortrait(actionId))
        co_await AskAsync(whoThisIs, Character());
}

Task<> CharacterSheetScreen::AskAsync(int dialog, int about) const
{
    // The subject is a skill's row or a character's index, and must be in place before the dialog
    // starts.
    _needs.Session->Story.SetGlobalValue(GlobalKeys::DialogSubject, about);
    co_await _needs.Dialogs->ShowById(dialog, Left());
}

bool CharacterSheetScreen::OnUnmatchedScancode(int key)
{
    // Scancodes, not characters: the digit 2 is code 3, which gives slot 3 - 2 = 1, the second
    // member.
    constexpr int one = 2, three = 4, space = 57;
    if (key == space) {
        if (_needs.Keys->Shift())
            Forget(SecondaryAction(Next), _logger);
        else
            PrimaryAction(Next);
        return true;
    }
    if (key < one || key > three)
        return false;
    if (IsActiveAndEnabled() && !_scrim && key - one < PartySize())
        TurnTo(key - one);
    // A digit key counts as handled even if the book is open or the slot is empty.
    return true;
}

void CharacterSheetScreen::ToggleEmphasis(int row)
{
    const int attribute = SkillEmphasis::AttributeForRow(row);
    const ActorStats* const stats = _needs.Session->Party.StatsOf(Character());
    // A skill that was never learnt has a maximum of 0 and can't be marked.
    if (!stats || stats->All[attribute].Max == 0)
        return;
    const int flag = SkillEmphasis::FlagFor(Character(), attribute);
    StoryValues& story = _needs.Session->Story;
    // A flag without a value counts as 0, so the first call sets it and the next clears it.
    story.SetGlobalFlag(flag, story.GetGlobalValue(flag).value_or(0) == 0);
    TurnTo(_slot);
}

void CharacterSheetScreen::OpenBook()
{
    const auto page = _needs.Pictures->Load<const SpellBookPage>("INVSPELL.DAT");
    const KnownSpells* const known = _needs.Session->Party.KnownSpellsOf(Character());
    // Checked before anything changes, so a failure leaves the sheet as it was.
    if (!page || !known) {
        _logger.LogWarning("CharacterSheetScreen: no spellbook page for this member.");
        return;
    }
    _scrim = std::make_shared<Ui::Element>("OrvSpellBookScrim");
    _scrim->Style().Position(Ui::Position::Absolute).Inset(Ui::Px(0));
    for (const PointerButton button : {PointerButton::Primary, PointerButton::Secondary})
        _scrim->OnClick([this](Ui::Click&) { CloseBook(); }, button);
    Root()->Add(_scrim);
    // Going to the book counts as having seen the changes: back on the sheet they're no longer
    // marked.
    _sheet->Clear();
    _sheet->ForgetMarks();
    ShowControls(false);
    _book->Draw(*Stage(), *page, *known);
}

void CharacterSheetScreen::CloseBook()
{
    // Emptied first, so a second call does nothing. The local pointer keeps the element alive
    // until this method ends, even when its own click led here.
    const Ui::ElementPtr scrim = std::exchange(_scrim, nullptr);
    if (!scrim)
        return;
    scrim->Remove();
    _book->Clear();
    ShowControls(true);
    TurnTo(_slot);
}

void CharacterSheetScreen::ShowControls(bool areShown) const
{
    const auto visibility = areShown ? std::optional<Ui::Visibility>() : Ui::Visibility::Hidden;
    if (_namePlate)
        _namePlate->Style().Visibility(visibility);
    for (const NavWidget& place : OldTemplate().CurrentNavWidgets()) {
        if (place.Element)
            place.Element->Style().Visibility(visibility);
    }
}

} // namespace Quillmere
