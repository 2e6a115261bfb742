#pragma once

#include "engine/services/EntryPoints.hpp"
#include "engine/tasks/FrameLoop.hpp"
#include "game/ui/framework/IScreenInput.hpp"
#include "game/ui/framework/input/GamePointer.hpp"
#include "game/ui/framework/input/InputLayerStack.hpp"

namespace Quillmere {

namespace Ui {
class Panel;
}
class IScreenNavigator;
class IWindow;

/// Tells the layers, once a frame, what the player asks for: at most one thing a key.
class InputAdapter final : public ITick {
public:
    struct Needs {
        std::shared_ptr<GameActions> Actions;
        std::shared_ptr<Devices> Hands;
        std::shared_ptr<GamePointer> Pointer;
        std::shared_ptr<InputLayerStack> Layers;
        std::shared_ptr<IScreenNavigator> Screens;
        std::shared_ptr<IWindow> Window;
        std::shared_ptr<Ui::Panel> Panel;
    };
    explicit InputAdapter(Needs needs);

    void Tick() override;

private:
    void TakeTyping();
    void TakeButtons();
    void TakeClick();
    /// Whatever comes first, but all that edits a text.
    void TakeKey();
    bool TakeEditing(IScreenInput& field);
    bool TakeHotkey();
    void TakeAnyKey();

    /// A question, or a list of games, has only just appeared. Until it can have been seen, a press means what was
    /// there before: so "Quit" pressed twice doesn't answer its own question. This holds for keys, pads, clicks and
    /// taps.
    bool IsUnseen() const;
    void Send(const UiIntent& intent);
    void Move(NavDirection direction);
    void LookAtLayers();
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
    std::weak_ptr<IInputLayer> _before;  // the layer on top before this frame's clicks were heard
    std::weak_ptr<IInputLayer> _clicked; // the one on which a click began
    std::weak_ptr<IInputLayer> _shown;   // the one that hears keys
    double _shownAt = 0;                 // in seconds; none pass while a slow disk keeps the screen standing still
    Connection _frame = FrameLoop::Current().Each(FramePhase::EndOfFrame, [this] { LookAtLayers(); });
    // What is typed and chosen before the list appears: some know already how they call their game, or where it stands.
    std::vector<std::function<void(IScreenInput&)>> _early;
    bool _isTyping = false;
};

} // namespace Quillmere
