#pragma once

#include "game/world/play/movement/PartyPlace.hpp"

namespace Quillmere {

/// A step that a trigger has taken over. The zone in which it was made may have gone.
class HeldStep {
public:
    HeldStep(const PartyPlace& place, std::function<void()> rollBack, std::function<void()> charge)
        : _place(&place), _rollBack(std::move(rollBack)), _charge(std::move(charge))
    {
    }

    /// The zone has gone, and the place with it.
    void Forget()
    {
        _place = nullptr;
        _rollBack = nullptr;
    }

    bool IsPending() const { return _rollBack != nullptr; }
    bool Arrived() const { return !_place || _place->GlideShare >= 1; }
    void RollBack()
    {
        if (const auto rollBack = std::exchange(_rollBack, nullptr))
            rollBack();
    }
    /// Takes the step back, unless that has happened, and lets its time pass in the zone where the party is by now.
    void Charge()
    {
        RollBack();
        if (const auto charge = std::exchange(_charge, nullptr))
            charge();
    }

private:
    const PartyPlace* _place;
    std::function<void()> _rollBack;
    std::function<void()> _charge;
};

} // namespace Quillmere
