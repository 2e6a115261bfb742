#pragma once

#include "game/records/TeleportDestination.hpp"

#include <optional>

namespace Quillmere {

/// Where a dialogue or a temple sends the party. A new destination replaces the last one.
class PendingTeleport {
public:
    void Queue(const TeleportDestination& destination) { _queued = destination; }
    void Clear() { _queued.reset(); }

    bool HasAnything() const { return _queued.has_value(); }
    std::optional<int> QueuedId() const { return _queued ? std::optional(_queued->Id) : std::nullopt; }
    std::optional<Location> Place() const { return _queued ? std::optional(_queued->Location) : std::nullopt; }
    bool HasScene() const { return _queued && _queued->GdsNumber != 0; }

    struct Scene {
        int Number = 0;
        int Letter = 0;
    };
    /// Returns the town or building to enter, and forgets it. The location stays queued.
    std::optional<Scene> TakeScene()
    {
        if (!HasScene())
            return {};
        return Scene{std::exchange(_queued->GdsNumber, 0), std::exchange(_queued->GdsLetter, 0)};
    }
    std::optional<Location> TakeLocation()
    {
        const auto destination = std::exchange(_queued, {});
        return destination ? std::optional(destination->Location) : std::nullopt;
    }

private:
    std::optional<TeleportDestination> _queued;
};

} // namespace Quillmere
