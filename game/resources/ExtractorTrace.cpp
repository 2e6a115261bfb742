/*
 * Reads the switch for tracing from the environment at the first call and keeps the answer.
 */
#include "game/resources/ExtractorTrace.hpp"

#include <cstdlib>

namespace Quillmere {

bool IsTracing()
{
    static const bool isTracing = [] {
        const char* value = std::getenv("ORV_EXTRACT_TRACE");
        return value && std::string_view(value) == "1";
    }();
    return isTracing;
}

} // namespace Quillmere
