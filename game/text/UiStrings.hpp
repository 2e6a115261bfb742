#pragma once

#include "game/text/UiStringCatalog.hpp"

/// The texts that the whole game shows now. Main thread only.
namespace Quillmere::UiStrings {

/// The built-in English until another one is set. Pointers to its texts stay valid for the whole run.
std::shared_ptr<const UiStringCatalog> Catalog();
void SetCatalog(std::shared_ptr<const UiStringCatalog> catalog);

/// Empty when there is no such key.
std::string Get(std::string_view key);

} // namespace Quillmere::UiStrings
