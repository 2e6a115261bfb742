#pragma once

#include "engine/tasks/Task.hpp"

namespace Quillmere {

/// Something that fills the window. Without `fade` it appears and vanishes at once.
class IScreen {
public:
    virtual ~IScreen() = default;

    virtual Task<> ShowAsync(bool fade) = 0;
    virtual Task<> HideAsync(bool fade) = 0;
    virtual void OnLeftStack() {}
};
using ScreenPtr = std::shared_ptr<IScreen>;

} // namespace Quillmere
