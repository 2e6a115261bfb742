#pragma once

#include "engine/ui/ElementPtr.hpp"
#include "game/rules/spells/FieldSpells.hpp"

namespace Quillmere {

class GameSession;
class ZoneScene;

/// Finds and marks things on the locator map.
namespace LocatorMarks {

/// The positions of all things of the wanted sort, in the scene.
std::vector<Vec3> Find(const GameSession& session, const ZoneScene& zone, FieldSpells::LocatorTarget target);
/// `place` is the dot's middle, in pixels from the map's top left corner. A dot beyond the map's `size` is left out.
void AddDot(Ui::Element& map, Vec2 place, Vec2 size);

} // namespace LocatorMarks

} // namespace Quillmere
