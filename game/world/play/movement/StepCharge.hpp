#pragma once

#include "game/world/play/movement/PartyPlace.hpp"

namespace Quillmere {

/// Lets the time of steps pass. The small steps of a glide are parts of one whole step, and cost as much together.
class StepCharge {
public:
    explicit StepCharge(PartyPlace& place) : _place(place) {}

    /// Raised with the number of such steps that make a whole one.
    Signal<int> Stepped;
    void Charge(bool stands, StepSize size);

    /// The next charge waits for `ChargeDeferred`: a fight comes first.
    void DeferNext() { _defersNext = true; }
    void ForgetDeferral() { _defersNext = false; }
    void ChargeDeferred();

    bool IsFree = false; // the steps of the moment cost nothing

private:
    struct Deferred {
        bool stands = false;
        StepSize size{};
    };

    PartyPlace& _place;
    bool _defersNext = false;
    std::optional<Deferred> _deferred;
    int _parts = 0; // of a whole step, taken so far
};

} // namespace Quillmere
