#pragma once

#include "engine/base/Records.hpp"
#include "game/records/IResource.hpp"
#include "game/records/Location.hpp"

#include <vector>

namespace Quillmere {

struct TeleportDestination {
    Quillmere::Location Location;
    int GdsNumber = 0; // the scene to run on arrival, 0 for none
    int GdsLetter = 0;
    int Id = 0; // its place in the table

    bool operator==(const TeleportDestination&) const = default;
};
BOOST_DESCRIBE_STRUCT(TeleportDestination, (), (Location, GdsNumber, GdsLetter, Id))

/// TELEPORT.DAT: the temples first, then places that dialogues send the party to.
struct TeleportDestinationSet {
    static constexpr ResourceType Type = ResourceType::DAT;
    static constexpr int LastTempleDestinationId = 11;

    std::string Id;
    std::vector<TeleportDestination> Destinations;

    const TeleportDestination* ById(int id) const
    {
        return id >= 0 && static_cast<std::size_t>(id) < Destinations.size() ? &Destinations[id] : nullptr;
    }

    bool operator==(const TeleportDestinationSet&) const = default;
};
BOOST_DESCRIBE_STRUCT(TeleportDestinationSet, (), (Id, Destinations))
extern template const TypeInfo& TypeOf<TeleportDestinationSet>();

} // namespace Quillmere
