#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace Quillmere::LanguageChoice {

/// English first, then the installed ones. Developers also get the one for trying out translations.
std::vector<std::string> Available(const std::vector<std::string>& installed, bool development);
/// The language after `current`, or the first one when `current` is the last or unknown. Unused.
std::string Next(const std::vector<std::string>& available, std::string_view current);
/// The language's own name: "Deutsch". The locale itself for an unknown language.
std::string DisplayName(std::string_view locale);
/// The display name, marked when the translation is unfinished. Reads the language's file.
std::string Caption(const std::string& locale);

} // namespace Quillmere::LanguageChoice
