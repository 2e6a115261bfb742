#pragma once

#include <string>
#include <vector>

namespace Quillmere {
class GameSession;
}

namespace Quillmere::Roam {

/// What a player knows of his game, a line each: his purse, who goes with him, how they fare, what lies where and what
/// has happened. All of it comes from the running game, so whatever a save forgets shows.
std::vector<std::string> AccountOf(GameSession& game);

/// The lines that only one of the two has, "- " and "+ " before them.
std::vector<std::string> Differences(const std::vector<std::string>& before, const std::vector<std::string>& after);

} // namespace Quillmere::Roam
