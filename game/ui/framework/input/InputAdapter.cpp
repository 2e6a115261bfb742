/*
 * Turns what the player's devices report in a frame into intents for the layer stack. Tick takes
 * typed text first, then buttons, clicks and at most one other key, and at its end decides whether
 * the window should deliver text from now on. Intents go through Send, which asks the press rule
 * whether the player can have meant what is shown; moves of the focus skip that question. LookBack
 * runs at the end of the frame and keeps track of the layer on which a pad has led the pointer.
 * The typing flag changes only at the end of Tick, so keys are judged by the state before them.
 */
#include "game/ui/framework/input/InputAdapter.hpp"

#include "engine/base/Text.hpp"
#include "engine/input/Controls.hpp"
#include "engine/platform/IWindow.hpp"
#include "engine/ui/Panel.hpp"
#include "game/text/LanguagePacks.hpp"
#include "game/text/LetterHotkeys.hpp"
#include "game/ui/framework/IActionHandler.hpp"
#include "game/ui/framework/IFilePickerSource.hpp"
#include "game/ui/framework/ScreenNavigator.hpp"
#include "game/ui/framework/templates/FilePicker.hpp"

namespace Quillmere {

using enum GameAction;

namespace {
// Keys by their places, which edit a text whatever else they are bound to.
enum FixedKey { Enter = 40, Escape = 41, BackspaceKey = 42, SpaceKey = 44, CommaKey = 54, PeriodKey = 55 };
constexpr int HomeKey = 74, DeleteKey = 76, EndKey = 77;
// Both ends of the keypad's range belong to it.
constexpr int CapsLock = 57, ScrollLock = 71, NumLock = 83, FirstOfKeypad = 84, LastOfKeypad = 99;
} // namespace

// The rule is built from `_needs`, since the argument has been moved from by then. This relies on
// `_needs` being declared before `_rule`.
InputAdapter::InputAdapter(Needs needs)
    : _needs(std::move(needs)), _rule({_needs.Actions, _needs.Hands, _needs.Pointer, _needs.Layers, _needs.Panel})
{
    // Listens at the root on the way down, so a press that isn't meant stops before it reaches the
    // element under the pointer.
    _needs.Panel->Root().On<Ui::PointerDown>(
        [this](Ui::PointerDown& press) {
            if (!_rule.IsMeant(press.target))
                press.Stop();
        },
        Ui::Phase::Down);
    _needs.Hands->isEarly = [this](const DeviceEvent& event) { return IsEarly(event); };
}

void InputAdapter::LookBack()
{
    _rule.LookBack();
    const auto wentDown = [this](GameAction action) { return (*_needs.Actions)[action].WentDown(); };
    // The layer stays remembered after the stick is let go, so that a later Activate still counts
    // as led. A press of Activate, Cancel or SelectKeys doesn't end this, any other press does.
    if (_needs.Pointer->IsLed())
        _ledOn = _rule.Shown();
    else if (_rule.HasPress() && !wentDown(Activate) && !wentDown(Cancel) && !wentDown(SelectKeys))
        _ledOn.reset(); // the player goes on with other keys or a mouse
}

void InputAdapter::Send(const UiIntent& intent)
{
    if (_rule.IsMeant())
        _needs.Layers->Dispatch(intent);
}

IScreenInput* InputAdapter::Field() const
{
    // The top screen is null while its layer doesn't hear, so text typed then reaches no field.
    IScreenInput* const screen = _needs.Layers->TopScreen();
    return screen && screen->WantsText() ? screen : nullptr;
}

void InputAdapter::Tick()
{
    // Text goes first: if "ab" and Enter arrive in one frame, the field has both letters before
    // Enter is acted on.
    TakeTyping();
    TakeButtons();
    TakeClick();
    TakeKey();
    // Asked after the keys have acted, since they may have opened or closed a screen. A field in
    // use decides first, then a coming list, and only without either the next event.
    const IScreenInput* const coming = ComingList();
    const DeviceEvent* const next = _needs.Hands->Next();
    const bool isTyping = Field() || (coming ? coming->WantsText() : next && IsEarly(*next)); // "S", and then a name
    if (isTyping != _isTyping) {
        _isTyping = isTyping;
        _needs.Window->SetTextInput(isTyping);
    }
}

// With a layer shown, no event is early. A coming list claims every event; another coming menu
// claims only the press of the key bound to its one letter, and 0 means that it has none.
bool InputAdapter::IsEarly(const DeviceEvent& event) const
{
    if (_rule.Shown())
        return false;
    if (ComingList())
        return true;
    const ScreenPtr screen = _needs.Screens->Coming();
    const auto* const menu = dynamic_cast<const IActionHandler*>(screen.get());
    const char32_t letter = menu ? menu->LetterByHeart() : 0;
    return letter && event.kind == DeviceEvent::Key && event.down &&
           _needs.Actions->Hotkey(letter).Binds({Device::Keyboard, event.index});
}

const IScreenInput* InputAdapter::ComingList() const
{
    const ScreenPtr screen = _needs.Screens->Coming();
    // Both casts go across to other interfaces of the same screen, so a list that doesn't handle
    // keys itself gives null too.
    const bool isList = dynamic_cast<const IFilePickerSource*>(screen.get()) != nullptr;
    return isList ? dynamic_cast<const IScreenInput*>(screen.get()) : nullptr;
}

void InputAdapter::TakeTyping()
{
    for (const char32_t letter : CodePoints(_needs.Hands->Typed() + _needs.Hands->TypedEarly())) {
        // The field is looked up anew for each letter, as the one before may have closed it.
        // Control characters are dropped here, because editing keys reach the field through
        // TakeEditing.
        if (IScreenInput* const field = Field(); field && letter >= U' ' && letter != 0x7F)
            field->OnText(letter);
    }
}

// ---- Which keys count

bool InputAdapter::Prints(Control key) const
{
    if (key.device != Device::Keyboard)
        return false;
    // A keypad key counts as printing only if text has arrived in this frame. With Num Lock off,
    // its 8 brings no text and remains an arrow.
    if (key.index >= FirstOfKeypad && key.index <= LastOfKeypad) // digits or arrows, as Num Lock has it
        return !_needs.Hands->Typed().empty();
    // A name of one character means a letter, digit or sign: "A" prints, "F1" doesn't. Space is
    // known by its place, whatever its name.
    return key.index == SpaceKey || CodePoints(_needs.Hands->DisplayName(key)).size() == 1;
}

bool InputAdapter::Fired(GameAction action) const
{
    const InputAction& asked = (*_needs.Actions)[action];
    if (!asked.WentDown())
        return false;
    // If Up is bound to both W and an arrow, W doesn't move the focus while the player types, but
    // the arrow does. When both go down in one frame, W rules out the action for that frame.
    return !_isTyping || !std::ranges::any_of(_needs.Hands->AllWentDown(),
                                              [&](Control key) { return asked.Binds(key) && Prints(key); });
}

/// Whether the player's keyboard and mouse have a key for it. While he types, it must be one that prints no letter, and
/// not the second one: many keyboards lack the keypad.
bool InputAdapter::IsReachable(GameAction action) const
{
    return std::ranges::any_of(_needs.Actions->Slots(), [&](const RebindSlot& slot) {
        // Slots of other actions yield no key, and neither does a path for which no control is
        // found.
        const auto key = slot.Action == &(*_needs.Actions)[action] ? _needs.Hands->Find(slot.Path()) : std::nullopt;
        return key && !(_isTyping && (slot.Second || Prints(*key)));
    });
}

// ---- What they ask for

void InputAdapter::TakeButtons()
{
    // Enter and Escape stand in only while their action has no usable key. If Activate is bound to
    // E alone, E prints during typing and Enter takes over. Were they to act regardless, a player
    // who has bound Enter to something else would get both. TakeAnyKey repeats these tests and
    // must stay in step.
    if (Fired(Activate) || (WentDown(Enter) && !IsReachable(Activate)))
        Take();
    if (Fired(Cancel) || (WentDown(Escape) && !IsReachable(Cancel)))
        Send({UiIntent::Cancel});
    if (Fired(Up))
        Move(NavDirection::Up);
    if (Fired(Down))
        Move(NavDirection::Down);
    if (Fired(Left))
        Move(NavDirection::Left);
    if (Fired(Right))
        Move(NavDirection::Right);
}

/// A list takes Enter wherever the mouse was left. But who leads the pointer to "Cancel" with a pad means "Cancel".
void InputAdapter::Take()
{
    const auto shown = _rule.Shown();
    // `shown` is tested first because two null layers would compare equal and pass for led.
    const bool isLed = shown && shown == _ledOn.lock();
    if (!isLed || !dynamic_cast<const IFilePickerSource*>(_needs.Layers->TopScreen()))
        return Send({UiIntent::Activate});
    // Pick needs the panel's coordinates, while Feed takes the position as it is on the screen.
    // The row is looked at before the first click, which may change its mark.
    const Ui::ElementPtr pointed = _needs.Panel->Pick(_needs.Panel->FromScreen(_needs.Hands->position));
    const bool isMarked = pointed && pointed->HasClass(FilePicker::MarkedRow);
    // A row already marked gets Down, Up, Down, Up; anything else gets a single Down and Up.
    for (int clicks = isMarked ? 2 : 1; clicks > 0; clicks--) {
        for (const auto kind : {PointerInput::Down, PointerInput::Up})
            _needs.Panel->Feed({.kind = kind, .position = _needs.Hands->position});
    }
}

void InputAdapter::Move(NavDirection direction)
{
    _needs.Layers->Dispatch({UiIntent::MoveFocus, direction}); // takes nothing back: it counts at once
}

/// A click counts as a key that asks to go on, where it began. One that is broken off, as the window is left, doesn't.
void InputAdapter::TakeClick()
{
    const auto skips = [this](PointerButton button) {
        // The target is asked for at each input, since an earlier one in the same frame may have
        // changed it.
        const auto target = _needs.Layers->Target();
        return button == PointerButton::Primary ||
               (button == PointerButton::Secondary && target && target->TakesEitherButton());
    };
    for (const PointerInput& input : _needs.Pointer->Inputs()) {
        // Stands before the test of the button, so a broken-off click is forgotten whichever
        // button the input names.
        if (input.kind == PointerInput::Cancel || Swipes(input)) {
            _clicked.reset();
        } else if (!skips(input.button)) {
            continue;
        } else if (input.kind == PointerInput::Down) {
            // If the press isn't meant, no layer is remembered and the release that follows asks
            // for nothing.
            _clicked = _rule.IsMeant() ? _rule.Shown() : nullptr;
            _click = input;
        } else if (input.kind == PointerInput::Up && input.pointer == _click.pointer &&
                   std::exchange(_clicked, {}).lock() == _needs.Layers->Target()) {
            Send({UiIntent::Skip});
        }
    }
}

/// Whether a finger that has come down on a question moves on, as one does to look around. Pages are turned like that.
bool InputAdapter::Swipes(const PointerInput& input) const
{
    const auto layer = _clicked.lock();
    // On a layer that only tells something, a finger may move and still click. A mouse never
    // swipes.
    if (!layer || layer->OnlyTells() || !input.touch || input.pointer != _click.pointer)
        return false;
    const Ui::Panel& panel = *_needs.Panel;
    // Both points are converted before they are compared, as the slack is in the panel's units.
    // With a slack of 10, a move by (6, 8) has length 10 and is still a click; (6, 9) is a swipe.
    return Length(panel.FromScreen(input.position) - panel.FromScreen(_click.position)) > panel.FingerSlack();
}

void InputAdapter::TakeKey()
{
    IScreenInput* const field = Field();
    if (field && TakeEditing(*field))
        return;
    const GameActions& actions = *_needs.Actions;
    // A Shift released in this very frame still counts, or a quick Shift with Next would go
    // forward instead of back.
    const bool shift = actions[LeftShift].IsPressed() || actions[LeftShift].WentUp() ||
                       actions[RightShift].IsPressed() || actions[RightShift].WentUp();
    if (Fired(Next))
        return Move(shift ? NavDirection::Previous : NavDirection::Next);
    if (Fired(Previous) && !field)
        return Move(NavDirection::Previous);
    // Up and Down on the keypad leave a field, while TakeEditing has already used Left and Right
    // for the caret.
    if (Fired(KeypadUp))
        return Move(NavDirection::Up);
    if (Fired(KeypadDown))
        return Move(NavDirection::Down);
    // Nothing below may run during typing, or each letter would act as a hotkey as well.
    if (field)
        return;
    if (Fired(KeypadLeft))
        return Move(NavDirection::Left);
    if (Fired(KeypadRight))
        return Move(NavDirection::Right);
    if (Fired(PageUp))
        return Move(NavDirection::PageUp);
    if (Fired(PageDown))
        return Move(NavDirection::PageDown);
    // Without such a screen, the keys for First and Last go on to the hotkeys and then to
    // TakeAnyKey.
    if (_needs.Layers->TopScreen()) {
        if (Fired(First))
            return Move(NavDirection::First);
        if (Fired(Last))
            return Move(NavDirection::Last);
    }
    if (!TakeHotkey())
        TakeAnyKey();
}

bool InputAdapter::TakeEditing(IScreenInput& field)
{
    // All keys are read before the first edit acts. Home with Delete in one frame thus moves the
    // caret and then deletes there. Left and Right go through Fired, so that a keypad digit is
    // typed and doesn't move the caret.
    const std::pair<bool, EditKey> edits[] = {
        {WentDown(HomeKey), EditKey::Home},           {WentDown(EndKey), EditKey::End},
        {Fired(KeypadLeft), EditKey::Left},           {Fired(KeypadRight), EditKey::Right},
        {WentDown(BackspaceKey), EditKey::Backspace}, {WentDown(DeleteKey), EditKey::Delete},
    };
    bool isTaken = false;
    for (const auto& [wentDown, key] : edits) { // of two keys pressed at once, the one that moves the caret comes first
        if (wentDown)
            field.OnEdit(key);
        isTaken |= wentDown;
    }
    return isTaken;
}

// True means that the key is used up, even if nothing was sent for it; TakeAnyKey then leaves it
// alone.
bool InputAdapter::TakeHotkey()
{
    const GameActions& actions = *_needs.Actions;
    const auto top = _needs.Layers->Top();
    // Use stands for "u" whatever key it is bound to.
    if (actions[Use].WentDown()) {
        Send({UiIntent::Accelerator, {}, U'u'});
        return true;
    }
    for (int i = 0; i < 26; i++) {
        if (!actions.Letter(i).WentDown())
            continue;
        const char32_t typed = U'a' + static_cast<char32_t>(i);
        // A letter may resolve to none in the current language. It still ends the search, so it
        // doesn't skip anything.
        const auto meant = top && top->TakesLettersAsTyped() ? std::optional(typed)
                                                             : LetterHotkeys::Resolve(*LanguagePacks::Current(), typed);
        if (meant)
            Send({UiIntent::Accelerator, {}, *meant});
        return true;
    }
    // Index 0 is the digit 1 and index 9 is 0. On a layer that takes any key, digits aren't
    // hotkeys and go on to TakeAnyKey.
    for (int i = 0; i < 10 && top && !top->TakesAnyKey(); i++) {
        if (actions.Digit(i).WentDown()) {
            Send({UiIntent::Accelerator, {}, U"1234567890"[i]});
            return true;
        }
    }
    return false;
}

void InputAdapter::TakeAnyKey()
{
    // TakeButtons has already acted on these, and a Skip on top would answer twice.
    const bool isUsed = (WentDown(Enter) && !IsReachable(Activate)) || (WentDown(Escape) && !IsReachable(Cancel));
    if (isUsed)
        return;
    // Modifiers and locks ask for nothing alone, and keys bound to the listed actions are acted on
    // elsewhere.
    const auto asksNothingElse = [&](Control key) {
        if (key.device != Device::Keyboard || (key.index >= Controls::LeftCtrl && key.index <= Controls::RightMeta) ||
            key.index == CapsLock || key.index == ScrollLock || key.index == NumLock)
            return false;
        // The click of a key asks by itself.
        const GameAction claims[] = {Activate, Cancel, Up, Down, Left, Right, SelectKeys, LeftShift, RightShift, Ctrl};
        return std::ranges::none_of(claims, [&](GameAction action) { return (*_needs.Actions)[action].Binds(key); });
    };
    const auto pressed = _needs.Hands->AllWentDown();
    // The first fitting key wins, so Shift and F5 pressed in one frame still give F5.
    const auto key = std::ranges::find_if(pressed, asksNothingElse);
    if (key == pressed.end())
        return;
    // The letter goes along so that a layer can try it as a hotkey before it skips. For other keys
    // it is 0.
    const char32_t letter = key->index == SpaceKey    ? U' '
                            : key->index == CommaKey  ? U','
                            : key->index == PeriodKey ? U'.'
                                                      : 0;
    Send({UiIntent::Skip, {}, letter});
}

} // namespace Quillmere
