/*
 * Makes an InputAction for each GameAction and binds the default keys from the Places table. The
 * constructor goes through the table once, from top to bottom, and adds a RebindSlot for each key
 * that has an id. A slot points to its action and tells by Index which of the bindings is meant,
 * so the order of an action's rows decides the indices. Afterwards Update passes each frame on to
 * the actions, and Hotkey finds the action of a letter in the current language.
 */
#include "game/ui/framework/input/GameActions.hpp"

#include "game/text/LanguagePacks.hpp"
#include "game/text/LetterHotkeys.hpp"

namespace Quillmere {

namespace {

using enum GameAction;

/// A key of an action, and its texts on the page of controls. Without an id the player can't change the key.
struct Place {
    GameAction action;
    std::string_view path;
    std::string_view group = {}, id = {}, label = {};
};

// Move and PanArena have four keys in a row: up, down, left, right. An id with "_2" is an action's second key.
constexpr Place Places[] = {
    {Move, "<Keyboard>/w", "walk", "forward", "forward"},
    {Move, "<Keyboard>/s", "walk", "back", "back"},
    {Move, "<Keyboard>/a", "walk", "turn_left", "turn_left"},
    {Move, "<Keyboard>/d", "walk", "turn_right", "turn_right"},
    {Move, "<Keyboard>/upArrow", "walk", "forward_2", "forward"},
    {Move, "<Keyboard>/downArrow", "walk", "back_2", "back"},
    {Move, "<Keyboard>/leftArrow", "walk", "turn_left_2", "turn_left"},
    {Move, "<Keyboard>/rightArrow", "walk", "turn_right_2", "turn_right"},
    {Move, "<Gamepad>/leftStick"},
    {Look, "<Mouse>/delta"},
    {Look, "<Gamepad>/rightStick"},
    {Run, "<Keyboard>/leftShift"},
    {Run, "<Gamepad>/leftShoulder"},
    {Ascend, "<Keyboard>/space"},
    {Descend, "<Keyboard>/leftCtrl"},
    {Zoom, "<Mouse>/scroll/y"},

    {Swing, "<Mouse>/middleButton", "combat", "swing", "swing"},
    {ToggleCombatOverlay, "<Keyboard>/g", "combat", "combat_overlay", "combat_overlay"},
    {PanArena, "<Keyboard>/upArrow", "combat", "pan_up", "pan_up"},
    {PanArena, "<Keyboard>/downArrow", "combat", "pan_down", "pan_down"},
    {PanArena, "<Keyboard>/leftArrow", "combat", "pan_left", "pan_left"},
    {PanArena, "<Keyboard>/rightArrow", "combat", "pan_right", "pan_right"},

    {Activate, "<Keyboard>/enter", "menus", "activate", "activate"},
    {Activate, "<Keyboard>/numpadEnter", "menus", "activate_2", "activate"},
    {Activate, "<Gamepad>/buttonSouth"},
    {Cancel, "<Keyboard>/escape", "menus", "cancel", "cancel"},
    {Cancel, "<Gamepad>/buttonEast"},
    {Up, "<Keyboard>/upArrow", "menus", "nav_up", "up"},
    {Down, "<Keyboard>/downArrow", "menus", "nav_down", "down"},
    {Left, "<Keyboard>/leftArrow", "menus", "nav_left", "left"},
    {Right, "<Keyboard>/rightArrow", "menus", "nav_right", "right"},
    {KeypadUp, "<Keyboard>/numpad8", "menus", "nav_up_2", "up"},
    {KeypadDown, "<Keyboard>/numpad2", "menus", "nav_down_2", "down"},
    {KeypadLeft, "<Keyboard>/numpad4", "menus", "nav_left_2", "left"},
    {KeypadRight, "<Keyboard>/numpad6", "menus", "nav_right_2", "right"},
    {Up, "<Gamepad>/dpad/up"},
    {Down, "<Gamepad>/dpad/down"},
    {Left, "<Gamepad>/dpad/left"},
    {Right, "<Gamepad>/dpad/right"},
    {Up, "<Gamepad>/leftStick/up"},
    {Down, "<Gamepad>/leftStick/down"},
    {Left, "<Gamepad>/leftStick/left"},
    {Right, "<Gamepad>/leftStick/right"},
    {Next, "<Keyboard>/tab", "menus", "next", "next"},
    {Previous, "<Keyboard>/backspace", "menus", "previous", "previous"},
    {PageUp, "<Keyboard>/pageUp", "menus", "page_up", "page_up"},
    {PageDown, "<Keyboard>/pageDown", "menus", "page_down", "page_down"},
    {First, "<Keyboard>/home", "menus", "first", "first"},
    {Last, "<Keyboard>/end", "menus", "last", "last"},
    {Select, "<Mouse>/leftButton", "menus", "select", "select"},
    {Inspect, "<Mouse>/rightButton", "menus", "inspect", "inspect"},
    {SelectKeys, "<Keyboard>/numpad5", "menus", "select_key", "select_key"},
    {SelectKeys, "<Keyboard>/numpad0", "menus", "select_key_2", "select_key"},
    {InspectKeys, "<Keyboard>/numpadPlus", "menus", "inspect_key", "inspect_key"},
    {SelectKeys, "<Gamepad>/rightShoulder"},
    {InspectKeys, "<Gamepad>/buttonNorth"},
    {Use, "<Gamepad>/buttonWest"},
    {MapNorthUp, "<Keyboard>/n", "map", "map_north_up", "north_up"},
    {Letters, "hotkeys"},
    {LeftShift, "<Keyboard>/leftShift", "menus", "left_shift", "shift_left"},
    {LeftShift, "<Gamepad>/leftShoulder"},
    {RightShift, "<Keyboard>/rightShift", "menus", "right_shift", "shift_right"},
    {Ctrl, "<Keyboard>/leftCtrl", "menus", "ctrl", "ctrl"},
    {Ctrl, "<Keyboard>/rightCtrl", "menus", "ctrl_2", "ctrl"},

    {RevealRareCredits, "<Keyboard>/n"},
    {CheatCentral, "<Keyboard>/k"},
};

// Makes the key of a text from its last part: "forward" gives "port:template:controls_forward".
std::string TextKey(std::string_view end)
{
    return fmt::format("port:template:controls_{}", end);
}

} // namespace

GameActions::GameActions(Devices& devices)
{
    // The position in _actions is the value of the enum, which operator[] relies on. Count lies
    // behind the 26 letters and 10 digits, so these get actions of their own, though the enum
    // names just the first of each. The slots keep plain pointers to these objects, so none may be
    // replaced while the slots exist.
    for (int i = 0; i < static_cast<int>(GameAction::Count); i++)
        _actions.push_back(std::make_unique<InputAction>(devices));

    // Binds one letter or digit and adds its slot: 'a' gives the id "hotkey_a" and the letter "A",
    // while a digit stays as it is. Index is left at 0, since this is the action's first binding.
    const auto addHotkey = [&](InputAction& action, char letter, const std::string& path) {
        action.Bind(path);
        _slots.push_back({.Id = fmt::format("hotkey_{}", letter),
                          .Group = "menus",
                          .LabelKey = TextKey("hotkey"),
                          .Letter = std::string(1, static_cast<char>(std::toupper(letter))),
                          .Section = TextKey("group_hotkeys"),
                          .Action = &action});
    };
    // Goes by pointer, because a group of four keys uses up four rows in one round.
    for (const Place* place = std::begin(Places); place != std::end(Places); place++) {
        // This row is a mark and its path is not bound: it settles where the hotkeys stand among
        // the slots.
        if (place->action == Letters) {
            for (int i = 0; i < 26; i++)
                addHotkey(Letter(i), static_cast<char>('a' + i),
                          fmt::format("<Keyboard>/#({})", static_cast<char>('a' + i)));
            for (int i = 0; i < 10; i++) {
                // The digits follow the keyboard, not their value: Digit(0) is the key 1, and
                // Digit(9) is the key 0.
                const char digit = "1234567890"[i];
                addHotkey(Digit(i), digit, fmt::format("<Keyboard>/{}", digit));
            }
            continue;
        }
        InputAction& action = (*this)[place->action];
        // The id tells the rows of four from the single ones: the gamepad's stick also belongs to
        // Move, but has no id and is bound alone.
        const bool isGroup = (place->action == Move || place->action == PanArena) && !place->id.empty();
        const int keys = isGroup ? 4 : 1;
        // Taken before binding, which adds to the count. A group has an entry of its own ahead of
        // its keys, hence the 1: for Move, which has no bindings yet, the slots of w, s, a and d
        // get 1 to 4.
        const int first = action.Count() + (isGroup ? 1 : 0);
        // Reads this row and the three after it, so a group has to stay complete and in the order
        // up, down, left, right.
        if (isGroup)
            action.BindKeys(place[0].path, place[1].path, place[2].path, place[3].path);
        else
            action.Bind(place->path);
        const bool isModifier = place->action == LeftShift || place->action == RightShift || place->action == Ctrl;
        for (int i = 0; i < keys && !place->id.empty(); i++) {
            _slots.push_back({.Id = std::string(place[i].id),
                              .Group = std::string(place[i].group),
                              .LabelKey = TextKey(place[i].label),
                              .Section = isModifier ? TextKey("group_modifiers") : "",
                              .Second = place[i].id.ends_with("_2"),
                              .MouseButton = place->action == Select || place->action == Inspect,
                              .Action = &action,
                              .Index = first + i});
        }
        // The loop itself adds the last step: after a group 3 and 1 make 4, after a single key 0
        // and 1 make 1.
        place += keys - 1;
    }
}

InputAction& GameActions::Hotkey(char32_t letter) const
{
    // A letter that the language hasn't moved stands for itself.
    const char32_t moved = LetterHotkeys::Moved(*LanguagePacks::Current(), letter).value_or(letter);
    // Counts from 'a', so 'c' gives Letter(2). Nothing checks the range: a capital or another
    // character would lead to a different action or outside the list.
    return Letter(static_cast<int>(moved - U'a'));
}

void GameActions::Update()
{
    // GamePointer::Update reads from the actions what went down or up, so this has to run before
    // it in a frame.
    for (const auto& action : _actions)
        action->Update();
}

} // namespace Quillmere
