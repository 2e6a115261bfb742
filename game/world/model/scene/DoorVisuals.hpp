#pragma once

#include "engine/scene/Handle.hpp"
#include "engine/tasks/Task.hpp"

namespace Quillmere {

class GameSession;
class WorldEntity;
class ZoneScene;

/// A door has two models, one shut and one open, each with frames for its swing.
namespace DoorVisuals {

/// The number of the model for the door at a place, open or shut as the story says. None when no door is there.
std::optional<int> ShapeAt(GameSession& session, int zone, int x, int y);
/// Shows a new door at rest, not in the middle of its swing.
void ShowAtRest(WorldEntity& door);

Task<> SwingAsync(Handle<WorldEntity> door, bool opens);
/// Replaces a door by its other model, and the ground in the doorway with it.
void Swap(const ZoneScene& zone, const WorldEntity& door, bool opens);

} // namespace DoorVisuals

} // namespace Quillmere
