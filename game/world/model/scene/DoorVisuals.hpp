#pragma once

#include "engine/scene/Handle.hpp"
#include "engine/tasks/Task.hpp"

namespace Quillmere {

class GameSession;
class WorldEntity;
class ZoneScene;

/// Doors are two models each, shut and open. They swing picture by picture.
namespace DoorVisuals {

/// The model that shows a door as the story has it, by its number. None when there is no door.
std::optional<int> ShapeAt(GameSession& session, int zone, int x, int y);
/// Shows a door that was just built as it rests.
void ShowAtRest(WorldEntity& door);

/// A picture a frame.
Task<> SwingAsync(Handle<WorldEntity> door, bool opens);
/// Puts the other model, and the ground in its doorway, in the place of a door. Gives the new door.
Task<Handle<WorldEntity>> SwapAsync(std::shared_ptr<ZoneScene> zone, Handle<WorldEntity> door, bool opens);

} // namespace DoorVisuals

} // namespace Quillmere
