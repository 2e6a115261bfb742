#pragma once

#include "game/records/dialogue/Dialog.hpp"
#include "game/records/locations/GdsScene.hpp"
#include "game/records/screens/UserInterface.hpp"

/// What the player can do in a room, and how the room's texts are written.
namespace Quillmere::GdsSceneInteraction {

// Places of the screen. The first hotspot is number 128; below that only the way out means something.
inline constexpr int LeaveActionId = 1;
inline constexpr int HotspotActionIdBase = 128;

/// A place to click, on the panel of a template.
UiElement ElementFor(int index, const GdsHotspot& hotspot, const UserInterface& frame);

/// Temples show their dialogue as a menu.
constexpr bool ShowsActionDialogFirst(const GdsHotspot& hotspot)
{
    constexpr int temple = 13;
    return hotspot.ActionDialogId != 0 && hotspot.ActionCode != temple;
}
/// Whether a closer look opens a window, or is written into the room.
inline bool ExamineOpensWindow(const DialogEntry& entry)
{
    return entry.DialogType == DialogType::PlainFullScreen || !entry.Branches.empty();
}

/// "#The Mill#A wheel for the flour" has a sign. Without one all is text.
struct Description {
    std::string Sign; // empty for none
    std::string Text;

    bool operator==(const Description&) const = default;
};
Description SplitExamineText(const std::string& description);

/// Words in the room go when the pointer has moved this far, in pixels of the window.
constexpr bool ExamineSurvivesMouseMove(int dx, int dy)
{
    constexpr int drift = 10;
    return (dx < 0 ? -dx : dx) + (dy < 0 ? -dy : dy) <= drift;
}

} // namespace Quillmere::GdsSceneInteraction
