/*
 * Chooses what a spellcasting monster does in its turn. ToCast retreats when the range isn't
 * clear; otherwise Try walks the attempts of the monster's pattern, which help an ally or harm an
 * opponent. Before a harmful attempt looks for its own role, SeizeOpportunity checks for prey that
 * some spell suits best. The target of the last search comes back through `found` and becomes the
 * monster's own, even if no spell came of it. Without a spell the monster rests or comes a little
 * nearer.
 */
#include "game/combat/rules/monsters/MonsterCasting.hpp"

#include "game/combat/rules/monsters/MonsterView.hpp"

#include <ranges>

namespace Quillmere {

namespace {

MonsterDecision Cast(Combatant& target, int spellId, std::string_view why)
{
    return {.Action = AiAction::Cast, .Target = &target, .ForgetsTarget = true, .Why = why, .SpellId = spellId};
}

std::optional<MonsterDecision> Help(const MonsterView& view)
{
    if (!view.Knowledge.CanCast ||
        !MonsterCasting::HealthAllowsCasting(view.Self.Health, MonsterCasting::Purpose::Help))
        return {};
    // As in the old game, only the first of the side is looked at, though another one may get the ward
    const bool isWarded = view.Fight.Effects.Find(*view.Fight.AlliesOf(view.Self).front(), SpellIds::WardensRefuge) !=
                          ActiveSpellEffectPool::None;
    // The roll is made even if neither spell can be cast, and the ward is offered only while the
    // first ally lacks it.
    const auto spell = MonsterCasting::ChooseHelp(view.Fight.OpponentsOf(view.Self), view.Rnd(80),
                                                  view.CanCast(SpellIds::DawnBlessing),
                                                  !isWarded && view.CanCast(SpellIds::WardensRefuge));
    Combatant* const ally = spell ? MonsterCasting::PickRecipient(view, *spell) : nullptr;
    return ally ? std::optional(Cast(*ally, *spell, "who is hurt")) : std::nullopt;
}

/// Opponents whom some spells harm more than others.
namespace Prey {

// A die is rolled only for opponents of a wanted kind: 11 to 99 accepts one, anything lower passes
// on to the next. The dead are returned too, so callers must check for them.
Combatant* Find(const MonsterView& view, std::initializer_list<int> creatures)
{
    for (const CombatantPtr& opponent : view.Fight.OpponentsOf(view.Self)) {
        if (std::ranges::find(creatures, opponent->Creature) != creatures.end() && view.Rnd(100) > 10)
            return opponent.get();
    }
    return nullptr;
}

std::optional<int> SpellForGravewalker(const MonsterView& view, const Combatant& prey)
{
    // A dead gravewalker gets Stillsleep or nothing, and only while its body lies on the grid and
    // it isn't marked as fleeing.
    if (prey.IsDead()) {
        const bool lies = CombatGrid::InBounds(prey.Cell) && !prey.Has(CombatantFlags::Fleeing);
        return lies && view.CanCast(SpellIds::Stillsleep) ? std::optional(SpellIds::Stillsleep) : std::nullopt;
    }
    const bool canHit = prey.Creature != CreatureIds::RisingGravewalker && view.SeesClearly(prey);
    return canHit && view.CanCast(SpellIds::GravewalkersDoom) ? std::optional(SpellIds::GravewalkersDoom)
                                                              : std::nullopt;
}

} // namespace Prey

/// Tosses a coin for each spell of this type, beginning with the last.
std::optional<int> PickSpell(const MonsterView& view, const Combatant& target, int targetingType)
{
    const SpellList* const spells = view.Knowledge.Spells;
    const int count = spells ? static_cast<int>(spells->Spells.size()) : 0;
    for (int id = count - 1; id >= 0; id--) {
        const Spell* spell = spells->Find(id);
        if (!spell || spell->TargetingType != targetingType)
            continue;
        // Tossed before the spell is checked, so even spells the monster can't cast use up a die.
        const bool heads = view.Rnd(2) == 0;
        if (heads && MonsterCasting::InMonsterRepertoire(id, *spell) &&
            view.Fight.Effects.Find(target, id) == ActiveSpellEffectPool::None && view.CanCast(id))
            return id;
    }
    return {};
}

std::optional<MonsterDecision> AimAt(const MonsterView& view, TargetRole role, int radius, Combatant*& found)
{
    const int clearance = TargetChoice::AllyClearanceForSkill(view.Profile.CastingSkill);
    // The first search demands room around the target, depending on the caster's skill. The second
    // drops that demand, and the cast becomes a risk: it has its own health threshold, needs no
    // clear view, is limited to targeting type 1 and must roll to hit.
    Combatant* target = view.FindFromAfar({role, radius, clearance});
    const bool takesRisk = !target; // only targets with friends of the caster around them are left
    if (takesRisk)
        target = view.FindFromAfar({role, radius});
    // Set before the checks below, so that ToCast learns of the target even when no spell is cast.
    // A failed search resets it to null.
    found = target;
    const auto purpose = takesRisk ? MonsterCasting::Purpose::HarmAmongFriends : MonsterCasting::Purpose::Harm;
    if (!target || !MonsterCasting::HealthAllowsCasting(view.Self.Health, purpose) ||
        (!takesRisk && !view.SeesClearly(*target)) ||
        view.Fight.Effects.Find(view.Self, SpellIds::MistedMind) != ActiveSpellEffectPool::None)
        return {};

    std::optional<int> spell;
    if (!takesRisk)
        spell = PickSpell(view, *target, 0);
    if (!spell)
        spell = PickSpell(view, *target, 1);
    if (!spell)
        return {};
    MonsterDecision decision = Cast(*target, *spell, MonsterChoices::WhyOf(role));
    decision.RollsToHit = takesRisk;
    return decision;
}

/// `found`: the target of the last attempt. It may be null.
std::optional<MonsterDecision> Try(const MonsterView& view, Combatant*& found)
{
    if (view.Self.Health + view.Self.Stamina < 5)
        return {};
    const auto attempts = MonsterAttempts::ForSpells(view.Profile.Patterns.Spellcast);
    for (std::size_t i = 0; i < 8; i++) {
        if (!MonsterAttempts::CommitsToAttempt(view.Rnd(100)))
            continue;
        // A pattern outside 1 to 8 ends the search here, but only after a roll below 91 has come
        // up. Otherwise the span holds eight attempts, so the index is in range.
        if (attempts.empty())
            return {};
        std::optional<MonsterDecision> decision;
        if (attempts[i].Kind == MonsterAttempt::Kind::HelpAlly)
            decision = Help(view);
        else if (attempts[i].Kind == MonsterAttempt::Kind::Cast) {
            // Comes before the attempt's own role, and leaves `found` as an earlier attempt set
            // it.
            decision = MonsterCasting::SeizeOpportunity(view);
            if (!decision)
                decision = AimAt(view, attempts[i].Role, attempts[i].Radius, found);
        }
        if (decision)
            return decision;
    }
    return {};
}

} // namespace

std::optional<int> MonsterCasting::ChooseHelp(const std::vector<CombatantPtr>& opponents, int roll, bool canRestore,
                                              bool canWard)
{
    // The roll is held against the last opponent's health: at 30, rolls from 31 to 79 choose
    // DawnBlessing. With a lower roll, or no opponents, only the ward remains.
    if (canRestore && !opponents.empty() && opponents.back()->Health < roll)
        return SpellIds::DawnBlessing;
    return canWard ? std::optional(SpellIds::WardensRefuge) : std::nullopt;
}

Combatant* MonsterCasting::PickRecipient(const MonsterView& view, int spellId)
{
    for (const CombatantPtr& ally : view.Fight.AlliesOf(view.Self)) {
        const MonsterProfile profile = view.Knowledge.ProfileOf(*ally);
        // Percentages are rounded down, so a living ally with 1 health of 200 counts as 0 and is
        // passed over.
        const bool isHurt = !ally->IsDead() && profile.HealthPercent > 0 && profile.HealthPercent < 100;
        const bool isHelped = profile.CanBeHealed || spellId != SpellIds::DawnBlessing;
        if (ally.get() != &view.Self && isHurt && isHelped)
            return ally.get();
    }
    return nullptr;
}

std::optional<MonsterDecision> MonsterCasting::SeizeOpportunity(const MonsterView& view)
{
    constexpr std::string_view why = "whom this spell harms most";
    if (Combatant* prey = Prey::Find(view, {CreatureIds::Gravewalker, CreatureIds::RisingGravewalker})) {
        // If no spell fits the gravewalker, the search goes on to the other kinds of prey.
        if (const auto spell = Prey::SpellForGravewalker(view, *prey))
            return Cast(*prey, *spell, why);
    }
    Combatant* prey = Prey::Find(view, {CreatureIds::WindElemental});
    if (prey && !prey->IsDead() && view.CanCast(SpellIds::VigourLeech))
        return Cast(*prey, SpellIds::VigourLeech, why);
    prey = Prey::Find(view, {CreatureIds::BulldrakeWyvern, CreatureIds::GrandsireWyvern, CreatureIds::HatchlingWyvern});
    if (prey && !prey->IsDead() && !prey->Has(CombatantFlags::Fleeing) && view.CanCast(SpellIds::BindingVow))
        return Cast(*prey, SpellIds::BindingVow, why);
    return {};
}

MonsterDecision MonsterChoices::ToCast(const MonsterView& view)
{
    if (!view.RangeIsClear())
        return {.Action = AiAction::Retreat, .Target = view.Self.Target, .Why = "too near for spells"};
    Combatant* found = nullptr;
    const auto decision = Try(view, found);
    if (found)
        view.Self.Target = found;
    if (decision)
        return *decision;
    // No spell for now: the caster comes a little nearer, but not near
    if (view.Profile.PoolPercent <= 40 || view.Rnd(100) <= 10 || view.Self.IsPartyMember())
        return {.Action = AiAction::Rest, .ForgetsTarget = true, .Why = "gathers strength for a spell"};
    // With speed 4 and an opponent 9 cells away, the caster goes min(4, 9 - 6) = 3 steps. At 7
    // cells or fewer he takes one step, if his speed allows it.
    return {
        .Target = view.TargetOrAnybody(),
        .ForgetsTarget = true,
        .Why = "looks for a chance to cast",
        .MaxSteps = MonsterAttempts::CasterAdvanceSteps(view.Self.Speed, view.OpponentDistance()),
    };
}

} // namespace Quillmere
