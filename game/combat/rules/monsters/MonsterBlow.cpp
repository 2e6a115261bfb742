#include "game/combat/rules/monsters/MonsterBlow.hpp"

#include "game/records/creatures/CreatureIds.hpp"

namespace Quillmere {

MonsterBlow MonsterBlow::Choose(const Striker& striker, const Dice& rnd)
{
    if (striker.Creature == CreatureIds::VorrGash || striker.Creature == CreatureIds::Dread)
        return {MeleeAttack::Swing, 25 + rnd(25)};
    if (rnd(100) <= 25)
        return {};
    const int roll = rnd(100);
    const bool thrusts = striker.Speed < 2 || striker.AccuracyMelee + striker.SwingAccuracy < roll;
    return {thrusts ? MeleeAttack::Thrust : MeleeAttack::Swing};
}

} // namespace Quillmere
