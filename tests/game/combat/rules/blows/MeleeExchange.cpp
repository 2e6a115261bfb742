/*
 * Plays single blows through MeleeExchange::Resolve with rolls laid down beforehand, so that the
 * outcome is fixed. A table checks the hit, the damage, the health the victim has left and what
 * both sides learn; a second test takes a victim who is held. Both sides report what they learn
 * through callbacks that write into one string, so the order between them is tested too.
 */
#include "game/combat/rules/blows/MeleeExchange.hpp"
#include "game/combat/rules/Combatant.hpp"
#include "tests/support/ScriptedDice.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

namespace {

TEST(MeleeExchange, ABlow)
{
    using enum CombatantFlags;
    const struct {
        const char* what;
        CombatantFlags flags;
        int accuracy, fixedDamage;
        std::optional<int> armor;
        // The first roll has to stay below the accuracy: 59 against 60 hits and 60 misses. A parry
        // lowers that bar, so 79 fails against 98 while 77 still gets through.
        std::vector<int> rolls;
        bool hit;
        int dealt;
        const char* learnt; // by the attacker in capitals, by the defender in small letters
    } cases[] = {
        {"hits", Ready, 60, 0, {}, {59}, true, 12, "dMMS"},
        {"misses", Ready, 60, 0, {}, {60}, false, 0, "dMdd"},
        {"is parried", Ready | Parry, 98, 0, {}, {79}, false, 0, "dMd"},
        {"comes through a parry", Ready | Parry, 98, 0, {}, {77}, true, 12, "dMMS"},
        {"armour draws a second roll", Ready, 60, 0, 98, {0, 0}, true, 1, "dMMS"},
        {"some always hit as hard", Ready, 60, 300, {}, {0}, true, 300, "dMMS"},
        {"at the dead", Dead, 60, 0, {}, {}, false, 0, ""},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.what);
        std::string learnt;
        const MeleeExchange::Attacker attacker{
            .AccuracyMelee = c.accuracy,
            .Strength = 12,
            .FixedDamage = c.fixedDamage,
            .Learns = [&](ActorAttribute a) { learnt += a == ActorAttribute::Strength ? 'S' : 'M'; },
        };
        const MeleeExchange::Defender defender{
            .Protection = {.ArmorRating = c.armor},
            .Learns = [&](ActorAttribute) { learnt += 'd'; },
        };
        Combatant victim;
        victim.Health = 500;
        victim.Flags = c.flags;
        ScriptedDice dice(c.rolls);
        const MeleeExchange::Result result = MeleeExchange::Resolve(attacker, victim, defender, dice);
        EXPECT_EQ(result.Hit, c.hit);
        EXPECT_EQ(result.Damage.DamageDealt, c.dealt);
        EXPECT_EQ(victim.Health, 500 - c.dealt);
        EXPECT_EQ(learnt, c.learnt);
    }
}

TEST(MeleeExchange, WhoIsHeldDoesntParry)
{
    int learnt = 0;
    Combatant victim;
    victim.Set(CombatantFlags::Parry);
    victim.Incapacitated = true;
    ScriptedDice dice({90});
    // Three lessons are what the defender gets in "dMdd", the plain miss; a parry would give him
    // two, as in "dMd". The attacker brings no Learns here, so Resolve has to manage without one.
    MeleeExchange::Resolve({.AccuracyMelee = 98}, victim, {.Learns = [&](ActorAttribute) { learnt++; }}, dice);
    EXPECT_EQ(learnt, 3) << "he learns as if he had evaded";
}

} // namespace
