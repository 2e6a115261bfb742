#pragma once

#include "engine/graphics/Image.hpp"
#include "engine/input/Devices.hpp"
#include "game/core/Game.hpp"
#include "tests/support/Hand.hpp"
#include "tests/support/TestFolder.hpp"
#include "tests/support/TestLoop.hpp"

namespace Quillmere {

/// The whole game without a display, on the made-up copy of the old one and with an empty folder for what is saved. The
/// test is the player: what he does takes the frame in which the game sees it.
class HeadlessGame : public TestLoop {
    TestFolder _folder;
    std::shared_ptr<HiddenWindow> _window;
    Game _game;

public:
    /// `change` puts the test's own services in the places of the game's: s.Put<IDialogManager>(dialogs).
    explicit HeadlessGame(const std::function<void(Services&)>& change = {}, int width = 1600, int height = 1200);

    Services& services = _game.services;
    Ui::Panel& panel = services.Get<Ui::Panel>();
    Hand hand; // with the mouse
    Hand finger;

    // Keys and buttons by their paths: "<Keyboard>/enter", "<Gamepad>/buttonSouth"
    void Tap(std::string_view path);
    void Hold(std::string_view path);
    void LetGo(std::string_view path);
    /// "<Gamepad>/leftStick", from -1 to 1 each way, y upwards.
    void Tilt(std::string_view stick, Vec2 way);
    /// Key by key. The game hears the letters only while it wants text.
    void Type(std::string_view text);

    /// Where something of the world is seen, on the panel.
    Vec2 SeenAt(Vec3 place) const;
    /// What the latest frame shows. To look at it: WriteFile("screen.png", EncodePng(game.Picture())).
    Image Picture();

private:
    void Feed(DeviceEvent event);
    void Press(std::string_view path, bool down);
};

} // namespace Quillmere
