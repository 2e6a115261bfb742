#pragma once

#include "game/records/dialogue/Dialog.hpp"
#include "game/records/locations/GdsScene.hpp"
#include "game/records/screens/UserInterface.hpp"

/// What the player can do in a room, and how the room's texts are written.
namespace Quillmere::GdsSceneInteraction {

inline constexpr int LeaveActionId = 1;
inline constexpr int HotspotActionIdBase = 128;

/// The click area of a hotspot. Its place is measured from the top left of the panel that `frame` describes.
UiElement ElementFor(int index, const GdsHotspot& hotspot, const UserInterface& frame);
/// Whether the hotspot leads where Escape does, or out of the town.
bool LeadsBack(const GdsHotspot& hotspot, const GdsScene& scene);
/// For fingers, in a room where no hotspot leads back.
UiElement BackButton(const UserInterface& frame);

/// Whether the hotspot's dialogue comes before its action. Temples use it as their menu instead.
constexpr bool ShowsActionDialogFirst(const GdsHotspot& hotspot)
{
    constexpr int temple = 13;
    return hotspot.ActionDialogId != 0 && hotspot.ActionCode != temple;
}
/// Whether a closer look opens a window instead of writing into the room.
inline bool ExamineOpensWindow(const DialogEntry& entry)
{
    return entry.DialogType == DialogType::PlainFullScreen || !entry.Branches.empty();
}

/// "#The Mill#A wheel for the flour" has the sign "The Mill".
struct Description {
    std::string Sign; // empty for none
    std::string Text;

    bool operator==(const Description&) const = default;
};
Description SplitExamineText(const std::string& description);

} // namespace Quillmere::GdsSceneInteraction
