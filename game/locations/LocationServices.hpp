#pragma once

#include "game/locations/ILocationService.hpp"
#include "game/locations/rules/GdsActionDispatch.hpp"

#include <map>

namespace Quillmere {

/// The service for each kind of hotspot. The room itself answers kinds that have none.
struct LocationServices {
    std::map<GdsActionDispatch::ActionKind, std::shared_ptr<ILocationService>> ByKind;
};

} // namespace Quillmere
