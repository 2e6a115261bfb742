/*
 * Recognises taps and long presses of a finger. Hold is the common timer: it runs its action
 * unless the finger lifts or strays first. RegisterTouchLongPress puts a Hold on one element,
 * while HotspotGesture follows one finger across the whole root and finds the area under it by hit
 * testing. The element's own handlers keep these objects alive, which is why they refer to the
 * element without owning it.
 */
#include "game/ui/framework/templates/TouchGestures.hpp"

#include "engine/ui/Panel.hpp"

namespace Quillmere {

namespace {
constexpr std::chrono::milliseconds HoldTime(500);
constexpr float Slop = 20;

/// Runs an action when a finger has stayed in its place long enough.
class Hold {
public:
    explicit Hold(Ui::Element& on) : _on(on) {}

    void Begin(Vec2 place, std::function<void()> run)
    {
        End();
        _origin = place;
        _timer = _on.After(HoldTime, [this, run = std::move(run)] {
            // Emptied before `run`, which may release the pointer: the CaptureLost handler then
            // calls End, and must not find the timer that is just firing.
            _timer = nullptr;
            run();
        });
    }
    void Move(Vec2 place)
    {
        // Measured from where the finger came down, so slow drifting adds up. With a Slop of 20, a
        // move by (12, 16) is just within it and (15, 16) is not.
        if (Length(place - _origin) > std::max(Slop, _on.Host()->FingerSlack()))
            End();
    }
    void End()
    {
        if (const auto timer = std::exchange(_timer, nullptr))
            timer->Cancel();
    }

private:
    Ui::Element& _on;
    Ui::TimerPtr _timer;
    Vec2 _origin;
};

class HotspotGesture {
public:
    HotspotGesture(Ui::Element& root, TouchGestures::HotspotHooks hooks)
        : _root(root), _hooks(std::move(hooks)), _hold(root)
    {
    }

    void Down(Ui::PointerDown& event)
    {
        // A mouse, or any touch while unarmed, goes on to the elements below.
        if (event.kind != Ui::PointerKind::Touch || !_hooks.IsArmed())
            return;
        event.Stop();
        // A second finger takes over. Events of the first no longer match _pointer and are
        // ignored.
        End();
        _pointer = event.pointer;
        _root.Capture(event.pointer);
        _hasHeld = false;
        const auto action = At(event.position);
        Tell(action, event.position);
        // The area is fixed at touch-down for the long press, while a tap counts where the finger
        // lifts.
        if (action)
            _hold.Begin(event.position, [this, action = *action] {
                // Tells Up that this touch is used up, so lifting doesn't run Primary too.
                _hasHeld = true;
                _hooks.HideWord();
                _hooks.Secondary(action);
            });
    }

    void Move(Ui::PointerMove& event)
    {
        // An empty _pointer equals no number, so nothing gets past this while no finger is
        // followed.
        if (event.pointer != _pointer)
            return;
        event.Stop();
        _hold.Move(event.position);
        if (!_hasHeld)
            Tell(At(event.position), event.position);
    }

    void Up(Ui::PointerUp& event)
    {
        if (event.pointer != _pointer)
            return;
        event.Stop();
        End();
        if (std::exchange(_hasHeld, false))
            return;
        const auto action = At(event.position);
        // If area 7 asks first, tap one stores 7 and shows its word, and tap two finds 7 stored
        // and goes on to Primary. A tap on area 8 in between explains 8 instead, and 7 has to ask
        // again.
        if (action && _hooks.AsksFirst(*action) && action != _asked) {
            _asked = action;
            _hooks.ShowWord(*action, event.position);
            return;
        }
        // Forgotten after each tap that gets here, also one beside all areas, so the next tap on
        // an asking area explains it again.
        _asked = {};
        _hooks.HideWord();
        if (action)
            _hooks.Primary(*action);
    }

    void Cancel(const Ui::PointerEvent& event)
    {
        if (event.pointer != _pointer)
            return;
        End();
        _hooks.HideWord();
    }

    void Detach()
    {
        // The root may come back later, and a tap from before must not count as the first one
        // then.
        End();
        _asked = {};
    }

private:
    std::optional<int> At(Vec2 place) const
    {
        if (!_root.Host())
            return {};
        const Ui::ElementPtr top = _root.Host()->Pick(place);
        // The topmost element may be a child of the area, so its parents are tried as well.
        for (const Ui::Element* one = top.get(); one; one = one->Parent()) {
            if (const auto action = _hooks.ActionOf(*one))
                return action;
        }
        return {};
    }
    void Tell(std::optional<int> action, Vec2 place)
    {
        if (action)
            _hooks.ShowWord(*action, place);
        else
            _hooks.HideWord();
    }
    void End()
    {
        _hold.End();
        // _pointer is emptied before the release, so events that the release causes find no finger
        // to match. The capture may already be gone.
        if (const auto pointer = std::exchange(_pointer, {}); pointer && _root.HasCapture(*pointer))
            _root.Release(*pointer);
    }

    Ui::Element& _root;
    const TouchGestures::HotspotHooks _hooks;
    Hold _hold;
    std::optional<int> _pointer; // the finger that is followed
    std::optional<int> _asked;   // the area that a first tap has explained
    bool _hasHeld = false;
};
} // namespace

void TouchGestures::RegisterTouchLongPress(Ui::Element& element, std::function<bool()> isArmed,
                                           std::function<void()> secondary)
{
    const auto hold = std::make_shared<Hold>(element);
    element.On<Ui::PointerDown>(
        [&element, hold, isArmed = std::move(isArmed), secondary = std::move(secondary)](Ui::PointerDown& event) {
            // Any new press ends a waiting hold, even a press by mouse.
            hold->End();
            if (event.kind != Ui::PointerKind::Touch || !isArmed())
                return;
            hold->Begin(event.position, [&element, secondary, pointer = event.pointer] {
                // The capture has to go before `secondary` runs, or lifting the finger would click
                // as well.
                element.Release(pointer);
                secondary();
            });
        },
        Ui::Phase::Down);
    element.On<Ui::PointerMove>([hold](Ui::PointerMove& event) { hold->Move(event.position); }, Ui::Phase::Down);
    element.On<Ui::PointerUp>([hold](Ui::PointerUp&) { hold->End(); }, Ui::Phase::Down);
    element.On<Ui::CaptureLost>([hold](Ui::CaptureLost&) { hold->End(); }); // also after PointerCancel
    // Otherwise the timer could still fire for an element that has left its panel.
    element.On<Ui::Detached>([hold](Ui::Detached&) { hold->End(); });
}

void TouchGestures::RegisterTouchHotspotGesture(const Ui::ElementPtr& root, HotspotHooks hooks)
{
    const auto gesture = std::make_shared<HotspotGesture>(*root, std::move(hooks));
    root->On<Ui::PointerDown>([gesture](Ui::PointerDown& event) { gesture->Down(event); }, Ui::Phase::Down);
    root->On<Ui::PointerMove>([gesture](Ui::PointerMove& event) { gesture->Move(event); }, Ui::Phase::Down);
    root->On<Ui::PointerUp>([gesture](Ui::PointerUp& event) { gesture->Up(event); }, Ui::Phase::Down);
    root->On<Ui::PointerCancel>([gesture](Ui::PointerCancel& event) { gesture->Cancel(event); }, Ui::Phase::Down);
    root->On<Ui::Detached>([gesture](Ui::Detached&) { gesture->Detach(); });
}

} // namespace Quillmere
