#pragma once

#include <string>
#include <vector>

namespace Quillmere {
struct SpellDescription;
}

/// The description of a spell on the casting screen. Positions are in pixels of 1600 x 1200.
namespace Quillmere::SpellInfoPanel {

inline constexpr int TitleCentreX = 1085;
inline constexpr int TitleY = 156;
inline constexpr int BodyX = 705;
inline constexpr int BodyRight = 1510;
inline constexpr int HealthStaminaY = 564;

/// `drawnBefore` is the number of lines above, without empty ones.
constexpr int BodyY(int drawnBefore)
{
    return 234 + 66 * drawnBefore;
}
/// Where a name stands in the list of spells.
constexpr int NameListY(int drawnBefore)
{
    return 156 + 60 * drawnBefore;
}

/// Whether a number takes the place of the description's line about damage.
bool DamageLineIsReplaced(int magnitude);
/// True for spells that are cast outside of fights.
bool ShowsHealthStamina(int spellNumber);

std::string CostLine(int cost);
std::string DamageLine(int damage);
/// `power` is 0 until the player has chosen one.
std::vector<std::string> BodyLines(const SpellDescription& spell, int power, int damage);
std::string HealthStaminaLine(int current, int max);

} // namespace Quillmere::SpellInfoPanel
