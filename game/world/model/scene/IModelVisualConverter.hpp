#pragma once

#include "engine/base/Stream.hpp"
#include "engine/scene/Handle.hpp"

namespace Quillmere {

class SceneObject;

class IModelVisualConverter {
public:
    virtual ~IModelVisualConverter() = default;

    /// An inactive object that shows the model. None, with a line in the log, when the file can't be read.
    virtual Handle<SceneObject> BuildVisual(const Path& file) = 0;
};

} // namespace Quillmere
