#pragma once

#include <map>
#include <memory>
#include <string>
#include <string_view>

namespace Quillmere {

class LanguagePack;

/// The texts of the interface by their keys, in one language.
///
///     base:uistring:money.gold_only    what the old game's own program says
///     port:template:money_prose        a pattern, see UiTemplates
///     port:grammar:mnames:12:gender    what a language must know of a noun
class UiStringCatalog {
public:
    using Texts = std::map<std::string, std::string, std::less<>>;

    /// The name of files that replace texts.
    static constexpr std::string_view ResourceId = "uistrings.json";

    /// English texts: one object of keys and texts. A null is an empty text. Throws Serialization.
    static UiStringCatalog FromJson(std::string_view json);
    static UiStringCatalog From(Texts english);

    /// The English that the game brings along, its templates included.
    static const std::shared_ptr<const UiStringCatalog>& Embedded();

    /// This catalogue with another one's texts laid over it. The language stays.
    UiStringCatalog Merge(const UiStringCatalog& over) const;
    /// Translates as far as the pack goes, with what it knows of nouns.
    UiStringCatalog TranslatedBy(const LanguagePack& pack) const;

    /// Null when there is no such key.
    const std::string* TryGet(std::string_view key) const&;
    const std::string* TryGet(std::string_view key) && = delete; // it would point into what is gone
    /// Empty when there is no such key.
    std::string Get(std::string_view key) const;

    const std::string& Locale() const { return _locale; }
    const Texts& Entries() const& { return _entries; }
    Texts Entries() && { return std::move(_entries); }

    bool operator==(const UiStringCatalog&) const = default;

private:
    UiStringCatalog(Texts entries, std::string locale);

    Texts _entries;
    std::string _locale;
};

} // namespace Quillmere
