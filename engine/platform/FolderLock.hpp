#pragma once

#include "engine/base/Stream.hpp"

namespace Quillmere {

/// Gives a folder to one program at a time. A crash frees it, too. On a disk without locks, nobody is refused.
class FolderLock {
public:
    /// Makes the folder when it isn't there.
    explicit FolderLock(const Path& folder);
    FolderLock(const FolderLock&) = delete;
    ~FolderLock();

    bool IsRefused() const { return _isRefused; }

private:
    int _folder = -1;
    bool _isRefused = false;
};

} // namespace Quillmere
