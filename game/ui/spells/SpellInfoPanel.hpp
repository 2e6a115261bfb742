#pragma once

#include <string>
#include <vector>

namespace Quillmere {
struct SpellDescription;
}

/// What the screen for casting tells of a spell: its name and the lines of its description, of which two give way to
/// figures once a power is chosen. Places are canonical pixels.
namespace Quillmere::SpellInfoPanel {

inline constexpr int TitleCentreX = 1085;
inline constexpr int TitleY = 156;
inline constexpr int BodyX = 705;
inline constexpr int BodyRight = 1510;
inline constexpr int HealthStaminaY = 564;

/// Empty lines take no row.
constexpr int BodyY(int drawnBefore)
{
    return 234 + 66 * drawnBefore;
}
/// Of the names that are listed while no spell is chosen.
constexpr int NameListY(int drawnBefore)
{
    return 156 + 60 * drawnBefore;
}

/// Not by a magnitude that stands for "no figure to show".
bool DamageLineIsReplaced(int magnitude);
/// Those for the road tell how the caster feels.
bool ShowsHealthStamina(int spellNumber);

std::string CostLine(int cost);
std::string DamageLine(int damage);
/// 0 for no power yet.
std::vector<std::string> BodyLines(const SpellDescription& spell, int power, int damage);
std::string HealthStaminaLine(int current, int max);

} // namespace Quillmere::SpellInfoPanel
