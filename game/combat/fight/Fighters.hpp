#pragma once

#include "game/combat/rules/EquippedGear.hpp"
#include "game/combat/rules/MeleeExchange.hpp"
#include "game/rules/party/StatEngine.hpp"

namespace Quillmere {

struct Combatant;
struct FightState;

/// Who is who in a fight: abilities, packs and names. Somebody who lacks a thing has 0 of it.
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
    /// Health and stamina, as the session keeps them, follow the fighter's.
    void WriteBack(const Combatant& who);
    /// Empty for those who never learn.
    SkillUse LearningOf(const Combatant& who);

    // Goods
    /// Null for those who carry nothing.
    RuntimeContainerPtr PackOf(const Combatant& who) const;
    std::optional<EquippedGear::Equipped> GearOf(const Combatant& who, ObjectType category) const;
    /// All that is worn and serves as such suffers, as ItemDegradation says. Gives whether a string snapped.
    bool WearOut(const Combatant& who, ObjectType category, int severity);
    int QuarrelsOf(const Combatant& who, int kind) const;

    // Names
    std::string NameOf(const Combatant& who) const;     // an enemy's letter
    std::string FullNameOf(const Combatant& who) const; // "brine newt A"

private:
    FightState& _state;
};

} // namespace Quillmere
