#include "engine/services/Services.hpp"

#include "engine/tasks/Finally.hpp"
#include "engine/tasks/Wait.hpp"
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

template <int N>
struct Numbered {};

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
    services.PerUse<std::string>(
        [](Services& s) { return std::make_shared<std::string>(s.Get<ISpoon>().Length(), '-'); });

    EXPECT_EQ(made, 0);
    EXPECT_NE(services.Share<std::string>(), services.Share<std::string>());
    EXPECT_EQ(services.Share<ISpoon>().get(), &services.Get<ISpoon>());
    EXPECT_EQ(made, 1);

    EXPECT_EQ(services.Find<Ladle>(), nullptr); // only under the interface
    EXPECT_EQ(ErrorOf([&] { services.Get<Ladle>(); }), "There is no service Ladle.");
    EXPECT_EQ(ErrorOf([&] { services.Single<Ladle>(nullptr).As<ISpoon>(); }), "Two services are found as ISpoon.");
    EXPECT_EQ(ErrorOf([&] { services.Get<std::string>(); }).substr(0, 16), "Each user of bas");
}

TEST(Services, ATestPutsItsOwnInTheirPlaces)
{
    struct Twig final : ISpoon {
        int Length() const override { return 5; }
    };
    Services services;
    services.Single<Ladle>([](Services&) { return std::make_shared<Ladle>(); }).As<Ladle, ISpoon>();
    services.Put<ISpoon>(std::make_shared<Twig>());
    EXPECT_EQ(services.Get<ISpoon>().Length(), 5);
    EXPECT_EQ(services.Get<Ladle>().Length(), 30);
    EXPECT_EQ(ErrorOf([&] { services.Put(std::make_shared<Ladle>()); }), "The service Ladle is in use already.");
}

TEST(Services, ThatNeedEachOtherAreNamed)
{
    Services services;
    const LogLines lines;
    services.Single<Numbered<1>>([](Services& s) { return s.Get<Numbered<2>>(), std::make_shared<Numbered<1>>(); });
    services.Single<Numbered<2>>([](Services& s) { return s.Get<Numbered<3>>(), std::make_shared<Numbered<2>>(); });
    services.Single<Numbered<3>>([](Services& s) { return s.Get<Numbered<2>>(), std::make_shared<Numbered<3>>(); });

    const std::string text = "These services need each other: Numbered<2> -> Numbered<3> -> Numbered<2>.";
    EXPECT_EQ(ErrorOf([&] { services.Get<Numbered<1>>(); }), text);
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
    Diary diary;
    Services services;
    services.Single<First>([&](Services& s) { return s.Get<Second>(), std::make_shared<First>(diary); });
    services.Single<Second>([&](Services&) { return std::make_shared<Second>(diary); });
    services.OnBuilt([&](Services&) { diary.text += "built, "; });

    services.Build();
    EXPECT_EQ(diary.text, "built, first initialized, second initialized, first started, second started, ");

    diary.text.clear();
    game.Frames(1);
    EXPECT_EQ(diary.text, "first ticks, second ticks, ");

    diary.text.clear();
    services.Dispose();
    game.Frames(1);
    // The flow keeps its service in memory until it has cleaned up. The last made goes first.
    EXPECT_EQ(diary.text,
              "first disposed, second disposed, first cancelled, first gone, second cancelled, second gone, ");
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
    services.Component<Screen>(
        scene, [](SceneObject& object) { object.Add<Screen>(); },
        [](Screen&, Services&) { Screen::log += "constructed, "; });

    Screen& screen = services.Get<Screen>();
    screen.Object().SetActive(true);
    EXPECT_EQ(Screen::log, "created, constructed, enabled, ");
    EXPECT_EQ(services.Find<Screen>(), &screen);

    scene.Destroy(&screen.Object());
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
    EXPECT_TRUE(scene.All<Screen>(true).empty());
}

} // namespace
