/*
 * Takes an exclusive flock on the opened folder without waiting, and keeps it until the descriptor
 * is closed.
 */
#include "engine/platform/FolderLock.hpp"

#include "engine/base/Log.hpp"
#include "engine/platform/Folders.hpp"

#include <cerrno>
#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

namespace Quillmere {

FolderLock::FolderLock(const Path& folder)
{
    ReportErrors([&] { MakePrivateFolder(folder); });
    // Without O_CLOEXEC, a program started from here would inherit the lock.
    _folder = open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
    _isRefused = flock(_folder, LOCK_EX | LOCK_NB) != 0 && errno == EWOULDBLOCK;
}

FolderLock::~FolderLock()
{
    if (_folder >= 0)
        close(_folder);
}

} // namespace Quillmere
