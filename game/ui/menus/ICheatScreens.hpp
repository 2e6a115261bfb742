/*
 * Lets callers open the cheat screens, and does nothing where the methods aren't overridden.
 */
#pragma once

#include "engine/tasks/Task.hpp"

namespace Quillmere {

class ICheatScreens {
public:
    virtual ~ICheatScreens() = default;

    virtual Task<> OpenCheatCentralAsync() { return {}; }
    virtual Task<> OpenCheatChestAsync() { return {}; }
};

} // namespace Quillmere
