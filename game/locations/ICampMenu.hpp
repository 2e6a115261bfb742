/*
 * Lets callers open the camp and await it through an interface.
 */
#pragma once

#include "engine/tasks/Task.hpp"

namespace Quillmere {

class ICampMenu {
public:
    virtual ~ICampMenu() = default;

    virtual Task<> OpenAsync() = 0;
};

} // namespace Quillmere
