#pragma once

#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <set>
#include <string>
#include <string_view>

namespace Quillmere {

class Asset;

/// The texts of one language by their keys. A pack never changes: another language is another pack.
class LanguagePack {
public:
    using Texts = std::map<std::string, std::string, std::less<>>;

    /// `capitals` are pictures of large first letters in books. `added` are letters that the English texts don't have;
    /// without it, every letter counts as added.
    LanguagePack(std::string locale, Texts texts, std::map<char32_t, int> capitals = {},
                 std::optional<std::set<char32_t>> added = {});

    /// The pack without texts: everything stays English.
    static const std::shared_ptr<const LanguagePack>& English();
    /// Makes English texts look foreign, for trying out translations (see PseudoLocalization.hpp).
    static const std::shared_ptr<const LanguagePack>& Pseudo();

    const std::string& Locale() const { return _locale; }

    /// The text of a key; null when it is missing or empty.
    const std::string* TryGet(std::string_view key) const;
    /// The translation of an English text. None when it stays as it is.
    std::optional<std::string> TryTranslate(std::string_view key, std::string_view english) const;
    /// Translates a record's texts. `old` has the old game's texts, by key: a text that differs from them is a mod's,
    /// and stays.
    void Apply(const Asset& record, std::string_view resourceId, const Texts& old = {}) const;

    /// All letters that the texts use, each once.
    std::u32string Characters() const;
    bool Adds(char32_t letter) const { return !_added || _added->contains(letter); }
    std::size_t Count() const { return _texts.size(); }

    /// All texts whose keys begin with `prefix`, except empty ones.
    Texts WithPrefix(std::string_view prefix) const;

private:
    std::string _locale;
    Texts _texts;
    std::map<char32_t, int> _capitals;
    std::optional<std::set<char32_t>> _added;
    std::function<std::string(std::string_view)> _transform; // changes texts without a translation; may be empty
};

} // namespace Quillmere
