#pragma once

#include "game/text/UiStringCatalog.hpp"

/// The texts that the whole game shows now. Main thread only.
namespace Quillmere::UiStrings {

/// The built-in English until another is set. Its texts stay where they are for the whole run.
std::shared_ptr<const UiStringCatalog> Catalog();
void SetCatalog(std::shared_ptr<const UiStringCatalog> catalog);

/// Empty for a key that isn't there.
std::string Get(std::string_view key);

} // namespace Quillmere::UiStrings
