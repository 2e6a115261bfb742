#pragma once

#include "engine/ui/ElementPtr.hpp"
#include "game/rules/spells/FieldSpells.hpp"

namespace Quillmere {

class GameSession;
class ZoneScene;

/// The things in the land that a locator finds.
namespace LocatorMarks {

/// Places in the scene.
std::vector<Vec3> Find(const GameSession& session, const ZoneScene& zone, FieldSpells::LocatorTarget target);
/// `size` is that of the map. A dot that would lie beyond its edge is left out.
void AddDot(Ui::Element& map, Vec2 place, Vec2 size);

} // namespace LocatorMarks

} // namespace Quillmere
