#pragma once

#include <string>
#include <vector>

namespace Quillmere {
class GameSession;
}

namespace Quillmere::Roam {

/// What a player knows of his game, a line each: his money, who goes with him, how they fare, what lies where and what
/// has happened. All of it comes from the running game, so what a save forgets shows when it is loaded.
std::vector<std::string> AccountOf(GameSession& game);

/// The lines that only one of the lists has: "- " stands before those of the first, "+ " before the others.
std::vector<std::string> Differences(const std::vector<std::string>& before, const std::vector<std::string>& after);

} // namespace Quillmere::Roam
