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

/// Special effects of single spells, for which FightCasts has no general rule.
class FightSpells {
public:
    FightSpells(FightState& state, Fighters& fighters, FightHarm& harm, FightMoves& moves, FightCasts& casts)
        : _state(state), _fighters(fighters), _harm(harm), _moves(moves), _casts(casts)
    {
    }

    /// The step of FightCasts at which a special effect happens.
    enum class Moment { InsteadOfAll, HitOrMiss, Hit, Seen, OnGround };
    /// Does nothing for most spells.
    void Do(Moment moment, Cast& cast);

    /// Keeps the spell on its target for some rounds, unless too many spells last already.
    void KeepOn(Combatant& target, int spellId, int power, int rounds);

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
