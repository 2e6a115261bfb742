#pragma once

#include "engine/base/Stream.hpp"

namespace Quillmere {

/// Keeps a folder for this program until it ends, however it ends. A disk that knows no locks keeps nobody out.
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
