#pragma once

#include "game/dialogue/rules/DialogFile.hpp"
#include "game/dialogue/rules/DialogSlotContext.hpp"
#include "game/dialogue/rules/DialogSlotTable.hpp"

namespace Quillmere {

/// One step of a dialogue: what to show now, and what all steps share and change.
struct DialogPlay {
    DialogEntryPtr Entry;
    DialogFilePtr File; // the entry's
    std::shared_ptr<DialogSlotTable> Slots = std::make_shared<DialogSlotTable>();
    std::shared_ptr<DialogSlotContext> Context = std::make_shared<DialogSlotContext>();
    std::shared_ptr<std::vector<std::string>> Pushed = std::make_shared<std::vector<std::string>>(); // the last is next
    std::optional<int> EntryReturnValue; // ends the dialogue after this step
    std::string OwnWords; // in place of the entry's text; an "@" in them is no name: a save may be called "me@home"
};
using DialogPlayPtr = std::shared_ptr<const DialogPlay>;

} // namespace Quillmere
