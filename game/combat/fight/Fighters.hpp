#pragma once

#include "game/combat/rules/blows/EquippedGear.hpp"
#include "game/combat/rules/blows/MeleeExchange.hpp"
#include "game/records/fights/RosterIdentity.hpp"
#include "game/rules/party/StatEngine.hpp"
#include "game/rules/spells/SpellCasting.hpp"

namespace Quillmere {

struct Combatant;
struct FightState;

/// Abilities, packs and names of the fighters. A fighter who lacks a thing has 0 of it.
class Fighters {
public:
    explicit Fighters(FightState& state) : _state(state) {}

    // Abilities, as the fight's wounds and spells leave them
    /// The live abilities, which the session keeps. Null for a decoy.
    ActorStats* StatsOf(const Combatant& who) const;
    /// Ends spent effects on the way. For panels and forecasts use PeekEffectiveStat.
    int EffectiveStat(const Combatant& who, ActorAttribute attribute);
    int PeekEffectiveStat(const Combatant& who, ActorAttribute attribute,
                          StatReadMode mode = StatReadMode::Effective) const;
    struct Pool {
        ActorStat Health;
        ActorStat Stamina;
    };
    /// As the fight has left them. Blank for a decoy.
    Pool PoolOf(const Combatant& who) const;
    /// Gives the session a fighter's health and stamina.
    void WriteBack(const Combatant& who);
    /// Gives back points of health and stamina, up to a share of the fighter's best. Gives how many it were.
    int Recover(Combatant& who, int points, int upToPercent);
    /// Takes the members' health and stamina from the session, after a pack was open.
    void ReadMembers();
    /// By ActorCondition. Empty for a fighter who is no member.
    std::vector<int> ConditionRanksOf(const Combatant& who) const;
    /// Absent for a fighter who never learns.
    SkillUse LearningOf(const Combatant& who);

    // Spells
    SpellCastContext CastingOf(const Combatant& who) const;
    bool IsWeakAgainst(const Combatant& who, int spellId) const;
    bool Resists(const Combatant& who, int spellId) const;

    // Goods
    /// Null for a fighter who carries nothing.
    RuntimeContainerPtr PackOf(const Combatant& who) const;
    std::optional<EquippedGear::Equipped> GearOf(const Combatant& who, ObjectType category) const;
    bool HasMetalGear(const Combatant& who) const;
    /// All gear that is worn and serves as `category` suffers, as ItemDegradation says. True when a string snapped.
    bool WearOut(const Combatant& who, ObjectType category, int severity);
    int QuarrelsOf(const Combatant& who, int kind) const;

    // Names
    std::string NameOf(const Combatant& who) const;     // of an enemy only the letter
    std::string FullNameOf(const Combatant& who) const; // "brine newt A"
    RosterIdentity IdentityOf(const Combatant& who) const;

private:
    FightState& _state;
};

} // namespace Quillmere
