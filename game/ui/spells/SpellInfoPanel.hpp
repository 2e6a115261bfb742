#pragma once

#include <string>
#include <vector>

namespace Quillmere {
struct SpellDescription;
}

/// What the screen for casting tells of a spell: its name and its description. Once a power is chosen, two lines of the
/// description give way to numbers. Places are canonical pixels.
namespace Quillmere::SpellInfoPanel {

inline constexpr int TitleCentreX = 1085;
inline constexpr int TitleY = 156;
inline constexpr int BodyX = 705;
inline constexpr int BodyRight = 1510;
inline constexpr int HealthStaminaY = 564;

/// Counts the lines above, without empty ones.
constexpr int BodyY(int drawnBefore)
{
    return 234 + 66 * drawnBefore;
}
/// For the list of names, while no spell is chosen.
constexpr int NameListY(int drawnBefore)
{
    return 156 + 60 * drawnBefore;
}

/// False for a magnitude that stands for "no number to show".
bool DamageLineIsReplaced(int magnitude);
/// True for the spells of the road.
bool ShowsHealthStamina(int spellNumber);

std::string CostLine(int cost);
std::string DamageLine(int damage);
/// A power of 0 isn't chosen yet.
std::vector<std::string> BodyLines(const SpellDescription& spell, int power, int damage);
std::string HealthStaminaLine(int current, int max);

} // namespace Quillmere::SpellInfoPanel
