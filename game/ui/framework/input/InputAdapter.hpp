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

/// Tells the layers, once a frame, what the player asks for: at most one thing a key.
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

    void TakeTyping();
    void TakeButtons();
    void TakeClick();
    /// Whatever comes first, but all that edits a text.
    void TakeKey();
    bool TakeEditing(IScreenInput& field);
    bool TakeHotkey();
    void TakeAnyKey();

    /// A press means what the player saw when he made it. What asks something, or tells it only once, must have been
    /// there for a moment. A hand that presses again and again means what it began on, until the new thing has been
    /// there for a second: so "Quit" pressed four times doesn't answer its own question. Of a click one says on what.
    bool IsMeant(const Ui::Element* clicked = nullptr) const;
    /// What goes down in this frame. None when nothing does.
    std::optional<Press> Pressed() const;
    /// Whether it is the last one, pressed again soon after.
    bool IsAgain(const Press& press) const;
    void LookBack();
    void Send(const UiIntent& intent);
    void Move(NavDirection direction);
    /// The field in which the player types. Null for none.
    IScreenInput* Field() const;
    /// The screen of saved games that is about to appear. Null for none.
    const IScreenInput* ComingList() const;
    /// While he types, a key that prints a letter does nothing else.
    bool Fired(GameAction action) const;
    bool IsReachable(GameAction action) const;
    bool Prints(Control key) const;
    bool WentDown(int key) const { return _needs.Hands->WentDown({Device::Keyboard, key}); }

    const Needs _needs;
    Connection _frame = FrameLoop::Current().Each(FramePhase::EndOfFrame, [this] { LookBack(); });
    std::weak_ptr<IInputLayer> _shown;   // the one that hears keys, in the picture that the player sees
    std::weak_ptr<IInputLayer> _clicked; // the one on which a click began
    Press _last;                         // of a click also where it was let go
    // In seconds; none pass while a slow disk keeps the screen standing still.
    double _shownAt = 0, _lastAt = -1, _begunAt = 0;
    bool _isTyping = false;
};

} // namespace Quillmere
