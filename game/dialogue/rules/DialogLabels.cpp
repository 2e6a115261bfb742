/*
 * Takes the wording of the dialogue menus from UiTemplates; only the prompt fills in a value, the
 * speaker's name, which it passes on unchanged, even when empty.
 */
#include "game/dialogue/rules/DialogLabels.hpp"

#include "game/text/UiTemplates.hpp"

namespace Quillmere {

std::string KeywordMenu::FarewellLabel()
{
    return UiTemplates::Format(UiTemplates::Farewell);
}

std::string KeywordPrompt::PromptFor(const std::string& speakerName)
{
    return UiTemplates::Format(UiTemplates::AskedAbout, {{"name", speakerName}});
}

std::string PartyMemberPicker::CancelLabel()
{
    return UiTemplates::Format(UiTemplates::PartyPickerCancel);
}

} // namespace Quillmere
