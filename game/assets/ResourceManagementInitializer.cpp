#include "game/assets/ResourceManagementInitializer.hpp"

#include "engine/assets/Assets.hpp"
#include "game/assets/OrvResourceLocator.hpp"
#include "game/assets/OrvResourceProvider.hpp"
#include "game/assets/OrvResourceSettings.hpp"

namespace Quillmere {

namespace {
/// Unless the list holds one of that type.
template <class T, class Base, class... A>
void AddOnce(std::vector<std::shared_ptr<Base>>& list, const A&... arguments)
{
    if (std::ranges::none_of(list, [](const auto& item) { return dynamic_cast<const T*>(item.get()) != nullptr; }))
        list.push_back(std::make_shared<T>(arguments...));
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
    if (isOverrideEnabled)
        logger.LogWarning("Override directory '{OverridePath}' not found. Skipping override provider.", overridePath);

    logger.LogInformation("Adding OrvResourceProvider and Locator.");
    AddOnce<OrvResourceProvider>(assets.providers, assets, Path(gamePath));
    AddOnce<OrvResourceLocator>(assets.locators, Path(gamePath));
    logger.LogInformation("Resource Management Initialized.");
}

} // namespace Quillmere
