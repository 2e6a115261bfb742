#pragma once

#include "engine/base/Stream.hpp"

#include <chrono>

namespace Quillmere {

/// While it is there, another program that wants its turn in the same folder waits; but no longer than this, for the
/// first one may have been stopped.
class FolderTurn {
public:
    explicit FolderTurn(const Path& folder, std::chrono::milliseconds longest = std::chrono::seconds(10));
    FolderTurn(const FolderTurn&) = delete;
    ~FolderTurn();

    /// The other one is still at work.
    bool IsRefused() const { return _isRefused; }

private:
    const int _folder;
    bool _isRefused = false;
};

} // namespace Quillmere
