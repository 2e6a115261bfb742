#pragma once

namespace Quillmere {

/// Date and name of the commit, which git writes into downloads (.gitattributes).
inline constexpr char Download[] = "$Format:%cs %h$";
inline constexpr const char* BuiltFrom = Download[0] == '$' ? "a clone" : Download;

} // namespace Quillmere
