/*
 * Runs one visit to the casting screen, from its opening to the answer. ChooseAsync keeps the
 * visit in _request, opens the screen with a wipe and waits until it is off the navigator's stack,
 * while BuildWhileHidden builds the table and its surroundings. Clicks come in through
 * PrimaryAction and count only while _takesInput is set: from BeginChoice to Leave, except while a
 * spell is being carried out. The table reports a picked spell to TakeAsync, which stores it in
 * _request, does the work if there is any and closes the screen.
 */
#include "game/ui/spells/CastScreen.hpp"

#include "engine/scene/SceneObject.hpp"
#include "engine/tasks/Finally.hpp"
#include "engine/ui/Inert.hpp"
#include "game/audio/IMenuSoundService.hpp"
#include "game/combat/controls/ParchmentPanel.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/MarchingParty.hpp"
#include "game/dialogue/IDialogManager.hpp"
#include "game/options/GameOptions.hpp"
#include "game/records/sounds/SoundIds.hpp"
#include "game/ui/framework/IPointer.hpp"
#include "game/ui/framework/IScreenFade.hpp"
#include "game/ui/framework/ScreenNavigator.hpp"
#include "game/ui/framework/SpriteBackground.hpp"
#include "game/ui/framework/input/LayerHost.hpp"
#include "game/ui/framework/templates/UserInterfaceLoader.hpp"
#include "game/ui/spells/CastScreenLayout.hpp"
#include "game/ui/spells/CastTable.hpp"
#include "game/ui/spells/ScreenPart.hpp"
#include "game/ui/spells/enhanced/EnhancedCastLayout.hpp"
#include "game/ui/travel/pieces/TravelPieces.hpp"

namespace Quillmere {

using namespace CastMenuSelection;

CastScreen::CastScreen() = default;
CastScreen::~CastScreen() = default;

Task<std::optional<CastChoice>> CastScreen::ChooseAsync(std::optional<CastVisit> fight, Work work)
{
    // The request also marks the screen as open, so a second call returns empty and leaves the
    // running visit alone.
    if (_request)
        co_return {};
    _request = Request{std::move(fight), std::move(work), {}};
    OldTemplate().SetScreen(_request->Fight ? "CombatCastScreen" : "CastScreen");
    const ScreenPtr self = Self();
    std::optional<CastChoice> chosen;
    co_await Finally(
        [&]() -> Task<> {
            // The screen beneath is noted when the lambda is made, before the wipe starts. If
            // another one is on top when the push is due, this screen isn't pushed over it.
            const auto push = [=, this, beneath = _needs->Navigator->Current()] {
                return _needs->Navigator->Current() == beneath ? _needs->Navigator->PushUnfaded(self) : Task<>();
            };
            co_await _needs->Fade->StripeWipeAsync(push, [this] { return WipedPart(); }, CastOpenWipe::Seconds);
            BeginChoice();
            co_await _needs->Navigator->WhenOffStackAsync(self);
        },
        [&] {
            // Copied first, because the reset destroys the choice along with the request.
            chosen = _request->Chosen;
            _request.reset();
        });
    co_return chosen;
}

void CastScreen::BeginChoice()
{
    if (!_table)
        return; // the screen has closed already
    _takesInput = true;
    _table->SetOpen(true);
    // The fighter goes the same way as a click on a party slot, so one who can't cast brings up
    // the same dialogue.
    if (_request->Fight)
        Forget(ChooseCasterAsync(_request->Fight->PartySlot), _logger);
}

/// The part of the screen that opens with a wipe: in the enhanced look, the whole window.
Rect CastScreen::WipedPart() const
{
    if (!_enhanced)
        return CastOpenWipe::CanonicalRect;
    const Ui::ElementPtr stage = Stage();
    const Rect all = Root()->Bound();
    const Vec2 corner = stage->ToLocal({all.x, all.y});
    return {corner.x, corner.y, all.width, all.height};
}

std::shared_ptr<EnhancedCastLayout> CastScreen::MakeEnhanced()
{
    if (!GameOptions::IsOn(EnhancedFeature::Casting))
        return nullptr;
    // All six start closed, and each school with a button in the current template is taken out. If
    // only 0 and 3 have buttons, then 1, 2, 4 and 5 stay closed.
    std::set<int> closed{0, 1, 2, 3, 4, 5};
    for (const NavWidget& place : OldTemplate().CurrentNavWidgets())
        closed.erase(SchoolForAction(place.ActionId));
    return EnhancedCastLayout::TryShow(
        {_needs->Art, _needs->Pieces}, Root(),
        {.Ring = _files->Ring, .Closed = std::move(closed), .IsFight = _request->Fight.has_value()});
}

void CastScreen::BuildWhileHidden()
{
    // The order matters: the choice needs the files, and the table needs both of them and the
    // enhanced layout.
    _files = CastFiles::Load(*_needs->Resources, _request->Fight.has_value());
    _choice = std::make_shared<SpellChoice>(_needs->Session, _files, _request->Fight);
    const Ui::ElementPtr stage = Stage();
    _enhanced = MakeEnhanced();
    if (_request->Fight) { // nobody else may cast in this turn
        for (int slot = 0; slot < ActiveParty::Slots; slot++)
            OldTemplate().SetEntryState(FirstPartySlotActionId + slot, _enhanced != nullptr, false);
    }
    _table =
        std::make_shared<CastTable>(CastTable::Needs{
                                        .Session = _needs->Session,
                                        .Files = _files,
                                        .Choice = _choice,
                                        .Letters = _needs->Letters,
                                        .Sounds = _needs->Sounds,
                                        .PlacesChanged = [this] { RenewKeys(); },
                                        .Chosen = [this](CastChoice choice) { Forget(TakeAsync(choice), _logger); },
                                        .Enhanced = _enhanced,
                                        .IsTouch = [this] { return _needs->Pointer->Now().IsTouch(); },
                                    },
                                    *stage);
    if (_enhanced) {
        // A closed school goes through PrimaryAction like an open one, so the check of _takesInput
        // holds for it too.
        _pieces.push_back(_enhanced->ClosedSchoolPressed.Connect([this](int school) {
            _needs->Sounds->Cue(SoundIds::Press);
            PrimaryAction(FirstSchoolActionId + school);
        }));
    } else {
        if (_files->PartyBar)
            ScreenPart::Lay(*stage, *_files->PartyBar, {0, 676, 1600, 524});
        AddPieces(stage);
    }
    // This must wait until _table is assigned: Show calls PlacesChanged, and RenewKeys would
    // otherwise find no table and leave out its stops.
    _table->Show();
}

void CastScreen::AddPieces(const Ui::ElementPtr& stage)
{
    // A fight shows only this panel. _casterMark stays null, which makes later calls of MarkCaster
    // do nothing.
    if (_request->Fight) {
        ReportErrors([&] {
            ParchmentPanel panel(_needs->Resources, _needs->Letters);
            panel.Build(stage);
            panel.ShowPortrait(_choice->Caster());
            panel.Show(_request->Fight->Caster);
        });
        return;
    }
    _pieces.push_back(_needs->Pieces->ShowHeads(Root(), FirstPartySlotActionId));
    _pieces.push_back(_needs->Pieces->ShowSpellStrip(Root()));
    if (const auto place = OldTemplate().TryGetElementRect(UserInterface::CompassWindowActionId))
        _pieces.push_back(_needs->Pieces->ShowCompass(Root(), *place));
    _casterMark = Ui::Inert("cast_caster_highlight");
    _casterMark->SetClass("cast-caster-highlight");
    if (const auto& frame = _files->Icons[CastCasterHighlight::Icon])
        SpriteBackground::SetNativeSizeTopLeft(*_casterMark, *frame);
    stage->Add(_casterMark);
    MarkCaster();
}

void CastScreen::MarkCaster()
{
    if (!_casterMark)
        return;
    const Rect place = CastCasterHighlight::SlotRect(_choice->Slot());
    // The mark disappears as soon as a spell is chosen. It is also hidden for a negative slot,
    // whose rectangle would lie off to the left: slot -1 gives x = 75 - 280 = -205.
    const bool isMarked = _choice->Slot() >= 0 && !_request->Chosen;
    PlaceAt(*_casterMark, place).Display(isMarked ? Ui::Display::Flex : Ui::Display::None);
}

// The request is left alone here, because ChooseAsync still has to read the choice from it.
void CastScreen::OnDisable()
{
    _takesInput = false;
    if (const auto table = std::exchange(_table, nullptr))
        table->Remove();
    _pieces.clear();
    _enhanced = nullptr;
    _casterMark = nullptr;
    _choice = nullptr;
}

void CastScreen::Leave()
{
    // The exchange lets only the first call through, so the screen isn't closed twice. A call
    // during a spell's work does nothing either.
    if (!std::exchange(_takesInput, false))
        return;
    _table->SetOpen(false);
    Forget(_needs->Navigator->CloseUnfaded(*this), _logger);
}

Task<> CastScreen::ChooseCasterAsync(int slot)
{
    // The empty slot is tested first, since TryGoBack may drop the spell whose power is being
    // chosen. In the old look it refuses instead, and the caster stays.
    if (_choice->CharacterIn(slot) < 0 || !_table->TryGoBack())
        co_return;
    const int before = _choice->Slot();
    if (!_choice->ChooseCaster(slot)) {
        _needs->Session->Marching.EventActor = _choice->CharacterIn(slot); // the dialogue speaks of him
        co_await _needs->Dialogs->ShowById(NotASpellcasterDialog, Left());
        co_return;
    }
    MarkCaster();
    // For the same slot there is nothing to redraw: if a power was being chosen, TryGoBack has
    // already brought the signs back.
    if (_choice->Slot() != before)
        _table->Show();
}

/// The screen closes even if the spell fails.
Task<> CastScreen::TakeAsync(CastChoice choice)
{
    if (!_takesInput)
        co_return;
    // Set before MarkCaster, which hides the mark once there is a choice.
    _request->Chosen = choice;
    MarkCaster();
    Task<> work;
    if (_request->DoWork) {
        _takesInput = false;
        _table->SetOpen(false);
        if (_enhanced)
            _enhanced->ForgetCaster();
        else
            OldTemplate().SetEntryState(ExitActionId, false, false); // a spell's map has its own exit button
        const CancelToken token = Left();
        // The work gets its own copies, because _request may be reset while it still runs.
        work = Start(
            [run = _request->DoWork, caster = _choice->Caster(), choice, token] { return run(caster, choice, token); });
        co_await work.Ended();
        // The screen has closed during the work. Going on would set _takesInput on a closed
        // screen.
        if (token.IsCancelled())
            co_return;
        // Leave does nothing unless this is set.
        _takesInput = true;
    }
    Leave();
    // Awaited only after Leave, so that an error from the spell can't keep the screen open.
    // Without DoWork this is an empty task.
    co_await work;
}

void CastScreen::PrimaryAction(int actionId)
{
    if (!_takesInput)
        return;
    if (actionId == ExitActionId)
        Leave();
    else if (const int school = SchoolForAction(actionId); school != None)
        Forget(_table->ChangeSchoolAsync(school), _logger);
    else if (const int slot = PartySlotForAction(actionId); slot != None)
        Forget(ChooseCasterAsync(slot), _logger);
    else
        _logger.LogInformation("CastScreen: button {ActionId} has no handler yet.", actionId);
}

Task<> CastScreen::SecondaryAction(int actionId)
{
    const bool isSchool = SchoolForAction(actionId) != None;
    if (isSchool || actionId == ExitActionId)
        co_await _needs->Dialogs->ShowById(isSchool ? SchoolButtonHelpDialog : ExitButtonHelpDialog, Left());
}

/// The key M closes the screen. In the old look, it does so only until a spell is chosen.
bool CastScreen::OnUnmatchedScancode(int key)
{
    constexpr int m = 50;
    if (key == m && _choice && (_enhanced || _choice->Spell() < 0))
        Leave();
    // The key counts as handled even when it closes nothing.
    return key == m;
}

void CastScreen::RenewKeys()
{
    std::vector<NavWidget> places = OldTemplate().CurrentNavWidgets();
    if (_table)
        std::ranges::move(_table->Stops(), std::back_inserter(places));
    // The enhanced layout gets the joined list of buttons and table stops, so it has to come last.
    if (_enhanced)
        places = _enhanced->Stops(std::move(places));
    Object().Find<MenuLayerHost>()->SetWidgets(std::move(places));
}

} // namespace Quillmere
