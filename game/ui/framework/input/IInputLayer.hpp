#pragma once

#include "game/ui/framework/IInputLayerStack.hpp"

namespace Quillmere {

/// What the player asks of a menu, whichever key he pressed.
struct UiIntent {
    enum Kind {
        MoveFocus,
        Activate,
        Cancel,
        Accelerator, // a letter or digit
        Skip,        // any other key, or a click; `letter` is set only for space, comma and period
    } kind;
    NavDirection direction{}; // only for MoveFocus
    char32_t letter = 0;
};

/// Something on the screen that takes keys, such as a menu or a dialogue.
class IInputLayer {
public:
    virtual ~IInputLayer() = default;

    /// Tells whether the layer can be used now. Empty: always.
    std::function<bool()> IsInUse;
    /// While this is true, ignores what is pressed before the player can have seen the layer: see PressRule. Empty:
    /// never.
    std::function<bool()> MustBeSeen;
    /// Gives another number for each question, where one follows the other at once, and 0 while nothing is asked. The
    /// second of two quick clicks then answers only what the first has answered: see PressRule. Empty: all clicks
    /// count.
    std::function<int()> Question;
    /// For how many seconds a click does nothing after another one at the same place, which a different layer took: who
    /// closes that with a double click means nothing beneath. Empty: all clicks count.
    std::function<double()> DoubleClick;
    /// Tells whether the key that went down has other work. Then only arrows and Tab reach the layer. Empty: never.
    std::function<bool()> LeavesKey;

    bool Hears() const { return !IsInUse || IsInUse(); }

    virtual std::string Id() const = 0;
    /// True when layers beneath get no keys.
    virtual bool IsExclusive() const = 0;
    /// True when all keys and clicks do the same, such as turning a page.
    virtual bool TakesAnyKey() const { return false; }
    /// True when a right click acts like a left one.
    virtual bool TakesEitherButton() const { return false; }
    /// True when there is only a text to read, and nothing to decide.
    virtual bool OnlyTells() const { return false; }
    /// True when Cancel skips more than what shows, such as the rest of a film or a book.
    virtual bool CancelSkipsAll() const { return false; }
    /// True when many answer by heart, and nothing is lost that way: Enter right after another key counts before the
    /// player can have seen the layer.
    virtual bool IsKnownByHeart() const { return false; }
    /// True when a letter chooses the answer that begins with it. False when letters are hotkeys.
    virtual bool TakesLettersAsTyped() const { return false; }
    /// Returns whether the layer has used the intent. No other layer is asked, even if it hasn't.
    virtual bool HandleIntent(const UiIntent& intent) = 0;
    /// Called when any layer has come or gone. A layer is active while no exclusive one lies above it.
    virtual void OnActiveChanged([[maybe_unused]] bool isActive) {}
};

} // namespace Quillmere
