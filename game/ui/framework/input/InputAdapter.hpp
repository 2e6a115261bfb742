#pragma once

#include "engine/services/EntryPoints.hpp"
#include "engine/tasks/FrameLoop.hpp"
#include "game/ui/framework/IScreenInput.hpp"
#include "game/ui/framework/input/GamePointer.hpp"
#include "game/ui/framework/input/InputLayerStack.hpp"

namespace Quillmere {

namespace Ui {
class Element;
class Panel;
} // namespace Ui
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
    /// A key, or a click by its place on the panel.
    struct Press {
        std::optional<Control> key;
        Vec2 place;
    };
    /// A press that the player repeats. Times are in seconds on the frames' clock.
    struct Series {
        Press press;        // the latest; after a click: where the button was let go
        double at = -1;     // when the latest was taken
        double begunAt = 0; // when the first one came
    };

    void TakeTyping();
    void TakeButtons();
    void TakeClick();
    /// Acts on one key only, except for keys that edit a text.
    void TakeKey();
    bool TakeEditing(IScreenInput& field);
    bool TakeHotkey();
    void TakeAnyKey();

    /// Whether a press was meant for what the player sees now. A layer with MustBeSeen gets no press before it has
    /// shown for a moment. When the player presses one key again and again, the layer must have shown for a second: so
    /// pressing "Quit" four times doesn't answer the question that follows. `clicked` is the element under a click.
    bool IsMeant(const Ui::Element* clicked = nullptr) const;
    std::optional<Press> Pressed() const;
    bool IsNear(Vec2 one, Vec2 other) const;
    bool IsAgain(const Press& press) const;
    void LookBack();
    void Send(const UiIntent& intent);
    void Take();
    void Move(NavDirection direction);
    /// The screen with the field in which the player types. Null when there is none.
    IScreenInput* Field() const;
    /// The screen of saved games that is about to appear. Null when there is none.
    const IScreenInput* ComingList() const;
    /// Whether a key of this action went down. While the player types, keys that print a letter don't count.
    bool Fired(GameAction action) const;
    bool IsReachable(GameAction action) const;
    bool Prints(Control key) const;
    bool WentDown(int key) const { return _needs.Hands->WentDown({Device::Keyboard, key}); }

    const Needs _needs;
    Connection _frame = FrameLoop::Current().Each(FramePhase::EndOfFrame, [this] { LookBack(); });
    std::weak_ptr<IInputLayer> _shown;   // the layer that took keys in the latest picture
    std::weak_ptr<IInputLayer> _clicked; // the layer on which a click began
    Series _last[2];                     // one for clicks, one for keys and pad
    Series _before;                      // the latest clicks when `_shown` appeared
    double _shownAt = 0;                 // when `_shown` appeared, in seconds on the frames' clock
    bool _isLed = false;                 // the pad's stick has led the pointer since the latest press
    double _realSeconds = 0;             // at the latest picture
    double _stoodStillAt = -1;           // when the latest long frame ended, in seconds on the frames' clock
    bool _isTyping = false;
};

} // namespace Quillmere
