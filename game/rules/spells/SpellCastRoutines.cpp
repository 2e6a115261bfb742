/*
 * Holds the rules of single spells: whom they affect, how hard they hit and when they stop. Rolls
 * come in as arguments, so the same input gives the same answer. Only ApplyIronblaze changes
 * anything, namely the target's sword.
 */
#include "game/rules/spells/SpellCastRoutines.hpp"

#include "engine/base/Numbers.hpp"
#include "game/rules/items/InventoryEquip.hpp"
#include "game/rules/items/RuntimeContainer.hpp"
#include "game/rules/party/ActorConditions.hpp"
#include "game/rules/spells/SpellStrength.hpp"

namespace Quillmere {

bool SpellCastRoutines::ApplyIronblaze(RuntimeContainer& target, const ObjectInfoSet& objects)
{
    const RuntimeItemPtr sword = InventoryEquip::FindEquipped(target, ObjectType::Sword, objects);
    if (!sword)
        return false;
    sword->Set(ItemFlags::IronBlazed);
    target.Changed();
    return true;
}

// Only the signs count: (3, -1) gives 1, (0, 5) gives 4 and (0, 0) gives -1.
int SpellCastRoutines::KnockbackDirection(int dx, int dy)
{
    if (dx > 0)
        return dy < 0 ? 1 : dy == 0 ? 2 : 3;
    if (dx < 0)
        return dy > 0 ? 5 : dy == 0 ? 6 : 7;
    return dy > 0 ? 4 : dy < 0 ? 0 : -1;
}

bool SpellCastRoutines::HealApplies(int targetActorNumber, const ActorConditions* conditions)
{
    // Null conditions count as healthy, and the test for null must stay ahead of the call.
    return targetActorNumber == 0 || !conditions || !conditions->IsAfflicted();
}

bool SpellCastRoutines::TempestOfWrathGoesRoundAgain(bool anyoneEligible, int casterPool, int casterMaxPool)
{
    // The first test on the maximum prevents a division by zero. The percentage is cut to a whole
    // number, so 1 point of 150 ends the spell while 2 points let it go on.
    return anyoneEligible && casterMaxPool >= 1 && casterPool * 100 / casterMaxPool != 0;
}

bool SpellCastRoutines::TempestOfWrathStrikes(int combatActorCount, int rollUnderActorCount)
{
    // Half is rounded down: among 7 fighters, rolls of 0 to 3 strike.
    return combatActorCount > 0 && rollUnderActorCount <= combatActorCount / 2;
}

int SpellCastRoutines::TempestOfWrathDamage(bool surcharged, int rollUnder5, bool exploded)
{
    // Rolls of 0 to 4 give 15 to 19, or 27 to 31 when surcharged and exploded.
    return (surcharged ? 22 : 15) + rollUnder5 + (exploded ? 5 : 0);
}

bool SpellPerSpellHandlers::ZeroesMagnitude(int spellId, bool targetIsGravewalker)
{
    switch (spellId) {
    case SpellIds::VeilOfMurk:
    case SpellIds::TempestOfWrath:
    case SpellIds::Cinderrain:
    case SpellIds::VigourLeech:
    case SpellIds::Malhunt:
        return true;
    case SpellIds::GravewalkersDoom:
        // A gravewalker takes the usual damage; for others it is left out.
        return !targetIsGravewalker;
    default:
        return false;
    }
}

int SpellPerSpellHandlers::VigourLeeched(int spellCost, int damage)
{
    // Zero damage is caught before the division. A cost of 20 with damage 6 leeches 3.
    return damage == 0 ? 0 : TruncDiv(spellCost, damage < 0 ? SpellEffectMagnitude::Divisor(damage) : damage);
}

bool SpellPerSpellHandlers::WintersLamentAffects(int creatureType)
{
    constexpr int unmoved[] = {28, 39, 41, 42, 43, 44, 46, 49, 54, 56, 57, 58};
    return std::ranges::find(unmoved, creatureType) == std::end(unmoved);
}

} // namespace Quillmere
