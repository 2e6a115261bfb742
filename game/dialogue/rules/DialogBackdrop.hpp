#pragma once

#include "game/records/dialogue/Dialog.hpp"

#include <span>

namespace Quillmere {

namespace DialogBackdrop {

inline constexpr std::string_view Resource = "DIALOG.SCX";
inline constexpr int ViewportOutlinePen = 6;

bool DrawsFullScreenBackdrop(DialogEntryFlags, DialogType);
bool DrawsFullScreenBackdrop(const DialogEntry* entry);
/// Whether the backdrop has a hole that shows the world.
bool RedrawsWorldViewport(DialogEntryFlags);

} // namespace DialogBackdrop

/// Turns the view of the world toward a member of the party who speaks.
namespace DialogBackdropCamera {

inline constexpr int NoSlot = -1;

/// The speaker's place in the marching order, or NoSlot. `activeParty` counts characters from 0, `actorNumber` from 1.
int SpeakerSlot(std::span<const std::uint8_t> activeParty, int actorNumber);
inline bool TurnsCamera(std::span<const std::uint8_t> activeParty, int actorNumber) // unused
{
    return SpeakerSlot(activeParty, actorNumber) != NoSlot;
}
/// The camera's heading while the speaker talks; 65536 is a full turn. Without a slot the heading stays.
std::uint16_t YawFor(std::uint16_t savedYaw, int speakerSlot);

} // namespace DialogBackdropCamera

/// Party members who speak in a town have a picture of the town behind them.
namespace PartySpeakerBackdrop {

inline constexpr int Slot = 5; // where the cut-scenes keep that picture
inline constexpr int CharacterPoolSize = 6;

constexpr bool Applies(int speakerActor)
{
    return speakerActor >= 1 && speakerActor <= CharacterPoolSize;
}

} // namespace PartySpeakerBackdrop

} // namespace Quillmere
