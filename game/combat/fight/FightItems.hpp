#pragma once

#include "game/combat/fight/Cast.hpp"

namespace Quillmere {

class FightCasts;
class FightHarm;
class FightHelpers;
class Fighters;
struct CombatItemUse;
struct FightState;

/// Uses items from the pack in a fight. CombatItemUse tells what each one does.
class FightItems {
public:
    FightItems(FightState& state, Fighters& fighters, FightHarm& harm, FightCasts& casts, FightHelpers& helpers)
        : _state(state), _fighters(fighters), _harm(harm), _casts(casts), _helpers(helpers)
    {
    }

    enum class Outcome { Refused, Done, GoesOn }; // goes on: the user's turn isn't over yet

    /// For an item that summons creatures, each call with a cell places one of them. The first call may come without a
    /// cell. The item is spent when the first creature stands there.
    Outcome Use(Combatant& user, int objectId, const AimedAt& aim);

private:
    bool CanUse(const Combatant& user, const CombatItemUse& use) const;
    bool Takes(const Combatant& user, const CombatItemUse& use, const Combatant* target) const;
    bool CastSpell(Combatant& user, const CombatItemUse& use, Combatant& target);
    Outcome Call(Combatant& user, const CombatItemUse& use, const AimedAt& aim);
    bool RouteAll(const Combatant& user);
    void Sound(const CombatItemUse& use) const;
    void Spend(const Combatant& user, int objectId);

    FightState& _state;
    Fighters& _fighters;
    FightHarm& _harm;
    FightCasts& _casts;
    FightHelpers& _helpers;

    /// Called creatures that have no cell yet. They are lost when the user's turn ends.
    struct Called {
        const Combatant* by = nullptr;
        int objectId = 0;
        int round = 0;
        int left = 0;
    };
    Called _called;
};

} // namespace Quillmere
