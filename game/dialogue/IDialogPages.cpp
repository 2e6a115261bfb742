/*
 * Gives panels without pages of their own plain defaults: nothing to read on, no colours, and the
 * host as the box.
 */
#include "game/dialogue/IDialogPages.hpp"

namespace Quillmere {

Task<bool> IDialogPanel::ReadOnAsync(CancelToken)
{
    return Start([] { return false; });
}

std::vector<Rgba> IDialogPanel::ResolvePalette()
{
    return {};
}

Ui::ElementPtr IDialogPanel::BuildStyledBox(DialogEntryPtr, Ui::ElementPtr host)
{
    return host;
}

} // namespace Quillmere
