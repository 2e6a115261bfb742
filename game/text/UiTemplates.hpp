#pragma once

#include "game/text/TextValue.hpp"

namespace Quillmere {

class UiStringCatalog;

/// Writes the texts of the game's own screens from their patterns:
///
///     UiTemplates::Format(UiTemplates::HudTurnOf, {{"name", hero.Name}})
///
/// Nothing here throws: a broken pattern, or one that misses an argument, is shown as it is stored.
struct UiTemplates {
    // The keys: AskedAbout is "port:template:asked_about".
#define TEMPLATE(Name, Key, ...) static constexpr std::string_view Name = "port:template:" Key;
#include "game/text/Templates.def"
#undef TEMPLATE

    static constexpr std::string_view EnglishPercent = "{n}%";

    /// Uses the current texts, UiStrings::Catalog.
    static std::string Format(std::string_view key, const TextArguments& args = {});
    /// A text that the catalogue lacks is written in English. An unknown key gives an empty text.
    static std::string Format(const UiStringCatalog& catalog, std::string_view key, const TextArguments& args = {});
    /// Fills a pattern that has no key, in the current language.
    static std::string FormatPattern(std::string_view pattern, const TextArguments& args);
    /// "45%", as the current language writes it.
    static std::string Percent(const TextValue& n);

    static bool IsEnglish(const UiStringCatalog& catalog);
    static bool IsTemplate(std::string_view key);

    /// Key and English pattern of every template. A few patterns include texts from `catalog`.
    static std::vector<std::pair<std::string_view, std::string>> EnglishFor(const UiStringCatalog& catalog);
    /// The pattern that writes exactly this text.
    static std::string Literal(std::string_view text);
};

} // namespace Quillmere
