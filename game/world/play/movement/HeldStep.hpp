#pragma once

#include "game/world/play/movement/PartyPlace.hpp"

namespace Quillmere {

/// A step that a trigger has taken over. It outlives the zone in which it was made.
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
    /// Takes it back if that hasn't happened, and lets its time pass, in whichever zone the party is by now.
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
