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

/// The running game: what the player touches, sees and hears, the services, and the frame in which all move on.
///
/// Window, devices, panel, renderer, scene, sound and folders are services, too. They outlive the others.
class Game {
    // They outlive the services.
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
    /// Without a display. It draws only when somebody wants the picture, and sounds move on with its frames.
    Game(const Folders& folders, std::shared_ptr<HiddenWindow> window);
    Game(const Game&) = delete;
    Game& operator=(const Game&) = delete;
    ~Game();

    /// Starts the services and plays until the player leaves, or for at most so many frames. Throws what makes the game
    /// unplayable.
    void Run(StartRequest request, std::optional<int> mostFrames = {});
    /// Starts the services on a copy of the old game, and shows nothing yet.
    void Open(const Path& copy);

    /// All are composed, and none is made. Until `Build` others can be put in their places.
    Services services;

private:
    Game(const Folders& folders, std::shared_ptr<IWindow> window, std::shared_ptr<Renderer> renderer,
         std::shared_ptr<AudioOutput> sound);
    void TakeInput();
    void LayOut();
    void Draw();
};

} // namespace Quillmere
