#pragma once

#include "engine/base/Stream.hpp"
#include "engine/tasks/Task.hpp"

namespace Quillmere {

/// Files that the player has picked on a phone. Their copies lie in StagingDir until `ClearStaging`.
struct PickResult {
    std::string DisplayName;
    Path StagingDir;
    std::string Error;               // empty, or: no-picker, permission, io, space
    std::vector<std::string> Copied; // file names
    std::int64_t Bytes = -1;         // size of all picked files; -1: unknown
};

/// Asks the player for files on a phone, where a program sees only files that were picked for it.
class IAndroidSetupPicker {
public:
    virtual ~IAndroidSetupPicker() = default;

    // Don't start a second pick during the first. None when the player cancels.
    virtual Task<std::optional<PickResult>> PickFolderAsync() = 0;
    virtual Task<std::optional<PickResult>> PickFilesAsync() = 0;

    virtual void ClearStaging() = 0;
    /// Lets the player send the end of the log.
    virtual void ShareLog() = 0;
};

} // namespace Quillmere
