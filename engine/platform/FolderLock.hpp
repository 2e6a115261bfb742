#pragma once

#include "engine/base/Stream.hpp"

namespace Quillmere {

/// Keeps a folder for this program alone until it ends, even by a crash. Disks without locks keep nobody out.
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
