#pragma once

#include "engine/tasks/Task.hpp"

namespace Quillmere {

/// A component beside a screen that builds something on its document when it is enabled, such as an old template.
class IScreenPart {
public:
    virtual ~IScreenPart() = default;

    /// Ends when the part can be seen. An error keeps the screen from showing.
    virtual Task<> WhenBuilt() = 0;
};

} // namespace Quillmere
