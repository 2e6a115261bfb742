/*
 * Passes a cancel or a letter to its callback and reports every intent except Skip as handled.
 */
#include "game/ui/framework/input/TravelLayer.hpp"

namespace Quillmere {

bool TravelLayer::HandleIntent(const UiIntent& intent)
{
    if (intent.kind == UiIntent::Cancel)
        _onCancel();
    else if (intent.kind == UiIntent::Accelerator)
        _onAccelerator(intent.letter);
    else if (intent.byPad)
        _places.HandleIntent(intent);
    return intent.kind != UiIntent::Skip;
}

} // namespace Quillmere
