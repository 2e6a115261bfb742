/*
 * Prices and carries out a temple's cures and chooses which member its screen shows. Decide picks
 * between the screen and a dialogue; OpeningSlot then finds the first member to show and NextNeedy
 * the one after. Mode 4 treats wounds too, which changes the bill, the strength of the Healing
 * condition and whether CharacterHeal runs.
 */
#include "game/rules/trade/TempleHeal.hpp"

#include "game/rules/party/CharacterHeal.hpp"
#include "game/rules/party/ConditionEngine.hpp"

namespace Quillmere {

namespace {

constexpr int RatePerRank[ActorConditions::Count] = {4, 10, 10, 3, 0, 2, 30}; // by ActorCondition

} // namespace

std::int64_t TempleHeal::Price(const ActorConditions& conditions, int multiplierPercent)
{
    std::int64_t sum = 0;
    for (const ActorCondition condition : AllActorConditions) {
        // At a rate of 4, rank 50 costs 50 * 4 + 10 = 210 groats. Healing is left out, as a cure
        // brings it on.
        if (condition != ActorCondition::Healing && conditions.Has(condition))
            sum += conditions[condition] * RatePerRank[static_cast<int>(condition)] + PerConditionFee;
    }
    // Multiplying before dividing loses less to rounding; the fraction is cut off at the end, so
    // 215 at 150 percent gives 322.
    return sum * multiplierPercent / 100;
}

TempleHealOpening TempleHealEntry::Decide(bool anyoneAfflicted, bool anyoneWounded, int mode)
{
    // An affliction opens the screen in any mode, so the mode matters only to a party that has
    // nothing but wounds.
    if (anyoneAfflicted)
        return TempleHealOpening::Screen;
    if (!anyoneWounded)
        return TempleHealOpening::NothingIsWrong;
    return mode == ModeThatTreatsWounds ? TempleHealOpening::Screen : TempleHealOpening::WoundsAreNotOurBusiness;
}

int TempleHealEntry::DialogFor(TempleHealOpening opening)
{
    switch (opening) {
    case TempleHealOpening::NothingIsWrong:
        return NothingIsWrongDialog;
    case TempleHealOpening::WoundsAreNotOurBusiness:
        return WoundsAreNotOurBusinessDialog;
    default:
        return 0;
    }
}

namespace TempleHealMenu {

std::int64_t BillFor(std::int64_t afflictionPrice, int healthStaminaDeficit, int mode)
{
    return afflictionPrice + (RestoresHealth(mode) ? healthStaminaDeficit : 0);
}

int CureAmountFor(ActorCondition condition, int mode)
{
    if (condition != ActorCondition::Healing)
        return ClearAmount;
    return RestoresHealth(mode) ? HealingGrantedByFullCure : HealingGrantedByCure;
}

void Cure(ActorStats& stats, ActorConditions& conditions, int mode)
{
    for (const ActorCondition condition : AllActorConditions)
        ConditionEngine::Apply(conditions, condition, CureAmountFor(condition, mode), &stats[ActorAttribute::Health],
                               &stats[ActorAttribute::Stamina]);
    // This comes last, so it works on the health and stamina that the condition engine leaves
    // behind.
    if (RestoresHealth(mode))
        CharacterHeal::Apply(stats, &conditions, CharacterHeal::FillDelta);
}

int OpeningSlot(int partyCount, const AsksMember& afflicted, const AsksMember& wounded, int mode)
{
    // -1 starts the search at slot 0. Wounded members are looked for only when nobody is
    // afflicted.
    int slot = NextNeedy(-1, partyCount, afflicted);
    if (ClosesAfter(slot, partyCount) && RestoresHealth(mode))
        slot = NextNeedy(-1, partyCount, wounded);
    return ClosesAfter(slot, partyCount) ? 0 : slot;
}

int NextNeedy(int current, int partyCount, const AsksMember& needsHealing)
{
    int slot = current + 1;
    while (slot < partyCount && !needsHealing(slot))
        slot++;
    // The minimum matters when `current` is already at the end: with 3 members, 3 gives 3 and not
    // 4. The search doesn't wrap around to earlier members.
    return std::min(slot, partyCount);
}

int HelpDialogFor(int actionId)
{
    const bool showsCharacter = actionId == TempleHealEntry::NextActionId || actionId == PortraitActionId;
    return showsCharacter ? CharacterDescriptionDialog : ButtonHelpDialog;
}

} // namespace TempleHealMenu

} // namespace Quillmere
