#include "engine/base/ProcessWide.hpp"
#include "engine/graphics/Renderer.hpp"
#include "engine/input/Devices.hpp"
#include "engine/platform/Window.hpp"
#include "engine/tasks/FrameLoop.hpp"

#include <cstdlib>

using namespace Quillmere;

/// Shows the window until it is closed, or for as many frames as are left. Below 0 there is no end.
static void Play(int framesLeft)
{
    FrameLoop loop;
    Devices devices;
    Window window("Quillmere", 1280, 960);
    Renderer renderer(window.Handle());
    const Connection drawing = loop.Each(FramePhase::Draw, [&] { renderer.BeginFrame(); });
    const Connection showing = loop.Each(FramePhase::EndOfFrame, [&] { window.Present(); });
    loop.Run([&] { return window.Pump(devices) && framesLeft-- != 0; });
}

/// "--frames N" ends the game after N frames, for scripts.
int main(int count, char** words)
{
    const bool isLimited = count == 3 && std::string_view(words[1]) == "--frames";
    try {
        Play(isLimited ? std::atoi(words[2]) : -1);
    } catch (const std::exception& error) {
        fmt::print(stderr, "{}\n", error.what());
        return 1;
    }
    ResetProcess();
}
