#pragma once

#include "game/resources/IResourceProvider.hpp"

namespace Quillmere {

struct ResourceRequest {
    std::string ResourceId;
    std::optional<IResourceProvider::Kind> Type; // asks only the provider of this kind
};

/// Several sources as one. The first that has a file answers.
class CompositeResourceProvider final : public IResourceProvider {
public:
    /// Of several providers of one kind the newest stands for the kind.
    void AddProvider(std::shared_ptr<const IResourceProvider>);

    /// Throws NotSupported, since there are several.
    Kind ResourceType() const override;
    bool CanProvideResource(std::string_view resourceId) const override;
    Stream GetResourceStream(std::string_view resourceId) const override;
    Stream GetResourceStream(const ResourceRequest&) const;
    /// Throws DuplicateKey when two sources list one name.
    std::map<std::string, ArchiveLocation> GetDictionary(std::optional<Kind> type = {}) const override;

    using IResourceProvider::GetResource;
    std::shared_ptr<void> GetResource(const TypeInfo& record, std::string_view resourceId) const override;

private:
    const IResourceProvider& ProviderOf(std::string_view resourceId) const;

    std::vector<std::shared_ptr<const IResourceProvider>> _providers;
    std::map<Kind, std::shared_ptr<const IResourceProvider>> _providerByType;
};

} // namespace Quillmere
