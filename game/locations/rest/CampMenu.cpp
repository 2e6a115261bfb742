#include "game/locations/rest/CampMenu.hpp"

#include "engine/scene/SceneObject.hpp"
#include "engine/tasks/Finally.hpp"
#include "engine/tasks/Wait.hpp"
#include "engine/ui/Inert.hpp"
#include "engine/ui/Panel.hpp"
#include "game/core/session/GameClock.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/MarchingParty.hpp"
#include "game/core/session/PartyMembers.hpp"
#include "game/core/session/StoryProgress.hpp"
#include "game/dialogue/IDialogManager.hpp"
#include "game/locations/CampPartyStats.hpp"
#include "game/locations/rest/PartyRest.hpp"
#include "game/options/GameOptions.hpp"
#include "game/records/rules/EncampData.hpp"
#include "game/records/state/GameTime.hpp"
#include "game/rules/PartyDownState.hpp"
#include "game/rules/party/Camp.hpp"
#include "game/rules/party/UpkeepEngine.hpp"
#include "game/ui/framework/IScreenFade.hpp"
#include "game/ui/framework/IScreenNavigator.hpp"
#include "game/ui/framework/SpriteBackground.hpp"
#include "game/ui/framework/templates/UserInterfaceLoader.hpp"

namespace Quillmere {

enum Place { Exit = 192, Camp = 193, Stop = 194 };
constexpr int NoHour = -1;

// ---- Coming and going

Task<> CampMenu::OpenAsync()
{
    const ScreenPtr self = Self();
    co_await ChangeAsync([=, this, beneath = _needs.Navigator->Current()] {
        return _needs.Navigator->Current() == beneath ? _needs.Navigator->PushOver(self) : Task<>();
    });
    co_await _needs.Navigator->WhenOffStackAsync(self);
}

void CampMenu::Leave()
{
    if (!std::exchange(_isLeft, true))
        Forget(ChangeAsync([this] { return _needs.Navigator->Close(*this); }), _logger);
}

Task<> CampMenu::ChangeAsync(std::function<Task<>()> change)
{
    if (GameOptions::Enhanced())
        return change();
    return _needs.Fade->StripeWipeAsync(std::move(change), [this] { return Places().PanelRect(); });
}

Task<> CampMenu::BuildWhileHiddenAsync()
{
    const RestArt art = co_await RestArt::LoadAsync(_needs.Files, "OPTIONS.PAL", "CampMenu");
    if (!IsActiveAndEnabled())
        co_return;
    if (!_shaded.Texture && art.Picture && art.Pens && art.Dial)
        _shaded = ShadedPicture::Build(*art.Picture, *art.Pens, *art.Dial);
    _since = _needs.Session->Clock.Ticks();
    _curesSickness = true;
    _isLeft = false;

    Root()->SetClass("camp-cover");
    const Ui::ElementPtr stage = Stage();
    const Rect panel = Places().PanelRect();
    const auto picture = Ui::Inert("OrvCampBackdrop");
    PlaceAt(*picture, panel);
    if (GameOptions::IsOn(EnhancedFeature::FullScreenTravel)) // else it lies in the frame of the screen beneath
        picture->Add(Ui::Box("camp-frame"));
    stage->Insert(0, picture);
    const auto [dial, table] = AddHalves(*stage, panel, art);
    if (art.Dial)
        WireDial(*dial, art.Dial);
    _showing.emplace(Showing{
        .Dial = RestDialView(*dial, art, _shaded),
        .Party = RestPartyTableView(*table, {.Session = _needs.Session, .Letters = _needs.Letters, .Pens = art.Pens}),
        .Info = {},
    });
    for (const int place : {Camp, Exit, Stop}) {
        if (const Ui::ElementPtr button = stage->Find(fmt::format("button_{}", place)))
            table->Add(button);
    }
    if (GameOptions::Enhanced())
        _showing->Info.emplace(
            *table, *stage, panel, _isInfoOpen,
            CampInfoView::Needs{.Session = _needs.Session, .Letters = _needs.Letters, .Art = _needs.Art});
    Refresh();
}

/// The dial and the party's table, each on its part of the old picture. Side by side they are that picture; in an
/// upright window the table lies below the dial, and both are as wide as the window. Where fingers have a wide one, the
/// dial is as high as that. What stands on them keeps the old screen's places.
std::pair<Ui::ElementPtr, Ui::ElementPtr> CampMenu::AddHalves(Ui::Element& stage, const Rect& panel, const RestArt& art)
{
    const EncampArea stones = art.Dial ? art.Dial->ClockHitBounds() : EncampArea();
    const float middle = static_cast<float>(stones.X + stones.Width + CampPartyStats::NameX) / 2;
    const Rect left{panel.x, panel.y, middle - panel.x, panel.height};
    const Rect right{middle, panel.y, panel.Right() - middle, panel.height};
    const auto add = [&](const Rect& part) {
        const auto half = Ui::Inert();
        PlaceAt(*half, part).Overflow(Ui::Overflow::Hidden).TransformOrigin(Ui::Px(0), Ui::Px(0));
        if (art.Picture)
            SpriteBackground::SetOldScreen(*half, *art.Picture, {-part.x, -part.y});
        const auto places = Ui::Inert();
        PlaceAt(*places, {-part.x, -part.y, Canonical::Width, Canonical::Height});
        half->Add(places);
        stage.Add(half);
        return places;
    };
    const std::pair halves(add(left), add(right));
    const auto arrange = [=, &stage, dial = halves.first->Parent(), table = halves.second->Parent()] {
        constexpr float upright = 1.25f; // height by width
        const Rect window = stage.Parent()->Layout().box;
        const Vec2 origin{stage.Layout().box.x, stage.Layout().box.y};
        const auto place = [](Ui::Element& half, Vec2 at, float scale) {
            half.Style().Left(Ui::Px(at.x)).Top(Ui::Px(at.y)).Scale(Vec2{scale, scale});
        };
        const bool isForFingers = stage.Host() && stage.Host()->Root().HasClass("for-fingers");
        const float highDial = window.height / panel.height;
        const float besideIt = std::min(highDial, (window.width - highDial * left.width) / right.width);
        const bool isUpright = window.height > window.width * upright, isLarge = besideIt > 1 && isForFingers;
        stage.Parent()->SetClass("camp-cover--whole", isUpright || isLarge);
        if (isUpright) {
            const float wholeDial = window.width / left.width, wholeTable = window.width / right.width;
            const float height = panel.height * (wholeDial + wholeTable), fit = std::min(1.f, window.height / height);
            const Vec2 corner = Vec2{window.width * (1 - fit), window.height - fit * height} / 2 - origin;
            place(*dial, corner, fit * wholeDial);
            place(*table, corner + Vec2{0, fit * wholeDial * panel.height}, fit * wholeTable);
        } else if (isLarge) {
            const float x = (window.width - highDial * left.width - besideIt * right.width) / 2;
            const float above = (window.height - besideIt * panel.height) / 2;
            place(*dial, Vec2{x, 0} - origin, highDial);
            place(*table, Vec2{x + highDial * left.width, above} - origin, besideIt);
        } else {
            place(*dial, {left.x, left.y}, 1);
            place(*table, {right.x, right.y}, 1);
        }
    };
    stage.Parent()->On<Ui::GeometryChanged>([arrange](Ui::GeometryChanged&) { arrange(); });
    arrange();
    return halves;
}

void CampMenu::OnDisable()
{
    if (_showing && _showing->Info)
        _isInfoOpen = _showing->Info->IsOpen();
    _showing.reset();
    _latch.Clear();
    _hovered = NoHour;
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
    auto& places = Places();
    const bool isResting = _rest.has_value(), heals = !isResting && !PartyIsRested();
    for (const auto& [place, isThere] : {std::pair(Camp, heals), {Exit, !isResting}, {Stop, isResting}})
        places.SetEntryState(place, isThere, isThere);
    const auto stop = places.TryGetEntryRect(Stop);
    if (heals || !stop)
        places.ClearEntryPosition(Exit);
    else
        places.SetEntryPosition(Exit, {stop->x, stop->y});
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
    PlaceAt(*place, {static_cast<float>(area.X), static_cast<float>(area.Y), static_cast<float>(area.Width),
                     static_cast<float>(area.Height)});
    const auto stoneAt = [dial, corner = Vec2(area.X, area.Y)](const Ui::PointerEvent& event) {
        const Vec2 at = event.Local(*event.target) + corner;
        const int x = static_cast<int>(at.x), y = static_cast<int>(at.y);
        const int stone = event.kind == Ui::PointerKind::Touch ? dial->ClockEntryNear(x, y) : dial->ClockEntryAt(x, y);
        return stone < EncampDial::Stones ? stone : NoHour; // no other hour ever comes
    };
    place->On<Ui::PointerDown>([=, this](Ui::PointerDown& event) {
        const int stone = stoneAt(event);
        if (event.button == PointerButton::Primary)
            _latch.Frame(stone, true);
        else if (event.button == PointerButton::Secondary && stone != NoHour)
            Forget(_needs.Dialogs->ShowById(help, Left()), _logger);
    });
    place->On<Ui::PointerMove>([=, this](Ui::PointerMove& event) {
        const int stone = stoneAt(event);
        Hover(stone);
        if (event.held.Has(PointerButton::Primary))
            _latch.Frame(stone, true);
        else if (stone == NoHour)
            _latch.Clear();
    });
    place->On<Ui::PointerLeave>([this](Ui::PointerLeave&) {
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
    if (std::exchange(_hovered, stone) != stone && !_rest)
        ShowDial();
}

// ---- What the player does

void CampMenu::PrimaryAction(int actionId)
{
    constexpr int cancelKey = 1;
    if (!_showing || _isLeft)
        return;
    if (actionId == cancelKey)
        actionId = _rest ? Stop : Exit;
    if (actionId == Camp)
        return Forget(RestAsync(NoHour), _logger);
    if (actionId != (_rest ? Stop : Exit))
        return;
    if (_rest)
        _rest->Stop.Cancel();
    Leave();
}

Task<> CampMenu::SecondaryAction(int actionId)
{
    constexpr int fromPlaceToHelp = 45;
    if (_showing && actionId >= Exit && actionId <= Stop)
        co_await _needs.Dialogs->ShowById(actionId + fromPlaceToHelp, Left());
}

// ---- Rest

Task<> CampMenu::RestAsync(int targetHour)
{
    if (_rest || !_showing || _isLeft || (targetHour == NoHour && PartyIsRested()))
        co_return;
    const GameClock& clock = _needs.Session->Clock;
    const std::int64_t start = clock.Ticks();
    _rest.emplace(Rest{.FromHour = clock.HourOfDay(), .TargetHour = targetHour, .Hunger = Hunger()});
    for (const int character : _needs.Session->Marching.ActivePartyIndices) {
        if (ActorConditions* const conditions = _needs.Session->Party.ConditionsOf(character))
            _rest->Watch.push_back(conditions->EventRaised.Connect([this](ActorCondition condition, bool begins) {
                _rest->Starves |= begins && condition == ActorCondition::Starving;
            }));
    }
    Refresh();
    co_await Finally(
        [&] {
            return _needs.Rest->SleepAsync(
                UpkeepEngine::PartialRestQuality, [this](int hours) { return SleepsOnAsync(hours); },
                _rest->Stop.Token());
        },
        [&] {
            _rest.reset();
            Refresh();
            _logger.LogInformation("Rested {Hours} game hours.", (clock.Ticks() - start) / GameTime::UnitsPerHour);
        });
}

/// Shows an hour that has passed.
Task<bool> CampMenu::SleepsOnAsync(int hours)
{
    constexpr int longest = 1000;
    constexpr double lookAtTheDial = 0.465;
    const CancelToken stop = _rest->Stop.Token();
    GameSession& session = *_needs.Session;
    if (CampSickCure::Due(_curesSickness, _since, session.Clock.Ticks())) {
        _curesSickness = false;
        session.Party.CureSicknessAcrossParty();
    }
    if (PartyDownStates::EndsTheLoop(static_cast<PartyDownState>(session.Progress.PartyDeathState))) {
        Leave();
        co_return false;
    }
    Refresh();
    co_await NextUpdate(stop);
    if (_rest->TargetHour == session.Clock.HourOfDay()) {
        co_await Delay(lookAtTheDial, Clock::Real, stop);
        Leave();
        co_return false;
    }
    const bool isHungrier = _rest->Starves || !std::ranges::equal(Hunger(), _rest->Hunger, std::less_equal());
    if (_rest->TargetHour == NoHour && (PartyIsRested() || isHungrier))
        co_return false;
    if (hours == longest)
        _logger.LogError(
            "Rest hit the {Hours}-hour spin guard: the party is below {Percent}% and nobody is Near-death, "
            "so neither of the original's endings can ever fire. That is an upkeep defect, not a long "
            "sleep.",
            hours, CampOutlookRule::WoundedPercent);
    co_return hours < longest;
}

std::vector<int> CampMenu::Hunger() const
{
    std::vector<int> ranks;
    for (const int character : _needs.Session->Marching.ActivePartyIndices)
        ranks.push_back(_needs.Session->Party.RankOf(character, ActorCondition::Starving));
    return ranks;
}

bool CampMenu::PartyIsRested() const
{
    PartyMembers& party = _needs.Session->Party;
    return std::ranges::all_of(_needs.Session->Marching.ActivePartyIndices, [&](int character) {
        const ActorStats* const stats = party.StatsOf(character);
        return !stats ||
               UpkeepEngine::IsAbovePercent(StatEngine::HealthPool((*stats)[0], (*stats)[1]),
                                            party.EffectivePoolMax(character), CampOutlookRule::WoundedPercent);
    });
}

} // namespace Quillmere
