#include "game/ui/framework/input/TravelLayer.hpp"

namespace Quillmere {

bool TravelLayer::HandleIntent(const UiIntent& intent)
{
    if (intent.kind == UiIntent::Cancel)
        _onCancel();
    else if (intent.kind == UiIntent::Accelerator)
        _onAccelerator(intent.letter);
    return intent.kind != UiIntent::Skip;
}

void TravelLayer::OnActiveChanged(bool isActive)
{
    _isActive = isActive;
    SetInteractive(_widgets, isActive);
}

} // namespace Quillmere
