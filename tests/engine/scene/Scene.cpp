/*
 * Checks the order of component callbacks from creation to freeing, also when a callback switches,
 * destroys or throws. Part appends its callbacks to a shared text and can run an action of the
 * test in one of them; TakeSteps hands over the text and empties it, so each comparison covers
 * what came since the last one. Destroy runs the callbacks at once, while the memory goes later,
 * in a frame. The last tests let flows hold that memory longer.
 */
#include "engine/scene/Scene.hpp"

#include "engine/tasks/FrameLoop.hpp"
#include "engine/tasks/Task.hpp"
#include "tests/support/LogLines.hpp"
#include "tests/support/TestLoop.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

namespace {

std::string _steps;

/// Writes down its callbacks, and does what a test wants in one of them.
class Part : public Component {
public:
    explicit Part(std::string name, std::string actsIn = "", std::function<void(Part&)> act = {})
        : _name(std::move(name)), _actsIn(std::move(actsIn)), _act(std::move(act))
    {
    }
    ~Part() override { _steps += _name + " freed, "; }

    void OnCreate() override { Note("created"); }
    void OnEnable() override { Note("on"); }
    void OnDisable() override { Note("off"); }
    void OnDestroy() override { Note("destroyed"); }
    void Update() override { Note("update"); }
    void LateUpdate() override { Note("late"); }

private:
    // The step is written before the action runs, so whatever the action sets off stands behind it
    // in the text.
    void Note(const std::string& step)
    {
        _steps += _name + " " + step + ", ";
        if (step == _actsIn)
            _act(*this);
    }

    std::string _name, _actsIn;
    std::function<void(Part&)> _act;
};

class SceneTest : public testing::Test {
protected:
    SceneTest() { _steps.clear(); }

    static std::string TakeSteps() { return std::exchange(_steps, {}); }

    Scene scene{FrameLoop::Current()};
    TestLoop game;
};

} // namespace

TEST_F(SceneTest, ATemplateAddsAllBeforeAnythingIsCreated)
{
    SceneObject& object = scene.Instantiate("screen", [](SceneObject& screen) {
        screen.Add<Part>("a", "created", [](Part& a) {
            // a, b and c: even b in the nested object and c, added last, are there before the
            // first OnCreate.
            EXPECT_EQ(a.Object().FindAll<Part>(true).size(), 3U);
            a.Object().Add<Part>("late", "created", [](Part& late) { // finds only what was there before it
                EXPECT_EQ(late.Object().FindAll<Part>(true).size(), 4U);
            });
        });
        // What Instantiate returns is inactive. This sets the switch of below, but b stays off
        // until screen is active as well.
        screen.In().Instantiate("below", [](SceneObject& below) { below.Add<Part>("b"); }, &screen).SetActive(true);
        screen.Add<Part>("c");
    });
    // late is added outside the template's own run, within a callback, so it is created at once,
    // ahead of b and c, which are still waiting.
    EXPECT_EQ(TakeSteps(), "a created, late created, b created, c created, ");
    game.Frames(1);
    EXPECT_EQ(TakeSteps(), "");

    object.SetActive(true);
    // Switching goes object by object: first the components of screen in their order, then those
    // of the child.
    EXPECT_EQ(TakeSteps(), "a on, c on, late on, b on, ");
    game.Frames(1);
    // Updates follow the order of adding across objects, so b comes before c here. All updates are
    // over before the first late update.
    EXPECT_EQ(TakeSteps(), "a update, b update, c update, late update, a late, b late, c late, late late, ");
    scene.Destroy(&object);
    // Everything is switched off before the first OnDestroy, so no component is destroyed while
    // another of the tree is still on.
    EXPECT_EQ(TakeSteps(), "a off, c off, late off, b off, a destroyed, c destroyed, late destroyed, b destroyed, ");
    game.Frames(1);
    EXPECT_EQ(TakeSteps(), "a freed, c freed, late freed, b freed, ");
}

TEST_F(SceneTest, AFailingTemplateLeavesNothing)
{
    const auto build = [&] {
        scene.Instantiate("screen", [](SceneObject& screen) {
            screen.Add<Part>("a");
            throw Errors::NotFound();
        });
    };
    EXPECT_THROW(build(), Errors::NotFound);
    EXPECT_TRUE(scene.All<Part>(true).empty());
    scene.Create("next").Add<Part>("b");
    // a leaves no trace in the steps: it was never created, so it gets no OnDestroy, and its
    // memory is not freed yet.
    EXPECT_EQ(TakeSteps(), "b created, b on, ");
}

TEST_F(SceneTest, SwitchingRunsTheCallbacksInsideTheCall)
{
    SceneObject& parent = scene.Create("parent");
    SceneObject& child = scene.Create("child", &parent);
    parent.Add<Part>("a", "off", [&](Part& a) {
        EXPECT_FALSE(a.IsActiveAndEnabled());
        EXPECT_FALSE(child.Find<Part>()->IsActiveAndEnabled()); // though its own callback is still to come
    });
    Part& b = child.Add<Part>("b");
    TakeSteps();

    parent.SetActive(false);
    EXPECT_EQ(TakeSteps(), "a off, b off, ");
    // b is off already, so this writes nothing, but it counts later: the parent comes back without
    // b.
    child.SetActive(false);
    parent.SetActive(true);
    EXPECT_EQ(TakeSteps(), "a on, ");
    // b needs both an active object and its own switch. Whichever comes last sets off OnEnable,
    // here SetEnabled.
    b.SetEnabled(false);
    child.SetActive(true);
    EXPECT_EQ(TakeSteps(), "");
    b.SetEnabled(true);
    EXPECT_EQ(TakeSteps(), "b on, ");
}

TEST_F(SceneTest, ASwitchWithinASwitch)
{
    SceneObject& parent = scene.Instantiate("parent", [](SceneObject& parent) {
        parent.Add<Part>("a", "on", [](Part& a) { a.Object().SetActive(false); });
        parent.Add<Part>("b");
    });
    TakeSteps();
    parent.SetActive(true);
    // b hears nothing at all. Once a has turned the object off again, the outer switch must not go
    // on to tell b that it is on, while a gets the off that belongs to its on.
    EXPECT_EQ(TakeSteps(), "a on, a off, ");
    EXPECT_FALSE(parent.IsActive());
}

TEST_F(SceneTest, AnObjectMayBeDestroyedInEachCallback)
{
    // The callback in which a destroys its object, and the steps expected up to the freeing. A
    // component gets only the endings that match its beginnings: with "created" b never begins and
    // so isn't destroyed, with "on" b is destroyed without an off. With "off" and "destroyed" the
    // destruction is already running, and the second call adds no step.
    const struct {
        const char* in;
        const char* steps;
    } cases[] = {
        {"created", "a created, a destroyed, "},
        {"on", "a created, b created, a on, a off, a destroyed, b destroyed, "},
        {"update", "a created, b created, a on, b on, a update, a off, b off, a destroyed, b destroyed, "},
        {"late",
         "a created, b created, a on, b on, a update, b update, a late, a off, b off, a destroyed, b destroyed, "},
        {"off", "a created, b created, a on, b on, a update, b update, a late, b late, a off, b off, a destroyed, b "
                "destroyed, "},
        {"destroyed", "a created, b created, a on, b on, a update, b update, a late, b late, a off, b off, a "
                      "destroyed, b destroyed, "},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.in);
        // A handle, because the object may be gone at any step below: with "created" it is
        // destroyed before Instantiate returns.
        const Handle<SceneObject> object = &scene.Instantiate("object", [&](SceneObject& object) {
            object.Add<Part>("a", c.in, [&](Part& a) { scene.Destroy(&a.Object()); });
            object.Add<Part>("b");
        });
        if (object)
            object->SetActive(true);
        if (object)
            game.Frames(1);
        // Starts the destruction for "off" and "destroyed". In the other cases the handle is empty
        // by now and Destroy gets null, which does nothing.
        scene.Destroy(object.Get());
        EXPECT_FALSE(object);
        const std::string steps = TakeSteps();
        // In the cases "update" and "late" the frame has freed the parts already, so the text is
        // cut there. Where nothing is freed yet, find gives npos and substr keeps the whole text.
        EXPECT_EQ(steps.substr(0, steps.find("a freed")), c.steps);
        // Frees the parts now, so that their last steps don't run into the next case.
        game.Frames(1);
        TakeSteps();
    }
}

TEST_F(SceneTest, AParentMayBeDestroyedDuringAnUpdate)
{
    SceneObject& parent = scene.Create("parent");
    scene.Create("child", &parent).Add<Part>("a", "update", [&](Part& a) {
        // The action is a member of a and goes on after this call, so a has to stay in memory
        // until its update is over.
        scene.Destroy(&parent);
        EXPECT_FALSE(a.IsAlive());
        EXPECT_THROW(a.Object(), Errors::InvalidOperation);
        EXPECT_THROW(scene.Create("orphan", &parent), Errors::InvalidOperation);
    });
    scene.Create("sibling", &parent).Add<Part>("b");
    scene.Create("other").Add<Part>("c");
    TakeSteps();
    game.Frames(1);
    // b is destroyed before its turn and gets no update, while c in another tree has its full
    // frame. The freeing comes after the late updates.
    EXPECT_EQ(TakeSteps(), "a update, a off, b off, a destroyed, b destroyed, c update, c late, a freed, b freed, ");
}

TEST_F(SceneTest, AComponentMayGoAlone)
{
    SceneObject& object = scene.Create("object");
    const Handle<Part> a = &object.Add<Part>("a");
    object.Add<Part>("b");
    TakeSteps();
    scene.Destroy(a.Get());
    // The handle is empty after the first call, so this one passes null.
    scene.Destroy(a.Get()); // nothing happens
    EXPECT_EQ(TakeSteps(), "a off, a destroyed, ");
    EXPECT_EQ(object.FindAll<Part>().size(), 1U);
    EXPECT_EQ(scene.All<Part>().size(), 1U);
    game.Frames(1);
    EXPECT_EQ(TakeSteps(), "b update, b late, a freed, ");
}

TEST_F(SceneTest, AComponentThatGoesMayTakeItselfOrItsObjectAlong)
{
    for (const bool takesObject : {false, true}) {
        for (const char* const in : {"off", "destroyed"}) {
            SceneObject& object = scene.Create("object");
            Part& a = object.Add<Part>("a", in, [&](Part& a) {
                EXPECT_TRUE(a.IsAlive());
                // Called from within the Destroy of a. The part still counts as alive in its own
                // last callbacks, and yet each of them runs just once.
                takesObject ? scene.Destroy(&a.Object()) : scene.Destroy(&a);
            });
            TakeSteps();
            scene.Destroy(&a);
            EXPECT_EQ(TakeSteps(), "a off, a destroyed, ");
            EXPECT_EQ(object.IsAlive(), !takesObject);
            // With takesObject this is a second Destroy of the same object. The reference still
            // holds, since no frame has run in between.
            scene.Destroy(&object);
            game.Frames(1);
            EXPECT_EQ(TakeSteps(), "a freed, ");
        }
    }
}

TEST_F(SceneTest, AnErrorInACallbackStopsNobodyElse)
{
    const LogLines log;
    const auto fail = [](Part&) { throw Errors::NotFound("No palette."); };
    SceneObject& object = scene.Create("object");
    // Six components, each failing in a different callback, so an error that stopped the others
    // would leave fewer than six lines in the log.
    for (const char* const step : {"created", "on", "update", "late", "off", "destroyed"})
        object.Add<Part>("a", step, fail);
    game.Frames(1);
    scene.Destroy(&object);
    EXPECT_EQ(log.All(), std::vector<std::string>(6, "Error: No palette."));
}

namespace {
/// A swing that ends itself.
class Swing : public Component {
public:
    // Destroys its own component and plays on, as its waits take no token. The last Object()
    // throws, and that error ends the flow and reaches the log.
    Task<> PlayAsync()
    {
        co_await NextUpdate();
        Object().In().Destroy(this);
        _steps += IsAlive() ? "alive, " : "gone, ";
        co_await NextUpdate(3);
        _steps += "still in memory, ";
        Object();
    }
    ~Swing() override { _steps += "freed, "; }
};
} // namespace

TEST_F(SceneTest, AFlowKeepsTheObjectOfItsComponent)
{
    class Gate : public Component {
    public:
        Task<> OpenAsync()
        {
            // Taken before the wait, because Object() throws once the component is destroyed. The
            // reference stays good since the running flow keeps the object in memory.
            SceneObject& object = Object();
            co_await NextUpdate(3);
            object.SetActive(false);
            _steps += object.name;
        }
    };
    SceneObject& object = scene.Create("gate");
    const std::weak_ptr<OwnsFlows> kept = object.weak_from_this();
    Forget(object.Add<Gate>().OpenAsync());
    scene.Destroy(&object);
    game.Frames(1);
    // A frame frees a destroyed object otherwise; here the flow still waits and holds it. After
    // three more frames the flow is through and the object goes.
    EXPECT_FALSE(kept.expired());
    game.Frames(3);
    EXPECT_EQ(TakeSteps(), "gate");
    EXPECT_TRUE(kept.expired());
}

TEST_F(SceneTest, AFlowMayDestroyItsComponentAndKeepsItInMemory)
{
    const LogLines log;
    SceneObject& object = scene.Create("object");
    Forget(object.Add<Swing>().PlayAsync(), Log("Combat"));
    game.Frames(2);
    scene.Destroy(&object);
    // No "freed" yet, though two frames have run and the object is destroyed as well: the flow is
    // still in its second wait.
    EXPECT_EQ(TakeSteps(), "gone, ");
    game.Frames(5);
    EXPECT_EQ(TakeSteps(), "still in memory, freed, ");
    EXPECT_EQ(log.Text(), "Error Combat: The component is destroyed.");
}
