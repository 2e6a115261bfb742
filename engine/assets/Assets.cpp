/*
 * Turns a key into an asset in two steps: the locators are asked in order for a location, and the
 * provider named there makes the asset. Provide throws when a step fails, and Load passes the
 * error on inside the handle.
 */
#include "engine/assets/Assets.hpp"

#include "engine/base/Errors.hpp"

namespace Quillmere {

std::optional<AssetLocation> Assets::Locate(std::string_view key, const TypeInfo* wanted) const
{
    for (const auto& locator : locators) {
        if (auto location = locator->Locate(key, wanted))
            return location;
    }
    return {};
}

AssetHandle<void> Assets::Load(std::string_view key, const TypeInfo& wanted) const
{
    try {
        const Asset asset = Provide(key, wanted);
        std::shared_ptr<void> thing = asset.As(wanted);
        // An empty asset passes as a success with a null result. Only one that holds a thing of
        // another type is an error.
        if (asset && !thing)
            throw Errors::TypeMismatch(fmt::format("\"{}\" is no {}.", key, wanted.name));
        return {std::move(thing), nullptr};
    } catch (...) {
        // Also catches what a locator or provider throws.
        return {nullptr, std::current_exception()};
    }
}

Asset Assets::Provide(std::string_view key, const TypeInfo& wanted) const
{
    const auto location = Locate(key, &wanted);
    if (!location)
        throw Errors::MissingKey(fmt::format("There is no {} \"{}\".", wanted.name, key));
    const auto provider = std::ranges::find(providers, location->provider, [](const auto& p) { return p->Name(); });
    if (provider == providers.end())
        throw Errors::NotFound(fmt::format("There is no provider \"{}\" for \"{}\".", location->provider, key));
    return (*provider)->Provide(*location);
}

} // namespace Quillmere
