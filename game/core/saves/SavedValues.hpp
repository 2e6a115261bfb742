#pragma once

#include "game/core/session/SessionValues.hpp"

namespace Quillmere {

class GameSession;
class SavePatch;
struct SaveGame;

/// Reads and writes the fields of SessionValues in a save. A new field needs a line in both functions.
namespace SavedValues {

SessionValues Read(const SaveGame& save);
void Write(SavePatch& to, const GameSession& game);

} // namespace SavedValues

} // namespace Quillmere
