#pragma once

#include "game/locations/ILocationService.hpp"
#include "game/locations/rules/GdsActionDispatch.hpp"

#include <map>

namespace Quillmere {

/// The services that answer clicks on hotspots, by the hotspot's kind. LocationRoom answers all other kinds itself.
struct LocationServices {
    std::map<GdsActionDispatch::ActionKind, std::shared_ptr<ILocationService>> ByKind;
};

} // namespace Quillmere
