/*
 * Tells what a usable item does in a fight and whether it works at a given place and time. A
 * constant table holds the uses; CombatItemUse::For returns a pointer into it, or null, and Works
 * and Reaches test that row. CombatItemPick::Of doesn't consult the table: it turns a pick from
 * the pack into an item id, a refusal or nothing.
 */
#include "game/combat/rules/CombatItemUse.hpp"

#include "game/combat/rules/board/CombatGrid.hpp"
#include "game/records/creatures/CreatureIds.hpp"
#include "game/records/spells/Spells.hpp"

#include <algorithm>

namespace Quillmere {

namespace {

using enum CombatItemUse::Effect;
using enum CombatItemUse::Targeting;

constexpr int FogStaff = 2;
constexpr int SparkStaff = 4;
constexpr int ChapterWithoutMagic = 8;

// Each ObjectId may stand here once, since For stops at the first match. Fields that a row leaves
// out keep their defaults, such as SoundId 0 for no sound.
constexpr CombatItemUse Uses[] = {
    {.ObjectId = 12, .Effect = SlayTarget, .Targeting = AnyEnemy, .FailsInChapter = ChapterWithoutMagic},
    {.ObjectId = FogStaff,
     .Effect = CastSpell,
     .Targeting = AnyEnemy,
     .SpellId = SpellIds::Cloudbrand,
     .Power = -9,
     .SoundId = 19,
     .FailsUnderground = true},
    {.ObjectId = SparkStaff, .Effect = CastSpell, .Targeting = AnyEnemy, .SpellId = SpellIds::Emberlash, .Power = -30},
    {.ObjectId = 15, .Effect = CastSpell, .Targeting = AnyEnemy, .SpellId = 22, .Power = -15, .BackfirePercent = 30},
    {.ObjectId = 52, .Effect = RouteTeam, .SoundId = 75},
    {.ObjectId = 11, .Effect = Summon, .Creature = CreatureIds::Beasthound, .Count = 2, .SoundId = 76},
    {.ObjectId = 9, .Effect = Summon, .Creature = CreatureIds::ConjuredStriker, .Count = 1},
    {.ObjectId = 51, .Effect = CastSpell, .Targeting = AdjacentEnemy, .SpellId = SpellIds::WintersLament, .Power = -16},
    {.ObjectId = 50, .Effect = RouteOne, .Targeting = AdjacentEnemy},
    {.ObjectId = 13, .Effect = AmplifiedCast},
};

} // namespace

const CombatItemUse* CombatItemUse::For(int objectId)
{
    const auto* found = std::ranges::find(Uses, objectId, &CombatItemUse::ObjectId);
    return found == std::end(Uses) ? nullptr : found;
}

bool CombatItemUse::Works(bool underground, int chapter) const
{
    // Without the test for 0, a row that fails in no chapter would fail in a chapter numbered 0.
    return !(FailsUnderground && underground) && (FailsInChapter == 0 || FailsInChapter != chapter);
}

bool CombatItemUse::Reaches(BoardCell from, BoardCell target) const
{
    return Targeting != AdjacentEnemy || CombatGrid::OrthogonallyAdjacent(from, target);
}

CombatItemPick CombatItemPick::Of(const Picked& item, bool underground, int chapter)
{
    constexpr int noSky = 1800048, noMagic = 1800051;
    if (item.ObjectType == ObjectType::CombatItem)
        return {.ObjectId = item.ObjectId};
    // A staff that isn't equipped or has no charges gives the empty pick, without a refusal. That
    // differs from RefusedRecord 0 below, which is a refusal without a dialogue.
    if (item.ObjectType != ObjectType::Staff || !item.IsEquipped || item.Charges == 0)
        return {};
    // Tested before the chapter, so underground in chapter 8 the answer is noSky, not noMagic.
    if (item.ObjectId == FogStaff && underground)
        return {.RefusedRecord = noSky};
    if (item.ObjectId != FogStaff && item.ObjectId != SparkStaff)
        return {.RefusedRecord = 0};
    // The chapter rule for both staffs is kept here, as their rows in Uses don't carry it.
    return chapter == ChapterWithoutMagic ? CombatItemPick{.RefusedRecord = noMagic}
                                          : CombatItemPick{.ObjectId = item.ObjectId};
}

} // namespace Quillmere
