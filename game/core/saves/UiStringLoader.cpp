/*
 * Puts the texts of the interface and the columns of the fight panels into force. Texts come in
 * layers: the embedded catalog, the language's translation over it, and an optional document on
 * top. Both documents are fetched through `LoadText`, and where it gives null, the lower layers or
 * the default columns stand.
 */
#include "game/core/saves/UiStringLoader.hpp"

#include "engine/base/Errors.hpp"
#include "engine/tasks/Finally.hpp"
#include "game/assets/IResourceProviderService.hpp"
#include "game/log/RefusedLayout.hpp"
#include "game/text/UiStrings.hpp"

#include <boost/mp11/algorithm.hpp>

namespace Quillmere {

/// Null without such a document.
static Task<std::shared_ptr<const std::string>> LoadText(IResourceProviderService* resources, std::string key)
{
    if (!resources)
        co_return nullptr;
    // The address of `key` marks the owner in both calls. It lies in this coroutine's frame, so
    // calls that run at the same time have different marks.
    co_return co_await Finally([&] { return resources->LoadAssetAsync<const std::string>(key, &key); },
                               [&] { resources->ReleaseAssets(&key); });
}

Task<> UiStringLoader::InstallAsync(IResourceProviderService* resources, std::shared_ptr<const LanguagePack> language,
                                    Logger logger)
{
    auto catalog = std::make_shared<const UiStringCatalog>(UiStringCatalog::Embedded()->TranslatedBy(*language));
    try {
        if (const auto text = co_await LoadText(resources, std::string(UiStringCatalog::ResourceId))) {
            // The catalog is replaced only once parsing and merging have succeeded, so a broken
            // document leaves the translated texts in force.
            catalog = std::make_shared<const UiStringCatalog>(catalog->Merge(UiStringCatalog::FromJson(*text)));
            logger.LogInformation("UI string override applied.");
        }
    } catch (const Errors::Serialization& error) {
        logger.LogWarning("{File} skipped: {Reason}", UiStringCatalog::ResourceId, error.what());
    }
    UiStrings::SetCatalog(std::move(catalog));
    CombatPanelLayout::Current() = co_await LoadPanelLayoutAsync(resources);
}

Task<CombatPanelLayout> UiStringLoader::LoadPanelLayoutAsync(IResourceProviderService* resources)
{
    const auto text = co_await LoadText(resources, "combatpanels.json");
    co_return text ? ReadPanelLayout(*text) : CombatPanelLayout();
}

CombatPanelLayout UiStringLoader::ReadPanelLayout(std::string_view json)
{
    const CombatPanelLayout defaults;
    CombatPanelLayout layout;
    try {
        ReadInto(layout, Json::Parse(json));
    } catch (const Error& error) {
        Log("").Write(LogLevel::Warning, fmt::format("combatpanels.json skipped: {}", error.what()));
        // `layout` may be half filled when reading breaks off, so the untouched defaults are
        // returned.
        return defaults;
    }
    // Goes through the described public members, so a new column is checked without a change here,
    // as long as it is described and a `LayoutLength`.
    boost::mp11::mp_for_each<boost::describe::describe_members<CombatPanelLayout, boost::describe::mod_public>>(
        [&](auto column) {
            LayoutLength& length = layout.*column.pointer;
            if (length.Unit == LayoutLengthUnit::Px)
                return;
            RefuseUnresolvable(fmt::format("combatpanels.json {}", column.name), length.ToText(),
                               "the original's column is kept");
            // Only the refused column falls back; the others keep what the document gave them.
            length = defaults.*column.pointer;
        });
    return layout;
}

} // namespace Quillmere
