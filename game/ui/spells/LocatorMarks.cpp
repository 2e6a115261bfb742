/*
 * Finds the things that a locator map should mark, and draws their dots. Find goes through the
 * entities of the scene, measures how far each is from the party and leaves the verdict to
 * LocatorMap::Marks. The map screen projects the positions and hands them to AddDot one at a time.
 * Neither function keeps state between calls.
 */
#include "game/ui/spells/LocatorMarks.hpp"

#include "engine/base/Numbers.hpp"
#include "engine/ui/Element.hpp"
#include "engine/ui/Inert.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/SessionContainers.hpp"
#include "game/core/session/SessionPlace.hpp"
#include "game/records/world/OrvCoordinateConverter.hpp"
#include "game/rules/items/RuntimeContainer.hpp"
#include "game/rules/spells/LocatorMap.hpp"
#include "game/world/model/scene/WorldEntity.hpp"
#include "game/world/model/scene/ZoneScene.hpp"

namespace Quillmere {

using FieldSpells::LocatorTarget;

// Matches a container to an entity by position alone. The list is empty when no live container is
// there.
static std::vector<int> ContentsAt(const GameSession& session, Vec3 place)
{
    std::vector<int> objects;
    const auto [x, y] = OrvCoordinateConverter::ToOrvXY(place);
    if (const auto container = session.Containers.GetLiveContainerAt(session.Place.CurrentZone, x, y))
        std::ranges::transform(container->Items, std::back_inserter(objects), &RuntimeItem::ObjectId);
    return objects;
}

std::vector<Vec3> LocatorMarks::Find(const GameSession& session, const ZoneScene& zone, LocatorTarget target)
{
    const Vec3 party = OrvCoordinateConverter::ConvertPosition(session.Place.PositionX, session.Place.PositionY, 0);
    std::vector<Vec3> found;
    for (const WorldEntity* entity : WorldEntity::On(zone.Root->In())) {
        const Vec3 place = entity->Object().World().place;
        // Containers are looked up only for targets that depend on their contents.
        const std::vector<int> contents =
            LocatorMap::ChecksContents(target) ? ContentsAt(session, place) : std::vector<int>();
        // Measured over x and z only, so height doesn't count and the party's can be 0 above.
        // Offsets of 3 and 4 give 5 * WorldScale.
        const auto distance = Truncate<std::int64_t>(std::hypot(party.x - place.x, party.z - place.z) *
                                                     OrvCoordinateConverter::WorldScale);
        if (LocatorMap::Marks(target, entity->Type(), distance, Truncate<std::int64_t>(entity->WorldExtent()),
                              LocatorMap::ContentsSatisfy(LocatorTarget::Food, contents),
                              LocatorMap::ContentsSatisfy(LocatorTarget::Magic, contents)))
            found.push_back(place);
    }
    return found;
}

void LocatorMarks::AddDot(Ui::Element& map, Vec2 place, Vec2 size)
{
    constexpr Vec2 dot{LocatorMap::MarkerWidth, LocatorMap::MarkerHeight};
    constexpr float beyond = 12;
    // A dot may hang a little over the edge. On a map 400 wide, x = 410 is still drawn and x = 413
    // isn't.
    if (place.x < -beyond || place.y < -beyond || place.x > size.x + beyond || place.y > size.y + beyond)
        return;
    const auto mark = Ui::Inert("OrvLocatorMarker");
    mark->SetClass("locator-mark");
    mark->Style().Left(Ui::Px(place.x - dot.x / 2)).Top(Ui::Px(place.y - dot.y / 2));
    mark->Style().Width(Ui::Px(dot.x)).Height(Ui::Px(dot.y));
    map.Add(mark);
}

} // namespace Quillmere
