#pragma once

#include <fmt/format.h>

namespace Quillmere {

/// Whether decoders say what they find: when the environment variable ORV_EXTRACT_TRACE is "1".
bool IsTracing();

/// Prints a line to the standard output for developers who study a file.
template <class... Arguments>
void Trace(fmt::format_string<const Arguments&...> line, const Arguments&... arguments)
{
    if (IsTracing())
        fmt::print("{}\n", fmt::format(line, arguments...));
}

} // namespace Quillmere
