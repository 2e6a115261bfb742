/*
 * Joins the engine's parts to the frame loop and runs the game on them. The constructor connects
 * input, layout, drawing and presenting to their phases of a frame, puts the shared objects into
 * the container and registers the other services. `Run` or `Open` then builds these services;
 * `Run` also launches the start sequence and keeps the loop going until `GameExit` is set. The
 * destructor takes things down in a fixed order, because services and scene hold each other.
 */
#include "game/core/Game.hpp"

#include "engine/assets/Assets.hpp"
#include "engine/audio/AudioOutput.hpp"
#include "engine/graphics/Renderer.hpp"
#include "engine/input/Devices.hpp"
#include "engine/platform/Folders.hpp"
#include "engine/platform/HiddenWindow.hpp"
#include "engine/platform/Window.hpp"
#include "engine/tasks/FrameLoop.hpp"
#include "engine/ui/Panel.hpp"
#include "game/assets/OrvResourceSettings.hpp"
#include "game/assets/ResourceManagementInitializer.hpp"
#include "game/core/Composition.hpp"
#include "game/core/GameExit.hpp"
#include "game/core/start/StartSequence.hpp"
#include "game/ui/framework/input/GamePointer.hpp"

namespace Quillmere {

Game::Game(const Folders& folders, std::shared_ptr<Window> window)
    : Game(folders, window, std::make_shared<Renderer>(window->Handle()), AudioOutput::Open())
{
}

// The renderer gets a size instead of a window handle, and the sound has no device that asks for
// samples.
Game::Game(const Folders& folders, std::shared_ptr<HiddenWindow> window)
    : Game(folders, window, std::make_shared<Renderer>(window->Width(), window->Height()),
           AudioOutput::ByHand(44100, 2))
{
    FrameLoop& loop = FrameLoop::Current();
    // Moves the sound on by the loop's own step, so that it keeps pace with the frames however
    // fast they run.
    _frame.push_back(loop.Each(FramePhase::EndOfFrame, [&, this] { _sound->Advance(loop.Now().step); }));
}

// Members are initialized in the order of their declaration in the class, not of this list.
// `_actions` reads `_devices`, and `_pointer` takes both and the window, so these must stay
// declared in that order.
Game::Game(const Folders& folders, std::shared_ptr<IWindow> window, std::shared_ptr<Renderer> renderer,
           std::shared_ptr<AudioOutput> sound)
    : _window(std::move(window)), _devices(std::make_shared<Devices>()),
      _actions(std::make_shared<GameActions>(*_devices)),
      _pointer(std::make_shared<GamePointer>(_actions, _devices, _window)), _renderer(std::move(renderer)),
      _panel(std::make_shared<Ui::Panel>()), _scene(std::make_shared<Scene>(FrameLoop::Current())),
      _sound(std::move(sound)), _exit(std::make_shared<GameExit>())
{
    FrameLoop& loop = FrameLoop::Current();
    // connected first, to run before the services
    _frame.push_back(loop.Each(FramePhase::Input, [this] { TakeInput(); }));
    _frame.push_back(loop.Each(FramePhase::Layout, [this] { LayOut(); }));
    _frame.push_back(loop.Each(FramePhase::Draw, [this] { Draw(); }));
    // Without a new picture, nothing is presented and the window keeps the last one.
    _frame.push_back(loop.Each(FramePhase::EndOfFrame, [this] {
        if (_renderer->IsNew())
            _window->Present();
    }));

    // Moves a finger's touch to what the panel thinks it aims at. When the aim is the touched
    // point itself, the original place is returned, so it doesn't pick up rounding from the way to
    // panel units and back.
    _devices->aimOfFinger = [panel = _panel](Vec2 place) {
        const Vec2 at = panel->FromScreen(place), aim = panel->AimOfFinger(at);
        return aim == at ? place : panel->ToScreen(aim);
    };

    services.Put(_window);
    services.Put(_devices);
    services.Put(_actions);
    services.Put<GamePointer, IPointer>(_pointer);
    services.Put(_renderer);
    services.Put(_panel);
    services.Put(_scene);
    services.Put(_exit);
    services.Put(_sound);
    services.Put(std::make_shared<Folders>(folders));
    Compose(services);
}

Game::~Game()
{
    // Must come first: services may use the window, renderer and sound until they are disposed of.
    // The next steps cut cycles of shared pointers, which would otherwise never be freed.
    services.Dispose();
    _scene->FreeDestroyed();     // its components hold services, which hold the scene
    _panel->Root().Clear();      // elements on the panel may hold services, too
    _renderer->Frame({}, false); // forgets the function that draws this object
}

void Game::Run(StartRequest request, std::optional<int> mostFrames)
{
    services.Build();
    // The start sequence runs beside the loop, so its errors can't reach the caller directly. They
    // are stored in `_exit`, which stops the loop, and are thrown again below. A cancelled start
    // is no error.
    Forget([this, request = std::move(request)]() -> Task<> {
        try {
            co_await services.Share<StartSequence>()->RunAsync(request);
        } catch (const Errors::Cancelled&) {
        } catch (...) {
            _exit->Fail(std::current_exception());
        }
    });
    // With `mostFrames` at 3 the test passes for 3, 2 and 1 and fails at 0. Without a value, only
    // `_exit` ends the loop.
    FrameLoop::Current().Run([&] { return !_exit->IsWanted && (!mostFrames || (*mostFrames)-- > 0); });
    if (_exit->Error)
        std::rethrow_exception(_exit->Error);
}

void Game::Open(const Path& copy)
{
    // The folder and the resource management come before `Build`, so that services find the game's
    // data when they start.
    OrvResourceSettings::SetGamePath(copy.string());
    ResourceManagementInitializer::InitializeResourceManagement(services.Get<Assets>());
    services.Build();
}

void Game::TakeInput()
{
    // `|=` keeps a wish to exit that a service has already set; a plain assignment would erase it
    // while the window is still open.
    _exit->IsWanted |= !_window->Pump(*_devices);
    _devices->BeginFrame();
    _actions->Update();
    _pointer->Update();
    for (const PointerInput& input : _pointer->Inputs())
        _panel->Feed(input);
}

void Game::LayOut()
{
    // Size and density are read in each frame, so a resized window is laid out anew before the
    // panel updates.
    _panel->SetWindow(_window->Width(), _window->Height(), _window->DotsPerInch());
    _panel->RunTimers(FrameLoop::Current().Now().step);
    _panel->Update();
}

void Game::Draw()
{
    // Without a value no drawing is asked for. Otherwise the count is added to the panel's own
    // number: with looks at 40, a rise from 2 to 3 exposures turns 42 into 43, so an uncovered
    // window is drawn again even if nothing in the game changed.
    const std::optional<int> exposures = _window->Exposures();
    _renderer->Frame(
        [this] {
            _renderer->DrawViews(*_scene);
            _panel->Draw(*_renderer);
        },
        exposures && _renderer->HasChanged(*_scene, _panel->Looks() + static_cast<std::uint64_t>(*exposures)));
}

} // namespace Quillmere
