/*
 * Chooses the dialogue after a fight and the members it names. IdFor tests the outcomes in a fixed
 * order and the first match decides; without an id there is no dialogue. The names are then taken
 * from the party's state. The result only points to fighters whom the fight holds, so it mustn't
 * be used after they are gone.
 */
#include "game/combat/view/CombatOutcomeDialog.hpp"

#include "game/combat/rules/CombatEncounter.hpp"
#include "game/records/creatures/CreatureIds.hpp"

#include <algorithm>

namespace Quillmere {

namespace {

// These encounters get 322 instead of 32, but only when at least two enemies are down and not all
// are of a vanishing kind.
constexpr int WithManyFriends[] = {151, 152, 235, 245, 291, 293, 335, 337, 338, 375, 410, 429, 430};

constexpr int PartyMemberDown = 131;

// A fighter who has run off doesn't count as down, even if IsDead is true for him.
bool IsDown(const CombatantPtr& combatant)
{
    return combatant->IsDead() && !combatant->HasRunOff();
}

std::optional<int> IdFor(const CombatEncounter& fight, int encounter, bool fled)
{
    const bool isTrap = fight.ObjectiveExitRow.has_value();
    // This comes before the test for flight, so a party with nobody alive gets its dialogue even
    // when `fled` is set.
    if (fight.PartyAlive() == 0)
        return isTrap ? 107 : 33;
    if (fled)
        return {};
    if (encounter == 545)
        return 336;
    // Others who fight in the party's list don't lead to this dialogue when they fall.
    if (std::ranges::any_of(fight.Party, [](const CombatantPtr& c) { return c->IsPartyMember() && IsDown(c); }))
        return PartyMemberDown;

    const auto down = std::ranges::count_if(fight.Enemies, IsDown);
    if (down == 0)
        return isTrap ? 31 : 130;
    // Looks at all enemies, also those who ran off or still stand. One of another kind is enough
    // to make it false.
    const bool allVanish = std::ranges::all_of(
        fight.Enemies, [](const CombatantPtr& c) { return CreatureIds::VanishesOnDeath(c->Creature); });
    if (down == 1)
        return allVanish ? 306 : 129;
    if (allVanish)
        return 305;
    return std::ranges::find(WithManyFriends, encounter) != std::end(WithManyFriends) ? 322 : 32;
}

} // namespace

std::optional<CombatOutcomeDialog> CombatOutcomeDialog::For(const CombatEncounter& fight, int encounter, bool fled)
{
    const auto id = IdFor(fight, encounter, fled);
    if (!id)
        return {};
    const Combatant* standing = nullptr; // the first such member
    const Combatant* down = nullptr;     // the last such member
    for (const CombatantPtr& member : fight.Party) {
        if (!member->IsPartyMember())
            continue;
        // Each fallen member replaces the one before, while the first standing one is kept. A
        // member who is dead by IsDead but has run off is neither.
        if (IsDown(member))
            down = member.get();
        else if (!standing && !member->IsDead())
            standing = member.get();
    }
    if (id == PartyMemberDown)
        return CombatOutcomeDialog{*id, down, standing};
    // The fighter whose turn it is goes first, then a standing member, and the last one to fall
    // only when nobody stands.
    if (fight.Current && fight.Current->IsPartyMember())
        return CombatOutcomeDialog{*id, fight.Current};
    return CombatOutcomeDialog{*id, standing ? standing : fight.LastFallenMember};
}

} // namespace Quillmere
