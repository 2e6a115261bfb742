/*
 * Opens a root element when the object is enabled and removes it when disabled, together with a
 * token that lasts as long. Handlers on the root hold back clicks while IsInUse is false, and
 * FadeAsync changes the root's opacity frame by frame.
 */
#include "game/ui/framework/ScreenDocument.hpp"

#include "engine/scene/SceneObject.hpp"
#include "engine/tasks/FrameLoop.hpp"

namespace Quillmere {

void ScreenDocument::OnEnable()
{
    _root = _panel.Open(Object().name, _order);
    _root->On<Ui::PointerDown>(
        [this](Ui::PointerDown& press) {
            if (!IsInUse)
                press.Stop();
        },
        Ui::Phase::Down);
    _root->On<Ui::PointerUp>(
        [this](Ui::PointerUp& release) {
            if (!IsInUse) // what was pressed before isn't clicked any more
                release.target->Release(release.pointer);
        },
        Ui::Phase::Down);
    IsInUse = true;
    _left = CancelSource();
}

void ScreenDocument::OnDisable()
{
    // The root goes before the token is cancelled, so a flow that the token ends finds no root to
    // draw on.
    _root->Remove();
    _root = nullptr;
    _left.Cancel();
}

void ScreenDocument::TakeEveryClick()
{
    if (_root)
        _root->SetPicking(Ui::Picking::Position);
}

Task<> ScreenDocument::FadeAsync(float from, float to)
{
    const Ui::ElementPtr root = _root;
    if (!root)
        co_return;
    if (from != to) {
        for (double seconds = 0; seconds < _fadeSeconds; seconds += FrameLoop::Current().Now().step) {
            // From 0 to 1 in 0.15 seconds, the opacity after 0.05 is a third. The loop stops short
            // of `to`, which the last line sets. With 0 seconds it doesn't run, so nothing is
            // divided by 0.
            root->Style().Opacity(from + (to - from) * static_cast<float>(seconds) / _fadeSeconds);
            co_await NextUpdate(Life());
        }
    }
    root->Style().Opacity(to);
}

} // namespace Quillmere
