/*
 * Writes one error line and does nothing else, so the caller must itself apply the consequence,
 * worded to fit before a full stop.
 */
#include "game/log/RefusedLayout.hpp"

#include "engine/base/Log.hpp"

namespace Quillmere {

void RefuseUnresolvable(std::string_view field, std::string_view authored, std::string_view consequence)
{
    Log("").Write(LogLevel::Error, fmt::format("{} cannot be resolved as authored ({}): {}. Author it in design-frame "
                                               "px to get the original behaviour back.",
                                               field, authored, consequence));
}

} // namespace Quillmere
