#pragma once

#include "game/records/TeleportDestination.hpp"
#include "game/rules/ZoneTransition.hpp"

#include <optional>

namespace Quillmere {

/// Where a dialogue or a temple sends the party: to a place on the map, to a town or building, or to both.
class PendingTeleport {
public:
    /// Replaces the last destination. A town or building alone leaves the place on the map that is queued.
    void Queue(TeleportDestination destination)
    {
        if (_queued && !ZoneTransition::IsOnTheMap(destination.Location))
            destination.Location = _queued->Location;
        else
            _hasArrived = false;
        _queued = destination;
        _timesQueued++;
    }
    void Clear() { _queued.reset(); }

    int TimesQueued() const { return _timesQueued; }
    std::optional<int> QueuedId() const { return _queued ? std::optional(_queued->Id) : std::nullopt; }
    std::optional<Location> Place() const { return _queued ? std::optional(_queued->Location) : std::nullopt; }
    bool HasScene() const { return _queued && _queued->GdsNumber != 0; }
    /// The zone of the town to which the party was sent, as long as it is there. The session still has the old one.
    std::optional<int> ZoneOfTown() const
    {
        return _queued && _hasArrived ? std::optional(_queued->Location.ZoneNumber) : std::nullopt;
    }

    struct Scene {
        int Number = 0;
        int Letter = 0;
    };
    /// Returns the town or building to enter, and forgets it. The location stays queued.
    std::optional<Scene> TakeScene()
    {
        if (!HasScene())
            return {};
        _hasArrived = ZoneTransition::IsOnTheMap(_queued->Location);
        return Scene{std::exchange(_queued->GdsNumber, 0), std::exchange(_queued->GdsLetter, 0)};
    }
    std::optional<Location> TakeLocation()
    {
        const auto destination = std::exchange(_queued, {});
        return destination ? std::optional(destination->Location) : std::nullopt;
    }

private:
    std::optional<TeleportDestination> _queued;
    bool _hasArrived = false; // at the queued town, but not on the map
    int _timesQueued = 0;
};

} // namespace Quillmere
