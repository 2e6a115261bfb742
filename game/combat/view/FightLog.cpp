/*
 * Collects the lines of a fight while enhanced combat is on, and returns those the player may see.
 */
#include "game/combat/view/FightLog.hpp"

#include "game/options/GameOptions.hpp"

#include <algorithm>

namespace Quillmere {

void FightLog::Add(std::string line)
{
    if (GameOptions::IsOn(EnhancedFeature::Combat) && line.find_first_not_of(" \t\n") != line.npos)
        _lines.push_back(std::move(line));
}

std::vector<std::string> FightLog::Last(std::size_t most, std::size_t shown) const
{
    // With ten lines, Last(3, 8) returns the sixth to the eighth.
    const auto end = _lines.begin() + static_cast<std::ptrdiff_t>(std::min(shown, _lines.size()));
    return {end - std::min(static_cast<std::ptrdiff_t>(most), end - _lines.begin()), end};
}

} // namespace Quillmere
