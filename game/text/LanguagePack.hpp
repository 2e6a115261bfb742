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

/// The texts of one language by their keys. It never changes; code that keeps texts compares the pack to learn of a new
/// language.
class LanguagePack {
public:
    using Texts = std::map<std::string, std::string, std::less<>>;

    /// Capitals: pictures in books for letters of the language's own. Added: letters that the English texts don't have.
    LanguagePack(std::string locale, Texts texts, std::map<char32_t, int> capitals = {},
                 std::optional<std::set<char32_t>> added = {});

    /// The pack without texts: everything stays English.
    static const std::shared_ptr<const LanguagePack>& English();
    /// Translates all into English that looks foreign (see PseudoLocalization.hpp).
    static const std::shared_ptr<const LanguagePack>& Pseudo();

    const std::string& Locale() const { return _locale; }

    /// The text of a key; null when it is missing or empty.
    const std::string* TryGet(std::string_view key) const;
    /// The text of a key, of which the English is known. None when it stays as it is.
    std::optional<std::string> TryTranslate(std::string_view key, std::string_view english) const;
    /// Puts the texts into a record that has just been read, but leaves a text that isn't the `old` one of its key.
    /// English looks at none.
    void Apply(const Asset& record, std::string_view resourceId, const Texts& old = {}) const;

    /// All letters that have to be drawn, each once.
    std::u32string Characters() const;
    bool Adds(char32_t letter) const { return !_added || _added->contains(letter); }
    std::size_t Count() const { return _texts.size(); }

    /// The texts that aren't empty and whose keys begin so.
    Texts WithPrefix(std::string_view prefix) const;

private:
    std::string _locale;
    Texts _texts;
    std::map<char32_t, int> _capitals;
    std::optional<std::set<char32_t>> _added;
    std::function<std::string(std::string_view)> _transform; // for what has no text; may be empty
};

} // namespace Quillmere
