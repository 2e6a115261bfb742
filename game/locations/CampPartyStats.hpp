#pragma once

#include "game/rules/party/ActorConditions.hpp"

#include <functional>

/// The layout of the party's table in camps and inns, in pixels of 1600 x 1200.
namespace Quillmere::CampPartyStats {

inline constexpr int HeadingY = 126;
inline constexpr int HeadingCentreOffsetX = 670;
inline constexpr int NameX = 695;
inline constexpr int ColumnX[] = {420, 720}; // first health and stamina, then rations
inline constexpr int HealthyTextColour = 0;
inline constexpr int AfflictedTextColour = 107;
inline constexpr int WoundedTextColour = 107; // for the current value, not for the maximum
inline constexpr std::string_view HealthStaminaLabelKey = "base:uistring:encamp.health_stamina_label";
inline constexpr std::string_view RationsLabelKey = "base:uistring:encamp.rations_label";
inline constexpr std::string_view SeparatorKey = "base:uistring:encamp.current_of_max_separator";

constexpr int CentreX(int column)
{
    return ColumnX[column] + HeadingCentreOffsetX;
}
constexpr int RowY(int slot)
{
    return 222 + 96 * slot;
}
int NameColour(const ActorConditions& conditions);
std::string HealthStaminaText(int current, int maximum);
int RationsFor(const std::function<int(int objectId)>& countOf);

} // namespace Quillmere::CampPartyStats
