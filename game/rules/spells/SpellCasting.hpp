#pragma once

#include "game/records/items/ItemIds.hpp"
#include "game/records/spells/Spells.hpp"
#include "game/rules/items/RuntimeContainerPtr.hpp"
#include "game/rules/items/RuntimeItem.hpp"
#include "game/rules/party/StatEngine.hpp"
#include "game/rules/spells/SpellBook.hpp"
#include "game/rules/spells/SpellCastTail.hpp"

namespace Quillmere {

/// What decides which spells a caster can cast.
struct SpellCastContext {
    int Chapter = 0;
    bool IsUnderground = false;
    int GameTimeIn2Seconds = 0;
    Quillmere::KnownSpells KnownSpells{};
    RuntimeContainerPtr Inventory; // the caster's pack; may be absent
    int HealthStaminaPool = 0;     // the caster's health and stamina together
    int CombatActorCount = 0;      // 0: there is no fight
};

/// How much power a caster can put into a spell.
struct PowerRange {
    int Minimum = 0;
    int Maximum = 0;

    bool IsFixed() const { return Minimum == Maximum; }
    bool IsEmpty() const { return Maximum < Minimum; }

    bool operator==(const PowerRange&) const = default;
};
BOOST_DESCRIBE_STRUCT(PowerRange, (), (Minimum, Maximum))

/// Who can cast what, and what it costs. Each point of power costs a point of stamina or health. In PowerSourceChapter
/// it also costs a charge of the crystal staff, which the caster must hold.
namespace SpellCasting {

inline constexpr int PowerSourceObjectId = ItemIds::CrystalStaff;
inline constexpr int PowerSourceChapter = SpellCastTail::CrystalStaffDrainChapter;
inline constexpr int CombatActorSlots = 7;
inline constexpr int GloamveilBlockedFromHour = 8;
inline constexpr int GloamveilBlockedUntilHour = 17;

constexpr bool IsCaster(int castingSkillMaximum)
{
    return castingSkillMaximum != 0;
}

/// How much health and stamina the caster can spend on a spell. In PowerSourceChapter the charges of his staff limit
/// it. With `requireReadyFlag`, a caster without the staff in his hand gets none in that chapter.
std::optional<int> TryGetPowerBudget(const SpellCastContext& context, bool requireReadyFlag);
/// The crystal staff in the caster's hand; without `requireReadyFlag` also one in his pack. Null for none.
RuntimeItemPtr FindPowerSource(const SpellCastContext& context, bool requireReadyFlag);

/// Whether the caster knows the spell, has the item for it, may cast it here and now, and keeps a point after paying.
bool IsCastable(int spellId, const Spell& spell, const SpellCastContext& context);
PowerRange GetPowerRange(const Spell& spell, const SpellCastContext& context);

/// Pays for a spell that was cast outside of fights.
StatEngine::HealthPoolChange ApplyCost(const SpellCastContext& context, int cost, ActorStat& health, ActorStat& stamina,
                                       ActorConditions* conditions);

} // namespace SpellCasting

} // namespace Quillmere
