#pragma once

#include "engine/scene/Component.hpp"
#include "engine/ui/Element.hpp"
#include "game/ui/framework/IScreen.hpp"

namespace Quillmere {

class ScreenDocument;
class UserInterfaceLoader;

/// A screen that is built anew each time it shows. Its object needs a ScreenDocument. If OnBeforeShow or
/// BuildWhileHidden fails, the screen doesn't show.
class ScreenBase : public Component, public IScreen {
public:
    Task<> ShowAsync(bool fade) override;
    Task<> HideAsync(bool fade) override;
    void OnLeftStack() override { OnClosing(); }

    /// Lets flows end when the screen goes. The token is cancelled as long as the screen is hidden.
    CancelToken Left() const;

protected:
    ScreenPtr Self();

    /// Throws while the screen is hidden, which ends flows that come too late to draw.
    Ui::ElementPtr Root() const;
    /// The element for the screen's content, mostly in pixels of 1600 x 1200: see CanonicalStage.
    Ui::ElementPtr Stage() const;
    /// The buttons, lists and fields that the old game's template describes. Throws when the screen has no template.
    UserInterfaceLoader& OldTemplate() const;

    /// Called before the screen's document exists.
    virtual void OnBeforeShow() {}
    /// Called when the document and the old template are there, but can't be seen yet.
    virtual void BuildWhileHidden() {}
    virtual void OnAfterShow() {}
    virtual void OnBeforeHide() {}
    /// Called when the screen has left the stack.
    virtual void OnClosing() {}

private:
    ScreenDocument& Document() const;
    Task<> AppearAsync(bool fade);
};

} // namespace Quillmere
