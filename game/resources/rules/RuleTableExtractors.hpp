/*
 * Declares the extractors of the rule tables. Their functions share the name Extract and differ in
 * nothing but the return type, which overloading doesn't allow, so each has a namespace of its
 * own. The common parameters, an id and a stream, let the list of record types pass any of them to
 * Row in the same way.
 */
#pragma once

#include "engine/base/Stream.hpp"
#include "game/records/TeleportDestination.hpp"
#include "game/records/rules/EncampData.hpp"
#include "game/records/rules/FightTables.hpp"
#include "game/records/rules/FullMap.hpp"
#include "game/records/rules/TravelTables.hpp"

namespace Quillmere {

namespace MovementExtractor {
MovementData Extract(std::string_view id, Stream& resourceStream);
}
namespace FilterExtractor {
FilterData Extract(std::string_view id, Stream& resourceStream);
}
namespace DetectExtractor {
DetectData Extract(std::string_view id, Stream& resourceStream);
}
namespace EncampExtractor {
EncampData Extract(std::string_view id, Stream& resourceStream);
}
namespace FullMapTownExtractor {
FullMapTowns Extract(std::string_view id, Stream& resourceStream);
}
namespace FullMapPositionExtractor {
FullMapPositions Extract(std::string_view id, Stream& resourceStream);
}
namespace TeleportExtractor {
TeleportDestinationSet Extract(std::string_view id, Stream& resourceStream);
}
namespace GridExtractor {
GridData Extract(std::string_view id, Stream& resourceStream);
}
namespace TrapExtractor {
TrapData Extract(std::string_view id, Stream& resourceStream);
}

} // namespace Quillmere
