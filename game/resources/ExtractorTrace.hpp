#pragma once

#include <cstdio>
#include <fmt/format.h>

namespace Quillmere {

/// True when the environment variable ORV_EXTRACT_TRACE is "1". Decoders then print what they read.
bool IsTracing();

template <class... Arguments>
void Trace(fmt::format_string<const Arguments&...> line, const Arguments&... arguments)
{
    if (IsTracing())
        std::puts(fmt::format(line, arguments...).c_str());
}

} // namespace Quillmere
