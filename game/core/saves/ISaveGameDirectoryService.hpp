#pragma once

#include "engine/base/Stream.hpp"

#include <optional>

namespace Quillmere {

struct SaveDirectoryInfo {
    std::string Name;        // "Supper.G03"
    std::string DisplayName; // "SUPPER"
    Path FullPath;
    int Number = 0;

    bool operator==(const SaveDirectoryInfo&) const = default;
};

struct SaveSlotInfo {
    std::string FileName;
    Path FullPath;
    std::string DisplayName;
    int ChapterNumber = 0;
    int SlotIndex = 0; // 0 is the bookmark
    std::filesystem::file_time_type WrittenAt;

    bool operator==(const SaveSlotInfo&) const = default;
};

/// Finds, writes and deletes saves. They lie in folders with names such as "Supper.G03", each with up to 20 saves and a
/// bookmark; other folders are never touched. Nothing throws: a failure gives an empty answer and a line in the log.
class ISaveGameDirectoryService {
public:
    static constexpr int MaxAllocationNumber = 20; // the highest number of a new folder, and of a save

    virtual ~ISaveGameDirectoryService() = default;

    virtual const Path& SaveRoot() const = 0;

    virtual std::vector<SaveDirectoryInfo> ListDirectories() = 0;
    /// The name of the first save folder. Creates one when there is none.
    virtual std::string EnsureDefaultDirectory() = 0;
    /// Turns the player's "Supper" into a new folder "Supper.G03" and returns that name. None on failure.
    virtual std::optional<std::string> CreateDirectory(const std::string& baseName) = 0;
    virtual bool IsValidDirectoryName(std::string_view name) const = 0;
    /// Deletes the folder with all its saves, unless one of them can't be read.
    virtual void DeleteDirectory(const std::string& directory) = 0;

    /// Includes truncated saves, which can be deleted but not loaded.
    virtual std::vector<SaveSlotInfo> ListSlots(const std::string& directory) = 0;
    /// The first slot without a save, from 1; -1 when all are taken.
    virtual int LowestFreeSlotIndex(const std::string& directory) = 0;
    /// None when `directory` is no save folder's name.
    virtual std::optional<Path> SlotFullPath(const std::string& directory, int slot) const = 0;
    /// Replaces the old save completely or not at all, and never a write-protected one. The folder must exist: one that
    /// the player has renamed isn't created again.
    virtual bool WriteSlot(const Path& path, std::span<const std::byte> bytes) = 0;
    virtual void DeleteSlot(const Path& path) = 0;
};

} // namespace Quillmere
