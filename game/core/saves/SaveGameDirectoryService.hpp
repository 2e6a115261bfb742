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
    int SlotIndex = 0; // 0 is the bookmark, the quick save
    std::filesystem::file_time_type WrittenAt;

    bool operator==(const SaveSlotInfo&) const = default;
};

/// Finds, writes and deletes saves. They lie in folders with names such as "Supper.G03", each with up to 20 saves and a
/// bookmark; other folders are never touched. Nothing throws: a failure gives an empty answer and a line in the log.
class SaveGameDirectoryService {
public:
    static constexpr int MaxAllocationNumber = 20; // the highest number of a new folder, and of a save

    /// Saves lie in "Saves" below this folder.
    explicit SaveGameDirectoryService(const Path& dataFolder) : _root(dataFolder / "Saves") {}

    const Path& SaveRoot() const { return _root; }

    std::vector<SaveDirectoryInfo> ListDirectories();
    /// The name of the first save folder. Creates one when there is none.
    std::string EnsureDefaultDirectory();
    /// Turns the player's "Supper" into a new folder "Supper.G03" and returns that name. None on failure.
    std::optional<std::string> CreateDirectory(const std::string& baseName);
    bool IsValidDirectoryName(std::string_view name) const;
    /// Deletes the folder with its listed saves and what belongs to them. While it holds anything else, it stays whole.
    /// Returns whether it is gone.
    bool DeleteDirectory(const std::string& directory);

    /// Includes truncated saves, which can be deleted but not loaded.
    std::vector<SaveSlotInfo> ListSlots(const std::string& directory);
    /// The first slot without a file, from 1; -1 when all are taken.
    int LowestFreeSlotIndex(const std::string& directory);
    /// None when `directory` is no save folder's name.
    std::optional<Path> SlotFullPath(const std::string& directory, int slot) const;
    /// Replaces the old save completely or not at all, and never a write-protected one. The folder must exist: one that
    /// the player has renamed isn't created again.
    bool WriteSlot(const Path& path, std::span<const std::byte> bytes);
    void DeleteSlot(const Path& path);

private:
    /// None, with a line in the log, when `directory` is no save folder's name.
    std::optional<Path> PathOf(const std::string& directory) const;
    bool Make(std::string_view directory) const;
    /// The paths of all files and folders in `folder`, sorted by name without regard to case. If reading them fails,
    /// logs `failure` and sets `isWhole` to false.
    std::vector<Path> EntriesOf(const Path& folder, std::string_view failure, bool* isWhole = nullptr) const;
    std::map<int, Path> SlotsIn(const Path& folder, std::string_view failure) const;
    std::optional<SaveSlotInfo> ReadSlot(const Path& path, int slot) const;

    Path _root;
    Logger _logger = Logger::For<SaveGameDirectoryService>();
};

} // namespace Quillmere
