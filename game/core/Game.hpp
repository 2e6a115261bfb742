#pragma once

#include "engine/services/Services.hpp"

#include <vector>

namespace Quillmere {

class AudioOutput;
class Devices;
class GameActions;
struct GameExit;
class GamePointer;
struct Folders;
class HiddenWindow;
class IWindow;
struct StartRequest;
class Renderer;
class Window;

namespace Ui {
class Panel;
}

/// The running program: owns window, input devices, renderer and sound, and offers them to all other services.
class Game {
    // Declared before `services`, which use them until the end.
    const std::shared_ptr<IWindow> _window;
    const std::shared_ptr<Devices> _devices;
    const std::shared_ptr<GameActions> _actions;
    const std::shared_ptr<GamePointer> _pointer;
    const std::shared_ptr<Renderer> _renderer;
    const std::shared_ptr<Ui::Panel> _panel;
    const std::shared_ptr<Scene> _scene;
    const std::shared_ptr<AudioOutput> _sound;
    const std::shared_ptr<GameExit> _exit;
    std::vector<Connection> _frame;

public:
    Game(const Folders& folders, std::shared_ptr<Window> window);
    /// Runs without a display, for tests and tools. Draws only when a picture is asked for.
    Game(const Folders& folders, std::shared_ptr<HiddenWindow> window);
    Game(const Game&) = delete;
    Game& operator=(const Game&) = delete;
    ~Game();

    /// Plays until the player quits, or for `mostFrames` frames. Throws when the game can't be played.
    void Run(StartRequest request, std::optional<int> mostFrames = {});
    /// Starts the services with the copy of the old game in this folder, and shows nothing yet.
    void Open(const Path& copy);

    /// The constructor registers all services. A test can replace some of them before `Run` or `Open` starts them.
    Services services;

private:
    Game(const Folders& folders, std::shared_ptr<IWindow> window, std::shared_ptr<Renderer> renderer,
         std::shared_ptr<AudioOutput> sound);
    void TakeInput();
    void LayOut();
    void Draw();
};

} // namespace Quillmere
