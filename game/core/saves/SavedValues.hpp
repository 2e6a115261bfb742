#pragma once

#include "game/core/session/SessionValues.hpp"

namespace Quillmere {

class GameSession;
class SavePatch;
struct SaveGame;

/// The plain values of the running game in a save. Each has a line in both functions, in the same order.
namespace SavedValues {

SessionValues Read(const SaveGame& save);
void Write(SavePatch& to, const GameSession& game);

} // namespace SavedValues

} // namespace Quillmere
