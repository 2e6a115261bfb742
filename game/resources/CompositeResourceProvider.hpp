#pragma once

#include "game/resources/IResourceProvider.hpp"

namespace Quillmere {

struct ResourceRequest {
    std::string ResourceId;
    std::optional<IResourceProvider::Kind> Type; // if set, only the provider of this kind is asked
};

/// Joins several providers. The first that has the file answers.
class CompositeResourceProvider final : public IResourceProvider {
public:
    /// Requests for a kind go to the provider of that kind that was added last.
    void AddProvider(std::shared_ptr<const IResourceProvider>);

    /// Throws NotSupported, because the providers have different types.
    Kind ResourceType() const override;
    bool CanProvideResource(std::string_view resourceId) const override;
    Stream GetResourceStream(std::string_view resourceId) const override;
    Stream GetResourceStream(const ResourceRequest&) const;
    /// Throws DuplicateKey when two providers list the same name.
    std::map<std::string, ArchiveLocation> GetDictionary(std::optional<Kind> type = {}) const override;

    using IResourceProvider::GetResource;
    std::shared_ptr<void> GetResource(const TypeInfo& record, std::string_view resourceId) const override;

private:
    const IResourceProvider& ProviderOf(std::string_view resourceId) const;

    std::vector<std::shared_ptr<const IResourceProvider>> _providers;
    std::map<Kind, std::shared_ptr<const IResourceProvider>> _providerByType;
};

} // namespace Quillmere
