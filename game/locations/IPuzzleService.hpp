#pragma once

#include "engine/tasks/Task.hpp"

namespace Quillmere {

class IPuzzleService {
public:
    virtual ~IPuzzleService() = default;

    /// True when it was solved. `beforeClose` runs then, before the screen goes.
    virtual Task<bool> RunAsync(int puzzle, std::function<Task<>()> beforeClose = {}) = 0;
};

} // namespace Quillmere
