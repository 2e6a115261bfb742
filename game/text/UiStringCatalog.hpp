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
///     port:grammar:mnames:12:gender    a noun's grammar, for translations
class UiStringCatalog {
public:
    using Texts = std::map<std::string, std::string, std::less<>>;

    /// The file by which mods replace texts.
    static constexpr std::string_view ResourceId = "uistrings.json";

    /// Reads an object of keys and English texts. Throws Serialization for anything else.
    static UiStringCatalog FromJson(std::string_view json);
    static UiStringCatalog From(Texts english);

    /// The English that the game brings along.
    static const std::shared_ptr<const UiStringCatalog>& Embedded();

    /// A copy in which the texts of `over` replace those with the same keys.
    UiStringCatalog Merge(const UiStringCatalog& over) const;
    /// A copy in the pack's language. Texts that the pack lacks stay as they are.
    UiStringCatalog TranslatedBy(const LanguagePack& pack) const;

    const std::string* TryGet(std::string_view key) const&;
    const std::string* TryGet(std::string_view key) && = delete; // the text would be gone at once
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
