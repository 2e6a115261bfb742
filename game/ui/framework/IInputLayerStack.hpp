#pragma once

#include "engine/base/Signal.hpp"

namespace Quillmere {

enum class NavDirection { Next, Previous, Up, Down, Left, Right, PageUp, PageDown, First, Last };
/// Takes all keys while it is on top.
struct ActionLayer {
    std::string Id; // "dialog-page"
    Handler<> OnActivate;
    Handler<> OnCancel;
    Handler<NavDirection> OnMove;
    std::function<bool(char32_t)> OnAccelerator; // gets a letter or digit, and returns true if it used it
    bool AnyIntentActivates = false;             // unused arrows, letters and digits run OnActivate
    bool SkipActivates = false;                  // clicks run OnActivate, and so do keys that menus don't use
    bool EitherButtonSkips = false;              // right clicks count as clicks, too
    std::function<bool()> CancelSkipsAll;        // true: not only the page that shows. Empty: never
    bool MustBeSeen = false;                     // ignores what is pressed before the player can have seen the layer
    bool IsKnownByHeart = false;                 // but takes Enter right after another key: nothing is lost that way
};
class IInputLayerStack {
public:
    virtual ~IInputLayerStack() = default;

    /// The layer leaves the stack when the connection ends.
    virtual Connection Push(ActionLayer) { return {}; }
};

} // namespace Quillmere
