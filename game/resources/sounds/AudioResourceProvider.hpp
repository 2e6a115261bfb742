#pragma once

#include "game/resources/IResourceProvider.hpp"

namespace Quillmere {

/// Provides the sounds of the old game's archive. Ids are numbers: "1001", never "01001".
class AudioResourceProvider final : public IResourceProvider {
public:
    static constexpr std::string_view ResourceFileName = "ZAZ.IR";

    /// Without an archive, or with one of another format, there are no sounds.
    explicit AudioResourceProvider(const Path& gameDirectory);

    Kind ResourceType() const override { return Kind::Audio; }
    bool CanProvideResource(std::string_view resourceId) const override;
    Stream GetResourceStream(std::string_view resourceId) const override;
    std::map<std::string, ArchiveLocation> GetDictionary(std::optional<Kind> type = {}) const override;

    using IResourceProvider::GetResource;
    std::shared_ptr<void> GetResource(const TypeInfo& record, std::string_view resourceId) const override;

private:
    Data _archive;
    std::map<std::string, ArchiveLocation> _audioDictionary;
    std::map<std::string, std::string> _namesDictionary;
};

} // namespace Quillmere
