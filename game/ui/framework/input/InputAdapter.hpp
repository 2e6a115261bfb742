#pragma once

#include "engine/services/EntryPoints.hpp"
#include "engine/tasks/FrameLoop.hpp"
#include "game/ui/framework/IScreenInput.hpp"
#include "game/ui/framework/input/GamePointer.hpp"
#include "game/ui/framework/input/InputLayerStack.hpp"

namespace Quillmere {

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
    };
    explicit InputAdapter(Needs needs) : _needs(std::move(needs)) {}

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

    void Send(const UiIntent& intent) { _needs.Layers->Dispatch(intent); }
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
    std::weak_ptr<IInputLayer> _before;  // the layer on top before this frame's clicks were heard
    std::weak_ptr<IInputLayer> _clicked; // the one on which a click began
    Connection _frame = FrameLoop::Current().Each(FramePhase::EndOfFrame, [this] { _before = _needs.Layers->Top(); });
    // What is typed and chosen before the list appears: some know already how they call their game, or where it stands.
    std::vector<std::function<void(IScreenInput&)>> _early;
    bool _isTyping = false;
};

} // namespace Quillmere
