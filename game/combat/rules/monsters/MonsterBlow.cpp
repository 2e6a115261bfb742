/*
 * Decides whether a monster beside its target parries, swings or thrusts: two kinds of creature
 * swing for a fixed damage, the others roll for a parry first and then let Pick choose.
 */
#include "game/combat/rules/monsters/MonsterBlow.hpp"

#include "game/records/creatures/CreatureIds.hpp"

namespace Quillmere {

MeleeAttack MonsterBlow::Pick(const Striker& striker, int roll)
{
    // With accuracies of 40 and 15, a roll of 55 swings and 56 thrusts.
    const bool thrusts = striker.Speed < 2 || striker.AccuracyMelee + striker.SwingAccuracy < roll;
    return thrusts ? MeleeAttack::Thrust : MeleeAttack::Swing;
}

MonsterBlow MonsterBlow::Choose(const Striker& striker, const Dice& rnd)
{
    if (striker.Creature == CreatureIds::VorrGash || striker.Creature == CreatureIds::Dread)
        return {MeleeAttack::Swing, 25 + rnd(25)};
    if (ContactParries(rnd(100)))
        return {};
    return {Pick(striker, rnd(100))};
}

} // namespace Quillmere
