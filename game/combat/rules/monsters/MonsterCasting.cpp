#include "game/combat/rules/monsters/MonsterView.hpp"

#include "game/records/spells/Spells.hpp"

#include <ranges>

namespace Quillmere {

namespace {

constexpr int Commits = 91; // a lower roll of 100 begins an attempt
constexpr int HealthToCast = 10;

MonsterDecision Cast(Combatant& target, int spellId, std::string_view why)
{
    return {.Action = AiAction::Cast, .Target = &target, .ForgetsTarget = true, .Why = why, .SpellId = spellId};
}

std::optional<MonsterDecision> Help(const MonsterView& view)
{
    const auto& allies = view.Fight.AlliesOf(view.Self);
    const auto& opponents = view.Fight.OpponentsOf(view.Self);
    if (!view.Knowledge.CanCast || view.Self.Health <= HealthToCast)
        return {};

    const int roll = view.Rnd(80);
    int spell = -1;
    if (!opponents.empty() && opponents.back()->Health < roll && view.CanCast(SpellIds::DawnBlessing))
        spell = SpellIds::DawnBlessing;
    else if (view.Fight.Effects.Find(*allies.front(), SpellIds::WardensRefuge) == ActiveSpellEffectPool::None &&
             view.CanCast(SpellIds::WardensRefuge))
        spell = SpellIds::WardensRefuge;
    if (spell == -1)
        return {};

    for (const CombatantPtr& ally : allies) {
        const int health = view.Knowledge.ProfileOf(*ally).HealthPercent;
        if (ally.get() != &view.Self && !ally->IsDead() && health > 0 && health < 100)
            return Cast(*ally, spell, "who is hurt");
    }
    return {};
}

/// Opponents whom some spells harm more than others.
namespace Prey {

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
    if (prey.IsDead()) {
        const bool lies = CombatGrid::InBounds(prey.Cell) && !prey.Has(CombatantFlags::Fleeing);
        return lies && view.CanCast(SpellIds::Stillsleep) ? std::optional(SpellIds::Stillsleep) : std::nullopt;
    }
    const bool canHit = prey.Creature != CreatureIds::RisingGravewalker && view.SeesClearly(prey);
    return canHit && view.CanCast(SpellIds::GravewalkersDoom) ? std::optional(SpellIds::GravewalkersDoom)
                                                              : std::nullopt;
}

} // namespace Prey

std::optional<MonsterDecision> SeizeOpportunity(const MonsterView& view)
{
    constexpr std::string_view why = "whom this spell harms most";
    if (Combatant* prey = Prey::Find(view, {CreatureIds::Gravewalker, CreatureIds::RisingGravewalker})) {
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

/// Tosses a coin for each spell of this type, beginning with the last.
std::optional<int> PickSpell(const MonsterView& view, const Combatant& target, int targetingType)
{
    const SpellList* const spells = view.Knowledge.Spells;
    const int count = spells ? static_cast<int>(spells->Spells.size()) : 0;
    for (int id = count - 1; id >= 0; id--) {
        const Spell* spell = spells->Find(id);
        if (!spell || spell->TargetingType != targetingType)
            continue;
        const bool heads = view.Rnd(2) == 0;
        if (heads && spell->IsMartial && id != SpellIds::Beckoning && id != SpellIds::MistedMind &&
            view.Fight.Effects.Find(target, id) == ActiveSpellEffectPool::None && view.CanCast(id))
            return id;
    }
    return {};
}

std::optional<MonsterDecision> AimAt(const MonsterView& view, TargetRole role, int radius, Combatant*& found)
{
    const int clearance = std::max(4 - view.Profile.CastingSkill / 25, 0);
    Combatant* target = view.FindFromAfar({role, radius, clearance});
    const bool takesRisk = !target; // only targets with friends of the caster around them are left
    if (takesRisk)
        target = view.FindFromAfar({role, radius});
    found = target;
    if (!target || view.Self.Health <= HealthToCast || (!takesRisk && !view.SeesClearly(*target)) ||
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
        if (view.Rnd(100) >= Commits)
            continue;
        if (attempts.empty())
            return {};
        std::optional<MonsterDecision> decision;
        if (attempts[i].Kind == MonsterAttempt::Kind::HelpAlly)
            decision = Help(view);
        else if (attempts[i].Kind == MonsterAttempt::Kind::Cast) {
            decision = SeizeOpportunity(view);
            if (!decision)
                decision = AimAt(view, attempts[i].Role, attempts[i].Radius, found);
        }
        if (decision)
            return decision;
    }
    return {};
}

} // namespace

MonsterDecision MonsterChoices::ToCast(const MonsterView& view)
{
    const int distance = view.OpponentDistance();
    if (distance < 2)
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
    return {
        .Target = view.TargetOrAnybody(),
        .ForgetsTarget = true,
        .Why = "looks for a chance to cast",
        .MaxSteps = std::min(view.Self.Speed, std::max(distance, 7) - 6),
    };
}

} // namespace Quillmere
