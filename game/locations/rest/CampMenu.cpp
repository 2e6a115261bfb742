/*
 * Runs the camp screen, where the party sleeps until an hour chosen on the dial or until it is
 * rested. RestAsync hands the sleeping to the rest service, and SleepsOnAsync decides after each
 * hour whether it goes on. `_rest` has a value only during a sleep, and the buttons, the dial and
 * the cancel key all go by it. `_showing` lasts from BuildWhileHidden to OnDisable, and `_isLeft`
 * turns further actions away once the camp is closing.
 */
#include "game/locations/rest/CampMenu.hpp"

#include "engine/scene/SceneObject.hpp"
#include "engine/tasks/Finally.hpp"
#include "engine/tasks/Wait.hpp"
#include "engine/ui/Inert.hpp"
#include "game/core/session/GameClock.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/MarchingParty.hpp"
#include "game/core/session/PartyMembers.hpp"
#include "game/core/session/StoryProgress.hpp"
#include "game/dialogue/IDialogManager.hpp"
#include "game/locations/rest/PartyRest.hpp"
#include "game/options/GameOptions.hpp"
#include "game/records/rules/EncampData.hpp"
#include "game/records/state/GameTime.hpp"
#include "game/rules/party/Camp.hpp"
#include "game/rules/party/UpkeepEngine.hpp"
#include "game/ui/framework/IScreenFade.hpp"
#include "game/ui/framework/ScreenNavigator.hpp"
#include "game/ui/framework/SpriteBackground.hpp"
#include "game/ui/framework/templates/UserInterfaceLoader.hpp"

namespace Quillmere {

// These are action ids as well as places in the template. SecondaryAction needs them to stay
// consecutive.
enum Place { Exit = 192, Camp = 193, Stop = 194 };
// Stands for no stone under the pointer, and as the target of a rest for sleeping until the party
// is rested. No hour of the day equals it.
constexpr int NoHour = -1;

// ---- Coming and going

Task<> CampMenu::OpenAsync()
{
    const ScreenPtr self = Self();
    // The screen beneath is noted now, but the push may come later, during the wipe. If another
    // screen has come up by then, the camp isn't opened.
    co_await ChangeAsync([=, this, beneath = _needs.Navigator->Current()] {
        return _needs.Navigator->Current() == beneath ? _needs.Navigator->PushOver(self) : Task<>();
    });
    co_await _needs.Navigator->WhenOffStackAsync(self);
}

void CampMenu::Leave()
{
    // The player, the chosen hour and a party that is down can all ask to leave. Only the first
    // request closes the screen.
    if (!std::exchange(_isLeft, true))
        Forget(ChangeAsync([this] { return _needs.Navigator->Close(*this); }), _logger);
}

Task<> CampMenu::ChangeAsync(std::function<Task<>()> change)
{
    if (GameOptions::Enhanced())
        return change();
    return _needs.Fade->StripeWipeAsync(std::move(change), [this] { return OldTemplate().PanelRect(); });
}

void CampMenu::BuildWhileHidden()
{
    const RestArt art = RestArt::Load(*_needs.Files, "OPTIONS.PAL", "CampMenu");
    // Kept when the screen is disabled, so it is built once and not at each opening. It needs all
    // three files.
    if (!_shaded.Texture && art.Picture && art.Pens && art.Dial)
        _shaded = ShadedPicture::Build(*art.Picture, *art.Pens, *art.Dial);
    // Counted from the opening of the camp and not from each rest, so several short rests add up
    // towards the cure of sickness.
    _since = _needs.Session->Clock.Ticks();
    _curesSickness = true;
    _isLeft = false;

    const Ui::ElementPtr stage = Stage();
    const Rect panel = OldTemplate().PanelRect();
    const auto picture = Ui::Inert("OrvCampBackdrop");
    PlaceAt(*picture, panel);
    // The picture is a whole old screen, shifted so that it lines up with the panel: for a panel
    // at (100, 50) it begins at (-100, -50).
    if (art.Picture)
        SpriteBackground::SetOldScreen(*picture, *art.Picture, {-panel.x, -panel.y});
    if (GameOptions::IsOn(EnhancedFeature::FullScreenTravel)) // otherwise the old screen beneath has a frame
        picture->Add(Ui::Box("camp-frame"));
    const auto pieces = Ui::Layer("camp_pieces");
    stage->Insert(0, picture);
    stage->Insert(1, pieces);
    if (art.Dial)
        WireDial(*pieces, art.Dial);
    _showing.emplace(Showing{
        .Dial = RestDialView(*pieces, art, _shaded),
        .Party = RestPartyTableView(*pieces, {.Session = _needs.Session, .Letters = _needs.Letters, .Pens = art.Pens}),
        .Info = {},
    });
    if (GameOptions::Enhanced())
        _showing->Info.emplace(
            *stage, panel, _isInfoOpen,
            CampInfoView::Needs{.Session = _needs.Session, .Letters = _needs.Letters, .Art = _needs.Art});
    Refresh();
}

void CampMenu::OnDisable()
{
    // Must be read before the views are destroyed in the next step. BuildWhileHidden opens the
    // sheet again if it was open.
    if (_showing && _showing->Info)
        _isInfoOpen = _showing->Info->IsOpen();
    _showing.reset();
    _latch.Clear();
    _hovered = NoHour;
    // This only asks the sleep to stop. `_rest` is emptied by the cleanup in RestAsync, whose
    // Refresh then finds nothing to show.
    if (_rest)
        _rest->Stop.Cancel();
}

// ---- What it shows

void CampMenu::Refresh()
{
    if (!_showing)
        return;
    ShowButtons();
    ShowDial();
    _showing->Party.Refresh();
    if (_showing->Info)
        _showing->Info->Refresh();
}

void CampMenu::ShowButtons()
{
    auto& places = OldTemplate();
    const bool isResting = _rest.has_value(), heals = !isResting && !PartyIsRested();
    for (const auto& [place, isThere] : {std::pair(Camp, heals), {Exit, !isResting}, {Stop, isResting}})
        places.SetEntryState(place, isThere, isThere);
    // Without the button for camping, Exit moves to the corner of Stop but keeps its own size.
    // When the party can heal again, it goes back to its place in the template.
    const auto stop = places.TryGetEntryRect(Stop), exit = places.TryGetEntryRect(Exit);
    if (heals || !stop || !exit)
        places.ClearEntryPlace(Exit);
    else
        places.SetEntryPlace(Exit, {stop->x, stop->y, exit->width, exit->height});
}

void CampMenu::ShowDial()
{
    const GameClock& clock = _needs.Session->Clock;
    RestDialView::Hours hours{.Now = clock.HourOfDay()};
    if (_rest) {
        hours.SpanStart = _rest->FromHour;
        hours.SpanEnd = hours.Now;
        hours.Target = _rest->TargetHour;
    } else {
        hours.Highlighted = _hovered;
    }
    _showing->Dial.ShowHours(hours);
    _showing->Dial.ShowTime(static_cast<int>(clock.Ticks() % GameTime::UnitsPerDay));
}

// ---- The dial under the pointer

void CampMenu::WireDial(Ui::Element& layer, std::shared_ptr<const EncampData> dial)
{
    constexpr int help = EncampDial::StoneHelpDialog;
    const EncampArea area = dial->ClockHitBounds();
    const auto place = std::make_shared<Ui::Element>("OrvCampDialHit");
    PlaceAt(*place, Rect(area.X, area.Y, area.Width, area.Height));
    const auto stoneAt = [dial, corner = Vec2(area.X, area.Y)](const Ui::PointerEvent& event) {
        // The event is measured from the corner of the sensitive area, the stones from that of the
        // screen. With the area at (100, 80), a click at (5, 7) in it becomes (105, 87).
        const Vec2 at = event.Local(*event.target) + corner;
        const int x = static_cast<int>(at.x), y = static_cast<int>(at.y);
        const int stone = event.kind == Ui::PointerKind::Touch ? dial->ClockEntryNear(x, y) : dial->ClockEntryAt(x, y);
        return stone < EncampDial::Stones ? stone : NoHour; // a rest until any other hour would never end
    };
    place->On<Ui::PointerDown>([=, this](Ui::PointerDown& event) {
        const int stone = stoneAt(event);
        if (event.button == PointerButton::Primary)
            _latch.Frame(stone, true);
        else if (event.button == PointerButton::Secondary && stone != NoHour)
            Forget(_needs.Dialogs->ShowById(help, Left()), _logger);
    });
    place->On<Ui::PointerMove>([=, this](Ui::PointerMove& event) {
        Hover(stoneAt(event)); // moving to another stone doesn't change which one is pressed
    });
    place->On<Ui::PointerLeave>([this](Ui::PointerLeave&) {
        // A press is forgotten when the pointer leaves the dial, so that letting go later doesn't
        // start a rest.
        _latch.Clear();
        Hover(NoHour);
    });
    place->On<Ui::PointerUp>([=, this](Ui::PointerUp& event) {
        if (event.button != PointerButton::Primary)
            return;
        if (const int stone = _latch.Frame(stoneAt(event), false); stone != NoHour)
            Forget(RestAsync(stone), _logger);
    });
    layer.Add(place);
}

void CampMenu::Hover(int stone)
{
    // The stone is remembered during a rest as well, but the dial shows the rest then. The Refresh
    // at its end brings the highlight back.
    if (std::exchange(_hovered, stone) != stone && !_rest)
        ShowDial();
}

// ---- What the player does

void CampMenu::PrimaryAction(int actionId)
{
    constexpr int cancelKey = 1;
    if (!_showing || _isLeft)
        return;
    // The cancel key means whichever of the two buttons is there now. The check further down
    // ignores the other one.
    if (actionId == cancelKey)
        actionId = _rest ? Stop : Exit;
    if (actionId == Camp)
        return Forget(RestAsync(NoHour), _logger);
    if (actionId != (_rest ? Stop : Exit))
        return;
    // Stop ends the sleep and also leaves the camp, so there is no return here.
    if (_rest)
        _rest->Stop.Cancel();
    Leave();
}

Task<> CampMenu::SecondaryAction(int actionId)
{
    constexpr int fromPlaceToHelp = 45;
    // The help for the three buttons follows in the same order: 192 + 45 = 237 for Exit, then 238
    // and 239.
    if (_showing && actionId >= Exit && actionId <= Stop)
        co_await _needs.Dialogs->ShowById(actionId + fromPlaceToHelp, Left());
}

// ---- Rest

Task<> CampMenu::RestAsync(int targetHour)
{
    // Only one rest runs at a time. A party that is already rested may still sleep until a chosen
    // hour, but not without one.
    if (_rest || !_showing || _isLeft || (targetHour == NoHour && PartyIsRested()))
        co_return;
    const GameClock& clock = _needs.Session->Clock;
    const std::int64_t start = clock.Ticks();
    _rest.emplace(Rest{.FromHour = clock.HourOfDay(), .TargetHour = targetHour, .Health = Health()});
    Refresh();
    co_await Finally(
        [&] {
            return _needs.Rest->SleepAsync(
                UpkeepEngine::PartialRestQuality, [this](int hours) { return SleepsOnAsync(hours); },
                _rest->Stop.Token());
        },
        [&] {
            // Emptied before Refresh, which would otherwise still show the buttons and the dial of
            // a rest.
            _rest.reset();
            Refresh();
            _logger.LogInformation("Rested {Hours} game hours.", (clock.Ticks() - start) / GameTime::UnitsPerHour);
        });
}

/// Called after each hour. False when the party gets up.
Task<bool> CampMenu::SleepsOnAsync(int hours)
{
    constexpr int longest = 1000;
    constexpr double lookAtTheDial = 0.465;
    const CancelToken stop = _rest->Stop.Token();
    GameSession& session = *_needs.Session;
    // Happens at most once in each stay, since BuildWhileHidden alone sets the flag again.
    if (CampSickCure::Due(_curesSickness, _since, session.Clock.Ticks())) {
        _curesSickness = false;
        session.Party.CureSicknessAcrossParty();
    }
    if (session.Progress.EveryoneIsDown()) {
        Leave();
        co_return false;
    }
    Refresh();
    co_await NextUpdate(stop);
    // Checked only after an hour has passed, so choosing the present hour means sleeping a full
    // day: from 8 until 8 takes 24 hours.
    if (_rest->TargetHour == session.Clock.HourOfDay()) {
        co_await Delay(lookAtTheDial, Clock::Real, stop);
        Leave();
        co_return false;
    }
    // Compares each member with the hour before. From 40 and 30 to 41 and 29 counts as harm,
    // because 30 isn't at most 29, although the sum is the same. A different number of members
    // counts as harm too.
    const std::vector<int> before = std::exchange(_rest->Health, Health());
    const bool doesHarm = !std::ranges::equal(before, _rest->Health, std::less_equal()); // to the poisoned or hungry
    // Unlike the endings above, this one leaves the camp open. Harm doesn't end a sleep until a
    // chosen hour.
    if (_rest->TargetHour == NoHour && (PartyIsRested() || doesHarm))
        co_return false;
    if (hours == longest)
        _logger.LogError(
            "Rest hit the {Hours}-hour spin guard: the party is below {Percent}% and nobody is Near-death, "
            "so neither of the original's endings can ever fire. That is an upkeep defect, not a long "
            "sleep.",
            hours, UpkeepEngine::PartialRestCapPercent);
    // Ends the sleep at 1000 hours, whatever else holds.
    co_return hours < longest;
}

std::vector<int> CampMenu::Health() const
{
    std::vector<int> pools;
    // The order is that of the active party, which lets SleepsOnAsync compare two lists place by
    // place.
    for (const int character : _needs.Session->Marching.ActivePartyIndices)
        pools.push_back(_needs.Session->Party.Pool(character));
    return pools;
}

bool CampMenu::PartyIsRested() const
{
    return !_needs.Session->Party.NeedsRest(UpkeepEngine::PartialRestCapPercent);
}

} // namespace Quillmere
