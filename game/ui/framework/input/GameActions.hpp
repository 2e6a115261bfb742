#pragma once

#include "engine/input/InputAction.hpp"

namespace Quillmere {

/// What keys and buttons can do. `Letters` is the first of the letters A to Z, `Digits` the first of 1 to 9 and 0.
enum class GameAction {
    Activate,
    Cancel,
    Up, // arrow keys and gamepad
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
    Select, // the left mouse button; Inspect is the right one
    Inspect,
    SelectKeys, // keys that click where the pointer stands
    InspectKeys,
    Use, // the old key U, for pads: uses what is marked in a pack, and opens the pack in a fight of the old look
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

// On the road and in a fight, a key that does one of these presses no button, though the player has bound it to one.
inline constexpr GameAction RoadActions[] = {GameAction::Move};
inline constexpr GameAction OldFightActions[] = {GameAction::ToggleCombatOverlay};
inline constexpr GameAction FightActions[] = {GameAction::ToggleCombatOverlay, GameAction::PanArena, GameAction::Swing};

/// A key that the player may change: one binding of one action.
struct RebindSlot {
    std::string Id;       // "forward_2"
    std::string Group;    // "walk", "combat", "menus" or "map": within a group each key has one action
    std::string LabelKey; // the text that names the action
    std::string Letter;   // the hotkey's letter or digit; empty for other keys
    std::string Section;  // the heading over slots that belong together; mostly empty
    bool Second = false;  // the second key of an action
    bool MouseButton = false;
    InputAction* Action = nullptr;
    int Index = 0;

    const std::string& DefaultPath() const { return Action->Default(Index); }
    const std::string& Path() const { return Action->Path(Index); }
};

class GameActions {
public:
    explicit GameActions(Devices& devices);

    InputAction& operator[](GameAction action) const { return *_actions[static_cast<std::size_t>(action)]; }
    InputAction& Letter(int index) const { return (*this)[At(GameAction::Letters, index)]; }
    /// What presses the button of an English letter, from "a" to "z": a language may have moved it.
    InputAction& Hotkey(char32_t letter) const;
    InputAction& Digit(int index) const { return (*this)[At(GameAction::Digits, index)]; }
    std::span<const RebindSlot> Slots() const { return _slots; }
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
