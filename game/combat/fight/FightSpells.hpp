#pragma once

#include "game/combat/fight/Cast.hpp"
#include "game/records/fights/SpellVisual.hpp"
#include "game/records/party/ActorAttribute.hpp"

namespace Quillmere {

class FightCasts;
class FightHarm;
class FightHelpers;
class FightMoves;
class Fighters;
struct FightState;

/// What single spells do that no general rule covers.
class FightSpells {
public:
    FightSpells(FightState& state, Fighters& fighters, FightHarm& harm, FightMoves& moves, FightCasts& casts)
        : _state(state), _fighters(fighters), _harm(harm), _moves(moves), _casts(casts)
    {
    }

    /// When a spell shows its own effect, on its way through FightCasts.
    enum class Moment { InsteadOfAll, HitOrMiss, Hit, Seen, OnGround };
    /// Does nothing for most spells.
    void Do(Moment moment, Cast& cast);

    /// The spell stays with its target for some rounds, unless too many spells last already.
    void Last(Combatant& target, int spellId, int power, int rounds);

private:
    struct Routine;
    static const Routine Routines[];

    void RageOn(Cast& cast);
    void BlowAway(Cast& cast);
    void RainOnAll(Cast& cast);
    void HopOn(Cast& cast);
    void LeechVigour(Cast& cast);
    void DimEyes(Cast& cast);
    void HeatSword(Cast& cast);
    void Steal(Cast& cast);
    void RollMagnitude(Cast& cast);
    void PullNear(Cast& cast);
    void Spill(Cast& cast);
    void PutToRest(Cast& cast);
    void Freeze(Cast& cast);
    void CrackCrystal(Cast& cast);
    void Rout(const Cast& cast);

    void Show(const Cast& cast, SpellVisual visual, Combatant& on);
    void Change(Combatant& who, ActorAttribute attribute, int points);
    void SpendItem(const Combatant& who, int objectId);

    FightState& _state;
    Fighters& _fighters;
    FightHarm& _harm;
    FightMoves& _moves;
    FightCasts& _casts;
};

} // namespace Quillmere
