#pragma once

namespace Quillmere {

/// Date and name of the commit, which git writes into downloads (.gitattributes). A clone's own is what git log says.
inline constexpr char BuiltFrom[] = "$Format:%cs %h$";

} // namespace Quillmere
