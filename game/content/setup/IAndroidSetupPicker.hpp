#pragma once

#include "engine/base/Stream.hpp"
#include "engine/tasks/Task.hpp"

namespace Quillmere {

/// What the player has picked on a phone: copies in a folder of ours, until that is cleared.
struct PickResult {
    std::string DisplayName;
    Path StagingDir;
    std::string Error;               // empty, or: no-picker, permission, io, space
    std::vector<std::string> Copied; // names of the files that came through
    std::int64_t Bytes = -1;         // of all that was picked; -1: not known
};

/// A phone's own way to files: no program sees them before the player has picked them.
class IAndroidSetupPicker {
public:
    virtual ~IAndroidSetupPicker() = default;

    // Only one pick at a time. None when the player has gone back.
    virtual Task<std::optional<PickResult>> PickFolderAsync() = 0;
    virtual Task<std::optional<PickResult>> PickFilesAsync() = 0;

    virtual void ClearStaging() = 0;
    /// Lets the player send the end of the log.
    virtual void ShareLog() = 0;
};

} // namespace Quillmere
