#pragma once

#include "game/text/LanguagePack.hpp"

/// The language of the whole game. Main thread only.
namespace Quillmere::LanguagePacks {

/// English until another is set.
std::shared_ptr<const LanguagePack> Current();
void SetCurrent(std::shared_ptr<const LanguagePack> pack);

} // namespace Quillmere::LanguagePacks
