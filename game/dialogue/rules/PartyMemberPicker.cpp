/*
 * Takes the cancel button's caption from the UI templates, without arguments.
 */
#include "game/dialogue/rules/PartyMemberPicker.hpp"

#include "game/text/UiTemplates.hpp"

namespace Quillmere {

std::string PartyMemberPicker::CancelLabel()
{
    return UiTemplates::Format(UiTemplates::PartyPickerCancel);
}

} // namespace Quillmere
