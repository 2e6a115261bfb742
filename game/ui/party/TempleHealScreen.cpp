/*
 * Runs the temple's cure screen, which shows one member's sheet and price at a time. RunAsync
 * makes a TempleVisit, picks the first member and pushes the screen; from then on _member decides
 * what Draw shows and whom CureAsync cures. The next action and a successful cure both lead to
 * GoOn, which turns to the next afflicted member or leaves.
 */
#include "game/ui/party/TempleHealScreen.hpp"

#include "engine/scene/SceneObject.hpp"
#include "engine/tasks/Finally.hpp"
#include "game/audio/IMenuSoundService.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/StoryValues.hpp"
#include "game/dialogue/IDialogManager.hpp"
#include "game/records/state/GlobalKeys.hpp"
#include "game/ui/framework/IBookSpreadBackdrop.hpp"
#include "game/ui/framework/ScreenNavigator.hpp"
#include "game/ui/framework/input/LayerHost.hpp"
#include "game/ui/framework/templates/UserInterfaceLoader.hpp"
#include "game/ui/party/CharacterSheetView.hpp"
#include "game/ui/party/TempleQuoteView.hpp"
#include "game/ui/party/TempleVisit.hpp"

#include <limits>

namespace Quillmere {

TempleHealScreen::TempleHealScreen() = default;
TempleHealScreen::~TempleHealScreen() = default;

void TempleHealScreen::Construct(Needs needs)
{
    _needs = std::move(needs);
}

void TempleHealScreen::OnCreate()
{
    Object().Find<MenuLayerHost>()->Question = [this] { return _member + 1; }; // a double click passes over nobody
}

Task<> TempleHealScreen::RunAsync(int pricePercent, int mode)
{
    // A call while the screen is still up skips this block, ignores its own price and mode, and
    // waits for the same showing to end.
    if (_showing.IsDone()) {
        _visit = std::make_shared<TempleVisit>(_needs.Session, pricePercent, mode);
        if (const int refusal = TempleHealEntry::DialogFor(_visit->Opening())) {
            co_await _needs.Dialogs->ShowByIdLeavingLastPage(refusal);
            co_return;
        }
        // Must be set before the push, since building the screen draws this member.
        _member = _visit->FirstMember();
        _showing = _needs.Navigator->PushAndWaitAsync(Self());
    }
    co_await _showing;
}

void TempleHealScreen::BuildWhileHidden()
{
    // Unlike other character sheets, this one lies in the dark and in no book, also while it fades
    Root()->Style().BackgroundColor(Black);
    _needs.Book->Show({.Surface = Stage()});
    _needs.Book->Dim(Stage(), 0);
    auto& places = OldTemplate();
    for (int member = 0; member < 3; member++) {
        // In a party of two, place 2 has character -1, so its portrait is switched off.
        if (_visit->CharacterOf(member) < 0)
            places.SetEntryState(TempleHealMenu::FirstPortraitActionId + member, false, false);
    }
    Draw();
}

void TempleHealScreen::OnDisable()
{
    _needs.Sheet->Clear();
    _needs.Sheet->ForgetMarks();
    _needs.Quote->Clear();
}

void TempleHealScreen::Draw()
{
    // A cure can finish after OnDisable has cleared the views; drawing then would put them back on
    // the stage.
    if (!IsActiveAndEnabled())
        return;
    const int character = _visit->CharacterOf(_member);
    // The bill has 64 bits and the quote takes an int, so the cap keeps a huge bill from wrapping
    // around. The cap is for display: TempleVisit works out the bill again when it charges.
    const auto bill = std::min<std::int64_t>(_visit->BillFor(_member), std::numeric_limits<int>::max());
    _needs.Sheet->Draw(*Stage(), character, CharacterSheetView::Size::Compact);
    _needs.Quote->Draw(*Stage(), character, static_cast<int>(bill));
}

void TempleHealScreen::TurnTo(int member)
{
    _member = member;
    Draw();
}

void TempleHealScreen::PrimaryAction(int actionId)
{
    // Input during a cure is dropped, so that a second click can't pay twice or turn to another
    // member.
    if (!IsActiveAndEnabled() || _isCuring)
        return;
    if (actionId == TempleHealEntry::DoneActionId)
        Leave();
    else if (actionId == TempleHealEntry::NextActionId)
        GoOn();
    else if (actionId == TempleHealEntry::CureActionId)
        Forget(CureAsync(), _logger);
    else if (const int member = TempleHealMenu::PartySlotForAction(actionId); _visit->CharacterOf(member) >= 0)
        TurnTo(member);
}

Task<> TempleHealScreen::SecondaryAction(int actionId)
{
    const int dialog = TempleHealMenu::HelpDialogFor(actionId);
    // The description is about the member shown, so the subject has to be set before the dialogue
    // opens.
    if (dialog == TempleHealMenu::CharacterDescriptionDialog)
        _needs.Session->Story.SetGlobalValue(GlobalKeys::DialogSubject, _visit->CharacterOf(_member));
    co_await _needs.Dialogs->ShowById(dialog, Left());
}

Task<> TempleHealScreen::CureAsync()
{
    constexpr int cured = 12;
    const bool isCured =
        co_await Meanwhile(_isCuring, [this] { return _visit->CureAsync(_member, _needs.Dialogs, Left()); });
    // The party couldn't pay, so the screen stays with the same member.
    if (!isCured) {
        Draw();
        co_return;
    }
    _needs.Sounds->Cue(cured);
    GoOn();
}

void TempleHealScreen::GoOn()
{
    if (!IsActiveAndEnabled())
        return;
    if (const auto next = _visit->MemberAfter(_member))
        TurnTo(*next);
    else
        Leave();
}

void TempleHealScreen::Leave()
{
    _needs.Dialogs->ClearDialog();
    Forget(_needs.Navigator->Close(*this), _logger);
}

} // namespace Quillmere
