/*
 * Connects the old game, the mods, the active language and the override folder to the lists in
 * Assets. The game is opened once, and the same object goes to its provider and locator and to the
 * override provider. Game files are registered first; the override locator is then put in front of
 * them. A further call opens the game again but adds no second object of a type that is already
 * listed.
 */
#include "game/assets/ResourceManagementInitializer.hpp"

#include "engine/assets/Assets.hpp"
#include "game/assets/OrvResourceLocator.hpp"
#include "game/assets/OrvResourceProvider.hpp"
#include "game/assets/OrvResourceSettings.hpp"
#include "game/assets/overrides/OverrideResourceLocator.hpp"
#include "game/assets/overrides/OverrideResourceProvider.hpp"
#include "game/content/mods/ModLayers.hpp"
#include "game/content/names/GameFolder.hpp"
#include "game/resources/ResourceProviderFactory.hpp"
#include "game/text/LanguagePacks.hpp"

namespace Quillmere {

namespace {
/// False when the list already holds one of that type.
template <class T, class Base, class... A>
bool AddOnce(std::vector<std::shared_ptr<Base>>& list, const A&... arguments)
{
    // The cast also matches types derived from T, and gives null for other types.
    if (std::ranges::any_of(list, [](const auto& item) { return dynamic_cast<const T*>(item.get()) != nullptr; }))
        return false;
    list.push_back(std::make_shared<T>(arguments...));
    return true;
}

/// Helps to tell one edition of the old game from another.
std::string DescribeEdition(const Path& folder, const IResourceProvider& game)
{
    std::string sizes;
    for (const std::string_view name : GameFolder::Required) {
        std::error_code missing;
        // An absent file becomes an empty path, for which file_size sets the error code instead of
        // throwing. It is then listed with size 0, so the log shows which one is absent.
        const auto size = std::filesystem::file_size(GameFolder::Find(folder, name).value_or(""), missing);
        sizes += fmt::format("{} {}, ", name, missing ? 0 : size);
    }
    using enum IResourceProvider::Kind;
    return fmt::format("{}{} files, {} sounds", sizes, game.GetDictionary(General).size(),
                       game.GetDictionary(Audio).size());
}
} // namespace

void ResourceManagementInitializer::InitializeResourceManagement(Assets& assets)
{
    const Logger logger("ResourceManagementInitializer");
    const std::string gamePath = OrvResourceSettings::GamePath(), overridePath = OrvResourceSettings::OverridePath();
    const bool isOverrideEnabled = OrvResourceSettings::OverrideEnabled();
    logger.LogInformation("Initializing Resource Management...");
    logger.LogInformation("OrvResourceSettings.OverrideEnabled: {OverrideEnabled}", isOverrideEnabled);
    logger.LogInformation("OrvResourceSettings.OverridePath: '{OverridePath}'", overridePath);
    logger.LogInformation("OrvResourceSettings.GamePath: '{GamePath}'", gamePath);
    logger.LogInformation("Injecting custom resource providers...");
    std::error_code missing;
    // This only warns. Setup goes on, and whether overrides are added is decided below by
    // HasRoots.
    if (isOverrideEnabled && !std::filesystem::is_directory(overridePath, missing))
        logger.LogWarning("Override directory '{OverridePath}' not found. Skipping override provider.", overridePath);

    logger.LogInformation("Adding OrvResourceProvider and Locator.");
    // Must come before both AddOnce calls for the game and the override provider, which all share
    // this object.
    const auto game = ResourceProviderFactory::CreateResourceProvider(gamePath); // once, as disks are slow
    logger.LogInformation("Edition: {Edition}", DescribeEdition(gamePath, *game));
    if (AddOnce<OrvResourceProvider>(assets.providers, assets, game))
        Logger("AddressableExtensions").LogInformation("Create and add new provider");
    AddOnce<OrvResourceLocator>(assets.locators, game);
    std::vector<Path> roots = ModLayers::ContentRoots();
    // The language's folder goes ahead of all roots from ModLayers.
    if (const auto language = LanguagePacks::ActiveFolder())
        roots.insert(roots.begin(), *language);
    // The provider and the locator share one OverrideFiles, so both work from the same roots.
    // Without roots, neither is added.
    if (const auto files = std::make_shared<OverrideFiles>(roots, overridePath); files->HasRoots()) {
        logger.LogInformation("Adding OverrideResourceProvider and Locator.");
        // The locator is added only along with a new provider, so the two stay a pair. It goes to
        // the front, ahead of the OrvResourceLocator appended above, because overrides replace the
        // game's own files.
        if (AddOnce<OverrideResourceProvider>(assets.providers, assets, files, game))
            assets.locators.insert(assets.locators.begin(), std::make_shared<OverrideResourceLocator>(files));
    }
    logger.LogInformation("Resource Management Initialized.");
}

} // namespace Quillmere
