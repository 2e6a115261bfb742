/*
 * Checks the container that makes services on demand and runs them from Build to Dispose. A
 * service is registered with Single or Component, made once when first asked for, and found under
 * the types given to As or else its own. Build initializes and starts services, frames tick them,
 * and Dispose ends their flows before it disposes and frees them. Other tests cover failures on
 * the way: missing services, circles, factories that throw and games that end in the middle of a
 * wait.
 */
#include "engine/services/Services.hpp"

#include "engine/tasks/Finally.hpp"
#include "engine/tasks/Wait.hpp"
#include "tests/support/LeaveAtEachWait.hpp"
#include "tests/support/LogLines.hpp"
#include "tests/support/TestLoop.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

namespace {

struct ISpoon {
    virtual ~ISpoon() = default;
    virtual int Length() const = 0;
};
struct Ladle final : ISpoon {
    int Length() const override { return 30; }
};

// Each number is a type of its own, so a test gets distinct services that can be told apart in
// error texts.
template <int N>
struct Numbered {};

// Turns the outcome into text. A run that throws nothing gives "no error", so a missing exception
// fails the comparison as well.
std::string ErrorOf(const std::function<void()>& run)
{
    try {
        run();
        return "no error";
    } catch (const std::exception& error) {
        return error.what();
    }
}

TEST(Services, AreFoundUnderTheirTypesAndMadeOnce)
{
    Services services;
    int made = 0;
    services
        .Single<Ladle>([&](Services&) {
            made++;
            return std::make_shared<Ladle>();
        })
        .As<ISpoon>();

    EXPECT_EQ(made, 0);
    // The first request makes the service and the second gets the same one, so the count stops at
    // 1.
    EXPECT_EQ(services.Share<ISpoon>().get(), &services.Get<ISpoon>());
    EXPECT_EQ(made, 1);

    EXPECT_EQ(services.Find<Ladle>(), nullptr); // only under the interface
    EXPECT_EQ(ErrorOf([&] { services.Get<Ladle>(); }), "There is no service Ladle.");
    // The clash shows at registration, before anything is made, so a null factory will do.
    EXPECT_EQ(ErrorOf([&] { services.Single<Ladle>(nullptr).As<ISpoon>(); }), "Two services are found as ISpoon.");
}

TEST(Services, ATestPutsItsOwnInTheirPlaces)
{
    struct Twig final : ISpoon, IInitialize {
        int Length() const override { return length; }
        void Initialize() override { length = 6; }
        // 5 until Initialize has run and 6 afterwards, which tells whether Build has reached the
        // service.
        int length = 5;
    };
    Services services;
    services.Single<Ladle>([](Services&) { return std::make_shared<Ladle>(); }).As<Ladle, ISpoon>();
    // Replaces only what is found as ISpoon; Ladle still leads to the registered one. The pointer
    // is typed as ISpoon, and yet Build finds the Initialize of Twig behind it.
    services.Put<ISpoon>(std::shared_ptr<ISpoon>(std::make_shared<Twig>()));
    EXPECT_EQ(services.Get<ISpoon>().Length(), 5);
    EXPECT_EQ(services.Get<Ladle>().Length(), 30);
    // Ladle was handed out two lines above, and from then on it can't be replaced.
    EXPECT_EQ(ErrorOf([&] { services.Put(std::make_shared<Ladle>()); }), "The service Ladle is in use already.");
    services.Build();
    EXPECT_EQ(services.Get<ISpoon>().Length(), 6);
}

TEST(Services, AreFilledIntoARecordOfNeeds)
{
    struct Kitchen {
        // The container fills these members by their types, in nested records too: a shared_ptr
        // gets the service, and a function gives it when called. A function returning a plain
        // pointer gives null where there is no such service.
        struct Needs {
            std::shared_ptr<const ISpoon> Spoon;
            struct Drawer {
                std::function<ISpoon&()> Later;
                std::function<Numbered<1>*()> Perhaps;
            } Inside;
            std::function<std::shared_ptr<ISpoon>()> Own;
            int Plates = 3;
        };
        explicit Kitchen(Needs needs) : Has(std::move(needs)) {}
        const Needs Has;
    };
    Services services;
    // No factory: the container fills Needs and passes it to the constructor.
    services.Single<Kitchen>();
    EXPECT_EQ(ErrorOf([&] { services.Get<Kitchen>(); }), "There is no service ISpoon.");

    // The failed attempt above isn't held against Kitchen: with the spoon registered, the next Get
    // makes it.
    services.Single<Ladle>().As<ISpoon>();
    const auto& has = services.Get<Kitchen>().Has;
    EXPECT_EQ(has.Spoon.get(), &services.Get<ISpoon>());
    EXPECT_EQ(&has.Inside.Later(), has.Spoon.get());
    EXPECT_EQ(has.Inside.Perhaps(), nullptr);
    EXPECT_EQ(has.Own(), has.Spoon);

    const auto own = std::make_shared<Ladle>();
    // Members that are already set stay as they are, here Own and Plates; only the empty ones are
    // filled.
    const auto filled = services.Fill<Kitchen::Needs>({.Own = [own] { return own; }, .Plates = 4});
    EXPECT_EQ(filled.Own(), own);
    EXPECT_EQ(filled.Plates, 4);
    EXPECT_TRUE(filled.Spoon);
}

TEST(Services, ThatNeedEachOtherAreNamed)
{
    Services services;
    const LogLines lines;
    // The comma fetches the need first and then makes the service. So 1 asks for 2, 2 for 3 and 3
    // for 2 again, while none of them is finished.
    services.Single<Numbered<1>>([](Services& s) { return s.Get<Numbered<2>>(), std::make_shared<Numbered<1>>(); });
    services.Single<Numbered<2>>([](Services& s) { return s.Get<Numbered<3>>(), std::make_shared<Numbered<2>>(); });
    services.Single<Numbered<3>>([](Services& s) { return s.Get<Numbered<2>>(), std::make_shared<Numbered<3>>(); });

    // The text names only the circle. Numbered<1> leads into it but isn't part of it.
    const std::string text = "These services need each other: Numbered<2> -> Numbered<3> -> Numbered<2>.";
    EXPECT_EQ(ErrorOf([&] { services.Get<Numbered<1>>(); }), text);
    // Find tries to make the service once more, but logs the error and gives null where Get
    // throws.
    EXPECT_EQ(services.Find<Numbered<1>>(), nullptr); // and nothing is stuck: the same answer again
    EXPECT_EQ(lines.Text(), "Error: The service Numbered<1> could not be made: " + text);
}

/// Writes down what happens to it.
struct Diary {
    std::string text;
};
struct Started : OwnsFlows, IInitialize, IStartAsync, ITick, IDispose {
    Started(std::string name, Diary& diary) : name(std::move(name)), diary(diary) {}
    ~Started() override { diary.text += name + " gone, "; }

    void Initialize() override { diary.text += name + " initialized, "; }
    void Tick() override { diary.text += name + " ticks, "; }
    void Dispose() override { diary.text += name + " disposed, "; }
    Task<> StartAsync(CancelToken played) override
    {
        diary.text += name + " started, ";
        // The delay is far longer than the test, so only the token ends it. The cleanup writes
        // through this, which needs the service to be still there.
        co_await Finally([played] { return Task<>(Delay(1000, Clock::Frame, played)); },
                         [this] { diary.text += name + " cancelled, "; });
    }

    std::string name;
    Diary& diary;
};

struct First final : Started {
    explicit First(Diary& diary) : Started("first", diary) {}
};
struct Second final : Started {
    explicit Second(Diary& diary) : Started("second", diary) {}
};

TEST(Services, EntryPointsRunInOrder)
{
    TestLoop game;
    // Declared before the services and so destroyed after them, as Started writes here even in its
    // destructor.
    Diary diary;
    Services services;
    // First asks for Second while being made, so Second is finished before it. First still goes
    // ahead in Initialize, start and tick, as it does in registration.
    services.Single<First>([&](Services& s) { return s.Get<Second>(), std::make_shared<First>(diary); });
    services.Single<Second>([&](Services&) { return std::make_shared<Second>(diary); });
    services.OnBuilt([&](Services&) { diary.text += "built, "; });

    services.Build();
    EXPECT_EQ(diary.text, "built, first initialized, second initialized, first started, second started, ");

    diary.text.clear();
    game.Frames(1);
    EXPECT_EQ(diary.text, "first ticks, second ticks, ");

    diary.text.clear();
    // The services tick once more after this call, and the flows are cancelled before anything is
    // disposed. First was made last and goes first, so it never outlives the Second it asked for.
    services.Dispose();
    game.Frames(1);
    // Flows clean up while all services are there. The last made goes first.
    EXPECT_EQ(diary.text, "first ticks, second ticks, first cancelled, second cancelled, "
                          "first disposed, second disposed, first gone, second gone, ");
}

// Even numbers fail in Initialize and odd ones note themselves, so failures and successes
// alternate.
template <int N>
struct Fragile final : IInitialize {
    void Initialize() override
    {
        if (N % 2 == 0)
            throw Errors::NotFound(fmt::format("No device {}.", N));
        started += std::to_string(N);
    }
    // There is one string for each N, not one for all, so the test resets and joins those of 1 and
    // 3.
    static inline std::string started;
};
template <int N>
void AddFragile(Services& services)
{
    // Making number N registers N + 1, up to 4. Each service thus arrives while the container is
    // still at work on the one before.
    services.Single<Fragile<N>>([](Services& s) {
        if constexpr (N < 4)
            AddFragile<N + 1>(s);
        return std::make_shared<Fragile<N>>();
    });
}

TEST(Services, OneThatFailsStopsNoOtherAndOneThatComesLateIsStartedOrRefused)
{
    Fragile<1>::started = Fragile<3>::started = "";
    const LogLines log;
    Services services;
    services.Single<First>([](Services&) -> std::shared_ptr<First> { throw Errors::NotFound("No speakers."); });
    // A hook that adds a hook, which then registers the first of the chain. All of this happens
    // within Build and is accepted.
    services.OnBuilt([](Services& s) { s.OnBuilt([](Services& late) { AddFragile<1>(late); }); });
    services.Build();
    EXPECT_EQ(log.Text(), "Error: No speakers.\nError: No device 2.\nError: No device 4.");
    EXPECT_EQ(Fragile<1>::started + Fragile<3>::started, "13");
    // Build is over, so a new registration is refused.
    EXPECT_THROW(AddFragile<5>(services), Errors::InvalidOperation);
}

/// Ends a game at each wait of a flow that looks at other services to its very end.
struct Lantern {
    // Empties the pointer, so that anyone who still uses the oil after this meets null and not an
    // old value.
    ~Lantern() { oil = nullptr; }
    std::unique_ptr<int> oil = std::make_unique<int>(5);
};
struct Night final : OwnsFlows, IDispose {
    // Asking for the lantern here means that it is made before Night and goes after it. The
    // destructor below relies on that when it writes to the oil.
    explicit Night(Services& services) : services(services), lantern(services.Get<Lantern>()) {}
    ~Night() override { *lantern.oil = 0; }

    Task<> PlayAsync(CancelToken played)
    {
        co_await Finally(
            [&]() -> Task<> {
                co_await Delay(0.1, Clock::Frame, played);
                // Counts down from 5: the sixth check reaches -1 and ends the wait.
                co_await Until([&] { return --*lantern.oil < 0; });
            },
            [&]() -> Task<> {
                // The cleanup waits as well, twice, and uses the lantern in between. Leaving at
                // these waits must still find the other services in place.
                co_await Delay(0.5, Clock::Frame, played);
                ++*lantern.oil;
                co_await Delay(3);
            });
    }
    void Dispose() override
    {
        // While disposing, services already made can be found, but none is made any more.
        EXPECT_EQ(services.Find<Lantern>(), &lantern);
        EXPECT_EQ(services.Find<Diary>(), nullptr); // nobody needed it before
        // A flow begun this late may run up to its first wait, but must never get past it.
        Forget([]() -> Task<> {
            co_await NextUpdate();
            ADD_FAILURE() << "Plays on";
        });
    }

    Services& services;
    Lantern& lantern;
};

TEST(Services, AGameMayEndAtEachWait)
{
    int runs = 0;
    LeaveAtEachWait([&] {
        ++runs;
        const auto services = std::make_shared<Services>();
        services->Single<Lantern>([](Services&) { return std::make_shared<Lantern>(); });
        services->Single<Diary>([](Services&) { return std::make_shared<Diary>(); });
        services->Single<Night>([](Services& s) { return std::make_shared<Night>(s); });
        services->Build();
        // The end function holds the container by shared_ptr, which keeps it there for the whole
        // run.
        return Scenario{.flow = services->Get<Night>().PlayAsync(FrameLoop::Current().Quitting()),
                        .end = [services] { services->Dispose(); }};
    });
    // Two waits in the flow, two in its cleanup, and the run that reaches the end.
    EXPECT_EQ(runs, 5);
}

struct Screen final : Component {
    void OnCreate() override { log += "created, "; }
    void OnEnable() override { log += "enabled, "; }
    void OnDestroy() override { log += "destroyed, "; }

    static inline std::string log;
};

TEST(Services, ComponentsAreMadeInactiveAndMayBeDestroyed)
{
    Screen::log.clear();
    Scene scene(FrameLoop::Current());
    Services services;
    // The first function builds the object and the second gives the component what it needs from
    // the services.
    services.Component<Screen>(
        scene, [](SceneObject& object) { object.Add<Screen>(); },
        [](Screen&, Services&) { Screen::log += "constructed, "; });

    Screen& screen = services.Get<Screen>();
    screen.Object().SetActive(true);
    // The needs arrive after OnCreate but before OnEnable, since the object stays inactive until
    // the caller switches it on.
    EXPECT_EQ(Screen::log, "created, constructed, enabled, ");
    EXPECT_EQ(services.Find<Screen>(), &screen);

    scene.Destroy(&screen.Object());
    // The destroyed component isn't made again. Find gives null, and the error of Get differs from
    // that for an unknown service.
    EXPECT_EQ(services.Find<Screen>(), nullptr);
    EXPECT_EQ(ErrorOf([&] { services.Get<Screen>(); }), "The service Screen is destroyed.");
}

TEST(Services, AComponentThatCannotBeConstructedLeavesNothingBehind)
{
    Scene scene(FrameLoop::Current());
    Services services;
    services.Component<Screen>(
        scene, [](SceneObject& object) { object.Add<Screen>(); }, [](Screen&, Services& s) { s.Get<ISpoon>(); });

    EXPECT_EQ(ErrorOf([&] { services.Get<Screen>(); }), "There is no service ISpoon.");
    // The component was added before its needs failed, so its object has to be taken away again.
    // The search includes inactive objects, or it would miss one left behind.
    EXPECT_TRUE(scene.All<Screen>(true).empty());
}

} // namespace
