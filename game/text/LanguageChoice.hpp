#pragma once

#include <string>
#include <string_view>
#include <vector>

/// The languages among which the player chooses.
namespace Quillmere::LanguageChoice {

/// English first, then those that are installed. Who develops the game has the one for trying out translations, too.
std::vector<std::string> Available(const std::vector<std::string>& installed, bool development);
/// The one behind `current`, and behind the last the first. The first, too, when `current` isn't among them.
std::string Next(const std::vector<std::string>& available, std::string_view current);
/// As those who speak it call it: "Deutsch". The locale itself for one that nobody knows.
std::string DisplayName(std::string_view locale);
/// The same, with the word that it is unfinished. Reads the language's file.
std::string Caption(const std::string& locale);

} // namespace Quillmere::LanguageChoice
