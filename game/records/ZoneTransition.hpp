/*
 * Lists the kinds of zone transition; None is the zero value.
 */
#pragma once

namespace Quillmere {

enum class ZoneTransitionKind { None, SceneOnly, Reposition, ChangeZone, Failed };

} // namespace Quillmere
