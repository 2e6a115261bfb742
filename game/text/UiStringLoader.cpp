/*
 * Builds the current catalogue in layers: the embedded English, its translation, then the override
 * resource if there is one. The result goes to UiStrings with or without the override.
 */
#include "game/text/UiStringLoader.hpp"

#include "engine/base/Errors.hpp"
#include "game/assets/IResourceProviderService.hpp"
#include "game/text/UiStrings.hpp"

namespace Quillmere {

void UiStringLoader::Install(IResourceProviderService& resources, const LanguagePack& language, const Logger& logger)
{
    auto catalog = std::make_shared<const UiStringCatalog>(UiStringCatalog::Embedded()->TranslatedBy(language));
    try {
        const std::string key(UiStringCatalog::ResourceId);
        if (const auto text = resources.Load<const std::string>(key)) {
            catalog = std::make_shared<const UiStringCatalog>(catalog->Merge(UiStringCatalog::FromJson(*text)));
            logger.LogInformation("UI string override applied.");
        } else {
            logger.LogDebug("No UI string override present; using the embedded catalog.");
        }
    } catch (const Errors::Serialization& error) {
        // The error comes before `catalog` is assigned anew, so the translated texts without the
        // override are set below. Errors of other types leave this function, and the current
        // catalogue stays.
        logger.LogWarning("{File} skipped: {Reason}", UiStringCatalog::ResourceId, error.what());
    }
    UiStrings::SetCatalog(std::move(catalog));
}

} // namespace Quillmere
