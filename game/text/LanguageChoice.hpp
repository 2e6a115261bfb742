#pragma once

#include <string>
#include <string_view>
#include <vector>

/// The languages among which the player chooses.
namespace Quillmere::LanguageChoice {

/// English first, then the installed ones. Developers also get the one for trying out translations.
std::vector<std::string> Available(const std::vector<std::string>& installed, bool development);
/// The language behind `current`, and behind the last the first. The first, too, when `current` isn't among them.
std::string Next(const std::vector<std::string>& available, std::string_view current);
/// What its speakers call it: "Deutsch". The locale itself for an unknown language.
std::string DisplayName(std::string_view locale);
/// The display name, with the word that the language is unfinished. Reads its file.
std::string Caption(const std::string& locale);

} // namespace Quillmere::LanguageChoice
