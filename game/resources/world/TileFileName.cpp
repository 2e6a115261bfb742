/*
 * Takes the zone, column and row from fixed places in a file's name, two digits each, without its
 * folder and extension.
 */
#include "game/resources/world/TileFileName.hpp"

#include "engine/base/Stream.hpp"

namespace Quillmere {

/// The number in two digits of a file's name, or 0.
static std::uint8_t NumberAt(std::string_view name, std::size_t place)
{
    const auto digit = [&](std::size_t i) { return name[i] >= '0' && name[i] <= '9' ? name[i] - '0' : -1; };
    const int tens = digit(place);
    const int ones = digit(place + 1);
    return static_cast<std::uint8_t>(tens >= 0 && ones >= 0 ? 10 * tens + ones : 0);
}

TileFileName TileFileName::Parse(std::string_view id)
{
    const std::string name = Path(id).stem().string();
    // The last digit read is name[6], so seven characters are needed. Further ones are ignored.
    if (name.size() <= 6 || (name[0] != 'T' && name[0] != 't'))
        return {};
    return {NumberAt(name, 1), NumberAt(name, 3), NumberAt(name, 5)};
}

} // namespace Quillmere
