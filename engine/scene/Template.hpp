#pragma once

#include "engine/base/Handler.hpp"

namespace Quillmere {

class SceneObject;

/// Adds the components of one kind of object, and objects below it. Loads nothing.
using Template = Handler<SceneObject&>;

} // namespace Quillmere
