/*
 * Turns a pattern number from 1 to 8 into the ordered list of things a monster tries in its turn.
 * Three tables, for shooting, close fighting and casting, are built at compile time by Arranged,
 * which lays out eight attempts in eight orders. The public functions look a row up through Row
 * and return a view into the table, so no attempts are copied. Callers walk the span from the
 * front, so the order within a row decides which possible attempt wins.
 */
#include "game/combat/rules/monsters/MonsterAttempts.hpp"

#include <array>

namespace Quillmere {

namespace {

using Kind = enum MonsterAttempt::Kind;
using enum TargetRole;

constexpr int Patterns = 8;
constexpr int AttemptsEach = 8;
using Attempts = std::array<MonsterAttempt, AttemptsEach>;
using Order = std::array<int, AttemptsEach>; // numbers of attempts, from 1

/// Each pattern tries the same things in another order.
constexpr std::array<Attempts, Patterns> Arranged(const Attempts& attempts, const std::array<Order, Patterns>& orders)
{
    std::array<Attempts, Patterns> rows;
    for (std::size_t row = 0; row < rows.size(); row++) {
        // Orders count from 1 and the array from 0, hence the subtraction. The first crossbow row
        // has 4 in second place, so that place gets attempts[3], a shot at someone wounded within
        // 10 cells. As the tables are constexpr, a number outside 1 to 8 stops the build; a
        // repeated one doesn't.
        for (std::size_t i = 0; i < AttemptsEach; i++)
            rows[row][i] = attempts[orders[row][i] - 1];
    }
    return rows;
}

// Row n begins with attempt n, which ForCrossbow cuts off, so each pattern lacks one attempt:
// pattern 1 has no Follow, pattern 8 no Engage.
constexpr auto Crossbow = Arranged({{
                                       {Kind::Follow, Anyone, 6},
                                       {Kind::Shoot, Anyone, 6},
                                       {Kind::Shoot, Spellcaster, 10},
                                       {Kind::Shoot, Wounded, 10},
                                       {Kind::Shoot, Engaged, 10},
                                       {Kind::Shoot, TargetingTheLeader, 10},
                                       {Kind::Shoot, MissileCapable, 10},
                                       {Kind::Engage, Engaged, 10},
                                   }},
                                   {{
                                       {1, 4, 6, 5, 7, 8, 3, 2},
                                       {2, 8, 3, 7, 4, 5, 6, 1},
                                       {3, 6, 7, 8, 2, 1, 4, 5},
                                       {4, 2, 7, 3, 8, 1, 5, 6},
                                       {5, 8, 4, 1, 6, 7, 2, 3},
                                       {6, 3, 8, 7, 5, 4, 2, 1},
                                       {7, 3, 2, 8, 6, 1, 5, 4},
                                       {8, 6, 7, 3, 4, 2, 1, 5},
                                   }});

// The place of attempt 1 decides how readily a worn monster rests: pattern 1 considers it before
// looking for a target, patterns 2, 4 and 8 only after all seven searches failed.
constexpr auto Melee = Arranged({{
                                    {Kind::RestWhenWorn, Anyone, 0},
                                    {Kind::Follow, Anyone, 6},
                                    {Kind::Follow, Spellcaster, 100},
                                    {Kind::Follow, Wounded, 100},
                                    {Kind::Follow, Disengaged, 100},
                                    {Kind::Follow, TargetingTheLeader, 100},
                                    {Kind::Follow, MissileCapable, 100},
                                    {Kind::Follow, Engaged, 100},
                                }},
                                {{
                                    {1, 8, 4, 6, 3, 2, 7, 5},
                                    {2, 4, 8, 5, 3, 7, 6, 1},
                                    {3, 6, 7, 8, 1, 2, 5, 4},
                                    {4, 5, 8, 6, 7, 2, 3, 1},
                                    {5, 4, 3, 7, 2, 6, 1, 8},
                                    {6, 1, 2, 3, 7, 8, 4, 5},
                                    {7, 5, 8, 4, 1, 2, 6, 3},
                                    {8, 2, 4, 5, 3, 6, 7, 1},
                                }});

// The last attempt does nothing, yet it takes up a place and a roll in the caster's loop. Pattern
// 8 begins with it, pattern 4 ends with it.
constexpr auto Spells = Arranged({{
                                     {Kind::HelpAlly, Anyone, 0},
                                     {Kind::Cast, Anyone, 6},
                                     {Kind::Cast, Spellcaster, 6},
                                     {Kind::Cast, Wounded, 6},
                                     {Kind::Cast, Engaged, 6},
                                     {Kind::Cast, TargetingTheLeader, 6},
                                     {Kind::Cast, MissileCapable, 6},
                                     {Kind::Nothing, Anyone, 0},
                                 }},
                                 {{
                                     {1, 8, 6, 3, 7, 2, 4, 5},
                                     {2, 1, 3, 7, 5, 8, 6, 4},
                                     {3, 6, 8, 7, 1, 2, 4, 5},
                                     {4, 3, 5, 6, 2, 1, 7, 8},
                                     {5, 4, 7, 6, 3, 8, 1, 2},
                                     {6, 8, 1, 3, 2, 7, 4, 5},
                                     {7, 3, 2, 8, 6, 1, 5, 4},
                                     {8, 2, 3, 7, 5, 1, 6, 4},
                                 }});

std::span<const MonsterAttempt> Row(const std::array<Attempts, Patterns>& rows, int pattern)
{
    if (pattern < 1 || pattern > Patterns)
        return {};
    // The tables have static storage, so the span stays valid after the call. A temporary table
    // must not be passed in.
    return rows[pattern - 1];
}

} // namespace

std::span<const MonsterAttempt> MonsterAttempts::ForCrossbow(int pattern)
{
    const auto row = Row(Crossbow, pattern);
    // An empty span has no first element to cut off, and subspan(1) on it would be undefined.
    // Valid patterns give seven attempts.
    return row.empty() ? row : row.subspan(1); // the first of each row is never tried
}

std::span<const MonsterAttempt> MonsterAttempts::ForMelee(int pattern)
{
    return Row(Melee, pattern);
}

std::span<const MonsterAttempt> MonsterAttempts::ForSpells(int pattern)
{
    return Row(Spells, pattern);
}

} // namespace Quillmere
