#pragma once

#include "engine/scene/Component.hpp"
#include "engine/tasks/Task.hpp"
#include "engine/ui/Panel.hpp"

namespace Quillmere {

/// What a screen draws on: a document of the panel, which exists while the screen's object is active. Add it to the
/// object first, for the other components look for it when they are enabled.
class ScreenDocument final : public Component {
public:
    static constexpr float UsualFade = 0.15f;

    /// A document of a higher order covers others. With 0 `fadeSeconds` the screen appears and vanishes at once.
    explicit ScreenDocument(Ui::Panel& panel, float order = 0, float fadeSeconds = UsualFade)
        : _panel(panel), _order(order), _fadeSeconds(fadeSeconds)
    {
        _left.Cancel();
    }

    /// A new element at each showing. Null while the object is inactive.
    const Ui::ElementPtr& Root() const { return _root; }
    /// Cancelled when the screen's object becomes inactive. The next showing has a new token.
    const CancelToken& Left() const { return _left.Token(); }
    void TakeEveryClick();
    /// False while the screen fades in or out: keys and clicks do nothing then.
    bool IsInUse = true;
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
