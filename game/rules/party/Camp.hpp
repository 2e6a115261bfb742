#pragma once

#include "game/records/state/GameTime.hpp"
#include "game/rules/party/ActorConditions.hpp"
#include "game/rules/party/ActorStat.hpp"

#include <functional>

namespace Quillmere {

/// What camping will do for a character.
enum class CampOutlook { FullyRested, NearDeath, LosesGround, NoGain, BeyondCamp, HealthFirst, StaminaNext };
BOOST_DESCRIBE_ENUM(CampOutlook, FullyRested, NearDeath, LosesGround, NoGain, BeyondCamp, HealthFirst, StaminaNext)

namespace CampOutlookRule {

inline constexpr int WoundedPercent = 80;

/// Whether a camp can heal the character: it does so up to WoundedPercent.
constexpr bool IsWounded(int current, int maximum)
{
    return current < maximum * WoundedPercent / 100;
}
CampOutlook For(const ActorStat& health, const ActorStat& stamina, const ActorConditions& conditions,
                int characterIndex);

} // namespace CampOutlookRule

namespace CampSickCure {

inline constexpr int Hours = 13;

/// A camp cures sickness once, when the clock has struck Hours times. `pending` is true until then.
constexpr bool Due(bool pending, std::int64_t visitStart, std::int64_t now)
{
    return pending && now / GameTime::UnitsPerHour - visitStart / GameTime::UnitsPerHour >= Hours;
}

} // namespace CampSickCure

} // namespace Quillmere
