#pragma once

#include "game/ui/framework/IInputLayerStack.hpp"

namespace Quillmere {

enum class EditKey { Backspace, Delete, Left, Right, Home, End };
/// A screen that takes keys itself, such as one with a field to type in.
class IScreenInput {
public:
    virtual ~IScreenInput() = default;

    /// True while the player types into a field. Letters do nothing else then.
    virtual bool WantsText() const = 0;
    /// As for an input layer.
    virtual bool IsKnownByHeart() const { return false; }
    // These two return false when the screen has no use for the key.
    virtual bool OnDirection(NavDirection direction, bool ctrl) = 0;
    virtual bool OnTab(bool shift) = 0;
    /// Gets each typed character or, on a screen without a field, the letter or digit of a hotkey.
    virtual void OnText(char32_t letter) = 0;
    virtual void OnEdit(EditKey key) = 0;
    virtual void OnSubmit() = 0;
    virtual void OnCancel() = 0;
};

} // namespace Quillmere
