#pragma once

#include "game/records/items/ObjectInfo.hpp"
#include "game/rules/items/RuntimeContainerPtr.hpp"
#include "game/rules/party/PicklockAttempt.hpp"

/// What follows when the player drops lockpicks or a key on a lock.
namespace Quillmere::PicklockDrop {

using PicklockAttempt::AttemptResult;

inline constexpr int KeyObjectIdBase = 60;
inline constexpr int BrokeSound = 43;
inline constexpr int VerdictDelayTicks = 175;
inline constexpr double VerdictDelaySeconds = VerdictDelayTicks / 236.69549692521326; // between a try and its verdict
inline constexpr int KeyWorkedDialog = 81;
inline constexpr int WrongKeyDialog = 82;
inline constexpr int KeyBrokeDialog = 245;
inline constexpr int PicklockWorkedDialog = 83;
inline constexpr int CannotOpenDialog = 84;
inline constexpr int PicklockBrokeDialog = 85;

constexpr int AttemptSound(bool usedPicklocks)
{
    return usedPicklocks ? 30 : 5;
}
constexpr int OpenedSound(bool usedPicklocks)
{
    return usedPicklocks ? 22 : 41;
}
int DialogFor(bool usedPicklocks, AttemptResult result);

/// Takes a broken tool from the key ring, else from the first pack that has one; and from the working set: the tools
/// that the lock's panel shows. False when nothing broke, or the party had no such tool. The working set and the ring
/// may be null.
bool ApplyBreakage(AttemptResult result, int droppedObjectId, RuntimeContainer* workingSet,
                   RuntimeContainer* sharedInventory, std::span<const RuntimeContainerPtr> partyPacks,
                   const ObjectInfoSet& objects);

} // namespace Quillmere::PicklockDrop
