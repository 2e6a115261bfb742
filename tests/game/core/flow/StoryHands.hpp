#pragma once

#include "tests/support/HeadlessGame.hpp"

namespace Quillmere {

/// What one presses to do a thing. "#…" is clicked, "" is done with the pointer.
struct Means {
    std::string_view name;
    std::array<std::string_view, 3> walk; // ahead, left, right
    std::array<std::string_view, 4> lead; // over the places of a screen: up, down, left, right
    std::string_view take, goOn, leave;
    std::string_view click; // where the pointer stands
};
inline constexpr Means ByMouse{"mouse", {"#imagebutton_72", "#imagebutton_75", "#imagebutton_77"}, {}, "", "", "", ""};
/// On the glass, where there is no mouse.
inline constexpr Means ByFinger{"finger", {"#touchpad_72", "#touchpad_75", "#touchpad_77"}, {}, "", "", "", ""};
inline constexpr Means ByKeys{
    "keys",
    {"<Keyboard>/w", "<Keyboard>/a", "<Keyboard>/d"},
    {"<Keyboard>/upArrow", "<Keyboard>/downArrow", "<Keyboard>/leftArrow", "<Keyboard>/rightArrow"},
    "<Keyboard>/enter",
    "<Keyboard>/space",
    "<Keyboard>/escape",
    "<Keyboard>/numpad5"};
inline constexpr Means ByPad{
    "pad",
    {"<Gamepad>/leftStick/up", "<Gamepad>/leftStick/left", "<Gamepad>/leftStick/right"},
    {"<Gamepad>/dpad/up", "<Gamepad>/dpad/down", "<Gamepad>/dpad/left", "<Gamepad>/dpad/right"},
    "<Gamepad>/buttonSouth",
    "<Gamepad>/buttonSouth",
    "<Gamepad>/buttonEast",
    "<Gamepad>/rightShoulder"};

/// Does what a player asks for with one device.
class StoryHands {
public:
    enum Step : std::uint8_t { Ahead, Left, Right };

    StoryHands(HeadlessGame& game, const Means& means, int framesASecond = 20)
        : _game(game), _hand(means.name == ByFinger.name ? game.finger : game.hand), _means(means),
          _framesASecond(framesASecond)
    {
    }

    const Means& With() const { return _means; }
    void Wait(double seconds)
    {
        _game.Frames(std::max(1, static_cast<int>(seconds * _framesASecond + 0.5)), 1.0 / _framesASecond);
    }

    /// Walks or turns as long as `goesOn` is true.
    void Walk(Step step, const std::function<bool()>& goesOn);
    /// A place of the screen that shows.
    void Choose(std::string_view what);
    /// The one thing that a screen asks for, or its button.
    void Confirm(std::string_view button);
    /// Takes a thing somewhere else.
    void Bring(std::string_view what, std::string_view to);
    void GoOn();  // somebody has spoken, or a page is read
    void Leave(); // what is open; on the way it opens the menu
    /// Where one clicks for that: a room's last place leads out.
    std::string WayOut() const;

    void PointAt(Vec2 place);
    void Click();

private:
    void Use(std::string_view path);
    void Hold(std::string_view path, bool isHeld);
    void LeadTo(std::string_view what);
    Vec2 Pointer() const;

    HeadlessGame& _game;
    Hand& _hand;
    const Means _means;
    const int _framesASecond;
};

} // namespace Quillmere
