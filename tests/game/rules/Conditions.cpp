/*
 * Evaluates condition trees against a key reader supplied by each test, and applies effects
 * through callbacks that write down what they are told. The same condition types are read under
 * different rules: Holds checks them in full, Unmet and Forbidden look at little more than the
 * key, and GatePasses lets through what Holds would reject. The helpers at the top build the
 * conditions for the tests. The last test is separate and derives the party's state from a list of
 * ranks.
 */
#include "game/rules/Conditions.hpp"

#include "game/rules/PartyDownState.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

namespace {

// C has to be named by the caller, since it can't be deduced from a generic lambda. The object is
// filled before it is handed out as a plain ConditionPtr.
template <class C>
ConditionPtr Make(const std::function<void(C&)>& fill)
{
    auto condition = std::make_shared<C>();
    fill(*condition);
    return condition;
}

ConditionPtr Flag(int flag, bool set)
{
    return Make<FlagCondition>([=](auto& c) { c.Flag = flag, c.Set = set; });
}
// Without a max the range has no upper end.
ConditionPtr Var(int var, int min, std::optional<int> max = {})
{
    return Make<VarCondition>([=](auto& c) { c.Var = var, c.Min = min, c.Max = max; });
}
ConditionPtr Random(int bound, int min, int max)
{
    return Make<RandomCondition>([=](auto& c) { c.Bound = bound, c.Min = min, c.Max = max; });
}
template <class C>
ConditionPtr Of(std::vector<ConditionPtr> parts)
{
    return Make<C>([&](auto& c) { c.Conditions = parts; });
}
const ConditionPtr Raw = Make<RawGlobalCondition>([](auto& c) { c.Key = 300; });

TEST(Conditions, HoldInDialogues)
{
    // Keys are a base plus a number: variable 5 is 30005, item 12 is 50012, note 3 is 51003 and a
    // roll with bound 10 is 53010. The chapter is read from 30007, and its 9 is capped to 8 before
    // it is compared.
    const std::map<int, int> globals{{300, 1}, {30005, 7}, {30007, 9}, {50012, 2}, {51003, 1}, {53010, 4}};
    int draws = 0;
    const auto read = [&](int key) -> std::optional<int> {
        // Counts reads of roll keys. Evaluation must stop early, or a condition that no longer
        // matters would still use up a roll.
        draws += key >= 53000 && key <= 53100;
        const auto found = globals.find(key);
        return found != globals.end() ? std::optional(found->second) : std::nullopt;
    };
    const struct {
        const char* what;
        ConditionPtr condition;
        bool holds;
        int draws;
    } cases[] = {
        {"nothing", nullptr, false, 0},
        {"a flag that is up", Flag(300, true), true, 0},
        {"a flag that was never written is clear", Flag(301, false), true, 0},
        {"a variable in range", Var(5, 7, 7), true, 0},
        {"a variable above it", Var(5, 0, 6), false, 0},
        {"an absent variable counts as 0", Var(6, 0), true, 0},
        {"goods", Make<HasItemCondition>([](auto& c) { c.Item = 12, c.AtLeast = 3; }), false, 0},
        {"a note", Make<HasNoteCondition>([](auto& c) { c.Note = 3; }), true, 0},
        {"later chapters count as 8", Make<InChapters>([](auto& c) { c.Chapters = {8}; }), true, 0},
        {"an unknown key never holds", Raw, false, 0},
        {"all of none", Of<AllOf>({}), true, 0},
        {"any of none", Of<AnyOf>({}), false, 0},
        {"a roll", Random(10, 4, 4), true, 1},
        {"all stop at the first that fails", Of<AllOf>({Flag(300, false), Random(10, 0, 9)}), false, 0},
        {"any stops at the first that holds", Of<AnyOf>({Flag(300, true), Random(10, 0, 9)}), true, 0},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.what);
        // The counter is shared by the cases, so it starts again for each.
        draws = 0;
        EXPECT_EQ(Conditions::Holds(c.condition.get(), read), c.holds);
        EXPECT_EQ(draws, c.draws);
    }
}

TEST(Conditions, AreReadMoreSimplyInTheWorld)
{
    // Here an unset key reads as 0 and not as nullopt.
    const auto read = [](int key) { return std::optional(key == 300 || key == 30005 ? 1 : 0); };
    const auto unmet = [&](const ConditionPtr& condition) { return Conditions::Unmet(condition.get(), read); };
    const auto forbidden = [&](const ConditionPtr& condition) { return Conditions::Forbidden(condition.get(), read); };
    EXPECT_FALSE(unmet(Flag(300, false))); // only the key counts
    EXPECT_FALSE(unmet(Raw));
    // Set is ignored here as well: 301 reads 0 and is unmet, though the same condition holds in a
    // dialogue.
    EXPECT_TRUE(unmet(Flag(301, false)));
    EXPECT_FALSE(unmet(Of<AnyOf>({})));
    // Variable 5 is 1, far below the minimum of 100, yet it forbids: being nonzero is enough.
    EXPECT_TRUE(forbidden(Var(5, 100)));
    EXPECT_FALSE(forbidden(nullptr));

    const auto passes = [&](const ConditionPtr& gate) { return Conditions::GatePasses(gate.get(), read); };
    EXPECT_TRUE(passes(nullptr));
    // An unknown key opens a gate, whereas Holds turns it down.
    EXPECT_TRUE(passes(Raw));
    // A gate does respect Set and Min: flag 300 is up but wanted clear, and below that variable 5
    // is 1 where 2 is needed.
    EXPECT_FALSE(passes(Flag(300, false)));
    EXPECT_FALSE(passes(Var(5, 2)));
    EXPECT_FALSE(passes(Make<HasNoteCondition>([](auto& c) { c.Note = 3; })));
}

TEST(Conditions, EffectsWriteAndSchedule)
{
    std::string told;
    const auto apply = [&](const Effect* effect) {
        // Cleared on each call, so every comparison sees the output of one effect.
        told.clear();
        return Conditions::Apply(
            effect, [&](int key, int value) { told += fmt::format("{}={} ", key, value); },
            [&](int flag, std::uint32_t ticks) { told += fmt::format("clear {} in {}", flag, ticks); });
    };
    SetFlagEffect flag;
    flag.Flag = 300;
    flag.Set = true;
    flag.ForTicks = 40;
    EXPECT_TRUE(apply(&flag));
    // The write comes first, then the request to clear the same flag after 40 ticks.
    EXPECT_EQ(told, "300=1 clear 300 in 40");

    SetFlagsEffect flags;
    flags.Flags = {{56021, true}, {56022, false}};
    EXPECT_TRUE(apply(&flags));
    EXPECT_EQ(told, "56021=1 56022=0 ");

    SetVarEffect var;
    var.Var = 7;
    var.Value = 3;
    EXPECT_TRUE(apply(&var));
    EXPECT_EQ(told, "30007=3 ");

    // No effect counts as success; an effect type that Apply doesn't handle returns false and
    // writes nothing.
    EXPECT_TRUE(apply(nullptr));
    const SetFlagBitsEffect unknown;
    EXPECT_FALSE(apply(&unknown));
    EXPECT_EQ(told, "");
}

TEST(PartyDownStates, SomebodyMustStand)
{
    const auto recompute = [](std::vector<int> ranks) {
        return PartyDownStates::Recompute(std::span<const int>(ranks));
    };
    // One rank of 0 is enough for Standing, wherever it is in the list.
    EXPECT_EQ(recompute({2, 0, 1}), PartyDownState::Standing);
    EXPECT_EQ(recompute({1, 3}), PartyDownState::Noticed);
    EXPECT_EQ(recompute({}), PartyDownState::Noticed);
    // Bare braces are not the empty span of the line above: without a list the answer is Standing,
    // with an empty one it is Noticed.
    EXPECT_EQ(PartyDownStates::Recompute({}), PartyDownState::Standing);
}

} // namespace
