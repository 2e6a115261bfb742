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
    int SlotIndex = 0; // 0: the bookmark
    std::filesystem::file_time_type WrittenAt;

    bool operator==(const SaveSlotInfo&) const = default;
};

/// Where saves lie: in folders named as the old game named them, each with up to 20 saves and a bookmark. Nothing here
/// throws: what can't be done gives an empty answer and a line in the log. Folders with other names hold nothing and
/// are never touched.
class ISaveGameDirectoryService {
public:
    static constexpr int MaxAllocationNumber = 20;

    virtual ~ISaveGameDirectoryService() = default;

    virtual const Path& SaveRoot() const = 0;

    virtual std::vector<SaveDirectoryInfo> ListDirectories() = 0;
    /// The first folder. Makes one when there is none.
    virtual std::string EnsureDefaultDirectory() = 0;
    /// Makes the folder that a player has named. None when all numbers are taken, or when the folders can't be listed.
    virtual std::optional<std::string> CreateDirectory(const std::string& baseName) = 0;
    virtual bool IsValidDirectoryName(std::string_view name) const = 0;
    /// Deletes all that is in it, too. A folder with a save that can't be read stays.
    virtual void DeleteDirectory(const std::string& directory) = 0;

    /// The saves of a folder, also those that were cut off: they can be removed, not loaded.
    virtual std::vector<SaveSlotInfo> ListSlots(const std::string& directory) = 0;
    /// The first slot without a save, from 1; -1 when all are taken.
    virtual int LowestFreeSlotIndex(const std::string& directory) = 0;
    /// None when `directory` is no save folder's name.
    virtual std::optional<Path> SlotFullPath(const std::string& directory, int slot) const = 0;
    /// Leaves the old save or the new one, never half of one; always the old one when it is write-protected. Makes no
    /// folder: the player may have renamed the old one, and of two with one number only the first is listed.
    virtual bool WriteSlot(const Path& path, std::span<const std::byte> bytes) = 0;
    virtual void DeleteSlot(const Path& path) = 0;
};

} // namespace Quillmere
