#include "tests/support/SlowDisk.hpp"

#include <sys/syscall.h>
#include <unistd.h>

static std::recursive_mutex _disk;

/// Takes the system's place, which waits as long on a slow disk.
extern "C" int fsync(int file)
{
    const std::lock_guard awake(_disk);
    return static_cast<int>(syscall(SYS_fsync, file));
}

Quillmere::SlowDisk::SlowDisk() : _sleep(_disk) {}
