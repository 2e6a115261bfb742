#include "game/dialogue/IDialogPages.hpp"

namespace Quillmere {

Task<bool> IDialogPanel::ReadOnAsync(CancelToken)
{
    return Start([] { return false; });
}

Task<std::vector<Rgba>> IDialogPanel::ResolvePaletteAsync()
{
    return Start([] { return std::vector<Rgba>(); });
}

Task<Ui::ElementPtr> IDialogPanel::BuildStyledBoxAsync(DialogEntryPtr, Ui::ElementPtr host)
{
    return Start([host] { return host; });
}

} // namespace Quillmere
