#pragma once

#include "game/records/dialogue/Dialog.hpp"

#include <span>

namespace Quillmere {

/// What stands behind a dialogue.
namespace DialogBackdrop {

inline constexpr std::string_view Resource = "DIALOG.SCX";
inline constexpr int ViewportOutlinePen = 6;

bool DrawsFullScreenBackdrop(DialogEntryFlags, DialogType);
bool DrawsFullScreenBackdrop(const DialogEntry* entry);
/// Whether the world is drawn anew behind the dialogue.
bool RedrawsWorldViewport(DialogEntryFlags);

} // namespace DialogBackdrop

/// Turns the view of the world toward a member of the party who speaks.
namespace DialogBackdropCamera {

inline constexpr int NoSlot = -1;

/// Which place in the marching order a speaker has. The party is given by places in the roster.
int SpeakerSlot(std::span<const std::uint8_t> activeParty, int actorNumber);
inline bool TurnsCamera(std::span<const std::uint8_t> activeParty, int actorNumber)
{
    return SpeakerSlot(activeParty, actorNumber) != NoSlot;
}
/// 65536 is a full turn. Without a slot the heading stays.
std::uint16_t YawFor(std::uint16_t savedYaw, int speakerSlot);

} // namespace DialogBackdropCamera

/// The party's members have a backdrop of their own when they speak.
namespace PartySpeakerBackdrop {

inline constexpr int Slot = 5;
inline constexpr int CharacterPoolSize = 6;

constexpr bool Applies(int speakerActor)
{
    return speakerActor >= 1 && speakerActor <= CharacterPoolSize;
}

} // namespace PartySpeakerBackdrop

} // namespace Quillmere
