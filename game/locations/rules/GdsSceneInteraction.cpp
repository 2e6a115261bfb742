/*
 * Places a room's hotspots on the screen, judges whether one of them already serves as the way
 * out, and supplies a button for that purpose. The functions share no state; each works only from
 * the records passed to it. Examine texts are taken apart here too, into a sign and a body.
 */
#include "game/locations/rules/GdsSceneInteraction.hpp"

#include "game/locations/rules/GdsActionDispatch.hpp"
#include "game/records/Area.hpp"
#include "game/text/UiTemplates.hpp"

namespace Quillmere {

UiElement GdsSceneInteraction::ElementFor(int index, const GdsHotspot& hotspot, const UserInterface& frame)
{
    // The record's cursor number is one higher than the element's, so 1 becomes 0.
    return {
        .ElementType = ElementType::ClickArea,
        .ActionId = HotspotActionIdBase + index,
        .XPosition = hotspot.XPosition - frame.XPosition,
        .YPosition = hotspot.YPosition - frame.YPosition,
        .Width = hotspot.Width,
        .Height = hotspot.Height,
        .Cursor = hotspot.Cursor - 1,
    };
}

bool GdsSceneInteraction::LeadsBack(const GdsHotspot& hotspot, const GdsScene& scene)
{
    using namespace GdsActionDispatch;
    const int letter = TransitionLetter(hotspot.ActionCode, scene.NextSceneLetter, hotspot.NextSceneLetter);
    // The letter alone does not decide it: a hotspot of another kind never counts as a way back,
    // whatever its letter.
    return KindOf(hotspot.ActionCode) == ActionKind::SubScene &&
           (letter == scene.NextSceneLetter || TransitionLeavesTheLocation(letter));
}

UiElement GdsSceneInteraction::BackButton(const UserInterface& frame)
{
    constexpr Area place{1185, 630, 350, 78}; // beside the sign, above all words
    return {
        .ElementType = ElementType::TextButton,
        .ActionId = LeaveActionId,
        .Visible = true,
        .XPosition = place.X - frame.XPosition,
        .YPosition = place.Y - frame.YPosition,
        .Width = place.Width,
        .Height = place.Height,
        .Label = UiTemplates::Format(UiTemplates::ControlsBack),
    };
}

auto GdsSceneInteraction::SplitExamineText(const std::string& description) -> Description
{
    if (!description.starts_with('#'))
        return {.Text = description};
    const std::size_t end = description.find('#', 1);
    // With no second #, everything after the first is the sign, and Text stays empty.
    if (end == std::string::npos)
        return {.Sign = description.substr(1)};
    // In "#The Mill#A wheel", end is 9, so the sign is the 8 characters from place 1.
    return {description.substr(1, end - 1), description.substr(end + 1)};
}

} // namespace Quillmere
