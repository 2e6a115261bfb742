#pragma once

#include "engine/scene/Component.hpp"
#include "engine/ui/Element.hpp"
#include "game/ui/framework/IScreen.hpp"

namespace Quillmere {

class ScreenDocument;
class UserInterfaceLoader;

/// A screen that is built anew each time it shows, and fades in and out as a whole. It stands beside a ScreenDocument.
///
/// Hooks that wait may fail: then the screen doesn't show.
class ScreenBase : public Component, public IScreen {
public:
    Task<> ShowAsync(bool fade) override;
    Task<> HideAsync(bool fade) override;
    void OnLeftStack() override;

    /// Fires when the screen has gone: for what is said and awaited while it shows. While it is hidden, it has fired.
    CancelToken Left() const;

protected:
    ScreenPtr Self();

    /// Throws while the screen is hidden: so a flow that comes too late to draw there ends.
    Ui::ElementPtr Root() const;
    /// The old screen's stage on the root, in its own pixels: see CanonicalStage.
    Ui::ElementPtr Stage() const;
    /// The old template with its places: buttons, windows and lists.
    UserInterfaceLoader& OldTemplate() const;

    /// Called before anything of the screen is there.
    virtual Task<> OnBeforeShowAsync() { return {}; }
    /// Called when the document is there, with its old template if it has one, but can't be seen.
    virtual Task<> BuildWhileHiddenAsync() { return {}; }
    virtual void OnAfterShow() {}
    virtual void OnBeforeHide() {}
    /// Called when the screen has left the stack.
    virtual void OnClosing() {}

private:
    ScreenDocument& Document() const;
    /// Throws when the screen has gone while it waited.
    void CheckThatItComes();
    Task<> AppearAsync(bool fade);

    bool _hasLeft = false; // the stack, since it was last to show
};

} // namespace Quillmere
