#pragma once

#include "game/records/spells/Spells.hpp"

/// What happens in a fight after a spell was cast, and what its caster pays.
namespace Quillmere::SpellCastTail {

enum class Delivery {
    DamageTarget,
    ChargeOnly,
    Heal,
};

inline constexpr int PallbearersHandRange = 2;
inline constexpr int CrystalStaffDrainChapter = 8;

constexpr Delivery DeliveryFor(int targetingType)
{
    switch (targetingType) {
    case 2:
        return Delivery::Heal;
    case 5:
    case 6:
    case 8:
        return Delivery::ChargeOnly;
    default:
        return Delivery::DamageTarget;
    }
}

/// Whether the spell has a routine of its own for all that it does and costs.
constexpr bool HandlerEndsTheCast(int spellId)
{
    return spellId == SpellIds::HarrowGale || spellId == SpellIds::TempestOfWrath;
}
/// Whether Cloudbrand ends without effect: the target has no metal on it.
constexpr bool CloudbrandEndsTheCast(int spellId, bool targetUsesMetal)
{
    return spellId == SpellIds::Cloudbrand && !targetUsesMetal;
}
/// Whether PallbearersHand ends without effect: the target is too near.
constexpr bool PallbearersHandEndsTheCast(int spellId, int chebyshevDistanceToTarget)
{
    return spellId == SpellIds::PallbearersHand && chebyshevDistanceToTarget < PallbearersHandRange;
}
/// Whether the spell puts a copy of its target on the board until the spell ends.
constexpr bool PlacesDecoy(int spellId)
{
    return spellId == SpellIds::VeilOfMurk;
}
/// Whether a wall of the spell Glassward throws this spell back.
constexpr bool ComesBack(int spellId)
{
    return spellId != SpellIds::VigourLeech;
}

/// Only healing spells cost more when an item makes them stronger: `runningCost` is that higher cost.
constexpr int AmountBilled(int originalCost, int runningCost, int targetingType)
{
    return DeliveryFor(targetingType) == Delivery::Heal ? runningCost : originalCost;
}
constexpr bool CasterPays(bool costWasNegated, int targetingType)
{
    return !costWasNegated || DeliveryFor(targetingType) == Delivery::Heal;
}

constexpr bool DrainsCrystalStaff(int chapter, bool casterHasEquippedCrystalStaff)
{
    return chapter == CrystalStaffDrainChapter && casterHasEquippedCrystalStaff;
}
constexpr int DrainStaff(int charge, int cost)
{
    return charge < cost ? 0 : charge - cost;
}

} // namespace Quillmere::SpellCastTail
