#pragma once

#include <cstdint>

/// How doors answer a click. A door's state packs the frame of its swing, its number, and whether it is open.
namespace Quillmere::DoorMechanics {

inline constexpr int OpenFlagBase = 7000; // the story's flag for an open door is this plus the door's number
inline constexpr int FrameCount = 8;
inline constexpr int CloseBlockedRange = 800; // in world units; a door can't close when the party is nearer
inline constexpr int SwingSound = 38;
inline constexpr int LatchSound = 39; // when the door has shut
inline constexpr int TooCloseDialog = 157;
inline constexpr int OpenDoorDescriptionDialog = 99;
inline constexpr int ShutDoorDescriptionDialog = 100;
inline constexpr int ClosedShapeId = 92; // the two door models, by their number in the ZoneTable
inline constexpr int OpenShapeId = 93;

enum class DoorAction { Ignored, Open, Close, Locked, TooCloseToClose };

struct DoorDecision {
    DoorAction Action{};
    int DoorId = 0;
    int LockValue = 0;

    bool operator==(const DoorDecision&) const = default;
};

constexpr int SeedState(int doorVariant, bool isOpen)
{
    return (doorVariant & 255) * 8 + (isOpen ? 2055 : 0);
}
constexpr int DoorIdOf(int state)
{
    return static_cast<int>(static_cast<unsigned>(state) / 8 & 255);
}
constexpr bool IsOpenState(int state) // unused
{
    return (state & 2048) != 0;
}
constexpr int WithOpen(int state, bool isOpen) // unused
{
    return isOpen ? state | 2048 : state & ~2048;
}
constexpr int WithFrame(int state, int frame) // unused
{
    return (state & ~(FrameCount - 1)) | (frame & (FrameCount - 1));
}
constexpr int ShapeFor(bool isOpen)
{
    return isOpen ? OpenShapeId : ClosedShapeId;
}
constexpr int DescriptionDialogFor(bool isOpen)
{
    return isOpen ? OpenDoorDescriptionDialog : ShutDoorDescriptionDialog;
}

/// What a click does. The distances from the party are in world units.
constexpr DoorDecision Decide(int state, int lockValue, bool isOpen, std::int64_t partyDx, std::int64_t partyDy)
{
    if (state == 0) // as in the old game, a shut door with the number 0 never opens
        return {};
    const int door = DoorIdOf(state);
    const auto isNear = [](std::int64_t offset) { return offset >= -CloseBlockedRange && offset <= CloseBlockedRange; };
    if (isOpen)
        return {isNear(partyDx) && isNear(partyDy) ? DoorAction::TooCloseToClose : DoorAction::Close, door, 0};
    return {lockValue != 0 ? DoorAction::Locked : DoorAction::Open, door, lockValue};
}

} // namespace Quillmere::DoorMechanics
