/*
 * Takes the party into a pit or across it on a rope. Fall does its harm at once and puts the party
 * over the pit, Tick lowers it frame by frame, and Land shows the closing dialogue.
 * SwingAcrossAsync walks up by ordinary steps, covers the rest of the way to the edge, and then
 * moves the party along an arc to the other side. The rope part sets places directly, so no
 * triggers react to it.
 */
#include "game/world/play/movement/PitPassage.hpp"

#include "engine/tasks/Finally.hpp"
#include "engine/tasks/FrameLoop.hpp"
#include "game/audio/IMenuSoundService.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/MarchingParty.hpp"
#include "game/core/session/PartyMembers.hpp"
#include "game/core/session/StoryProgress.hpp"
#include "game/dialogue/IDialogManager.hpp"
#include "game/rules/party/ConditionEngine.hpp"
#include "game/world/model/rules/Pits.hpp"
#include "game/world/model/rules/ProximityWorld.hpp"
#include "game/world/triggers/IHotspotService.hpp"

namespace Quillmere {

void PitPassage::Fall()
{
    constexpr int nearDeath = 100;
    GameSession& session = _place->Session();
    for (const int character : session.Marching.ActivePartyIndices) {
        // Those without stats are passed over.
        if (ActorStats* const stats = session.Party.StatsOf(character))
            ConditionEngine::Apply(*session.Party.ConditionsOf(character), ActorCondition::NearDeath, nearDeath,
                                   &(*stats)[ActorAttribute::Health], &(*stats)[ActorAttribute::Stamina]);
    }
    session.Progress.PartyDeathState = PitDescent::PartyDeathStateOnFall;
    _sounds->Cue(PitDescent::FallSoundId);

    PartyPlace::Spot spot = _place->Now();
    const auto bottom = _place->Collision().NearestPit(spot.X, spot.Y);
    // With no pit to sink into, the party lands at once, its harm already done.
    if (!bottom)
        return Land();
    spot.X = bottom->X;
    spot.Y = bottom->Y;
    _place->MoveTo(spot);
    _eyesBefore = spot.Eyes;
    _fallen = 0;
    _place->SyncCamera();
}

void PitPassage::Tick(double seconds)
{
    if (!IsFalling())
        return;
    *_fallen += seconds;
    if (*_fallen >= PitDescent::Seconds) {
        _fallen.reset();
        return Land();
    }
    PartyPlace::Spot spot = _place->Now();
    // Reckoned from the height at the start, not from the last frame, so the fractions cut off
    // don't add up.
    spot.Eyes = _eyesBefore - static_cast<int>(*_fallen * PitDescent::UnitsASecond);
    _place->MoveTo(spot);
    _place->SyncCamera();
}

void PitPassage::Land()
{
    Forget(_dialogs->ShowById(PitDescent::LandingDialogId));
}

Task<bool> PitPassage::SwingAcrossAsync(bool axisIsY, int pitX, int pitY, int startAcross, int landingAcross,
                                        CancelToken left)
{
    // The body can end in several places, so the flag is cleared by the second function given to
    // Finally and not at the end of the body.
    _isCrossing = true;
    co_return co_await Finally(
        [=, this]() -> Task<bool> {
            PartyPlace::Spot spot = _place->Now();
            _place->SetHeading(
                Wrap<std::uint16_t>(PitRopeCrossing::CrossingHeading(axisIsY, startAcross, landingAcross)));
            (axisIsY ? spot.X : spot.Y) = axisIsY ? pitX : pitY;
            // Lines the party up with the pit: when it crosses along Y, its X becomes pitX, and
            // the other way round.
            _place->MoveTo(spot);
            _place->SyncCamera();
            if (!co_await WalkUpToAsync({pitX, pitY}, std::abs(startAcross - (axisIsY ? pitY : pitX)), left))
                co_return false;
            const int eyes = _place->Now().Eyes;
            // Steps stop up to one step short of the edge. This covers the rest at an even height.
            co_await MoveAlongAsync(axisIsY, startAcross, [eyes](int) { return eyes; }, left);

            const int middle = axisIsY ? pitY : pitX;
            // Shared, because the function that sets it is passed on by value, and its copies must
            // agree on whether the sound was played.
            const auto hasSwung = std::make_shared<bool>(false);
            co_await MoveAlongAsync(
                axisIsY, landingAcross,
                [=, this](int across) {
                    const int away = across - middle;
                    // True from the middle on: with the middle at 1000 and the landing at 1300,
                    // the sound comes at the first place from 1000 upwards.
                    if ((away < 0) == (landingAcross < middle) && !std::exchange(*hasSwung, true))
                        _sounds->Cue(PitRopeCrossing::SwingSoundId);
                    if (!PitRopeCrossing::IsSagging(away))
                        return eyes;
                    return PitRopeCrossing::SagHeightAt(away);
                },
                left);
            // The swing ends at the height of the near side; this sets the party on the ground
            // where it lands.
            _place->SyncToGround();
            co_return true;
        },
        [this] { _isCrossing = false; });
}

/// By ordinary steps, so that the land can answer each. False when one of them doesn't stand, or leads into a fight.
Task<bool> PitPassage::WalkUpToAsync(RoadTravel::Offset pit, int distance, CancelToken left)
{
    const int step = _steps.DistanceOf(StepSize::Small);
    const auto toGo = [&] {
        const PartyPlace::Spot now = _place->Now();
        // The longer of the two axes counts. With the pit 600 away and a distance of 300, 300 are
        // left, which makes three steps of 100.
        return std::max(std::abs(pit.X - now.X), std::abs(pit.Y - now.Y)) - distance;
    };
    while (toGo() >= step) {
        const PartyPlace::Spot now = _place->Now();
        const auto ahead = _place->Ground()->ProbeWalkable(now.X, now.Y, _place->Heading(), step);
        // One more step would lead into a pit, so the walk ends here. It has succeeded only if
        // this is the pit to be crossed.
        if (ahead && ahead->Kind == WorldEntityType::Pit)
            co_return _place->Collision().NearestPit(now.X, now.Y) == pit;
        if (!_steps.Step(true, StepSize::Small) || _steps.MeetsFight())
            co_return false;
        _place->GlideFrom = now;
        // The party already stands at the new place; this loop only brings the camera after it
        // before the next step.
        for (double gone = 0; gone < step; gone += FrameLoop::Current().Now().step * PitRopeCrossing::UnitsASecond) {
            _place->GlideShare = static_cast<float>(gone / step);
            _place->SyncCamera();
            co_await NextUpdate(left);
        }
        _place->GlideShare = 1;
        _place->SyncCamera();
        co_await _triggers->SayAsync(0);
    }
    co_return true;
}

Task<> PitPassage::MoveAlongAsync(bool axisIsY, int target, std::function<int(int across)> eyesAt, CancelToken left)
{
    const int from = axisIsY ? _place->Now().Y : _place->Now().X;
    const double distance = std::abs(target - from);
    for (double gone = 0; gone < distance;) {
        co_await NextUpdate(left);
        // Cut off at the full distance, so the last move ends exactly on the target. If the party
        // is already there, the loop doesn't run at all.
        gone = std::min(gone + FrameLoop::Current().Now().step * PitRopeCrossing::UnitsASecond, distance);
        PartyPlace::Spot spot = _place->Now();
        int& across = axisIsY ? spot.Y : spot.X;
        across = from + static_cast<int>(target > from ? gone : -gone);
        spot.Eyes = eyesAt(across);
        _place->MoveTo(spot);
        _place->SyncCamera();
    }
}

} // namespace Quillmere
