#pragma once

#include "engine/base/Stream.hpp"
#include "engine/scene/Handle.hpp"
#include "engine/tasks/Task.hpp"

namespace Quillmere {

class SceneObject;

class IModelVisualConverter {
public:
    virtual ~IModelVisualConverter() = default;

    /// An inactive object that shows the model. None, with a line in the log, when the file can't be read.
    virtual Task<Handle<SceneObject>> BuildVisualAsync(Path file) = 0;
};

} // namespace Quillmere
