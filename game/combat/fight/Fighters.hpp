#pragma once

#include "game/combat/rules/blows/EquippedGear.hpp"
#include "game/combat/rules/blows/MeleeExchange.hpp"
#include "game/records/fights/RosterIdentity.hpp"
#include "game/rules/party/StatEngine.hpp"
#include "game/rules/spells/SpellCasting.hpp"

namespace Quillmere {

struct Combatant;
struct FightState;

/// Looks up the fighters' abilities, packs and names. A missing ability counts as 0.
class Fighters {
public:
    explicit Fighters(FightState& state) : _state(state) {}

    /// The abilities in the session. Callers may change them. Null for a decoy.
    ActorStats* StatsOf(const Combatant& who) const;
    /// Also removes effects that have ended. Panels and forecasts must use PeekEffectiveStat, which changes nothing.
    int EffectiveStat(const Combatant& who, ActorAttribute attribute);
    int PeekEffectiveStat(const Combatant& who, ActorAttribute attribute,
                          StatReadMode mode = StatReadMode::Effective) const;
    struct Pool {
        ActorStat Health;
        ActorStat Stamina;
    };
    /// Health and stamina as they are in the fight now. Both are 0 for a decoy.
    Pool PoolOf(const Combatant& who) const;
    /// Gives a creature the abilities and habits of its kind. False when the kind is unknown.
    bool RollAbilities(Combatant& who);
    /// Stores a fighter's health and stamina in the session.
    void WriteBack(const Combatant& who);
    /// Whether spells heal him. They do nothing for a member who is sick or near death, for example.
    bool CanBeHealed(const Combatant& who) const;
    /// Heals a fighter, but not above `upToPercent` of his best. Returns how many points he gained.
    int Recover(Combatant& who, int points, int upToPercent);
    /// Reads the members' health and stamina from the session. Call it after the player has opened a pack.
    void ReadMembers();
    /// How strong each condition is, from 0 to 100, in the order of ActorCondition. Empty for all but party members.
    std::vector<int> ConditionRanksOf(const Combatant& who) const;
    /// The function that trains an ability each time the fighter uses it. Empty for all but party members.
    SkillUse LearningOf(const Combatant& who);

    SpellCastContext CastingOf(const Combatant& who) const;
    bool IsWeakAgainst(const Combatant& who, int spellId) const;
    bool Resists(const Combatant& who, int spellId) const;

    /// Null for a fighter who carries nothing.
    RuntimeContainerPtr PackOf(const Combatant& who) const;
    std::optional<EquippedGear::Equipped> GearOf(const Combatant& who, ObjectType category) const;
    /// Also finds what is broken, and only to be shown.
    std::optional<EquippedGear::Equipped> WornBy(const Combatant& who, ObjectType category) const;
    bool HasMetalGear(const Combatant& who) const;
    /// Wears out all equipped gear of a category. True when a crossbow's string snapped.
    bool WearOut(const Combatant& who, ObjectType category, int severity);
    int QuarrelsOf(const Combatant& who, int kind) const;

    std::string NameOf(const Combatant& who) const;     // "Owen"; for an enemy only "A"
    std::string FullNameOf(const Combatant& who) const; // "brine newt A"
    RosterIdentity IdentityOf(const Combatant& who) const;

private:
    FightState& _state;
};

} // namespace Quillmere
