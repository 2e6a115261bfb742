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
struct Sprite;

/// The steps that make a zone an arena. Each is undone when its connection ends, unless the zone has gone.
namespace ArenaSteps {

struct Ground {
    std::shared_ptr<WorldRuntime> World; // with a zone
    std::shared_ptr<const WorldViewport> Viewport;
    StartData Start;
    CombatArenaPlacement Board;
};

/// The old game's view of the board. None without a pose for it.
std::optional<Camera> ViewOf(const Ground& ground);
/// The camera stays where it is when there is no such view.
Connection TakeCamera(const Ground& ground);
/// To be called after TakeCamera. Underground that camera would look down on the rock: a picture from below the ceiling
/// takes the zone's place.
Connection TakePicture(const Ground& ground, Renderer& renderer);
/// To be called after TakeCamera. One fight of the old game has no zone around it, but a painting as large as the
/// screen.
Connection HangPainting(const Ground& ground, const Sprite& painting);

/// How many cells of a board underground show floor.
int FloorCells(const Ground& ground);

} // namespace ArenaSteps

} // namespace Quillmere
