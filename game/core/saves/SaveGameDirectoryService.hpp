#pragma once

#include "game/core/saves/ISaveGameDirectoryService.hpp"
#include "game/log/Logger.hpp"

#include <map>

namespace Quillmere {

class SaveGameDirectoryService final : public ISaveGameDirectoryService {
public:
    /// Saves lie in "Saves" below this folder.
    explicit SaveGameDirectoryService(const Path& dataFolder) : _root(dataFolder / "Saves") {}

    const Path& SaveRoot() const override { return _root; }

    std::vector<SaveDirectoryInfo> ListDirectories() override;
    std::string EnsureDefaultDirectory() override;
    std::optional<std::string> CreateDirectory(const std::string& baseName) override;
    bool IsValidDirectoryName(std::string_view name) const override;
    void DeleteDirectory(const std::string& directory) override;

    std::vector<SaveSlotInfo> ListSlots(const std::string& directory) override;
    int LowestFreeSlotIndex(const std::string& directory) override;
    std::optional<Path> SlotFullPath(const std::string& directory, int slot) const override;
    bool WriteSlot(const Path& path, std::span<const std::byte> bytes) override;
    void DeleteSlot(const Path& path) override;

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
