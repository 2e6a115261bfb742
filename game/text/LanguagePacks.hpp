#pragma once

#include "engine/base/Stream.hpp"
#include "game/text/LanguagePack.hpp"

namespace Quillmere {

struct FontResource;

/// The language of the whole game, and where others lie: "Lang/de/de.po" in the developers' own folder or in a mod.
/// Main thread only.
namespace LanguagePacks {

/// The language that the player has chosen, read at the first call. English when it can't be read. The same object
/// until `Reload`.
std::shared_ptr<const LanguagePack> Current();
/// The next call of `Current` reads the choice again.
void Reload();

std::vector<std::string> Installed();
/// Whether its own makers call it unfinished.
bool IsBeta(const std::string& locale);

/// The current language's folder, for replacements that belong to it. None for English.
std::optional<Path> ActiveFolder();
/// Gives an old font the letters that the language needs: drawn ones, and else composed ones.
void MergeFont(FontResource& font);

} // namespace LanguagePacks

} // namespace Quillmere
