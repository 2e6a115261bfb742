/*
 * Finds an entry's first resize action, or null without one, and copies entries with new text.
 */
#include "game/records/dialogue/Dialog.hpp"

namespace Quillmere {

template const TypeInfo& TypeOf<Dialog>();

const ResizeDialogAction* DialogEntry::TryGetResizeAction() const
{
    for (const DialogActionPtr& action : Actions) {
        if (const auto* resize = dynamic_cast<const ResizeDialogAction*>(action.get()))
            return resize;
    }
    return nullptr;
}

DialogEntry DialogEntry::WithText(std::string text) const
{
    // The copy shares its actions and branches, which are held by shared pointers.
    DialogEntry entry = *this;
    entry.Text = std::move(text);
    return entry;
}

} // namespace Quillmere
