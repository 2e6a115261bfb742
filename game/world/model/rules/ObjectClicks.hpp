#pragma once

#include <cstdint>

/// How things in the land answer a click: chests, ladders, tunnels, graves and machines.
namespace Quillmere {

/// Things with a message, a lock or a way into a town.
namespace FixedObjectClick {

inline constexpr int DescribeDialog = 96;
// Bits of a thing's flags
inline constexpr int GatedOnEventFlag = 1;
inline constexpr int OpensInventoryFlag = 2;
inline constexpr int MessageFirstFlag = 32;

enum class Outcome {
    NothingToDo,
    MessageOnly,
    Refused,
    Locked,
    OpensInventory,
    EntersTownScene,
};

/// Whether the story lets a thing answer.
constexpr bool GatePasses(int flags, int eventValue)
{
    return (flags & GatedOnEventFlag) == 0 || eventValue != 0;
}
Outcome Resolve(int lockKey, bool hasMessage, bool hasWarp, int flags, int eventValue);

} // namespace FixedObjectClick

/// Ladders and the like. Their dialogues take the party elsewhere.
namespace TraversalClick {

inline constexpr int DescribeDialog = 174;

/// 0 when the lock stayed shut.
int DialogFor(bool isPrimary, bool hasFixedObject, bool lockOpened, int interactDialogId);

} // namespace TraversalClick

namespace TunnelClick {

inline constexpr int DescribeDialog = 98;

enum class Outcome { OutOfReach, Describe, DispatchHotspot, PlayMessage, NothingToDo };

/// A tunnel is in reach when the party is on the same tile.
Outcome For(bool isPrimary, bool inReach, bool hasFixedObject, bool hasHotspot, int interactDialogId);

} // namespace TunnelClick

namespace GraveDigging {

inline constexpr int ShovelObjectId = 83;
inline constexpr int ExamineDialog = 173;
inline constexpr int NoShovelDialog = 66;
inline constexpr int EmptyCoffinDialog = 67;
inline constexpr int JustABodyDialog = 68;

enum class Contents { None = 0, Loot = 2, Body = 4, Empty = 8 }; // bits of the grave's flags

constexpr bool IsDiggable(int dialogFlags)
{
    return (dialogFlags & 14) != 0;
}
constexpr Contents OutcomeFor(int dialogFlags)
{
    return (dialogFlags & 2) != 0 ? Contents::Loot : (dialogFlags & 4) != 0 ? Contents::Body : Contents::Empty;
}
constexpr int DialogFor(Contents outcome)
{
    return outcome == Contents::Body ? JustABodyDialog : EmptyCoffinDialog;
}

} // namespace GraveDigging

namespace CatapultUse {

inline constexpr int ExamineDialog = 167;
inline constexpr int FireSoundId = 45;
inline constexpr int FrameSequence[] = {1, 0, 0, 1};

/// False for a catapult that can never fire.
constexpr bool HasAnything(int globalKey)
{
    return globalKey != 0;
}
constexpr bool Fires(int globalKey, int globalValue)
{
    return HasAnything(globalKey) && globalValue != 0;
}
/// Puts the number of the arm's picture into the low byte of the catapult's state. Unused.
constexpr int FrameWord(int currentWord, int frame)
{
    return (currentWord & 0xFF00) | (frame & 0xFF);
}

} // namespace CatapultUse

namespace RiftMachineUse {

inline constexpr int ExamineDialog = 180;
inline constexpr int RunSoundId = 46;
inline constexpr int EffectFrames = 10;
inline constexpr int SettleFrames = 2;
// While the machine runs, all animated things in the world show random frames, numbered below this
inline constexpr int ScrambleSlot0Range = 4;

constexpr bool AcceptsContainerType(int containerType)
{
    return containerType == 1 || containerType == 9;
}
constexpr bool Runs(int globalKey, int globalValue)
{
    return globalKey != 0 && globalValue != 0;
}

} // namespace RiftMachineUse

/// The party can't camp in sight of monsters.
namespace CampRefusal {

inline constexpr int UndergroundSightRange = 8500; // world units
inline constexpr int VisibleListRange = 18750;

constexpr bool Watches(bool roams, std::int64_t distance, bool isUnderground)
{
    return roams && distance < VisibleListRange && (!isUnderground || distance <= UndergroundSightRange);
}

} // namespace CampRefusal

} // namespace Quillmere
