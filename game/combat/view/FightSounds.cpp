/*
 * Chooses the sound numbers for blows and shots from the creatures, their staffs and the kind of
 * quarrel.
 */
#include "game/combat/view/FightSounds.hpp"

#include "game/combat/rules/shots/Quarrels.hpp"
#include "game/records/creatures/CreatureIds.hpp"

namespace Quillmere {

namespace {

using namespace CreatureIds;
constexpr int Heavy[] = {VorrGash, ServitorOfMorvalde, BulldrakeWyvern, GrandsireWyvern, HatchlingWyvern, Beasthound,
                         Troll};
constexpr int Light[] = {Scorpion, Spider, Dread, Murkswimmer};
constexpr int WithClubs[] = {TorGiant, DeepGiant, CaveGiant, RimeGiant};

bool IsAmong(std::span<const int> creatures, int creature)
{
    return std::ranges::find(creatures, creature) != creatures.end();
}

} // namespace

// The creature goes before the weapon: a Troll sounds like 74 even with a staff.
int MeleeSwingSound::Hit(int attackerCreature, bool attackerHasStaff)
{
    if (IsAmong(Heavy, attackerCreature))
        return 74;
    if (IsAmong(Light, attackerCreature))
        return 26;
    return attackerHasStaff || IsAmong(WithClubs, attackerCreature) ? 66 : 65;
}

// Staff on staff, or any parry by a Spider, gives 67; a single staff gives 66.
int MeleeSwingSound::Parried(int defenderCreature, bool defenderHasStaff, bool attackerHasStaff)
{
    if (defenderCreature == Spider || (defenderHasStaff && attackerHasStaff))
        return 67;
    return defenderHasStaff || attackerHasStaff ? 66 : 7;
}

std::span<const int> RangedShotSound::HitCues(int quarrelKind)
{
    // Static, because the returned span points into it. Just the flaming kind gets the second cue
    // too.
    static constexpr int cues[] = {66, 29};
    return std::span(cues).first(quarrelKind == Quarrels::FlamingKind ? 2 : 1);
}

} // namespace Quillmere
