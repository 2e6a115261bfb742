#pragma once

#include <mutex>

namespace Quillmere {

/// While this lives, no other thread can finish a file that it writes.
class SlowDisk {
public:
    SlowDisk();

private:
    std::unique_lock<std::recursive_mutex> _sleep;
};

} // namespace Quillmere
