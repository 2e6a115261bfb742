/*
 * Fills names into dialogue text in one pass over the "@" marks, after the translation's own
 * patterns are settled. Substitute first lets other languages choose words by slot kind and German
 * apply its case codes, then copies the text and swaps marks for names. In English a creature's
 * name can also change the article already written, or its own ending.
 */
#include "game/dialogue/rules/TextVariableResolver.hpp"

#include "engine/base/Text.hpp"
#include "game/dialogue/rules/GermanCaseCodes.hpp"
#include "game/text/UiStrings.hpp"
#include "game/text/UiTemplates.hpp"

namespace Quillmere::TextVariableResolver {

namespace {

/// "a Ogre" becomes "an Ogre".
bool TryFixArticle(std::string& written, std::string_view name)
{
    if (!name.starts_with('A') && !name.starts_with('O'))
        return false;
    // Eight bytes are enough for the article, its space and the character before, which takes four
    // at most in UTF-8.
    const std::u32string letters =
        CodePoints(std::string_view(written).substr(std::max<std::size_t>(written.size(), 8) - 8));
    const std::size_t end = letters.size();
    // The character before must not be a letter or digit, so "banana " doesn't count as an
    // article.
    const bool isArticle = end >= 2 && letters[end - 1] == U' ' &&
                           (letters[end - 2] == U'a' || letters[end - 2] == U'A') &&
                           (end == 2 || !IsLetterOrDigit(letters[end - 3]));
    if (isArticle)
        written.back() = 'n', written += ' ';
    return isArticle;
}

/// Prepares a name for the "s" that follows: "Harpies", "Witches".
std::string ReshapeForPossessive(std::string name)
{
    if (name.ends_with('y'))
        name.replace(name.size() - 1, 1, "ie");
    else if (name.ends_with('h'))
        name += 'e';
    return name;
}

TextArguments KindsOf(const DialogSlotTable& slots)
{
    TextArguments kinds;
    // Names are read by the index of Kinds, so the two need the same length.
    for (std::size_t i = 0; i < slots.Kinds.size(); i++) {
        const char* kind = slots.Kinds[i] == DialogSlotTable::CreatureActor ? "creature"
                           : slots.Names[i].empty()                         ? "none"
                                                                            : "person";
        kinds.push_back({fmt::format("kind{}", i), kind});
    }
    return kinds;
}

} // namespace

std::string Substitute(std::string_view original, const DialogSlotTable& slots, const std::string& currentActorName)
{
    std::string text(original);
    const auto catalog = UiStrings::Catalog();
    const bool isEnglish = UiTemplates::IsEnglish(*catalog);
    // Done before the names go in, so braces in a name are never read as a pattern.
    if (!isEnglish && text.find('{') != text.npos)
        text = UiTemplates::FormatPattern(text, KindsOf(slots));
    if (catalog->Locale() == "de")
        text = GermanCaseCodes::Apply(text, slots);

    std::string result;
    for (std::size_t i = 0; i < text.size(); i++) {
        if (text[i] != '@') {
            result += text[i];
            continue;
        }
        const char next = i + 1 < text.size() ? text[i + 1] : '\0';
        // Just the "@" is used up; the character after it is copied on the next turn.
        if (next < '0' || next > '9') {
            result += currentActorName.empty() ? "@" : currentActorName;
            continue;
        }
        const auto slot = static_cast<std::size_t>(next - '0');
        if (slot >= slots.Names.size()) {
            result += '@';
            continue;
        }
        i++;
        std::string name = slots.Names[slot];
        const bool isFollowedByS = i + 1 < text.size() && text[i + 1] == 's';
        // The "s" itself stays in the text: "@1s" with Harpy writes Harpie, then the s. A name
        // whose article was fixed is not reshaped.
        if (isEnglish && slots.Kinds[slot] == DialogSlotTable::CreatureActor && !TryFixArticle(result, name) &&
            isFollowedByS)
            name = ReshapeForPossessive(std::move(name));
        result += name;
    }
    return result;
}

} // namespace Quillmere::TextVariableResolver
