#pragma once

#include "engine/base/Stream.hpp"
#include "game/records/world/ZoneFiles.hpp"

namespace Quillmere {

namespace ZoneDefExtractor {
ZoneDefinition Extract(std::string_view id, Stream& resourceStream);
}
namespace ZoneMapExtractor {
ZoneMap Extract(std::string_view id, Stream& resourceStream);
}
namespace ZoneRefExtractor {
ZoneRef Extract(std::string_view id, Stream& resourceStream);
}
namespace ZoneAppearanceExtractor {
ZoneAppearance Extract(std::string_view id, Stream& resourceStream);
}
namespace ZoneShapeExtractor {
ZoneShape Extract(std::string_view id, Stream& resourceStream);
}
namespace ZoneBoundsExtractor {
ZoneBounds Extract(std::string_view id, Stream& resourceStream);
}

namespace WorldItemExtractor {
/// "T011015.WLD" is zone 1, column 10, row 15.
WorldTile Extract(std::string_view id, Stream& resourceStream);
/// Whether an item lies on the file's tile or next to it. Always true when the file's name has no tile.
bool IsPlaceable(const WorldItem& item, const WorldTile& tile);
} // namespace WorldItemExtractor

} // namespace Quillmere
