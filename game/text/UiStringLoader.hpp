#pragma once

#include "game/log/Logger.hpp"

namespace Quillmere {

class IResourceProviderService;
class LanguagePack;

namespace UiStringLoader {

/// Loads the texts of UiStrings in this language. Those in a mod's `uistrings.json` replace them.
void Install(std::shared_ptr<IResourceProviderService> resources, std::shared_ptr<const LanguagePack> language,
             Logger logger);

} // namespace UiStringLoader

} // namespace Quillmere
