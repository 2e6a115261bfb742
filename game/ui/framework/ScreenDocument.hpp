#pragma once

#include "engine/scene/Component.hpp"
#include "engine/tasks/Task.hpp"
#include "engine/ui/Panel.hpp"

namespace Quillmere {

/// What a screen draws on: a document of the panel, which is there while its object is active. It stands first in the
/// screen's template, so that the other components find it when they are enabled.
class ScreenDocument final : public Component {
public:
    static constexpr float UsualFade = 0.15f;

    /// Documents of a higher order cover others. Without `fadeSeconds` the screen comes and goes at once.
    explicit ScreenDocument(Ui::Panel& panel, float order = 0, float fadeSeconds = UsualFade)
        : _panel(panel), _order(order), _fadeSeconds(fadeSeconds)
    {
        _left.Cancel();
    }

    /// A new element each time. Null while the object is inactive.
    const Ui::ElementPtr& Root() const { return _root; }
    /// Fires when the root goes, and has fired as long as there is none.
    const CancelToken& Left() const { return _left.Token(); }
    /// Keeps clicks from all that lies beneath the document.
    void TakeEveryClick();
    /// False while its screen comes or goes: what is on it can't be used yet, or any more.
    bool IsInUse = true;
    /// Changes the opacity of everything on it.
    Task<> FadeAsync(float from, float to);

    void OnEnable() override;
    void OnDisable() override;

private:
    Ui::Panel& _panel;
    float _order, _fadeSeconds;
    Ui::ElementPtr _root;
    CancelSource _left;
};

} // namespace Quillmere
