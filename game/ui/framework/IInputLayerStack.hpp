#pragma once

#include "engine/base/Signal.hpp"

namespace Quillmere {

enum class NavDirection { Next, Previous, Up, Down, Left, Right, PageUp, PageDown, First, Last };
/// Takes all keys while it is on top. A function may be left empty: the key does nothing then.
struct ActionLayer {
    std::string Id; // "dialog-page"
    Handler<> OnActivate;
    Handler<> OnCancel;
    Handler<NavDirection> OnMove;
    std::function<bool(char32_t)> OnAccelerator; // a letter or digit; whether it was used
    bool AnyIntentActivates = false;             // whatever isn't used otherwise
    bool SkipActivates = false;                  // any key or click that only asks to go on
    bool EitherButtonSkips = false;              // of the mouse; else only the first one does
    bool MustBeSeen = false;                     // what is pressed at once has meant what was there before
};
class IInputLayerStack {
public:
    virtual ~IInputLayerStack() = default;

    /// The layer stays as long as the connection.
    virtual Connection Push(ActionLayer) { return {}; }
};

} // namespace Quillmere
