#pragma once

#include "engine/base/Stream.hpp"

namespace Quillmere {

class GameSession;

/// A folder with the made-up copy of the old game, its extras beside it. Both are written when they are first asked
/// for, and then only read.
const Path& SampleGame();

/// A prepared save of the made-up game, by its number in sample/start/saves.txt. The first one is its beginning.
Path SampleSave(int number = 1);

/// Starts a session with the first save.
void BeginSampleGame(GameSession&);
/// Sets where the party stands when the world is built next: "1/10,16:14,14" as in the game's sources.
void StandAt(GameSession&, std::string_view place);

} // namespace Quillmere
