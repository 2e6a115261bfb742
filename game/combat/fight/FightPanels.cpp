/*
 * Works out what the menus and panels show about a fighter: which commands are open and why others
 * are not, the numbers of a planned blow, shot or spell, and what a close look reveals. Two
 * checks, one for shooting and one for casting, serve both the menu and the inspection of a foe.
 * Abilities are read through the peeking calls of Fighters, and the forecast of a shot runs the
 * same formulas in FightShots as the real shot. An empty answer stands for a missing target or an
 * unknown spell, so a panel can be asked at any moment of the player's turn.
 */
#include "game/combat/fight/FightPanels.hpp"

#include "game/combat/fight/FightFiles.hpp"
#include "game/combat/fight/FightShots.hpp"
#include "game/combat/fight/FightState.hpp"
#include "game/combat/fight/Fighters.hpp"
#include "game/combat/rules/CombatActions.hpp"
#include "game/combat/rules/shots/Quarrels.hpp"
#include "game/combat/view/CombatAssessment.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/SessionContainers.hpp"
#include "game/rules/items/ItemDisplay.hpp"
#include "game/rules/party/ActorLabels.hpp"
#include "game/rules/spells/SpellStrength.hpp"
#include "game/text/UiTemplates.hpp"

namespace Quillmere {

using CombatCapability::CastRefusal;
using CombatCapability::ShootRefusal;

namespace {

// Keeps the key next to the finished text, so that a caller can tell the reasons apart without
// comparing translated words. Arguments fill the placeholders of the template, such as "name".
ActionAvailability Refused(std::string_view key, const TextArguments& arguments = {})
{
    return {.Enabled = false, .ReasonKey = std::string(key), .Reason = UiTemplates::Format(key, arguments)};
}

// A default ActionAvailability means that the command is open. The rules report NoCrossbow in two
// situations, and `holdsCrossbow` separates them: somebody who wears a crossbow that doesn't count
// as usable gear is told about the string, somebody without one about the crossbow.
ActionAvailability ToShoot(ShootRefusal why, const std::string& name, bool holdsCrossbow)
{
    switch (why) {
    case ShootRefusal::None:
        return {};
    case ShootRefusal::NoCrossbow:
        return Refused(holdsCrossbow ? UiTemplates::EnhancedAvailNoString : UiTemplates::EnhancedAvailNoCrossbow);
    case ShootRefusal::NoQuarrels:
        return Refused(UiTemplates::EnhancedAvailNoQuarrels);
    case ShootRefusal::FoeAdjacent:
        return Refused(UiTemplates::EnhancedAvailFoeAdjacent, {{"name", name}});
    case ShootRefusal::NoSkill:
        return Refused(UiTemplates::EnhancedAvailNoSkill, {{"name", name}});
    // Terrain leaves the switch for the last return, which also gives the function a result for a
    // value that no case names.
    case ShootRefusal::Terrain:
        break;
    }
    return Refused(UiTemplates::EnhancedAvailTerrain, {{"name", name}});
}

// Works like ToShoot: None gives the open default, and Terrain falls out to the last return. Only
// the reasons whose text speaks of the fighter get `name`.
ActionAvailability ToCast(CastRefusal why, const std::string& name)
{
    switch (why) {
    case CastRefusal::None:
        return {};
    case CastRefusal::ChapterGate:
        return Refused(UiTemplates::EnhancedAvailCannotNow, {{"name", name}});
    case CastRefusal::NotACaster:
        return Refused(UiTemplates::EnhancedAvailNotACaster);
    case CastRefusal::NoHealth:
        return Refused(UiTemplates::EnhancedAvailHeroDown, {{"name", name}});
    case CastRefusal::FoeAdjacent:
        return Refused(UiTemplates::EnhancedAvailFoeAdjacent, {{"name", name}});
    case CastRefusal::Terrain:
        break;
    }
    return Refused(UiTemplates::EnhancedAvailTerrain, {{"name", name}});
}

} // namespace

// For a fighter who isn't a member, the quarrels are passed as 0 and the crossbow as absent, so
// the rules have to judge by Creature, terrain, distance and skill. Inspect relies on this when it
// asks about a foe.
ShootRefusal FightPanels::WhyNotShoot(const Combatant& who) const
{
    const bool isMember = who.IsPartyMember(); // what other fighters carry doesn't count
    return CombatCapability::WhyNotShoot({
        .Terrain = _state.Board.Grid.TerrainAt(who.Cell),
        .NearestOpponent = _state.Encounter.OpponentDistance(who, who.Cell),
        .Quarrels = isMember ? _fighters.QuarrelsOf(who, Quarrels::AnyKind) : 0,
        .HasCrossbow = isMember && _fighters.GearOf(who, ObjectType::Crossbow),
        .Creature = who.Creature,
        .CrossbowSkill = _fighters.PeekEffectiveStat(who, ActorAttribute::AccuracyCrossbow),
    });
}

// Health is read in Stored mode, the casting skill in the default mode. The two modes can give
// different numbers, so they shouldn't be swapped.
CastRefusal FightPanels::WhyNotCast(const Combatant& who) const
{
    // LacksStaff stays false: a caster without the crystal staff may open the screen of spells, which offers none.
    return CombatCapability::WhyNotCast({
        .Terrain = _state.Board.Grid.TerrainAt(who.Cell),
        .NearestOpponent = _state.Encounter.OpponentDistance(who, who.Cell),
        .CastingSkill = _fighters.PeekEffectiveStat(who, ActorAttribute::AccuracyCasting),
        .Health = _fighters.PeekEffectiveStat(who, ActorAttribute::Health, StatReadMode::Stored),
    });
}

// Each answer starts as the open default and is replaced only when something stands in the way.
// The result depends on the state of the fight at the time of the call, so it has to be fetched
// again after anything changes.
std::map<CombatCommand, ActionAvailability> FightPanels::AvailabilityFor(const Combatant& acting) const
{
    const CombatEncounter& fight = _state.Encounter;
    const std::string name = _fighters.NameOf(acting);
    // The party's side can also hold fighters who aren't members, and their death doesn't prevent
    // a retreat. When several members are down, the first in the order of Party is named. This
    // reason goes before a general ban on escape.
    const auto down =
        std::ranges::find_if(fight.Party, [](const CombatantPtr& c) { return c->IsPartyMember() && c->IsDead(); });
    ActionAvailability retreat;
    if (down != fight.Party.end())
        retreat = Refused(UiTemplates::EnhancedAvailHeroDown, {{"name", _fighters.NameOf(**down)}});
    else if (!fight.EscapeAllowed)
        retreat = Refused(UiTemplates::EnhancedAvailRetreatForbidden);

    ActionAvailability autoResolve;
    if (!fight.AutoResolveAllowed(_state.Board.Grid))
        autoResolve =
            Refused(fight.ObjectiveExitRow ? UiTemplates::EnhancedAvailAutoRefused : UiTemplates::EnhancedForecastBeam);

    ActionAvailability rest;
    // Rest is the one command that stays possible despite a reason. Refused supplies the text,
    // then Enabled is set back to true together with Warned, so the menu can warn and still accept
    // the order.
    if (const auto condition = RestAction::FirstBlockingCondition(_fighters.ConditionRanksOf(acting))) {
        rest =
            Refused(UiTemplates::EnhancedAvailNoHealCondition, {{"condition", ActorLabels::ConditionName(*condition)}});
        rest.Enabled = rest.Warned = true;
    }
    // WornBy is asked here, not GearOf as in WhyNotShoot. The difference between the two answers
    // is what lets ToShoot tell a useless crossbow from none at all.
    const bool holdsCrossbow = _fighters.WornBy(acting, ObjectType::Crossbow).has_value();
    // A skill of 0 settles the matter before WhyNotCast is asked. Otherwise somebody without magic
    // who stands next to a foe could be told about the foe, as if casting were possible elsewhere.
    const bool knowsMagic = _fighters.PeekEffectiveStat(acting, ActorAttribute::AccuracyCasting) != 0;
    return {
        {CombatCommand::Defend, {}},
        {CombatCommand::CharacterScreen, {}},
        {CombatCommand::Cast, ToCast(knowsMagic ? WhyNotCast(acting) : CastRefusal::NotACaster, name)},
        {CombatCommand::Shoot, ToShoot(WhyNotShoot(acting), name, holdsCrossbow)},
        {CombatCommand::BackOrRetreat, retreat},
        {CombatCommand::AutoResolve, autoResolve},
        {CombatCommand::Rest, rest},
    };
}

// The values are matched to the rows by position alone: the third value belongs to the third entry
// of ActorStatsPanel::Rows. The array takes its size from Rows, so a new row needs no change here.
CombatPanelContent FightPanels::StatsOf(const Combatant& member) const
{
    std::array<int, ActorStatsPanel::Rows.size()> values{};
    std::ranges::transform(ActorStatsPanel::Rows, values.begin(),
                           [&](ActorAttribute attribute) { return _fighters.PeekEffectiveStat(member, attribute); });
    return ActorStatsPanel::Content(_fighters.NameOf(member), values);
}

// Doesn't look at whether the target is alive or a foe; it only needs its cell. Without a sword,
// weapon damage and rating count as 0 and the fighter's own strength and accuracy remain.
CombatPanelContent FightPanels::MeleeAgainst(const Combatant& acting, const Combatant& target) const
{
    const auto weapon = _fighters.GearOf(acting, ObjectType::Sword);
    const int strength = _fighters.PeekEffectiveStat(acting, ActorAttribute::Strength);
    const int accuracy = _fighters.PeekEffectiveStat(acting, ActorAttribute::AccuracyMelee);
    // The two pointers to members choose the columns for a thrust or a swing. The enchantment
    // bonus is worked out from the base damage of that same attack, so both attacks can get
    // different bonuses from one sword. With a base of 12 and a bonus of 3, Of receives 15.
    const auto attack = [&](int ObjectInfo::* damage, int ObjectInfo::* rating) {
        const int base = weapon ? weapon->Info->*damage : 0;
        const int bonus = weapon ? CombatFormulas::WeaponEnchantmentBonus(weapon->Flags, base) : 0;
        return MeleeStatsPanel::Attack::Of(strength, base + bonus, accuracy, weapon ? weapon->Info->*rating : 0);
    };
    // A swing needs a shared edge: from (4,4) the cell (4,5) will do, (5,5) won't. Health and
    // stamina count as one reserve. The thrust is listed regardless, since that order can begin
    // with a walk.
    const bool canSwing = CombatGrid::OrthogonallyAdjacent(acting.Cell, target.Cell) &&
                          HasReservesFor(MeleeAttack::Swing, acting.Health + acting.Stamina);
    const auto thrust = attack(&ObjectInfo::ThrustBaseDamage, &ObjectInfo::ThrustAccuracy);
    const auto swing = attack(&ObjectInfo::SwingBaseDamage, &ObjectInfo::SwingAccuracy_ArmorMod_BowAccuracy);
    return MeleeStatsPanel::Content(thrust, canSwing ? std::optional(swing) : std::nullopt);
}

std::optional<ShootTargetPanel::Target> FightPanels::AimOfShot(const Combatant& acting, const Combatant* target,
                                                               int quarrelKind) const
{
    // IndexOf finds enemies only, so this also turns away members of the party.
    if (!target || target->IsDead() || !_state.Encounter.IndexOf(*target))
        return {};
    const int skill = _fighters.PeekEffectiveStat(acting, ActorAttribute::AccuracyCrossbow);
    // Every die comes up 0, so the panel shows the damage without its random part. The number
    // stays the same from one call to the next, and the fight's own dice aren't used.
    return ShootTargetPanel::Target{_shots.HitChance(skill, acting, *target, quarrelKind),
                                    _shots.Damage(acting, quarrelKind, [](int) { return 0; })};
}

std::optional<SpellTargetPanel::Target> FightPanels::AimOfSpell(const Combatant& acting, const Combatant* target,
                                                                int spellId, int power) const
{
    // The enemy test is the same as in AimOfShot, but here it is only one input: ShowsTargetStats
    // also weighs the spell's way of targeting and its number.
    const Spell* const spell = _state.Files->Spells.Find(spellId);
    const bool isLivingEnemy = target && !target->IsDead() && _state.Encounter.IndexOf(*target);
    if (!spell || !SpellTargetPanel::ShowsTargetStats(isLivingEnemy, spell->TargetingType, spellId))
        return {};
    const int skill = _fighters.PeekEffectiveStat(acting, ActorAttribute::AccuracyCasting, StatReadMode::Stored);
    const int distance = CombatGrid::ChebyshevDistance(acting.Cell, target->Cell);
    // Whether the target carries metal is passed along because the strength of some spells depends
    // on it, so the same spell and power can show different damage for two foes.
    return SpellTargetPanel::Target{
        CombatFormulas::RangedHitChance(skill, distance),
        SpellEffectMagnitude::Calculate(*spell, spellId, power, _fighters.HasMetalGear(*target))};
}

CombatPanelContent FightPanels::ShotAt(const Combatant& acting, const Combatant* target, int previewed,
                                       int selected) const
{
    // Spends has to be asked before the table is indexed, because `previewed` may be a kind that
    // stands for no object. In that case, or when the object isn't found, the name stays empty.
    const ObjectInfo* quarrel =
        Quarrels::Spends(previewed)
            ? _state.Session->Containers.ObjectInfo()->GetById(Quarrels::ObjectIdByKind[previewed])
            : nullptr;
    const auto name = quarrel ? ObjectNameLines::Split(quarrel->Name, quarrel->WordWrap) : std::vector<std::string>();
    return ShootTargetPanel::Content(name, _fighters.QuarrelsOf(acting, previewed),
                                     AimOfShot(acting, target, selected));
}

CombatPanelContent FightPanels::SpellAt(const Combatant& acting, const Combatant* target, int spellId, int power) const
{
    const Spell* const spell = _state.Files->Spells.Find(spellId);
    return spell ? SpellTargetPanel::Content(spell->Name, AimOfSpell(acting, target, spellId, power))
                 : CombatPanelContent();
}

// Health and stamina come from the fighter's own fields in the fight, the other abilities from the
// stats with their current modifiers.
int FightPanels::AbilityOf(const Combatant& target, ActorAttribute ability) const
{
    return ability == ActorAttribute::Health    ? target.Health
           : ability == ActorAttribute::Stamina ? target.Stamina
                                                : _fighters.PeekEffectiveStat(target, ability);
}

// A target without stats gives no lines, uses no dice and teaches nothing.
std::vector<HudPanelLine> FightPanels::Inspect(const Combatant& inspector, const Combatant& target)
{
    if (!_fighters.StatsOf(target))
        return {};
    const auto valueOf = [&](ActorAttribute ability) { return AbilityOf(target, ability); };
    const auto findings = CombatAssessment::Reveal(_fighters.PeekEffectiveStat(inspector, ActorAttribute::Assessment),
                                                   WhyNotShoot(target) == ShootRefusal::None,
                                                   WhyNotCast(target) == CastRefusal::None, valueOf, _state.Rnd);
    // Only enemies have an entry in Knowledge. A look at somebody on the party's own side still
    // returns its lines, but nothing is recorded.
    if (const auto enemy = _state.Encounter.IndexOf(target)) {
        for (const auto& finding : findings)
            _state.Knowledge.Learn(*enemy, finding.Attribute);
    }
    return CombatAssessment::Lines(findings);
}

} // namespace Quillmere
