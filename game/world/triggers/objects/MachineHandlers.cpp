/*
 * Answers clicks on two machines that move by switching mesh frames. Both handlers turn down
 * clicks that cannot work with a single dialogue, then speak the machine's message, and only
 * afterwards read the story flag that decides whether it runs. The animations hold handles and
 * test them before each use, since things may vanish between updates.
 */
#include "game/world/triggers/objects/MachineHandlers.hpp"

#include "engine/base/Random.hpp"
#include "engine/scene/Scene.hpp"
#include "engine/tasks/Finally.hpp"
#include "engine/tasks/Wait.hpp"
#include "game/records/dialogue/SharedDialogs.hpp"
#include "game/records/saves/SaveGameContainerEncounterData.hpp"
#include "game/world/model/rules/ObjectClicks.hpp"
#include "game/world/model/scene/WorldMeshFrames.hpp"

namespace Quillmere {

// Shows one frame of the sequence per update. The arm is tested in each round, as it may disappear
// during a wait, and a mesh with fewer than two frames has nothing to swing.
static Task<> SwingAsync(Handle<WorldMeshFrames> arm)
{
    for (const int frame : CatapultUse::FrameSequence) {
        if (!arm || arm->FrameCount() < 2)
            co_return;
        arm->SetFrame(frame);
        co_await NextUpdate();
    }
}

Task<> CatapultHandler::AnswerAsync(ClickedObject catapult, bool isPrimary)
{
    PlayClick();
    const int key = catapult.Story() ? catapult.Story()->GlobalDataKey1 : 0;
    // One branch covers two cases: a primary click that finds nothing to use says NothingThere,
    // while a secondary click gets the description even if the catapult would work.
    if (!isPrimary || catapult.Message() == 0 || !CatapultUse::HasAnything(key)) {
        co_await Say(isPrimary ? SharedDialogs::NothingThere : CatapultUse::ExamineDialog);
        co_return;
    }
    co_await Say(catapult.Message());
    // The flag is read after the message, so a change made during that dialogue already counts.
    // The thing may be gone by then, too.
    if (!CatapultUse::Fires(key, Flag(key)) || !catapult.Thing)
        co_return;
    co_await SwingAsync(catapult.Thing->Object().Find<WorldMeshFrames>());
    _sounds->Cue(CatapultUse::FireSoundId);
}

// Gives the animated meshes below the root random frames for a while, then puts back the frame
// each had at the start.
static Task<> ScrambleAsync(Handle<SceneObject> root)
{
    struct Moving {
        Handle<WorldMeshFrames> thing;
        int frame;
    };
    std::vector<Moving> all;
    for (WorldMeshFrames* const thing : root->FindAll<WorldMeshFrames>()) {
        if (thing->FrameCount() >= 2)
            all.push_back({thing, thing->Frame()});
    }
    if (all.empty())
        co_return;
    // The old frames are restored in the cleanup, so an interrupted effect does not leave the
    // scene scrambled.
    co_await Finally(
        [&]() -> Task<> {
            for (int i = 0; i < RiftMachineUse::EffectFrames; i++) {
                for (const Moving& each : all) {
                    if (each.thing)
                        each.thing->SetFrame(EngineRandom().Next(RiftMachineUse::ScrambleSlot0Range));
                }
                co_await NextUpdate();
            }
        },
        [&] {
            for (const Moving& each : all) {
                if (each.thing)
                    each.thing->SetFrame(each.frame);
            }
        });
    co_await NextUpdate(RiftMachineUse::SettleFrames);
}

// Climbs to the topmost ancestor, so the effect reaches the whole tree around the machine. An
// object without a parent is its own root.
static Handle<SceneObject> RootOf(SceneObject* object)
{
    while (object->Parent())
        object = object->Parent();
    return object;
}

Task<> RiftMachineHandler::AnswerAsync(ClickedObject machine, bool isPrimary)
{
    PlayClick();
    const int key = machine.Story() ? machine.Story()->GlobalDataKey1 : 0;
    const auto type = machine.ContainerType();
    // No container type means no machine, so a missing record ends in the branch below.
    const bool isMachine = type && RiftMachineUse::AcceptsContainerType(static_cast<int>(*type));
    if (!isPrimary || !isMachine || machine.Message() == 0 || key == 0) {
        co_await Say(isPrimary ? SharedDialogs::NothingThere : RiftMachineUse::ExamineDialog);
        co_return;
    }
    co_await Say(machine.Message());
    if (!RiftMachineUse::Runs(key, Flag(key)) || !machine.Thing)
        co_return;
    _sounds->Cue(RiftMachineUse::RunSoundId);
    co_await ScrambleAsync(RootOf(&machine.Thing->Object()));
}

} // namespace Quillmere
