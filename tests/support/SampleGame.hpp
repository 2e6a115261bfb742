#pragma once

#include "engine/base/Stream.hpp"

namespace Quillmere {

class GameSession;

/// A folder with the made-up copy of the old game, its extras beside it. Both are written when they are first asked
/// for, and then only read.
const Path& SampleGame();

/// Lets a session hold that game as its first save has it.
void BeginSampleGame(GameSession&);
/// Where the party is when the world is built next: "1/10,16:14,14", as the game's sources write it.
void StandAt(GameSession&, std::string_view place);

} // namespace Quillmere
