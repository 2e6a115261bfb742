#pragma once

#include "game/world/play/movement/PartyPlace.hpp"

namespace Quillmere {

/// Advances the clock for steps. The small steps of a glide cost as much together as one whole step.
class StepCharge {
public:
    explicit StepCharge(PartyPlace& place) : _place(place) {}

    /// Raised after a step, with the number of steps of this size that make a whole one.
    Signal<int> Stepped;
    /// Whether a step of this size would complete a whole one.
    bool Completes(StepSize size) const { return Taken(size) + 1 >= PartsOf(size); }
    /// Lets a step's time pass. `stands` is false when the party only turned, or didn't stay at the new place. A free
    /// step costs no time, but counts.
    void Charge(bool stands, StepSize size, bool isFree = false);

private:
    StepSize WholeFor(StepSize size) const { return std::max(_place.Chosen().StepSize, size); }
    int PartsOf(StepSize size) const; // how many steps of this size make a whole one
    int Taken(StepSize size) const { return _parts % PartsOf(size); }

    PartyPlace& _place;
    int _parts = 0; // small steps taken towards a whole one
};

} // namespace Quillmere
