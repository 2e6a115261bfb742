/*
 * Sorts the field spells into two groups and gives the numbers that go with each. For lasting
 * spells everything follows from the place in TimedSpells: EventIdOf finds it, and dialogs, light
 * timers and lighting are worked out from it. Locators go through TargetOf instead, and their
 * chance grows with the cost.
 */
#include "game/rules/spells/FieldSpells.hpp"

#include "game/records/spells/Spells.hpp"

namespace Quillmere::FieldSpells {

namespace {

/// The spells by their events. Lights come first.
constexpr int TimedSpells[] = {Wyrmlight,      SpellIds::WickShine, SpellIds::Gloamveil,
                               MirrorsDeceive, CipherSight,         ScentOfDrennic};
// Reordering TimedSpells changes event numbers, dialogs and timer keys together, and a light moved
// behind the third place would no longer count as one.
constexpr int LightCount = 3;

} // namespace

bool IsFieldSpell(int spellId)
{
    return EventIdOf(spellId) >= 0 || IsLocatorRoll(spellId);
}

bool RefusedInZone(int spellId, bool underground)
{
    return spellId == (underground ? SpellIds::Gloamveil : SpellIds::WickShine);
}

int EventIdOf(int spellId)
{
    const auto found = std::ranges::find(TimedSpells, spellId);
    return found == std::end(TimedSpells) ? -1 : static_cast<int>(found - TimedSpells);
}

int DialogFor(int spellId)
{
    const int event = EventIdOf(spellId);
    // CipherSight is event 4, so its dialog is 199 + 4 = 203.
    return event < 0 ? -1 : FirstTimedDialog + event;
}

int LightTimerKeyOf(int spellId)
{
    // The lights, events 0 to 2, get the keys 1 to 3.
    return DrivesWorldLighting(spellId) ? EventIdOf(spellId) + 1 : -1;
}

bool DrivesWorldLighting(int spellId)
{
    const int event = EventIdOf(spellId);
    return event >= 0 && event < LightCount;
}

bool PowerExtendsDuration(int spellId)
{
    return DrivesWorldLighting(spellId);
}

LocatorTarget TargetOf(int spellId)
{
    switch (spellId) {
    case EyesOfOredun:
        return LocatorTarget::Valuables;
    case TheVeiled:
        return LocatorTarget::Food;
    case PearlSeal:
        return LocatorTarget::Magic;
    default:
        return LocatorTarget::None;
    }
}

bool IsLocatorRoll(int spellId)
{
    return TargetOf(spellId) != LocatorTarget::None;
}

int LocatorChancePercent(int spellId, int cost)
{
    // At cost 7 PearlSeal has 30 percent and the other locators 70. The result isn't clamped: it
    // can fall below 0 or pass 100.
    return cost * 10 - (spellId == PearlSeal ? 40 : 0);
}

bool LocatorSucceeds(int spellId, int rollUnder100, int cost)
{
    // A roll equal to the chance still succeeds.
    return LocatorChancePercent(spellId, cost) >= rollUnder100;
}

int LocatorFailureDialogFor(int spellId)
{
    switch (spellId) {
    case TheVeiled:
        return 212;
    case PearlSeal:
        return 215;
    default:
        return 209;
    }
}

} // namespace Quillmere::FieldSpells
