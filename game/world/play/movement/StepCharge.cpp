/*
 * Turns the party's steps, whole or small, into game time and a count of whole steps. Charge keeps
 * in _parts how far a glide has come, and PartsOf tells it when the small steps add up to a whole
 * one.
 */
#include "game/world/play/movement/StepCharge.hpp"

#include "game/core/session/GameClock.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/SessionPlace.hpp"
#include "game/world/model/rules/Steps.hpp"

namespace Quillmere {

int StepCharge::PartsOf(StepSize size) const
{
    const MovementData& steps = _place.Steps();
    return std::max(1, steps.StepDistanceFor(WholeFor(size)) / std::max(1, steps.StepDistanceFor(size)));
}

void StepCharge::Charge(bool stands, StepSize size, bool isFree)
{
    const MovementData& steps = _place.Steps();
    const StepSize whole = WholeFor(size);
    const int parts = PartsOf(size);
    Stepped.Raise(parts);

    GameSession& session = _place.Session();
    const int taken = Taken(size);
    if (stands && taken + 1 < parts) {
        _parts = taken + 1;
        // A part of a step leaves the count alone and clears the flag, so EncounterApproach::IsDue
        // puts off fights that the party may avoid.
        session.Place.TileBoundaryCrossed = 0;
    } else if (stands) {
        _parts = 0;
        const auto count = WorldStepTick::Advance(session.Place.SubTileStepCount, steps.StepDistanceFor(whole));
        session.Place.SubTileStepCount = count.Steps;
        session.Place.TileBoundaryCrossed = count.Boundary;
    }
    if (isFree)
        return;
    const std::int64_t time = steps.SecondsPerStepFor(whole) / (_place.Underground() ? 8 : 2);
    // Taking the difference of two rounded shares loses no time: with a time of 5 and 4 parts, the
    // steps cost 1, 1, 1 and 2.
    session.Clock.Advance(time * (taken + 1) / parts - time * taken / parts);
}

} // namespace Quillmere
