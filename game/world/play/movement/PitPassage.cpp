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

namespace Quillmere {

void PitPassage::Fall()
{
    constexpr int nearDeath = 100;
    GameSession& session = _place->Session();
    for (const int character : session.Marching.ActivePartyIndices) {
        if (ActorStats* const stats = session.Party.StatsOf(character))
            ConditionEngine::Apply(*session.Party.ConditionsOf(character), ActorCondition::NearDeath, nearDeath,
                                   &(*stats)[ActorAttribute::Health], &(*stats)[ActorAttribute::Stamina]);
    }
    session.Progress.PartyDeathState = PitDescent::PartyDeathStateOnFall;
    _sounds->Cue(PitDescent::FallSoundId);

    PartyPlace::Spot spot = _place->Now();
    const auto bottom = _place->Collision().DescentTarget(spot.X, spot.Y, _place->Chosen().DetailLevel);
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
        _place->SyncToGround();
        return Land();
    }
    PartyPlace::Spot spot = _place->Now();
    spot.Eyes = _eyesBefore - static_cast<int>(*_fallen * PitDescent::UnitsASecond);
    _place->MoveTo(spot);
    _place->SyncCamera();
}

void PitPassage::Land()
{
    Forget(_dialogs->ShowById(PitDescent::LandingDialogId));
}

Task<> PitPassage::SwingAcrossAsync(bool axisIsY, int pitX, int pitY, int startAcross, int landingAcross,
                                    CancelToken left)
{
    _isCrossing = true;
    co_await Finally(
        [=, this]() -> Task<> {
            PartyPlace::Spot spot = _place->Now();
            const int eyes = spot.Eyes;
            _place->SetHeading(
                Wrap<std::uint16_t>(PitRopeCrossing::CrossingHeading(axisIsY, startAcross, landingAcross)));
            (axisIsY ? spot.X : spot.Y) = axisIsY ? pitX : pitY;
            _place->MoveTo(spot);
            _place->SyncCamera();
            co_await MoveAlongAsync(axisIsY, startAcross, [eyes](int) { return eyes; }, left);

            const int middle = axisIsY ? pitY : pitX;
            const auto hasSwung = std::make_shared<bool>(false);
            co_await MoveAlongAsync(
                axisIsY, landingAcross,
                [=, this](int across) {
                    const int away = across - middle;
                    if ((away < 0) == (landingAcross < middle) && !std::exchange(*hasSwung, true))
                        _sounds->Cue(PitRopeCrossing::SwingSoundId);
                    if (!PitRopeCrossing::IsSagging(away))
                        return eyes;
                    return PitRopeCrossing::SagHeightAt(away);
                },
                left);
            _place->SyncToGround();
        },
        [this] { _isCrossing = false; });
}

Task<> PitPassage::MoveAlongAsync(bool axisIsY, int target, std::function<int(int across)> eyesAt, CancelToken left)
{
    const int from = axisIsY ? _place->Now().Y : _place->Now().X;
    const double distance = std::abs(target - from);
    for (double gone = 0; gone < distance;) {
        co_await NextUpdate(left);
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
