#pragma once

#include <algorithm>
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
inline constexpr int HealthStaminaRow = 5; // or the next one, if the description is longer

/// Where one of `rows` lines stands. They move closer when there are many, so that all lie on the page.
constexpr int RowY(int first, int apart, int row, int rows)
{
    constexpr int last = 576;
    return first + std::min(apart * row, (last - first) * row / std::max(rows - 1, 1));
}
constexpr int BodyY(int row, int rows)
{
    return RowY(234, 66, row, rows);
}
constexpr int NameListY(int row, int rows)
{
    return RowY(156, 60, row, rows);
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
