#pragma once

#include "engine/tasks/Task.hpp"

namespace Quillmere {

/// A component that builds a part of a screen, such as the background. Add it to the screen's SceneObject.
class IScreenPart {
public:
    virtual ~IScreenPart() = default;

    /// The screen appears when this has ended, and doesn't appear after an error.
    virtual Task<> WhenBuilt() = 0;
};

} // namespace Quillmere
