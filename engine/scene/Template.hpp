#pragma once

#include <functional>

namespace Quillmere {

class SceneObject;

/// Adds the components of one kind of object, and objects below it. It loads nothing.
using Template = std::function<void(SceneObject&)>;

} // namespace Quillmere
