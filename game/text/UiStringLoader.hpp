#pragma once

#include "game/log/Logger.hpp"

namespace Quillmere {

class IResourceProviderService;
class LanguagePack;

namespace UiStringLoader {

/// Loads the texts of UiStrings in this language. Those in a mod's `uistrings.json` replace them.
void Install(IResourceProviderService& resources, const LanguagePack& language, const Logger& logger);

} // namespace UiStringLoader

} // namespace Quillmere
