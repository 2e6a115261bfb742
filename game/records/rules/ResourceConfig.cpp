/*
 * Reads options from text by splitting it at white space and looking for known names, each
 * followed by a separator and a value. When a name comes twice, the later value wins.
 */
#include "game/records/rules/ResourceConfig.hpp"

#include "engine/base/Errors.hpp"
#include "engine/base/Text.hpp"

#include <sstream>
#include <vector>

namespace Quillmere {

namespace {
std::string Clip(const std::string& word)
{
    constexpr std::size_t mostLetters = 40;
    return Utf8(CodePoints(word).substr(0, mostLetters));
}

/// A word that is no number is off.
bool IsOn(const std::string& word)
{
    try {
        return ParseInt(word) != 0;
    } catch (const Errors::Format&) {
        return false;
    } catch (const Errors::Overflow&) {
        return false;
    }
}
} // namespace

ResourceConfig ResourceConfig::Parse(std::string_view text)
{
    std::vector<std::string> words;
    std::istringstream stream{std::string(text)};
    for (std::string word; stream >> word;)
        words.push_back(word);

    ResourceConfig config;
    // Stops where fewer than three words are left, so a name without a value changes nothing.
    // "nonrotatingmap=1" without spaces is a single word and isn't recognised.
    for (std::size_t i = 0; i + 2 < words.size(); i++) {
        const std::string value = Clip(words[i + 2]); // the word between is "="
        if (SameIgnoringCase(words[i], "knockknock"))
            config.KnockKnock = CodePoints(value).size() == KnockKnockValueLength;
        else if (SameIgnoringCase(words[i], "bookmarkverify"))
            config.BookmarkVerify = IsOn(value);
        else if (SameIgnoringCase(words[i], "nonrotatingmap"))
            config.NonRotatingMap = IsOn(value);
        else
            continue;
        // Together with the loop's own step this passes the whole triple, so a value is never
        // taken for a name.
        i += 2;
    }
    return config;
}

} // namespace Quillmere
