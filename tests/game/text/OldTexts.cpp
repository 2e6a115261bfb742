/*
 * Covers the helpers that carry the old game's texts and keys into other languages. CFormat fills
 * printf-like codes from a list of values, PseudoLocalization makes a readable mock translation
 * that leaves codes intact, and the hotkey helpers map typed letters to the original keys and
 * their actions.
 */
#include "game/records/screens/UserInterface.hpp"
#include "game/text/CFormat.hpp"
#include "game/text/KeyScancode.hpp"
#include "game/text/LanguagePack.hpp"
#include "game/text/LetterHotkeys.hpp"
#include "game/text/PseudoLocalization.hpp"
#include "game/text/TravelHotkeys.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

namespace {

TEST(CFormat, FillsOldTexts)
{
    // A numbered code doesn't move the position of the plain ones: "%s %1$s %s" with a and b gives
    // "a a b". Number 0 acts like a plain code, and a number beyond the list writes nothing. Codes
    // that aren't known, such as "%5d" or "%x", stay as they are and use up no value, so "%x%d"
    // with 3 gives "%x3".
    const struct {
        const char* format;
        std::vector<TextValue> values;
        const char* text;
    } cases[] = {
        {"%ld gold %ld silver", {3, 7}, "3 gold 7 silver"},
        {"%2$s %1$s", {"a", "b"}, "b a"},
        {"%s %1$s %s", {"a", "b"}, "a a b"},
        {"%0$d %d", {1, 2}, "1 2"},
        {"%99999999999$d%d", {1}, "1"},
        {"%3$d", {1}, ""},
        {"%d and %d", {-3}, "-3 and "},
        {"%d and %d", {{}, 3}, " and 3"},
        {"%c%u%hd%Fs", {65, 1, 2, "x"}, "6512x"},
        {"%d%%", {50}, "50%"},
        {"%Fs (%d%)", {"Sick", 40}, "Sick (40%)"},
        {"%5d", {3}, "%5d"},
        {"100%", {3}, "100%"},
        {"%l", {3}, "%l"},
        {"%x%d", {3}, "%x3"},
        {"", {3}, ""},
    };
    for (const auto& c : cases)
        EXPECT_EQ(CFormat::Apply(c.format, c.values), c.text) << c.format;
}

TEST(PseudoLocalization, LeavesCodesAlone)
{
    // Blanks at the ends and a leading "#a#" stay outside the brackets. Format codes, tags,
    // arguments in braces and "@1@" are kept letter for letter, while a brace that isn't closed is
    // ordinary text, so the "a" after it gets its accent.
    const struct {
        const char* english;
        const char* pseudo;
    } cases[] = {
        {"", ""},
        {" \n ", " \n "},
        {"Hello", "[Héllö ~~]"},
        {"  Hi  ", "  [Hï ~]  "},
        {"Cost: %d", "[Çöšt: %d ~~]"},
        {"%2$ld%% 5%", "[%2$ld%% 5% ~]"},
        {"#a# Zone", "#a# [Zöñé ~~]"},
        {"#1 (+5%)", "[#1 (+5%) ~]"},
        {"<b>{name}</b> {a{b}c}@1@", "[<b>{name}</b> {a{b}c}@1@ ~]"},
        {"{ a < b", "[{ à < b ~]"},
        {"ßé日", "[ßé日 ~]"},
    };
    for (const auto& c : cases)
        EXPECT_EQ(PseudoLocalization::Of(c.english), c.pseudo);
}

TEST(LetterHotkeys, MoveWithTheLanguage)
{
    // Only the first entry is usable, as a hotkey must be a single letter from A to Z. It moves Q
    // to W: typing w now means q, and q means nothing. The keys with "zz", "ß" and "1" stay where
    // English has them.
    const LanguagePack pack(
        "xx", {{"port:hotkey:Q", "W"}, {"port:hotkey:A", "zz"}, {"port:hotkey:S", "ß"}, {"port:hotkey:D", "1"}});
    const struct {
        char32_t typed;
        std::optional<char32_t> english;
    } cases[] = {
        {U'w', U'q'}, {U'W', U'q'}, {U'q', {}}, {U'e', U'e'}, {U'a', U'a'}, {U's', U's'}, {U'd', U'd'}, {U'1', U'1'},
    };
    for (const auto& c : cases)
        EXPECT_EQ(LetterHotkeys::Resolve(pack, c.typed), c.english) << static_cast<int>(c.typed);
}

TEST(LetterHotkeys, AreThoseOfTheOldKeyboard)
{
    // The code is the key's number on a PC keyboard, whatever the letter's case, and -1 where
    // there is none. The action equals the code if travelling knows that key, else it is -1: Q has
    // code 16 but no action.
    const struct {
        char32_t key;
        int code, action;
    } cases[] = {
        {U'1', 2, 2},   {U'0', 11, -1}, {U'Q', 16, -1}, {U'e', 18, 18}, {U'm', 50, 50}, {U'B', 48, 48},
        {U' ', 57, -1}, {U',', 51, -1}, {U'.', 52, -1}, {U'!', -1, -1}, {U'ß', -1, -1},
    };
    for (const auto& c : cases) {
        EXPECT_EQ(KeyScancode::Of(c.key), c.code) << static_cast<int>(c.key);
        EXPECT_EQ(TravelHotkeys::ActionFor(c.key), c.action) << static_cast<int>(c.key);
    }
    // The ids 16, 18 and 25 are the codes of Q, E and P, while 1 belongs to no letter. The
    // remaining letters of the result are in use without either screen.
    const std::shared_ptr<const UserInterface> screens[] = {
        std::make_shared<UserInterface>(UserInterface{.MenuEntries = {{.ActionId = 16}, {.ActionId = 1}}}),
        std::make_shared<UserInterface>(UserInterface{.MenuEntries = {{.ActionId = 18}, {.ActionId = 25}}}),
    };
    EXPECT_EQ(LetterHotkeys::Used(screens), U"BCEFMOPQR");
}

} // namespace
