#pragma once

#include "game/world/play/movement/PartyPlace.hpp"

namespace Quillmere {

/// The party's last step, while a trigger such as the question at a gate decides about it. May outlive its zone.
class HeldStep {
public:
    HeldStep(const PartyPlace& place, std::function<void()> rollBack, std::function<void()> charge)
        : _place(&place), _rollBack(std::move(rollBack)), _charge(std::move(charge))
    {
    }

    /// To be called when the zone closes.
    void Forget()
    {
        _place = nullptr;
        _rollBack = nullptr;
    }

    /// To be called when the step stands, whatever the trigger decides.
    void LetStand()
    {
        Forget();
        _charge = nullptr;
    }

    bool IsPending() const { return _rollBack != nullptr; }
    bool Arrived() const { return !_place || _place->GlideShare >= 1; }
    void RollBack()
    {
        if (const auto rollBack = std::exchange(_rollBack, nullptr))
            rollBack();
    }
    /// Takes the step back, and lets its time pass.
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
