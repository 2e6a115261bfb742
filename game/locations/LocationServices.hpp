#pragma once

#include "game/locations/ILocationService.hpp"
#include "game/locations/rules/GdsActionDispatch.hpp"

#include <map>

namespace Quillmere {

/// The services by the kind of their hotspots. Rooms answer the other kinds themselves.
struct LocationServices {
    std::map<GdsActionDispatch::ActionKind, std::shared_ptr<ILocationService>> ByKind;
};

} // namespace Quillmere
