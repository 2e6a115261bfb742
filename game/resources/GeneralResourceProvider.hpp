#pragma once

#include "game/resources/IResourceProvider.hpp"

namespace Quillmere {

/// The resource archive of a game folder, kept in memory, and the folder's loose files, which take the place of
/// archived ones: those that are there at the start. Looking for others would wait for a disk that may have gone.
/// Tables that come with this game are answered for, too: see BuiltInResources.
class GeneralResourceProvider final : public IResourceProvider {
public:
    static constexpr std::string_view ResourceFileName = "VELMARK.001";
    static constexpr std::int64_t FileNameLength = 13;

    /// Throws when there is no archive, or when it is damaged.
    explicit GeneralResourceProvider(const Path& gameDirectory);

    /// All of an archive. The disk that it lies on may be unplugged afterwards.
    static Data ReadArchive(const Path& filePath);
    /// One entry of an archive.
    static Stream GetResourceStream(const Data& archive, const ArchiveLocation& entry);

    Kind ResourceType() const override { return Kind::General; }
    bool CanProvideResource(std::string_view resourceId) const override;
    Stream GetResourceStream(std::string_view resourceId) const override;
    std::map<std::string, ArchiveLocation> GetDictionary(std::optional<Kind> type = {}) const override;

    using IResourceProvider::GetResource;
    std::shared_ptr<void> GetResource(const TypeInfo& record, std::string_view resourceId) const override;

private:
    std::map<std::string, Path> _looseFiles; // by their names in capitals
    Data _newGame;                           // the one loose file that every copy has
    Data _archive;
    std::map<std::string, ArchiveLocation> _dictionary;
};

} // namespace Quillmere
