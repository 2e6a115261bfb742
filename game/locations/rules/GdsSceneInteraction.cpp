#include "game/locations/rules/GdsSceneInteraction.hpp"

namespace Quillmere {

UiElement GdsSceneInteraction::ElementFor(int index, const GdsHotspot& hotspot, const UserInterface& frame)
{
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

auto GdsSceneInteraction::SplitExamineText(const std::string& description) -> Description
{
    if (!description.starts_with('#'))
        return {.Text = description};
    const std::size_t end = description.find('#', 1);
    if (end == std::string::npos)
        return {.Sign = description.substr(1)};
    return {description.substr(1, end - 1), description.substr(end + 1)};
}

} // namespace Quillmere
