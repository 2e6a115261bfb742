#pragma once

#include "engine/base/Signal.hpp"
#include "engine/graphics/Camera.hpp"
#include "game/combat/rules/board/CombatArenaPlacement.hpp"
#include "game/records/rules/FightTables.hpp"

#include <memory>

namespace Quillmere {

class IWorldViewport;
class Renderer;
class WorldRuntime;
struct Sprite;

/// What makes a zone an arena. Each step is undone when its connection ends, unless the zone has gone.
namespace ArenaSteps {

struct Ground {
    std::shared_ptr<WorldRuntime> World; // with a zone
    std::shared_ptr<const IWorldViewport> Viewport;
    StartData Start;
    CombatArenaPlacement Board;
};

/// As the old game looks down on the board. None without a pose for it.
std::optional<Camera> ViewOf(const Ground& ground);
/// The camera stays where it is when there is no such view.
Connection TakeCamera(const Ground& ground);
/// Underground the camera would look down on the rock. A picture from below the ceiling takes the zone's place. After
/// the camera.
Connection TakePicture(const Ground& ground, Renderer& renderer);
/// One fight of the old game has no zone around it, but a painting as large as the screen. After the camera.
Connection HangPainting(const Ground& ground, const Sprite& painting);

/// How many cells of a board underground show floor.
int FloorCells(const Ground& ground);

} // namespace ArenaSteps

} // namespace Quillmere
