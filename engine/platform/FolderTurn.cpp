/*
 * Tries for an exclusive flock on a folder every 20 ms until it succeeds or time runs out; closing
 * the descriptor ends the turn.
 */
#include "engine/platform/FolderTurn.hpp"

#include <cerrno>
#include <fcntl.h>
#include <sys/file.h>
#include <thread>
#include <unistd.h>

namespace Quillmere {

FolderTurn::FolderTurn(const Path& folder, std::chrono::milliseconds longest)
    : _folder(open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC))
{
    const auto end = std::chrono::steady_clock::now() + longest;
    const auto isBusy = [this] { return flock(_folder, LOCK_EX | LOCK_NB) != 0 && errno == EWOULDBLOCK; };
    // The lock is tried before the clock is read, so even a zero limit allows one attempt.
    while ((_isRefused = isBusy()) && std::chrono::steady_clock::now() < end)
        std::this_thread::sleep_for(std::chrono::milliseconds(20));
}

FolderTurn::~FolderTurn()
{
    if (_folder >= 0)
        close(_folder);
}

} // namespace Quillmere
