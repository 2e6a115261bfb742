#pragma once

#include "engine/tasks/Task.hpp"
#include "game/log/Logger.hpp"

namespace Quillmere {

class IResourceProviderService;
class LanguagePack;

/// Puts the texts of the interface into force when a game is loaded.
namespace UiStringLoader {

/// The texts of `uistrings.json`, which players and translators may lay over the game, count before those of the
/// language.
Task<> InstallAsync(std::shared_ptr<IResourceProviderService> resources, std::shared_ptr<const LanguagePack> language,
                    Logger logger);

} // namespace UiStringLoader

} // namespace Quillmere
