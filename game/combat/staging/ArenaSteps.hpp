#pragma once

#include "engine/base/Signal.hpp"
#include "engine/graphics/Camera.hpp"
#include "game/combat/rules/board/CombatArenaPlacement.hpp"
#include "game/records/rules/FightTables.hpp"

#include <memory>

namespace Quillmere {

class WorldViewport;
class Renderer;
class WorldRuntime;
class ZoneScene;
struct Sprite;

/// Steps that turn a zone into an arena, TakeCamera first. Each is undone when its connection ends.
namespace ArenaSteps {

struct Ground {
    std::shared_ptr<WorldRuntime> World; // must have a zone
    std::shared_ptr<const WorldViewport> Viewport;
    StartData Start;
    CombatArenaPlacement Board;
};

/// The old game's view of the board. None when START.DAT has no camera pose for it.
std::optional<Camera> ViewOf(const Ground& ground);
/// Moves the camera to ViewOf, if there is such a view.
Connection TakeCamera(const Ground& ground);
/// Keeps sprites visible however near the camera is. On the road they vanish before it runs into them; in a fight on a
/// tall screen it has to come as near.
Connection ShowNearSprites();
/// Makes the land as level as the board, at height 0.
Connection LevelLand(const std::shared_ptr<ZoneScene>& zone);
/// Replaces the zone with a picture of it, taken from below the ceiling. For fights underground, where the camera is
/// above the ceiling and would see only rock.
Connection TakePicture(const Ground& ground, Renderer& renderer);
/// Replaces the zone with a painting, for the one fight of the old game that has no ground.
Connection HangPainting(const Ground& ground, const Sprite& painting);

/// How many cells of an underground board lie on visible floor.
int FloorCells(const Ground& ground);

} // namespace ArenaSteps

} // namespace Quillmere
