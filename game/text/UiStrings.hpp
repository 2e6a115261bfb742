#pragma once

#include "game/text/UiStringCatalog.hpp"

/// The interface's texts in the current language. Main thread only.
namespace Quillmere::UiStrings {

/// The built-in English until another one is set. Pointers to texts stay valid, even when the catalogue is replaced.
std::shared_ptr<const UiStringCatalog> Catalog();
void SetCatalog(std::shared_ptr<const UiStringCatalog> catalog);

/// Empty when there is no such key.
std::string Get(std::string_view key);

} // namespace Quillmere::UiStrings
