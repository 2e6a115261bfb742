#pragma once

#include "engine/services/EntryPoints.hpp"
#include "engine/tasks/FrameLoop.hpp"
#include "game/ui/framework/IScreenInput.hpp"
#include "game/ui/framework/input/PressRule.hpp"

namespace Quillmere {

class ScreenNavigator;
class IWindow;

/// Tells the input layers, once a frame, what the player asks for.
class InputAdapter final : public ITick {
public:
    struct Needs {
        std::shared_ptr<GameActions> Actions;
        std::shared_ptr<Devices> Hands;
        std::shared_ptr<GamePointer> Pointer;
        std::shared_ptr<InputLayerStack> Layers;
        std::shared_ptr<ScreenNavigator> Screens;
        std::shared_ptr<IWindow> Window;
        std::shared_ptr<Ui::Panel> Panel;
    };
    explicit InputAdapter(Needs needs);

    void Tick() override;

private:
    void TakeTyping();
    void TakeButtons();
    void TakeClick();
    bool Swipes(const PointerInput& input) const;
    /// Acts on one key only, except for keys that edit a text.
    void TakeKey();
    bool TakeEditing(IScreenInput& field);
    bool TakeHotkey();
    void TakeAnyKey();

    void LookBack();
    void Send(const UiIntent& intent);
    void Take();
    void Move(NavDirection direction);
    /// The screen with the field in which the player types. Null when there is none.
    IScreenInput* Field() const;
    /// Whether an event is meant for a screen that is about to appear.
    bool IsEarly(const DeviceEvent& event) const;
    /// The screen of saved games that is about to appear. Null when there is none.
    const IScreenInput* ComingList() const;
    /// Whether a key of this action went down. While the player types, keys that print a letter don't count.
    bool Fired(GameAction action) const;
    bool IsReachable(GameAction action) const;
    bool Prints(Control key) const;
    bool WentDown(int key) const { return _needs.Hands->WentDown({Device::Keyboard, key}); }

    const Needs _needs;
    Connection _frame = FrameLoop::Current().Each(FramePhase::EndOfFrame, [this] { LookBack(); });
    PressRule _rule;
    std::weak_ptr<IInputLayer> _clicked; // the layer on which a click began
    PointerInput _click;                 // how it began
    std::weak_ptr<IInputLayer> _ledOn;   // the layer on which the pad's stick has led the pointer to where it lies
    bool _isTyping = false;
};

} // namespace Quillmere
