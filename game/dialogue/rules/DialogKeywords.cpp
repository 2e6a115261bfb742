/*
 * Turns keyword numbers into words. Topic and SpeakerName both read the list through TextOf, which
 * gives an empty text for a null list or an unknown number; Topic then shows the number, while a
 * speaker stays nameless.
 */
#include "game/dialogue/rules/DialogKeywords.hpp"

#include "game/dialogue/rules/DialogChoiceMenu.hpp"
#include "game/dialogue/rules/DialogSpeakerNamePill.hpp"

namespace Quillmere::DialogKeywords {

static std::string TextOf(const KeywordList* keywords, int number)
{
    const auto* words = keywords ? &keywords->Keywords : nullptr;
    const auto word = words ? words->find(number) : std::map<int, std::string>::const_iterator();
    return words && word != words->end() ? word->second : "";
}

// For a branch with a flag condition, the flag's number serves as the keyword. Other conditions
// give none.
std::optional<int> KeywordKeyOf(const DialogBranchBase& branch)
{
    if (const auto* topic = dynamic_cast<const KeywordChoiceBranch*>(&branch))
        return topic->Keyword;
    const auto* conditional = dynamic_cast<const ConditionalBranch*>(&branch);
    const auto* flag = conditional ? dynamic_cast<const FlagCondition*>(conditional->Condition.get()) : nullptr;
    return flag ? std::optional(flag->Flag) : std::nullopt;
}

std::string Topic(const KeywordList* keywords, int keyword)
{
    // Keyword 5 is entry 4 of the list, but if that is missing the text is "5".
    const std::string text = TextOf(keywords, DialogChoiceEntries::LabelIndexFor(keyword));
    return text.empty() ? std::to_string(keyword) : text;
}

std::string SpeakerName(const KeywordList* keywords, int speaker)
{
    using namespace DialogSpeakerNamePill;
    return speaker >= FirstKeywordSpeakerId ? TextOf(keywords, KeywordIndexOf(speaker)) : "";
}

} // namespace Quillmere::DialogKeywords
