/*
 * Replaces the case codes in a text by names from the slot table. Apply goes through the text once
 * from the left: Read tries to recognise a code at the current place, Write turns it into article
 * and name, and anything else is copied unchanged. Names that were put in aren't searched for
 * codes again. The forms of a noun come from the translation through Get, and a missing form
 * leaves the name as it is.
 */
#include "game/dialogue/rules/GermanCaseCodes.hpp"

#include "game/text/UiStrings.hpp"

namespace Quillmere::GermanCaseCodes {

namespace {

// By case (nominative, accusative, dative), then by gender (m, f, n) or plural.
constexpr std::string_view Definite[3][4] = {
    {"der", "die", "das", "die"}, {"den", "die", "das", "die"}, {"dem", "der", "dem", "den"}};
// The plural has no indefinite article, and the empty text there makes Write leave it out.
constexpr std::string_view Indefinite[3][4] = {
    {"ein", "eine", "ein", ""}, {"einen", "eine", "ein", ""}, {"einem", "einer", "einem", ""}};
constexpr std::size_t Accusative = 1, Dative = 2;
constexpr std::size_t Masculine = 0, Plural = 3;

// A code as read from the text. `length` is how much of the text Apply must skip, and
// `grammaticalCase` is a row of the tables above.
struct Code {
    char article = 0; // one of "dDiI"; 0 for none
    std::size_t slot = 0;
    std::size_t grammaticalCase = 0;
    bool plural = false;
    std::size_t length = 0;
};

/// A name in its case at the beginning of a text: "@1as".
std::optional<Code> ReadName(std::string_view text)
{
    // The order of these letters gives the row: "n" is 0, "a" is 1 and "d" is 2.
    constexpr std::string_view cases = "nad";
    if (text.size() < 4 || text[0] != '@' || text[1] < '0' || text[1] > '9')
        return {};
    const std::size_t grammaticalCase = cases.find(text[2]);
    if (grammaticalCase == cases.npos || (text[3] != 's' && text[3] != 'p'))
        return {};
    return Code{0, static_cast<std::size_t>(text[1] - '0'), grammaticalCase, text[3] == 'p', 4};
}

/// A name in its case, perhaps with an article before it: "@D @1as".
std::optional<Code> Read(std::string_view text)
{
    constexpr std::size_t articleLength = 3;
    const bool hasArticle = text.size() > articleLength && text[0] == '@' &&
                            std::string_view("dDiI").find(text[1]) != std::string_view::npos && text[2] == ' ';
    // An article counts just when a complete name code follows it. "@D @1as" is read as one code
    // of 3 + 4 characters, while "@D " before other words stays in the text.
    auto code = ReadName(hasArticle ? text.substr(articleLength) : text);
    if (code && hasArticle) {
        code->article = text[1];
        code->length += articleLength;
    }
    return code;
}

std::string Or(std::string form, std::string_view otherwise)
{
    return form.empty() ? std::string(otherwise) : form;
}

std::string Write(const Code& code, const DialogSlotTable& slots)
{
    // The text can name slots up to 9 but the table has fewer, so such a code disappears.
    if (code.slot >= slots.Names.size())
        return "";
    std::string name = slots.Names[code.slot];
    const int kind = slots.Kinds[code.slot];
    // Objects have NoActor as their number, so they are treated as nouns like creatures.
    const bool isPerson = kind != DialogSlotTable::CreatureActor && kind != DialogSlotTable::NoActor;
    const std::string& noun = slots.Nouns[code.slot];
    const std::string gender = isPerson ? "name" : Get(noun, "gender");
    const bool isDefinite = code.article == 'd' || code.article == 'D';
    // A noun without a known gender is treated as masculine.
    std::size_t column = gender == "f" ? 1 : gender == "n" ? 2 : gender == "pl" ? Plural : Masculine;
    if (code.plural) {
        column = Plural;
        name = Or(Get(noun, "pl"), name);
    } else if (code.grammaticalCase == Dative || (code.grammaticalCase == Accusative && column == Masculine)) {
        name = Or(Get(noun, code.grammaticalCase == Dative ? "dat" : "acc"), name);
    } else if (isDefinite) {
        name = Or(Get(noun, "def"), name);
    }
    if (code.article == 0 || gender == "name") // names have no article
        return name;
    std::string article((isDefinite ? Definite : Indefinite)[code.grammaticalCase][column]);
    if (article.empty())
        return name;
    // The articles begin with a plain small letter, so this shift makes "den" into "Den".
    if (code.article == 'D' || code.article == 'I')
        article[0] = static_cast<char>(article[0] - 'a' + 'A');
    return article + " " + name;
}

} // namespace

std::string CreatureNoun(int creatureId)
{
    return fmt::format("mnames:{}", creatureId);
}

std::string ObjectNoun(int objectId)
{
    return fmt::format("objinfo:{}", objectId);
}

std::string Get(std::string_view noun, std::string_view field)
{
    return noun.empty() ? "" : UiStrings::Get(fmt::format("port:grammar:{}:{}", noun, field));
}

std::string Apply(std::string_view text, const DialogSlotTable& slots)
{
    std::string result;
    while (!text.empty()) {
        if (const auto code = Read(text)) {
            result += Write(*code, slots);
            text.remove_prefix(code->length);
        } else {
            result += text.front();
            text.remove_prefix(1);
        }
    }
    return result;
}

} // namespace Quillmere::GermanCaseCodes
