#pragma once

#include "engine/input/InputAction.hpp"

namespace Quillmere {

/// What keys and buttons can do. The letters A to Z and the digits 1 to 9 and 0 follow at the end.
enum class GameAction {
    Activate,
    Cancel,
    Up, // arrows, pad and stick
    Down,
    Left,
    Right,
    KeypadUp,
    KeypadDown,
    KeypadLeft,
    KeypadRight,
    Next,
    Previous,
    PageUp,
    PageDown,
    First,
    Last,
    Select, // the mouse's buttons
    Inspect,
    SelectKeys,
    InspectKeys,
    MapNorthUp,
    LeftShift,
    RightShift,
    Ctrl,
    Move,
    Look,
    Run,
    Ascend,
    Descend,
    Zoom,
    Swing,
    ToggleCombatOverlay,
    PanArena,
    RevealRareCredits,
    CheatCentral,
    Letters,
    Digits = Letters + 26,
    Count = Digits + 10,
};

/// A key that the player may change: one binding of one action.
struct RebindSlot {
    std::string Id;       // "forward_2"
    std::string Group;    // no key stands twice in "walk", "combat", "menus" or "map"
    std::string LabelKey; // of a text
    std::string Letter;   // of a hotkey
    std::string Section;  // the text over those that belong together; mostly none
    bool Second = false;  // another key for the same
    bool MouseButton = false;
    InputAction* Action = nullptr;
    int Index = 0;

    const std::string& DefaultPath() const { return Action->Default(Index); }
    const std::string& Path() const { return Action->Path(Index); }
};

/// All that the player can do, by which keys, and which of them he may change.
class GameActions {
public:
    explicit GameActions(Devices& devices);

    InputAction& operator[](GameAction action) const { return *_actions[static_cast<std::size_t>(action)]; }
    InputAction& Letter(int index) const { return (*this)[At(GameAction::Letters, index)]; }
    InputAction& Digit(int index) const { return (*this)[At(GameAction::Digits, index)]; }
    std::span<const RebindSlot> Slots() const { return _slots; }
    /// Once a frame.
    void Update();

private:
    static GameAction At(GameAction first, int index)
    {
        return static_cast<GameAction>(static_cast<int>(first) + index);
    }

    std::vector<std::unique_ptr<InputAction>> _actions;
    std::vector<RebindSlot> _slots;
};

} // namespace Quillmere
