#pragma once

#include "game/rules/party/ActorConditions.hpp"
#include "game/rules/party/ActorStat.hpp"

#include <functional>

/// What a camp does for the party, and the table that shows it.
namespace Quillmere {

/// What camping will do for a character.
enum class CampOutlook { FullyRested, NearDeath, LosesGround, NoGain, BeyondCamp, HealthFirst, StaminaNext };
BOOST_DESCRIBE_ENUM(CampOutlook, FullyRested, NearDeath, LosesGround, NoGain, BeyondCamp, HealthFirst, StaminaNext)

namespace CampOutlookRule {
CampOutlook For(const ActorStat& health, const ActorStat& stamina, const ActorConditions& conditions,
                int characterIndex);
}

namespace CampSickCure {

inline constexpr int Hours = 13;

/// Whether a long enough stay has cured the sick. Hours count as the clock strikes them.
constexpr bool Due(bool pending, std::int64_t visitStart, std::int64_t now)
{
    return pending && now / 1800 - visitStart / 1800 >= Hours;
}

} // namespace CampSickCure

/// Canonical units.
namespace CampPartyStats {

inline constexpr int HeadingY = 126;
inline constexpr int HeadingCentreOffsetX = 670;
inline constexpr int NameX = 695;
inline constexpr int ColumnX[] = {420, 720}; // health and stamina, rations
inline constexpr int HealthyTextColour = 0;
inline constexpr int AfflictedTextColour = 107;
inline constexpr int WoundedTextColour = 107; // of the current value, not of the maximum
inline constexpr int WoundedPercent = 80;
inline constexpr std::string_view HealthStaminaLabelKey = "base:uistring:encamp.health_stamina_label";
inline constexpr std::string_view RationsLabelKey = "base:uistring:encamp.rations_label";
inline constexpr std::string_view SeparatorKey = "base:uistring:encamp.current_of_max_separator";
inline constexpr int RationObjectIds[] = {72, 73, 74}; // also those that nobody should eat

/// Of the heading and of the values below it.
constexpr int CentreX(int column)
{
    return ColumnX[column] + HeadingCentreOffsetX;
}
constexpr int RowY(int slot)
{
    return 222 + 96 * slot;
}
constexpr bool IsWounded(int current, int maximum)
{
    return current < maximum * WoundedPercent / 100;
}
int NameColour(const ActorConditions& conditions);
std::string HealthStaminaText(int current, int maximum);
int RationsFor(const std::function<int(int objectId)>& countOf);

} // namespace CampPartyStats

} // namespace Quillmere
