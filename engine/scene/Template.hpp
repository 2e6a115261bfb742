#pragma once

#include "engine/base/Handler.hpp"

namespace Quillmere {

class SceneObject;

/// Fills a new object with components, and with objects below it. Loads nothing.
using Template = Handler<SceneObject&>;

} // namespace Quillmere
