/*
 * Holds texts by key together with their locale, and derives new catalogues instead of changing
 * one. The embedded English comes from a JSON resource plus the patterns of UiTemplates.
 * TranslatedBy puts a language pack over a catalogue, and Merge puts another catalogue's texts
 * over it.
 */
#include "game/text/UiStringCatalog.hpp"

#include "engine/base/Files.hpp"
#include "engine/base/Json.hpp"
#include "game/text/LanguagePack.hpp"
#include "game/text/UiTemplates.hpp"

namespace Quillmere {

UiStringCatalog::UiStringCatalog(Texts entries, std::string locale)
    : _entries(std::move(entries)), _locale(std::move(locale))
{
}

UiStringCatalog UiStringCatalog::FromJson(std::string_view json)
{
    const Json document = Json::Parse(json);
    Texts texts;
    if (document.Is() != Json::Kind::Null) {
        // A null document gives an empty catalogue, and a null text counts as empty.
        for (const auto& [key, text] : document.Members())
            texts[key] = text.Is() == Json::Kind::Null ? "" : text.AsString();
    }
    return From(std::move(texts));
}

UiStringCatalog UiStringCatalog::From(Texts english)
{
    return {std::move(english), "en"};
}

const std::shared_ptr<const UiStringCatalog>& UiStringCatalog::Embedded()
{
    static const std::shared_ptr<const UiStringCatalog> embedded = [] {
        UiStringCatalog catalog = FromJson(FindEmbedded(ResourceId).value_or("{}"));
        // EnglishFor reads texts of the old game from this catalogue, so the JSON has to be in it
        // first. A template's pattern replaces a JSON entry with the same key.
        for (auto& [key, english] : UiTemplates::EnglishFor(catalog))
            catalog._entries.insert_or_assign(std::string(key), std::move(english));
        return std::make_shared<const UiStringCatalog>(std::move(catalog));
    }();
    return embedded;
}

UiStringCatalog UiStringCatalog::Merge(const UiStringCatalog& over) const
{
    Texts merged = over._entries;
    merged.insert(_entries.begin(), _entries.end()); // doesn't replace texts of `over`
    // The locale stays that of this catalogue: English overrides on a German catalogue give a
    // German one.
    return {std::move(merged), _locale};
}

UiStringCatalog UiStringCatalog::TranslatedBy(const LanguagePack& pack) const
{
    Texts translated = _entries;
    for (auto& [key, text] : translated) {
        if (auto translation = pack.TryTranslate(key, text))
            text = std::move(*translation);
    }
    // The loop above visits only keys that exist already. Grammar keys of the pack are added here
    // even when the English has none.
    for (const auto& [key, text] : pack.WithPrefix("port:grammar:"))
        translated.insert_or_assign(key, text);
    return {std::move(translated), pack.Locale().empty() ? _locale : pack.Locale()};
}

const std::string* UiStringCatalog::TryGet(std::string_view key) const&
{
    const auto found = _entries.find(key);
    return found != _entries.end() ? &found->second : nullptr;
}

std::string UiStringCatalog::Get(std::string_view key) const
{
    const std::string* text = TryGet(key);
    return text ? *text : "";
}

} // namespace Quillmere
