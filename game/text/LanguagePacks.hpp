#pragma once

#include "engine/base/Stream.hpp"
#include "game/text/LanguagePack.hpp"

namespace Quillmere {

struct FontResource;

/// The game's language, and the installed ones, such as "Lang/de/de.po" in a mod's folder. Main thread only.
namespace LanguagePacks {

/// The language that the player has chosen; English when it can't be read. The same object until `Reload`.
std::shared_ptr<const LanguagePack> Current();
/// The next call of `Current` reads the choice again.
void Reload();

std::vector<std::string> Installed();
/// Whether the translators call the language unfinished.
bool IsBeta(const std::string& locale);

/// The current language's folder, which may also replace pictures and other files. None for English.
std::optional<Path> ActiveFolder();
/// Adds the language's letters to an old font.
void MergeFont(FontResource& font);

} // namespace LanguagePacks

} // namespace Quillmere
