#include "game/text/LetterHotkeys.hpp"

#include "engine/base/Text.hpp"
#include "game/text/LanguagePack.hpp"

namespace Quillmere::LetterHotkeys {

std::string Key(char32_t english)
{
    std::string key(Prefix);
    AppendUtf8(key, Upper(english));
    return key;
}

std::optional<char32_t> Moved(const LanguagePack& pack, char32_t english)
{
    if (english < U'a' || english > U'z')
        return {};
    const std::string* text = pack.TryGet(Key(english));
    const std::u32string letters = text ? CodePoints(*text) : U"";
    return letters.size() == 1 ? std::optional(Lower(letters[0])) : std::nullopt;
}

std::optional<char32_t> Resolve(const LanguagePack& pack, char32_t typed)
{
    typed = Lower(typed);
    for (char32_t english = U'a'; english <= U'z'; english++) {
        if (Moved(pack, english) == typed)
            return english;
    }
    return Moved(pack, typed) ? std::nullopt : std::optional(typed);
}

} // namespace Quillmere::LetterHotkeys
