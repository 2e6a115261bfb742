#pragma once

#include "game/records/Location.hpp"

namespace Quillmere {

struct TeleportDestination {
    Quillmere::Location Location;
    int GdsNumber = 0; // the scene to run on arrival, 0 for none
    int GdsLetter = 0;
    int Id = 0; // its place in the table

    bool operator==(const TeleportDestination&) const = default;
};
BOOST_DESCRIBE_STRUCT(TeleportDestination, (), (Location, GdsNumber, GdsLetter, Id))

} // namespace Quillmere
