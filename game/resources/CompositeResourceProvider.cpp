/*
 * Passes each request on to one of several providers. Without a kind, they are asked in the order
 * in which they were added, and the first that has the name wins. With a kind, a map leads
 * straight to one provider, and no other is tried.
 */
#include "game/resources/CompositeResourceProvider.hpp"

#include "engine/base/Errors.hpp"

namespace Quillmere {

void CompositeResourceProvider::AddProvider(std::shared_ptr<const IResourceProvider> provider)
{
    if (!provider)
        throw Errors::ArgumentNull("provider");
    _providers.push_back(provider);
    // Replaces an earlier provider of the same kind in the map, but that one stays in the list and
    // still answers requests by name. std::move is only a cast, so the pointer is still good when
    // ResourceType is called.
    _providerByType[provider->ResourceType()] = std::move(provider);
}

IResourceProvider::Kind CompositeResourceProvider::ResourceType() const
{
    throw Errors::NotSupported("Composite provider doesn't have a single resource type");
}

// The reference stays valid as long as this object, which shares ownership of the provider.
const IResourceProvider& CompositeResourceProvider::ProviderOf(std::string_view resourceId) const
{
    for (const auto& provider : _providers) {
        if (provider->CanProvideResource(resourceId))
            return *provider;
    }
    throw Errors::NotFound(fmt::format("Resource {} not found in any provider.", resourceId));
}

bool CompositeResourceProvider::CanProvideResource(std::string_view resourceId) const
{
    return std::any_of(_providers.begin(), _providers.end(),
                       [&](const auto& provider) { return provider->CanProvideResource(resourceId); });
}

Stream CompositeResourceProvider::GetResourceStream(std::string_view resourceId) const
{
    return ProviderOf(resourceId).GetResourceStream(resourceId);
}

Stream CompositeResourceProvider::GetResourceStream(const ResourceRequest& request) const
{
    if (!request.Type)
        return GetResourceStream(request.ResourceId);
    const auto provider = _providerByType.find(*request.Type);
    // Doesn't fall back on the other providers, even if one of them has the name.
    if (provider == _providerByType.end() || !provider->second->CanProvideResource(request.ResourceId))
        throw Errors::NotFound(fmt::format("{} resource {} not found.", ToText(*request.Type), request.ResourceId));
    return provider->second->GetResourceStream(request.ResourceId);
}

std::map<std::string, ArchiveLocation> CompositeResourceProvider::GetDictionary(std::optional<Kind> type) const
{
    std::map<std::string, ArchiveLocation> dictionary;
    if (type) {
        // A kind without a provider gives an empty list, not an error.
        if (const auto provider = _providerByType.find(*type); provider != _providerByType.end())
            dictionary = provider->second->GetDictionary();
        return dictionary;
    }
    for (const auto& provider : _providers) {
        for (const auto& [name, location] : provider->GetDictionary()) {
            // emplace never overwrites, so a name that is there already shows up as false. Names
            // that differ only in case count as different.
            if (!dictionary.emplace(name, location).second)
                throw Errors::DuplicateKey(fmt::format("Two archives hold '{}'.", name));
        }
    }
    return dictionary;
}

std::shared_ptr<void> CompositeResourceProvider::GetResource(const TypeInfo& record, std::string_view resourceId) const
{
    // The name alone picks the provider; the record type plays no part in the choice.
    return ProviderOf(resourceId).GetResource(record, resourceId);
}

} // namespace Quillmere
