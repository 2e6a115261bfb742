/*
 * Turns a key and arguments into a finished text: a pattern comes from a catalogue, or else from
 * the English in Templates.def, and FormatMessage fills it by the rules of a locale. English
 * patterns are computed on demand, since they can include texts from the catalogue in use. Pattern
 * and locale are chosen together, so that a text left in English also gets English plural forms.
 */
#include "game/text/UiTemplates.hpp"

#include "engine/base/Errors.hpp"
#include "game/text/MessageFormatter.hpp"
#include "game/text/UiStrings.hpp"

namespace Quillmere {

namespace {

std::string Prose(std::string_view text)
{
    return UiTemplates::Literal(text);
}

/// Writes texts of the old game into patterns.
struct OldTexts {
    // A name that the catalogue lacks gives an empty text, not an error.
    std::string operator()(std::string_view name) const
    {
        return UiTemplates::Literal(catalog.Get(fmt::format("base:uistring:{}", name)));
    }

    const UiStringCatalog& catalog;
};

struct Template {
    std::string_view Key;
    std::string (*English)(OldTexts Old);
};

// The header includes Templates.def for the key constants; here the same entries pair each key
// with a function that writes its English. One entry there thus defines both.
constexpr Template Templates[] = {
#define TEMPLATE(Name, Key, ...)                                                                                       \
    {UiTemplates::Name, []([[maybe_unused]] OldTexts Old) -> std::string { return __VA_ARGS__; }},
#include "game/text/Templates.def"
#undef TEMPLATE
};

std::string EnglishOf(std::string_view key, const UiStringCatalog& catalog)
{
    const auto found =
        std::find_if(std::begin(Templates), std::end(Templates), [&](const Template& one) { return one.Key == key; });
    return found != std::end(Templates) ? found->English({catalog}) : "";
}

std::string Fill(std::string_view pattern, const TextArguments& args, std::string_view locale)
{
    // Culture::Of is inside the try too, so an Error from it also shows the raw pattern.
    try {
        return FormatMessage(pattern, args, Culture::Of(locale));
    } catch (const Error&) {
        return std::string(pattern);
    }
}

} // namespace

std::string UiTemplates::Format(std::string_view key, const TextArguments& args)
{
    return Format(*UiStrings::Catalog(), key, args);
}

std::string UiTemplates::Format(const UiStringCatalog& catalog, std::string_view key, const TextArguments& args)
{
    const std::string* text = catalog.TryGet(key);
    if (text && !text->empty() && IsEnglish(catalog))
        return Fill(*text, args, catalog.Locale());
    // A text that the language lacks stays English, with the plural forms of English.
    const std::string english = EnglishOf(key, catalog);
    // TranslatedBy leaves untranslated texts in place, so a text equal to the English counts as
    // lacking. In a German catalogue an unchanged pattern is filled as "en", a changed one as
    // German.
    return text && !text->empty() && *text != english ? Fill(*text, args, catalog.Locale()) : Fill(english, args, "en");
}

std::string UiTemplates::FormatPattern(std::string_view pattern, const TextArguments& args)
{
    return Fill(pattern, args, UiStrings::Catalog()->Locale());
}

std::string UiTemplates::Percent(const TextValue& n)
{
    const std::string* text = UiStrings::Catalog()->TryGet(PercentKey);
    // A whole number skips the formatter while the pattern is missing or the plain English one: 45
    // gives "45%". A double goes through Format.
    if (std::holds_alternative<int>(n) && (!text || *text == EnglishPercent))
        return fmt::format("{}%", std::get<int>(n));
    return Format(PercentKey, {{"n", n}});
}

bool UiTemplates::IsEnglish(const UiStringCatalog& catalog)
{
    const std::string& locale = catalog.Locale();
    return locale.empty() || locale == "en" || locale.starts_with("en-");
}

bool UiTemplates::IsTemplate(std::string_view key)
{
    return key.starts_with("port:template:");
}

std::vector<std::pair<std::string_view, std::string>> UiTemplates::EnglishFor(const UiStringCatalog& catalog)
{
    // UiStringCatalog::Embedded calls this while its static is still being initialised, so
    // patterns must read from `catalog`. UiStrings::Catalog could call Embedded again and enter
    // the same initialiser.
    std::vector<std::pair<std::string_view, std::string>> all;
    for (const Template& one : Templates)
        all.emplace_back(one.Key, one.English({catalog}));
    return all;
}

std::string UiTemplates::Literal(std::string_view text)
{
    std::string pattern;
    for (const char c : text) {
        if (c == '\'')
            pattern += "''";
        else if (c == '{' || c == '}' || c == '#')
            pattern += fmt::format("'{}'", c);
        else
            pattern += c;
    }
    return pattern;
}

} // namespace Quillmere
