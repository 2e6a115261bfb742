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
        Skip,        // a key or click that only asks to go on; the letter is 0 but for a few
    } kind;
    NavDirection direction{}; // of MoveFocus
    char32_t letter = 0;
};

/// What may own the keys.
class IInputLayer {
public:
    virtual ~IInputLayer() = default;

    /// Asked before each key. Empty: it always is.
    std::function<bool()> IsInUse;
    /// It asks something, or tells what is told only once: see InputAdapter::IsMeant.
    bool MustBeSeen = false;

    bool Hears() const { return !IsInUse || IsInUse(); }

    virtual std::string Id() const = 0;
    /// All below it hears nothing.
    virtual bool IsExclusive() const = 0;
    /// All keys and clicks do the same there: they go on, or agree.
    virtual bool TakesAnyKey() const { return false; }
    /// Also those with the mouse's other button.
    virtual bool TakesEitherButton() const { return false; }
    /// They only turn a page.
    virtual bool OnlyTells() const { return false; }
    /// Letters stand for words that the player reads there. A language moves only those of the old keys.
    virtual bool TakesLettersAsTyped() const { return false; }
    /// Whether it took it. Nobody else is asked.
    virtual bool HandleIntent(const UiIntent& intent) = 0;
    /// After each change of the stack: whether nothing exclusive lies above.
    virtual void OnActiveChanged([[maybe_unused]] bool isActive) {}
};

} // namespace Quillmere
