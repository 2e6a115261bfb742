/*
 * Drives the navigator with pages and a curtain that write their steps into one shared diary, so
 * that a test can compare the exact order of covering, hiding, leaving and showing. Changes are
 * tasks that wait in line, and many are forgotten at once so that several are pending together.
 * Story lets them run out, hands over the entries and starts the diary anew. In an entry + is
 * shown, - is hidden, ! means without a fade, and "left" means off the stack.
 */
#include "game/ui/framework/ScreenNavigator.hpp"

#include "engine/base/Errors.hpp"
#include "engine/tasks/Wait.hpp"
#include "game/ui/framework/IPageCurl.hpp"
#include "game/ui/framework/IScreenFade.hpp"
#include "tests/support/LogLines.hpp"
#include "tests/support/TestLoop.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

namespace {
using Diary = std::vector<std::string>;

/// Writes down what happens to it. Coming and going take a frame each.
class Page final : public IScreen, public OwnsFlows {
public:
    // The diary is kept by reference, so it has to outlive the page; the fixture declares it first
    // for that reason.
    Page(std::string name, Diary& diary) : _name(std::move(name)), _diary(diary) {}

    Task<> ShowAsync(bool fade) override
    {
        co_await NextUpdate();
        // Thrown before the entry is written, so a broken page leaves no + in the story.
        if (isBroken)
            throw Errors::InvalidData(_name + " is torn.");
        _diary.push_back((fade ? "+" : "+!") + _name);
        // Runs inside the showing: whatever it asks of the navigator comes while this change is
        // still under way.
        if (onShow)
            onShow();
    }
    Task<> HideAsync(bool fade) override
    {
        co_await NextUpdate();
        _diary.push_back((fade ? "-" : "-!") + _name);
    }
    void OnLeftStack() override { _diary.push_back("left " + _name); }

    bool isBroken = false;
    std::function<void()> onShow;

private:
    std::string _name;
    Diary& _diary;
};

// Ignores both durations and takes one update to fall. The darkness it returns writes "curtain up"
// in LiftAsync alone, not when it is dropped, so a story without that entry shows that nobody
// lifted it.
class Curtain final : public IScreenFade, public OwnsFlows {
public:
    explicit Curtain(Diary& diary) : _diary(diary) {}
    Task<DarknessPtr> FadeOutAsync(Seconds, Seconds) override
    {
        co_await NextUpdate();
        _diary.push_back("curtain down");
        co_return std::make_shared<Lowered>(_diary);
    }

private:
    class Lowered final : public Darkness, public OwnsFlows {
    public:
        explicit Lowered(Diary& diary) : _diary(diary) {}
        Task<> LiftAsync() override
        {
            co_await NextUpdate();
            _diary.push_back("curtain up");
        }

    private:
        Diary& _diary;
    };

    Diary& _diary;
};

class Navigator : public testing::Test, public TestLoop {
protected:
    /// What has happened since the last time.
    Diary Story()
    {
        // The tests forget most of their tasks, so this wait is what brings the pending changes to
        // their end before the diary is read.
        Finish(navigator->WhenOffStackAsync(nullptr));
        return std::exchange(diary, {});
    }

    Diary diary;
    const std::shared_ptr<ScreenNavigator> navigator = std::make_shared<ScreenNavigator>(std::make_shared<IPageCurl>());
    const std::shared_ptr<Page> a = std::make_shared<Page>("A", diary), b = std::make_shared<Page>("B", diary),
                                c = std::make_shared<Page>("C", diary);
};
} // namespace

TEST_F(Navigator, ChangesWaitTheirTurn)
{
    // All three are asked for before a frame runs. Coming already names the last one, while the
    // pages still come and go one after the other; B goes without a fade because C comes without
    // one.
    const Task<> first = navigator->ResetTo(a), second = navigator->Push(b), third = navigator->PushUnfaded(c);
    EXPECT_FALSE(first.IsDone());
    EXPECT_EQ(navigator->Coming(), c);
    EXPECT_EQ(Story(), (Diary{"+A", "-A", "+B", "-!B", "+!C"}));
    EXPECT_EQ(navigator->Current(), c);
    EXPECT_FALSE(navigator->Coming());

    // The 1 takes one more screen from beneath C. B leaves the stack but has no "-B", since it was
    // hidden when C came.
    Forget(navigator->Close(*c, 1));
    EXPECT_EQ(Story(), (Diary{"left C", "left B", "-C", "+A"}));
    Forget(navigator->Push(a)); // is there already
    Forget(navigator->Clear());
    EXPECT_EQ(Story(), (Diary{"left A", "-A"}));
    EXPECT_FALSE(navigator->Current());
}

TEST_F(Navigator, AScreenTakesThePlaceOfAnother)
{
    Forget(navigator->Replace(a)); // of none
    Forget(navigator->Push(b));
    Forget(navigator->Replace(c));
    // With nothing to replace, A is simply pushed. C then takes the place of B alone, so A is
    // still beneath and comes back when C closes.
    EXPECT_EQ(Story(), (Diary{"+A", "-A", "+B", "left B", "-B", "+C"}));
    EXPECT_THROW(Finish(navigator->Replace(nullptr)), Errors::ArgumentNull);
    EXPECT_EQ(navigator->Current(), c);
    Forget(navigator->Close(*c));
    EXPECT_EQ(Story(), (Diary{"left C", "-C", "+A"}));
}

TEST_F(Navigator, AScreenClosesOnceAShowingAndNeverTheOneBeneath)
{
    Forget(navigator->ResetTo(a));
    Forget(navigator->Push(b));
    Story();
    // A lies covered beneath B, so this does nothing and leaves no entry.
    Forget(navigator->Close(*a));
    Forget(navigator->Close(*b));
    Forget(navigator->Close(*b)); // the second click on the same button
    EXPECT_EQ(Story(), (Diary{"left B", "-B", "+A"}));

    // The second click comes while the first one still closes the screen, which then comes again.
    const Connection covered = navigator->FadeWith(std::make_shared<Curtain>(diary));
    Finish(navigator->Push(b));
    diary.clear();
    Forget(navigator->Close(*b));
    Forget(navigator->Push(b));
    // Asked while the first closing is still pending, this belongs to the same showing of B. It
    // must not close the B that the push brings back, so the story ends with B on show.
    Forget(navigator->Close(*b));
    EXPECT_EQ(Story(), (Diary{"curtain down", "left B", "-B", "+A", "curtain up", "curtain down", "-A", "+B", //
                              "curtain up"}));
}

TEST_F(Navigator, AScreenCanBeClosedBeforeItHasCome)
{
    Finish(navigator->ResetTo(a));
    const Connection covered = navigator->FadeWith(std::make_shared<Curtain>(diary));
    Forget(navigator->Push(b));
    Forget(navigator->Close(*b));
    Story();
    EXPECT_EQ(navigator->Current(), a);
}

TEST_F(Navigator, AScreenMayAskForMoreWhileItComes)
{
    b->onShow = [&] {
        b->onShow = nullptr;
        Forget(navigator->Push(c));
        Forget(navigator->Close(*b)); // no longer on top by then
    };
    Forget(navigator->ResetTo(a));
    const Task<> visit = navigator->PushAndWaitAsync(b);
    // What B asked for in its own showing waits until that push is over. C then covers B, and the
    // closing of B finds it no longer on top.
    EXPECT_EQ(Story(), (Diary{"+A", "-A", "+B", "-B", "+C"}));
    // The visit lasts until B leaves the stack; being covered by C, or uncovered again, does not
    // end it.
    EXPECT_FALSE(visit.IsDone());
    Forget(navigator->Close(*c));
    Frames(5);
    Finish(navigator->Close(*b));
    Finish(visit);
    EXPECT_EQ(navigator->Current(), a);
}

TEST_F(Navigator, AScreenMayLieOverAnother)
{
    Finish(navigator->ResetTo(a));
    // The second request finds B already there and adds nothing. A is neither hidden nor replaced
    // as the current screen.
    const Task<> laid = navigator->PushOver(b), again = navigator->PushOver(b);
    EXPECT_EQ(Story(), (Diary{"+A", "+!B"}));
    EXPECT_EQ(navigator->Current(), a);
    Forget(navigator->Close(*b));
    // A second closing must not fall through to A, so the story has one "left B" and no "left A".
    Forget(navigator->Close(*b));
    EXPECT_EQ(Story(), (Diary{"left B", "-!B"}));

    // The screen above goes with the one beneath, whatever comes.
    const std::function<Task<>()> changes[] = {[&] { return navigator->Push(c); }, [&] { return navigator->Close(*a); },
                                               [&] { return navigator->Clear(); },
                                               [&] { return navigator->ResetTo(a); }};
    for (const auto& change : changes) {
        // Brings back the same start for each change: A on the stack with B laid over it.
        Finish(navigator->ResetTo(a));
        Finish(navigator->PushOver(b));
        diary.clear();
        Finish(change());
        const Diary story = Story();
        // Only the entries of B are counted, since those of the other pages differ from change to
        // change. Two would mean that B was taken away twice.
        EXPECT_EQ(std::ranges::count(story, "-!B"), 1);
        EXPECT_EQ(std::ranges::count(story, "left B"), 1);
    }

    // Nothing is laid over a screen that was asked for before, but has yet to come.
    const Connection covered = navigator->FadeWith(std::make_shared<Curtain>(diary));
    Forget(navigator->Push(c));
    // By its turn the screen it was meant for has given way to C, so B is dropped without an
    // entry.
    Forget(navigator->PushOver(b));
    EXPECT_EQ(Story(), (Diary{"curtain down", "-A", "+C", "curtain up"}));
    b->isBroken = true;
    EXPECT_THROW(Finish(navigator->PushOver(b)), Errors::InvalidData);
    // B never showed, yet it is taken off the stack and hidden, so that nothing half shown stays
    // over the screen beneath.
    EXPECT_EQ(Story(), (Diary{"left B", "-!B"}));
}

TEST_F(Navigator, AScreenThatFailsLeavesTheOneBefore)
{
    const auto curtain = std::make_shared<Curtain>(diary);
    const Connection covered = navigator->FadeWith(curtain);
    Finish(navigator->ResetTo(a));
    diary.clear();
    b->isBroken = true;
    EXPECT_THROW(Finish(navigator->PushAndWaitAsync(b)), Errors::InvalidData);
    EXPECT_EQ(Story(), (Diary{"curtain down", "-A", "left B", "+A"})); // a real one lifts by itself
    EXPECT_THROW(Finish(navigator->Push(nullptr)), Errors::ArgumentNull);
    EXPECT_EQ(Story(), Diary());

    EXPECT_THROW(Finish(navigator->ResetTo(b)), Errors::InvalidData);
    // A reset drops the old stack before B is shown. When B fails there is nothing to go back to,
    // so no "+A" follows.
    EXPECT_EQ(Story(), (Diary{"curtain down", "left A", "-A", "left B"}));
}

TEST_F(Navigator, CoversChangesAsLongAsSomebodyWants)
{
    {
        // The cover lasts as long as this connection. Unfaded changes go without the curtain even
        // inside the block, and the push of C after it has none either.
        const Connection covered = navigator->FadeWith(std::make_shared<Curtain>(diary));
        Finish(navigator->Push(a));
        Finish(navigator->PushUnfaded(b));
        Finish(navigator->CloseUnfaded(*b));
    }
    Finish(navigator->Push(c));
    EXPECT_EQ(Story(), (Diary{"curtain down", "+A", "curtain up", "-!A", "+!B", "left B", "-!B", "+!A", "-A", "+C"}));
}
