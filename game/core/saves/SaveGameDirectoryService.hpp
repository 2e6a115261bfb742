#pragma once

#include "engine/base/Stream.hpp"
#include "game/log/Logger.hpp"

#include <map>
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
class SaveGameDirectoryService {
public:
    static constexpr int MaxAllocationNumber = 20;

    /// Saves lie in "Saves" below this folder.
    explicit SaveGameDirectoryService(const Path& dataFolder) : _root(dataFolder / "Saves") {}

    const Path& SaveRoot() const { return _root; }

    std::vector<SaveDirectoryInfo> ListDirectories();
    /// The first folder. Makes one when there is none.
    std::string EnsureDefaultDirectory();
    /// Makes the folder that a player has named. None when all numbers are taken, or when the folders can't be listed.
    std::optional<std::string> CreateDirectory(const std::string& baseName);
    bool IsValidDirectoryName(std::string_view name) const;
    /// Deletes all that is in it, too. A folder with a save that can't be read stays.
    void DeleteDirectory(const std::string& directory);

    /// The saves of a folder, also those that were cut off: they can be removed, not loaded.
    std::vector<SaveSlotInfo> ListSlots(const std::string& directory);
    /// The first slot without a save, from 1; -1 when all are taken.
    int LowestFreeSlotIndex(const std::string& directory);
    /// None when `directory` is no save folder's name.
    std::optional<Path> SlotFullPath(const std::string& directory, int slot) const;
    /// Leaves the old save or the new one, never half of one; always the old one when it is write-protected. Makes no
    /// folder: the player may have renamed the old one, and of two with one number only the first is listed.
    bool WriteSlot(const Path& path, std::span<const std::byte> bytes);
    void DeleteSlot(const Path& path);

private:
    /// None, with a line in the log, when `directory` is no save folder's name.
    std::optional<Path> PathOf(const std::string& directory) const;
    bool Make(std::string_view directory) const;
    /// Sorted by name, whatever the letters' case. Empty when the folder isn't there. When it can't be listed whole,
    /// `failure` goes into the log, and `isWhole` becomes false.
    std::vector<Path> EntriesOf(const Path& folder, std::string_view failure, bool* isWhole = nullptr) const;
    std::map<int, Path> SlotsIn(const Path& folder, std::string_view failure) const;
    std::optional<SaveSlotInfo> ReadSlot(const Path& path, int slot) const;

    Path _root;
    Logger _logger = Logger::For<SaveGameDirectoryService>();
};

} // namespace Quillmere
