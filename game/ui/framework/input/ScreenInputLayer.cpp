/*
 * Translates each intent into a call on the screen, whose answer to Tab and arrows decides whether
 * the key was used; Enter and Cancel always count as used.
 */
#include "game/ui/framework/input/ScreenInputLayer.hpp"

namespace Quillmere {

bool ScreenInputLayer::HandleIntent(const UiIntent& intent)
{
    switch (intent.kind) {
    case UiIntent::MoveFocus:
        if (intent.direction == NavDirection::Next || intent.direction == NavDirection::Previous)
            return _screen.OnTab(intent.direction == NavDirection::Previous);
        return _screen.OnDirection(intent.direction, _keys->IsPressed(GameAction::Ctrl));
    case UiIntent::Activate:
        _screen.OnSubmit();
        return true;
    case UiIntent::Cancel:
        _screen.OnCancel();
        return true;
    case UiIntent::Accelerator:
        // A screen that wants text gets no letters by this way, and the key is reported as unused.
        if (_screen.WantsText())
            return false;
        _screen.OnText(intent.letter);
        return true;
    case UiIntent::Skip:
        break;
    }
    return false;
}

} // namespace Quillmere
