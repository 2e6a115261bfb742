#pragma once

#include "game/resources/IResourceProvider.hpp"

namespace Quillmere {

/// Provides the BuiltInResources and the files of a game folder. Loose files replace those in the folder's archive.
/// Reads the archive and the list of loose files only once: the drive may be unplugged later.
class GeneralResourceProvider final : public IResourceProvider {
public:
    static constexpr std::string_view ResourceFileName = "VELMARK.001";
    static constexpr std::int64_t FileNameLength = 13;

    /// Throws when there is no archive, or when it is damaged.
    explicit GeneralResourceProvider(const Path& gameDirectory);

    static Data ReadArchive(const Path& filePath);
    static Stream GetResourceStream(const Data& archive, const ArchiveLocation& entry);

    Kind ResourceType() const override { return Kind::General; }
    bool CanProvideResource(std::string_view resourceId) const override;
    Stream GetResourceStream(std::string_view resourceId) const override;
    std::map<std::string, ArchiveLocation> GetDictionary(std::optional<Kind> type = {}) const override;

    using IResourceProvider::GetResource;
    std::shared_ptr<void> GetResource(const TypeInfo& record, std::string_view resourceId) const override;

private:
    std::map<std::string, Path> _looseFiles; // by name in capitals
    /// Loose files that are needed even when the drive is gone, by the names under which they are asked for.
    std::map<std::string, Data> _kept;
    Data _archive;
    std::map<std::string, ArchiveLocation> _dictionary;
};

} // namespace Quillmere
