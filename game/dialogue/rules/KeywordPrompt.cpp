/*
 * Puts the speaker's name into the AskedAbout template, under the key "name".
 */
#include "game/dialogue/rules/KeywordPrompt.hpp"

#include "game/text/UiTemplates.hpp"

namespace Quillmere {

std::string KeywordPrompt::PromptFor(const std::string& speakerName)
{
    return UiTemplates::Format(UiTemplates::AskedAbout, {{"name", speakerName}});
}

} // namespace Quillmere
