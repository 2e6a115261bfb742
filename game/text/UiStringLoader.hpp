#pragma once

#include "engine/tasks/Task.hpp"
#include "game/log/Logger.hpp"

namespace Quillmere {

class IResourceProviderService;
class LanguagePack;

namespace UiStringLoader {

/// The texts in a mod's `uistrings.json` replace those of the language.
Task<> InstallAsync(std::shared_ptr<IResourceProviderService> resources, std::shared_ptr<const LanguagePack> language,
                    Logger logger);

} // namespace UiStringLoader

} // namespace Quillmere
