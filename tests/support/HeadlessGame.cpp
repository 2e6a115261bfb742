/*
 * Starts a whole game on a hidden window and plays it through device events. Keys, buttons and
 * sticks are looked up by path, and their events go through Feed, which plays a frame after each.
 * Type feeds the devices itself, so that a key and its text share a frame. The two hands use the
 * same devices, one as a mouse and one as finger 0.
 */
#include "tests/support/HeadlessGame.hpp"

#include "engine/base/Text.hpp"
#include "engine/graphics/Renderer.hpp"
#include "engine/graphics/WorldCamera.hpp"
#include "engine/input/Controls.hpp"
#include "engine/platform/Folders.hpp"
#include "engine/platform/HiddenWindow.hpp"
#include "game/audio/SoundBank.hpp"
#include "game/world/play/IWorldRuntime.hpp"
#include "tests/support/SampleGame.hpp"
#include "tests/support/SquareBank.hpp"

namespace Quillmere {

// Members are made in the order of their declaration: folder and window before the game that takes
// them, then the panel and the hands, which need the game's services.
HeadlessGame::HeadlessGame(const std::function<void(Services&)>& change, int width, int height, const Path& copy)
    : _window(std::make_shared<HiddenWindow>(width, height)), _game(Folders::Under(_folder), _window),
      hand(panel, services.Get<Devices>()), finger(panel, services.Get<Devices>(), 0)
{
    // Services are replaced before the game opens, so that opening it already meets the new ones.
    if (change)
        change(services);
    SoundBank::ReadFrom(SquareBank); // quickly read, unlike the game's own
    _game.Open(copy.empty() ? SampleGame() : copy);
    panel.SetWindow(width, height);
}

void HeadlessGame::Feed(DeviceEvent event)
{
    services.Get<Devices>().Feed(std::move(event));
    Frames(1);
}

void HeadlessGame::Press(std::string_view path, bool down)
{
    const auto control = services.Get<Devices>().Find(path);
    if (!control)
        throw Errors::NotFound(fmt::format("There is no \"{}\".", path));
    constexpr DeviceEvent::Kind kinds[] = {DeviceEvent::Key, DeviceEvent::Button, DeviceEvent::Pad}; // by Device
    Feed({.kind = kinds[static_cast<int>(control->device)], .index = control->index, .down = down});
}

// Takes two frames: one with the control down, one with it up again.
void HeadlessGame::Tap(std::string_view path)
{
    Press(path, true);
    Press(path, false);
}

void HeadlessGame::Hold(std::string_view path)
{
    Press(path, true);
}

void HeadlessGame::LetGo(std::string_view path)
{
    Press(path, false);
}

void HeadlessGame::Tilt(std::string_view stick, Vec2 way)
{
    const auto control = services.Get<Devices>().Find(stick);
    // An unknown path gives no control, which equals neither stick, so it throws here too.
    if (control != Control{Device::Gamepad, Controls::LeftStick} &&
        control != Control{Device::Gamepad, Controls::RightStick})
        throw Errors::NotFound(fmt::format("There is no stick \"{}\".", stick));
    // Sticks are counted from the left one, which is 0.
    Feed({.kind = DeviceEvent::Stick, .index = control->index - Controls::LeftStick, .value = way});
}

void HeadlessGame::Type(std::string_view text)
{
    for (const char32_t letter : CodePoints(text)) {
        auto& devices = services.Get<Devices>();
        const std::string typed = Utf8({&letter, 1});
        const auto key = devices.Find(letter == ' ' ? "<Keyboard>/space" : fmt::format("<Keyboard>/#({})", typed));
        // The letter travels once: with its key while the window takes no text, otherwise as a
        // Text event of its own. A letter without a key can only come as text.
        if (key)
            devices.Feed(
                {.kind = DeviceEvent::Key, .index = key->index, .down = true, .text = _window->takesText ? "" : typed});
        if (_window->takesText)
            devices.Feed({.kind = DeviceEvent::Text, .text = typed});
        Frames(1);
        if (key)
            Feed({.kind = DeviceEvent::Key, .index = key->index});
    }
}

Vec2 HeadlessGame::SeenAt(Vec3 place) const
{
    const Rect view = hand.Find("#WorldViewport")->Bound();
    const Vec3 seen = services.Get<IWorldRuntime>().Camera()->Lens().ToView(place);
    // The lens gives shares of the view with y upwards, while the panel counts y downwards. In a
    // view of 1600 by 1200 at the origin, (0.25, 0.75) is seen at (400, 300).
    return {view.x + seen.x * view.width, view.y + (1 - seen.y) * view.height};
}

Image HeadlessGame::Picture()
{
    return services.Get<Renderer>().ReadScreen();
}

} // namespace Quillmere
