/*
 * Decides from an entry's flags and type whether a dialogue gets a full-screen backdrop, and where
 * the camera looks while a party member speaks. For the camera, SpeakerSlot's result goes into
 * YawFor, which leaves the heading alone for NoSlot.
 */
#include "game/dialogue/rules/DialogBackdrop.hpp"

#include "engine/base/Numbers.hpp"

#include <algorithm>

namespace Quillmere {

bool DialogBackdrop::DrawsFullScreenBackdrop(DialogEntryFlags flags, DialogType type)
{
    return type == DialogType::PlainFullScreen || RedrawsWorldViewport(flags);
}

bool DialogBackdrop::DrawsFullScreenBackdrop(const DialogEntry* entry)
{
    return entry && DrawsFullScreenBackdrop(entry->Flags, entry->DialogType);
}

bool DialogBackdrop::RedrawsWorldViewport(DialogEntryFlags flags)
{
    return (flags & DialogEntryFlags::IsolatePalette) != DialogEntryFlags::None;
}

int DialogBackdropCamera::SpeakerSlot(std::span<const std::uint8_t> activeParty, int actorNumber)
{
    if (!PartySpeakerBackdrop::Applies(actorNumber))
        return NoSlot;
    const auto speaker = std::ranges::find(activeParty, actorNumber - 1);
    return speaker == activeParty.end() ? NoSlot : static_cast<int>(speaker - activeParty.begin());
}

// The exclusive or flips bits and doesn't add: heading 0 becomes 0x8400, but 0x0400 becomes
// 0x8000. From heading 0, slot 1 gets 0x5C00 and slot 2 gets 0xAC00; Wrap keeps results below 0 or
// above 0xFFFF within one turn.
std::uint16_t DialogBackdropCamera::YawFor(std::uint16_t savedYaw, int speakerSlot)
{
    constexpr int aboutFace = 0x8400; // a little more than half a turn
    constexpr int besideTheFirst = 0x2800;
    if (speakerSlot < 0)
        return savedYaw;
    const int behind = savedYaw ^ aboutFace;
    switch (speakerSlot) {
    case 1:
        return Wrap<std::uint16_t>(behind - besideTheFirst);
    case 2:
        return Wrap<std::uint16_t>(behind + besideTheFirst);
    default:
        return static_cast<std::uint16_t>(behind);
    }
}

} // namespace Quillmere
