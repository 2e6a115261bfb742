/*
 * Starts visits and passes calls about the open room on to it. Each run abandons the visit before
 * it, then waits for that one's clean-up before it begins.
 */
#include "game/locations/LocationScenePlayer.hpp"

#include "game/core/session/GameSession.hpp"
#include "game/locations/LocationRoom.hpp"
#include "game/locations/LocationVisit.hpp"

namespace Quillmere {

Task<> LocationScenePlayer::RunAsync(int scene, int letter, std::function<void()> leaving)
{
    Abandon();
    const auto visit = std::make_shared<LocationVisit>(_tools);
    _visit = visit;
    _held = _tools->Session->HoldParty();
    // The task before is captured before _latest is replaced, which chains the visits.
    const Task<> run = Start([=, before = _latest]() -> Task<> {
        co_await before.Ended();
        co_await visit->RunAsync(GdsSceneRules::UnpackScene(scene, letter), leaving);
    });
    _latest = run;
    co_await run.Ended();
    // If a newer visit has taken over, _visit and _held belong to it and must be left alone.
    if (_visit == visit) {
        _visit = nullptr;
        _held.End();
    }
    // Failures of an abandoned visit aren't passed on.
    if (!visit->IsAbandoned())
        co_await run;
}

void LocationScenePlayer::Abandon()
{
    _held.End();
    if (const auto visit = std::exchange(_visit, nullptr))
        visit->Abandon();
}

bool LocationScenePlayer::IsOpen() const
{
    return _visit && !_visit->IsAbandoned();
}

bool LocationScenePlayer::CoversLand() const
{
    return _visit && _visit->IsUp();
}

Task<> LocationScenePlayer::RevealAsync()
{
    return _visit && _visit->Room() ? _visit->Room()->RevealAsync() : Task<>();
}

void LocationScenePlayer::Cover()
{
    if (_visit && _visit->Room())
        _visit->Room()->Cover();
}

} // namespace Quillmere
