#pragma once

#include "game/dialogue/rules/DialogFile.hpp"
#include "game/dialogue/rules/DialogSlotContext.hpp"
#include "game/dialogue/rules/DialogSlotTable.hpp"

namespace Quillmere {

/// One step of a dialogue: the entry to show, and the names and pushed entries that all its steps share.
struct DialogPlay {
    DialogEntryPtr Entry;
    DialogFilePtr File; // has the entry; null when the entry is shown alone
    std::shared_ptr<DialogSlotTable> Slots = std::make_shared<DialogSlotTable>();
    std::shared_ptr<DialogSlotContext> Context = std::make_shared<DialogSlotContext>();
    // Keys of entries to go on with when a branch has ended. The last one comes first.
    std::shared_ptr<std::vector<std::string>> Pushed = std::make_shared<std::vector<std::string>>();
    std::optional<int> EntryReturnValue; // if set, the dialogue ends after this step with this answer
    // Shown instead of the entry's text. An "@" in it stays as it is
    std::string OwnWords;

    /// What the player reads: the entry's text with the names in it, or the own words.
    std::string Words() const;
};
using DialogPlayPtr = std::shared_ptr<const DialogPlay>;

} // namespace Quillmere
