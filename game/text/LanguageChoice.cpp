/*
 * Builds the list of languages to choose from and the names to show for them. The list keeps
 * English at its front, which is also where the step to the next language starts again.
 */
#include "game/text/LanguageChoice.hpp"

#include "engine/base/Text.hpp"
#include "game/text/Culture.hpp"
#include "game/text/LanguagePacks.hpp"
#include "game/text/PseudoLocalization.hpp"
#include "game/text/UiTemplates.hpp"

namespace Quillmere {

std::vector<std::string> LanguageChoice::Available(const std::vector<std::string>& installed, bool development)
{
    const std::string& english = LanguagePack::English()->Locale();
    std::vector<std::string> locales;
    for (const std::string& locale : installed) {
        // Two packs may differ only in the case of their names; the first one installed stays.
        const bool isKnown =
            std::ranges::any_of(locales, [&](const std::string& other) { return SameIgnoringCase(other, locale); });
        if (!locale.empty() && locale != english && locale != PseudoLocalization::Locale && !isKnown)
            locales.push_back(locale);
    }
    std::ranges::stable_sort(locales, {}, [](const std::string& locale) { return Lower(locale); });
    // English goes in after the sorting, so that it stays first whatever the others are called.
    locales.insert(locales.begin(), english);
    if (development)
        locales.emplace_back(PseudoLocalization::Locale);
    return locales;
}

std::string LanguageChoice::Next(const std::vector<std::string>& available, std::string_view current)
{
    const auto last = std::find_if(available.rbegin(), available.rend(),
                                   [current](const std::string& locale) { return SameIgnoringCase(locale, current); });
    // Seen from the back, the entry before a match is the next language: in en, de, fr, "de" gives
    // "fr" and "fr" gives "en". `available` must not be empty.
    return last == available.rend() || last == available.rbegin() ? available.front() : *std::prev(last);
}

std::string LanguageChoice::DisplayName(std::string_view locale)
{
    return locale == PseudoLocalization::Locale ? "Pseudo" : Culture::OwnName(locale);
}

std::string LanguageChoice::Caption(const std::string& locale)
{
    std::string name = DisplayName(locale);
    return LanguagePacks::IsBeta(locale) ? UiTemplates::Format(UiTemplates::LanguageBetaKey, {{"name", name}}) : name;
}

} // namespace Quillmere
