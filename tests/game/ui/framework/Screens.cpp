/*
 * Puts real screens, built from scene objects and a document on the panel, through the navigator.
 * The screen class notes the order of its hooks, and the tests compare that with what a player
 * would see or click. Others make a showing fail or wait for itself, and the last two break off a
 * running change, by destroying the screen or the whole game. What matters after a failure is that
 * the screen before is on show again and the navigator takes further changes.
 */
#include "engine/scene/SceneObject.hpp"
#include "engine/ui/widgets/Label.hpp"
#include "game/ui/framework/IScreenFade.hpp"
#include "game/ui/framework/IScreenPart.hpp"
#include "game/ui/framework/ScreenBase.hpp"
#include "game/ui/framework/ScreenDocument.hpp"
#include "game/ui/framework/ScreenNavigator.hpp"
#include "tests/support/HeadlessGame.hpp"
#include "tests/support/LeaveAtEachWait.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

namespace {
// Lets a test make the building of a screen fail and later succeed on the same object.
struct Part final : Component, IScreenPart {
    void Build() override
    {
        if (isBroken)
            throw Errors::NotFound("There is no such template.");
    }
    bool isBroken = false;
};

/// A word in the middle.
class Word : public ScreenBase {
public:
    std::string text;
    std::vector<std::string> hooks;
    std::function<Task<>()> isAwaited = [] { return Task<>(); }; // before it shows

    Task<> ShowAsync(bool fade) override
    {
        // Comes before the base class does anything, so a test can hold up or fail a showing at
        // its very start.
        co_await isAwaited();
        co_await ScreenBase::ShowAsync(fade);
    }

protected:
    // Notes "too late" if the object is already active, because this hook has to run while the
    // screen is still off.
    void OnBeforeShow() override { hooks.push_back(IsActiveAndEnabled() ? "too late" : "before"); }
    void BuildWhileHidden() override
    {
        const auto label = std::make_shared<Ui::Label>("word");
        label->SetText(text);
        label->OnClick([this](Ui::Click&) { hooks.push_back("clicked"); });
        Root()->Add(label);
        hooks.push_back("build");
    }
    void OnAfterShow() override { hooks.push_back("shown"); }
    void OnBeforeHide() override { hooks.push_back("hide"); }
    void OnClosing() override { hooks.push_back("closed"); }
};
// Services are registered and looked up by type, so two screens at once need two types.
struct First final : Word {};
struct Second final : Word {};

template <class T>
void Add(Services& services, std::string text)
{
    services.Component<T>(
        services.Get<Scene>(),
        [&panel = services.Get<Ui::Panel>()](SceneObject& screen) {
            screen.Add<ScreenDocument>(panel);
            screen.Add<Part>();
            screen.Add<T>();
        },
        [text](T& screen, Services&) { screen.text = text; });
}
void AddBoth(Services& services)
{
    Add<First>(services, "First");
    Add<Second>(services, "Second");
}
} // namespace

TEST(Screens, AreBuiltUnseenAndFade)
{
    HeadlessGame game(AddBoth);
    auto& navigator = game.services.Get<ScreenNavigator>();
    const auto second = game.services.Share<Second>();
    game.Finish(navigator.ResetTo(game.services.Share<First>()));
    EXPECT_TRUE(game.hand.Sees("First"));

    const Task<> push = navigator.Push(second);
    // Stops at the first frame in which the new word is there. By then First must be gone and the
    // root still at opacity 0, so nobody sees the screen being built.
    while (!game.hand.Sees("Second"))
        game.Frames(1);
    EXPECT_FALSE(game.hand.Sees("First"));
    EXPECT_EQ(game.hand.Find("Second")->Parent()->Resolved().opacity, 0);
    game.Finish(push);
    EXPECT_EQ(game.hand.Find("Second")->Parent()->Resolved().opacity, 1);
    EXPECT_EQ(second->hooks, (std::vector<std::string>{"before", "build", "shown"}));
    // A point far from the word still hits the root, so the screen takes the pointer over its
    // whole area.
    EXPECT_EQ(game.panel.Pick({5, 700}), game.hand.Find("Second")->Parent()->shared_from_this());

    game.Finish(navigator.Close(*second));
    // Closing is told before hiding, while the screen still stands.
    EXPECT_EQ(second->hooks, (std::vector<std::string>{"before", "build", "shown", "closed", "hide"}));
    EXPECT_TRUE(game.hand.Sees("First"));
}

TEST(Screens, SayEachTimeWhenTheyAreLeft)
{
    HeadlessGame game(AddBoth);
    auto& navigator = game.services.Get<ScreenNavigator>();
    const auto second = game.services.Share<Second>();
    game.Finish(navigator.ResetTo(game.services.Share<First>()));
    for (int showing = 0; showing < 2; showing++) {
        EXPECT_TRUE(second->Left().IsCancelled()) << "it doesn't show";
        game.Finish(navigator.Push(second));
        // The token is taken anew at each showing: it must start uncancelled, although the one
        // from the showing before has been cancelled.
        const CancelToken left = second->Left();
        EXPECT_FALSE(left.IsCancelled());
        game.Finish(navigator.Close(*second));
        EXPECT_TRUE(left.IsCancelled());
    }
}

TEST(Screens, WhatIsPressedWhenOneClosesIsNotClicked)
{
    HeadlessGame game(AddBoth);
    auto& navigator = game.services.Get<ScreenNavigator>();
    const auto second = game.services.Share<Second>();
    game.Finish(navigator.Push(second));
    game.hand.Click("Second");
    EXPECT_EQ(second->hooks.back(), "clicked");
    game.hand.Press();
    const Task<> closed = navigator.Close(*second);
    game.Frames(2);
    // The button was pressed before the closing began and is let go two frames into it. A click
    // would put "clicked" after "hide" in the list.
    game.hand.Release();
    game.Finish(closed);
    EXPECT_EQ(second->hooks.back(), "hide");
}

TEST(Screens, OneWithoutItsTemplateLeavesTheOneBefore)
{
    HeadlessGame game(AddBoth);
    auto& navigator = game.services.Get<ScreenNavigator>();
    const auto second = game.services.Share<Second>();
    game.Finish(navigator.ResetTo(game.services.Share<First>()));
    second->Object().Find<Part>()->isBroken = true;
    EXPECT_THROW(game.Finish(navigator.Push(second)), Errors::NotFound);
    EXPECT_TRUE(game.hand.Sees("First"));
    EXPECT_FALSE(game.hand.Sees("Second"));

    // The same object is mended and pushed again, which works only if the failed showing left
    // nothing behind in it or in the navigator.
    second->Object().Find<Part>()->isBroken = false;
    game.Finish(navigator.Push(second));
    EXPECT_TRUE(game.hand.Sees("Second"));
}

TEST(Screens, OneThatAwaitsALaterChangeStopsNoOther)
{
    HeadlessGame game(AddBoth);
    auto& navigator = game.services.Get<ScreenNavigator>();
    const auto second = game.services.Share<Second>();
    game.Finish(navigator.ResetTo(game.services.Share<First>()));
    // With 0 the closing is asked for directly in the showing, with 1 an update later.
    for (const int updates : {0, 1}) {
        second->isAwaited = [&, updates]() -> Task<> {
            if (updates > 0)
                co_await NextUpdate();
            // This can never end by itself: the closing waits for the push before it, the push for
            // the showing, and the showing for the closing. The navigator has to break the ring
            // with an error, and the second round shows that it still works afterwards.
            co_await navigator.Close(*second);
        };
        EXPECT_THROW(game.Finish(navigator.Push(second)), Errors::InvalidOperation);
        game.Play(1);
        EXPECT_TRUE(game.hand.Sees("First"));
    }
}

TEST(Screens, OneThatGoesInTheMiddleOfAChangeLeavesTheOneBefore)
{
    std::unique_ptr<HeadlessGame> game;
    LeaveAtEachWait(
        [&] {
            // The scenario is built from nothing each time, since leaving it has destroyed the
            // screen in the game before.
            game = std::make_unique<HeadlessGame>(AddBoth);
            auto& navigator = game->services.Get<ScreenNavigator>();
            game->Finish(navigator.ResetTo(game->services.Share<First>()));
            const auto second = game->services.Share<Second>();
            return Scenario{Start([=, &navigator]() -> Task<> {
                                co_await navigator.Push(second);
                                // The way to leave: the object is destroyed while a push or a
                                // closing may be waiting on it.
                                co_await navigator.Close(*second);
                            }),
                            [=] { second->Object().In().Destroy(&second->Object()); }};
        },
        [&] {
            // Holds wherever the change was broken off: First is back and no piece of Second stays
            // on the panel.
            EXPECT_TRUE(game->hand.Sees("First"));
            EXPECT_FALSE(game->hand.Sees("Second"));
            game.reset();
        });
}

TEST(Screens, TheGameMayEndInTheMiddleOfAChange)
{
    std::unique_ptr<HeadlessGame> game;
    LeaveAtEachWait([&] {
        game = std::make_unique<HeadlessGame>(AddBoth, 160, 120);
        // Shared, and captured by copy in the task, so that navigator, fade and screens live on
        // while the task does, even after the game is reset.
        const auto navigator = game->services.Share<ScreenNavigator>();
        const auto fade = game->services.Share<IScreenFade>();
        const ScreenPtr first = game->services.Share<First>(), second = game->services.Share<Second>();
        game->Finish(navigator->ResetTo(first));
        return Scenario{Start([=]() -> Task<> {
                            Connection covered = navigator->FadeWith(fade);
                            co_await navigator->Push(second);
                            // The cut and the wipe use the same fade themselves, so the navigator
                            // must stop covering its changes with it first.
                            covered.End();
                            co_await fade->CutAsync([=] { return navigator->Close(*second); });
                            co_await fade->StripeWipeAsync([=] { return navigator->PushUnfaded(second); },
                                                           [] { return Rect{0, 0, 1600, 1200}; });
                        }),
                        [&] { game.reset(); }};
    });
}
