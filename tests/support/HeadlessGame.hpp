#pragma once

#include "engine/graphics/Image.hpp"
#include "engine/input/Devices.hpp"
#include "game/core/Game.hpp"
#include "tests/support/Hand.hpp"
#include "tests/support/TestFolder.hpp"
#include "tests/support/TestLoop.hpp"

namespace Quillmere {

/// The whole game without a display, for tests and tools, with an empty folder for what is saved. Each thing that the
/// player does takes a frame, in which the game sees it.
class HeadlessGame : public TestLoop {
    TestFolder _folder;
    std::shared_ptr<HiddenWindow> _window;
    Game _game;

public:
    /// `change` may replace services: s.Put<IDialogManager>(dialogs). `copy` is a folder with the old game; without it
    /// the made-up one is played.
    explicit HeadlessGame(const std::function<void(Services&)>& change = {}, int width = 1600, int height = 1200,
                          const Path& copy = {});

    Services& services = _game.services;
    HiddenWindow& window = *_window;
    Ui::Panel& panel = services.Get<Ui::Panel>();
    Hand hand; // holds the mouse
    Hand finger;

    // Keys and buttons are named by their paths: "<Keyboard>/enter", "<Gamepad>/buttonSouth".
    void Tap(std::string_view path);
    void Hold(std::string_view path);
    void LetGo(std::string_view path);
    /// Tilts a stick, such as "<Gamepad>/leftStick", from -1 to 1 each way, y upwards.
    void Tilt(std::string_view stick, Vec2 way);
    /// Types key by key. The game hears the letters only while it wants text.
    void Type(std::string_view text);

    /// Where on the panel a place of the world is seen.
    Vec2 SeenAt(Vec3 place) const;
    /// The latest frame. To look at it: WriteFile("screen.png", EncodePng(game.Picture())).
    Image Picture();

private:
    void Feed(DeviceEvent event);
    void Press(std::string_view path, bool down);
};

} // namespace Quillmere
