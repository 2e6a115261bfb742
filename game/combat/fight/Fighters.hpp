#pragma once

#include "game/combat/rules/blows/EquippedGear.hpp"
#include "game/combat/rules/blows/MeleeExchange.hpp"
#include "game/records/fights/RosterIdentity.hpp"
#include "game/rules/party/StatEngine.hpp"
#include "game/rules/spells/SpellCasting.hpp"

namespace Quillmere {

struct Combatant;
struct FightState;

/// Who is who in a fight: abilities, packs and names. A fighter who lacks a thing has 0 of it.
class Fighters {
public:
    explicit Fighters(FightState& state) : _state(state) {}

    // Abilities, as the fight's wounds and spells leave them
    /// The live ones, which the session keeps. Null for a decoy.
    ActorStats* StatsOf(const Combatant& who) const;
    /// Spent effects end with it. Panels that only look use the other one.
    int EffectiveStat(const Combatant& who, ActorAttribute attribute);
    int PeekEffectiveStat(const Combatant& who, ActorAttribute attribute,
                          StatReadMode mode = StatReadMode::Effective) const;
    struct Pool {
        ActorStat Health;
        ActorStat Stamina;
    };
    /// As it is in the fight. Blank for a decoy.
    Pool PoolOf(const Combatant& who) const;
    /// Health and stamina, as the session keeps them, follow the fighter's.
    void WriteBack(const Combatant& who);
    /// Gives him back some of both, up to a part of what he has at his best. Tells how much it was.
    int Recover(Combatant& who, int points, int upToPercent);
    /// The other way round, for all members: the pack was open.
    void ReadMembers();
    /// By ActorCondition. Empty for all but members.
    std::vector<int> ConditionRanksOf(const Combatant& who) const;
    /// Empty for those who never learn.
    SkillUse LearningOf(const Combatant& who);

    // Spells
    SpellCastContext CastingOf(const Combatant& who) const;
    bool IsWeakAgainst(const Combatant& who, int spellId) const;
    bool Resists(const Combatant& who, int spellId) const;

    // Goods
    /// Null for those who carry nothing.
    RuntimeContainerPtr PackOf(const Combatant& who) const;
    std::optional<EquippedGear::Equipped> GearOf(const Combatant& who, ObjectType category) const;
    bool HasMetalGear(const Combatant& who) const;
    /// All that is worn and serves as such suffers, as ItemDegradation says. Gives whether a string snapped.
    bool WearOut(const Combatant& who, ObjectType category, int severity);
    int QuarrelsOf(const Combatant& who, int kind) const;

    // What others call them
    std::string NameOf(const Combatant& who) const;     // an enemy's letter
    std::string FullNameOf(const Combatant& who) const; // "brine newt A"
    RosterIdentity IdentityOf(const Combatant& who) const;

private:
    FightState& _state;
};

} // namespace Quillmere
