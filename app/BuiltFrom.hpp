#pragma once

namespace Quillmere {

/// "2026-05-17 1a2b3c4d": date and name of the commit, or only the date. Programs have it that CMake stamps.
extern const char BuiltFrom[];

} // namespace Quillmere
