/*
 * Maps typed letters to the English hotkeys they stand for, using the pack's texts, and lists the
 * letters in use. Letters are compared in lower case, while the keys of the texts have capitals.
 */
#include "game/text/LetterHotkeys.hpp"

#include "engine/base/Text.hpp"
#include "game/records/screens/UserInterface.hpp"
#include "game/text/KeyScancode.hpp"
#include "game/text/LanguagePack.hpp"
#include "game/text/TravelHotkeys.hpp"

#include <set>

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
    // One byte means one ASCII character; "Ä" takes two in UTF-8 and is ignored, as is a longer
    // text.
    if (!text || text->size() != 1)
        return {};
    const char32_t letter = Lower(static_cast<unsigned char>(text->front()));
    return letter >= U'a' && letter <= U'z' ? std::optional(letter) : std::nullopt;
}

std::optional<char32_t> Resolve(const LanguagePack& pack, char32_t typed)
{
    typed = Lower(typed);
    // With only Q moved to A, a typed 'a' gives 'q' and a typed 'q' gives none. If two letters
    // move to the same one, the earlier in the alphabet wins.
    for (char32_t english = U'a'; english <= U'z'; english++) {
        if (Moved(pack, english) == typed)
            return english;
    }
    return Moved(pack, typed) ? std::nullopt : std::optional(typed);
}

std::u32string Used(std::span<const std::shared_ptr<const UserInterface>> screens)
{
    std::set<int> actionIds;
    for (const auto& screen : screens)
        for (const UiElement& element : screen->MenuEntries)
            actionIds.insert(element.ActionId);

    std::u32string used;
    for (char32_t letter = U'A'; letter <= U'Z'; letter++) {
        // Action ids are compared with scan codes: an entry with the id 30 makes A a used letter.
        if (TravelHotkeys::ActionFor(letter) != TravelHotkeys::NoAction || actionIds.contains(KeyScancode::Of(letter)))
            used += letter;
    }
    return used;
}

} // namespace Quillmere::LetterHotkeys
