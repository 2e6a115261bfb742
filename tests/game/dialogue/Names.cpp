/*
 * Checks whose name a dialogue page prints after the page before it has tested or changed
 * something. Talk builds a dialogue of two entries in memory: the first carries the action or the
 * condition and leads to the second, which fills a text variable from a given source and prints
 * it. The tests then compare the joined texts of the shown pages with the name of the last or the
 * first party member. Each test works on the session that the fixture has prepared.
 */
#include "game/core/session/GameSession.hpp"
#include "game/core/session/MarchingParty.hpp"
#include "game/core/session/PartyMembers.hpp"
#include "game/core/session/SessionContainers.hpp"
#include "game/core/session/StoryValues.hpp"
#include "game/dialogue/DialogManager.hpp"
#include "game/rules/items/RuntimeContainer.hpp"
#include "tests/support/SampleGame.hpp"
#include "tests/support/ScriptedPages.hpp"
#include "tests/support/ScriptedResources.hpp"
#include "tests/support/TestLoop.hpp"

#include <gtest/gtest.h>

namespace Quillmere {

namespace {

// T has to be named by the caller, because a lambda passed as fill gives nothing to deduce it
// from. The value can be changed while fill runs; afterwards it is shared as const.
template <class T>
std::shared_ptr<const T> Make(const std::function<void(T&)>& fill)
{
    T made;
    fill(made);
    return std::make_shared<const T>(std::move(made));
}

constexpr int Shovel = 83, NamesActor = 10, NamesBest = 12, NamesAnyone = 13;

/// A talk of two pages. The first one does something, or asks for it; the second one names somebody.
class NamesInADialogue : public testing::Test, public TestLoop {
protected:
    NamesInADialogue()
    {
        // The sample game has to begin first, for the next line reads the party it sets up. The
        // shovel goes to the last member, so that a result which merely names the first one fails.
        BeginSampleGame(*session);
        last = session->Marching.ActivePartyIndices.back();
        session->Containers.GetActorInventory(last)->Items.push_back(
            std::make_shared<RuntimeItem>(RuntimeItem{.ObjectId = Shovel, .Variable = 1}));
    }

    static std::string KeyOf(int entry) { return fmt::format("base:ddx:dial_z00:{}", entry); }

    std::string Talk(std::string text, DialogActionPtr does, ConditionPtr asks, int names)
    {
        DialogEntry first{.Offset = 0, .Key = KeyOf(0)}, second{.Offset = 1, .Key = KeyOf(1)};
        first.Id = 1;
        first.Text = std::move(text);
        if (does)
            first.Actions.push_back(std::move(does));
        // With a condition there is no default branch beside it. If the condition fails, nothing
        // leads to the second page, and the expected names don't appear.
        if (asks)
            first.Branches.push_back(Make<ConditionalBranch>([&](auto& branch) {
                branch.TargetKey = KeyOf(1);
                branch.Condition = asks;
            }));
        else
            first.Branches.push_back(Make<DefaultBranch>([](auto& branch) { branch.TargetKey = KeyOf(1); }));
        second.Text = "@0. @!";
        second.Actions.push_back(Make<SetTextVariableAction>([&](auto& fills) { fills.Source = names; }));
        const auto files = std::make_shared<ScriptedResources>();
        files->Serve("DIAL_Z00.DDX", Dialog{.Entries = {first, second}});
        const auto pages = std::make_shared<ScriptedPages>();
        Finish(std::make_shared<DialogManager>(session, files, pages)->ShowById(1, {}));
        // An empty first text must add nothing to the shown pages, or the result would begin with
        // a space.
        return fmt::format("{}", fmt::join(pages->shown, " "));
    }

    std::string NameOf(int character) const { return session->Party.NameOf(character); }

    const std::shared_ptr<GameSession> session = std::make_shared<GameSession>();
    int last = 0;
};

TEST_F(NamesInADialogue, AreOfWhoeverHasWhatIsAskedFor)
{
    const auto asks = Make<HasItemCondition>([](auto& condition) {
        condition.Item = Shovel;
        condition.AtLeast = 1;
    });
    EXPECT_EQ(Talk("", nullptr, asks, NamesActor), fmt::format("{0}. {0}!", NameOf(last)));
}

TEST_F(NamesInADialogue, AreOfWhoeverHasUsedIt)
{
    const auto uses = Make<UseItemAction>([](auto& action) {
        action.ObjectId = Shovel;
        action.Amount = 1;
    });
    EXPECT_EQ(Talk("Dig, @!", uses, nullptr, NamesActor), fmt::format("Dig, {0}! {0}. {0}!", NameOf(last)));
}

TEST_F(NamesInADialogue, AreOfWhoeverIsBest)
{
    // A leftover actor must not win over the one whose strength is now the highest.
    session->Story.SetDialogTertiaryActorId(5); // from an earlier talk
    (*session->Party.StatsOf(last))[ActorAttribute::Strength] = {.Base = 99, .Max = 99};
    const auto measures =
        Make<GetPartyAttributeAction>([](auto& action) { action.Attribute = ActorAttribute::Strength; });
    EXPECT_EQ(Talk("", measures, nullptr, NamesBest).substr(0, NameOf(last).size()), NameOf(last));
}

TEST_F(NamesInADialogue, AreOfNobodyWhoHasLeft)
{
    const int first = session->Marching.ActivePartyIndices.front();
    const auto leave = Make<ChangePartyAction>([&](auto& action) {
        action.PartySize = 1;
        action.Member1 = first;
    });
    // The action cuts the party down to its first member, so each round begins the sample game
    // again to have others who can leave.
    for (int i = 0; i < 12; i++) {
        BeginSampleGame(*session);
        EXPECT_EQ(Talk("", leave, nullptr, NamesAnyone).substr(0, NameOf(first).size()), NameOf(first));
    }
}

} // namespace

} // namespace Quillmere
