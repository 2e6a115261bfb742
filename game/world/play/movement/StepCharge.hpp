#pragma once

#include "game/core/session/GameSession.hpp"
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
    /// Lets a step's time pass. `stands` is false when the party only turned, or didn't stay at the new place.
    void Charge(bool stands, StepSize size);
    /// To be called when a trigger refuses a step. Calls `takeBack`, and lets the step's time pass all the same.
    void Refuse(std::function<void()> takeBack, StepSize size);

    /// To be called when a step leads into a fight. The next `Charge` or `Refuse` then waits for `ChargeDeferred`.
    void DeferNext() { _defersNext = true; }
    /// To be called when another step begins.
    void ForgetDeferral()
    {
        _defersNext = false;
        _takeBack = nullptr;
    }
    void ChargeDeferred();
    bool IsDeferred() const { return _deferred.has_value(); }

    bool IsFree = false; // while true, steps cost nothing

private:
    struct Deferred {
        bool stands = false;
        StepSize size{};
    };

    StepSize WholeFor(StepSize size) const { return std::max(_place.Chosen().StepSize, size); }
    int PartsOf(StepSize size) const; // how many steps of this size make a whole one
    int Taken(StepSize size) const { return _parts % PartsOf(size); }

    PartyPlace& _place;
    bool _defersNext = false;
    std::optional<Deferred> _deferred;
    std::function<void()> _takeBack; // takes back the deferred step, if triggers have refused it
    const Connection _otherGame = _place.Session().Loaded.Connect([this] {
        _deferred.reset();
        _takeBack = nullptr;
    });
    int _parts = 0; // small steps taken towards a whole one
};

} // namespace Quillmere
