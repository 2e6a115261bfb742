#pragma once

#include "engine/tasks/Task.hpp"

namespace Quillmere {

/// What fills the window. Without `fade` it comes and goes at once.
class IScreen {
public:
    virtual ~IScreen() = default;

    virtual Task<> ShowAsync(bool fade) = 0;
    virtual Task<> HideAsync(bool fade) = 0;
    virtual void OnLeftStack() {}
};
using ScreenPtr = std::shared_ptr<IScreen>;

} // namespace Quillmere
