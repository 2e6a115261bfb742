#include "engine/base/Errors.hpp"
#include "engine/base/ProcessWide.hpp"
#include "engine/graphics/Renderer.hpp"
#include "engine/input/Devices.hpp"
#include "engine/platform/Folders.hpp"
#include "engine/platform/PreferenceStore.hpp"
#include "engine/platform/System.hpp"
#include "engine/platform/Window.hpp"
#include "engine/services/Services.hpp"
#include "engine/tasks/FrameLoop.hpp"
#include "engine/ui/Label.hpp"
#include "engine/ui/Panel.hpp"
#include "game/assets/OrvResourceSettings.hpp"
#include "game/core/Composition.hpp"
#include "game/core/saves/TestSaves.hpp"
#include "game/log/GlobalDiagnosticService.hpp"
#include "game/log/LogManager.hpp"

#include <cstdlib>

using namespace Quillmere;

constexpr const char* Name = "Quillmere";

static void ShowName(Ui::Panel& panel)
{
    const Ui::ElementPtr screen = panel.Open("title", 0);
    const auto name = std::make_shared<Ui::Label>();
    name->SetText(Name);
    name->Style().FontSize(Ui::Px(90)).Color(Rgba{0.96f, 0.92f, 0.79f, 1});
    screen->Style().JustifyContent(Ui::Justify::Center).AlignItems(Ui::Align::Center);
    screen->Add(name);
}

/// Shows the window until it is closed, or for as many frames as are left. Below 0 there is no end.
static void Play(const Folders& folders, int framesLeft)
{
    FrameLoop& loop = FrameLoop::Current();
    Services services;
    Compose(services, folders);
    Devices devices;
    Window window(Name, 1280, 960);
    Renderer renderer(window.Handle());
    Ui::Panel panel;
    ShowName(panel);
    services.Build();

    const Connection frame[] = {
        loop.Each(FramePhase::Input,
                  [&] {
                      devices.BeginFrame();
                      for (const PointerInput& input : devices.Pointers())
                          panel.Feed(input);
                  }),
        loop.Each(FramePhase::Layout,
                  [&] {
                      panel.SetWindow(window.Width(), window.Height());
                      panel.RunTimers(loop.Now().step);
                      panel.Update();
                  }),
        loop.Each(FramePhase::Draw,
                  [&] {
                      renderer.BeginFrame();
                      panel.Draw(renderer);
                  }),
        loop.Each(FramePhase::EndOfFrame, [&] { window.Present(); }),
    };
    loop.Run([&] { return window.Pump(devices) && framesLeft-- != 0; });
}

/// "--frames N" ends the game after N frames, for scripts.
int main(int count, char** words)
{
    const Folders folders = Folders::OfUser();
    const ProgramInfo program = ProgramInfo::Of(folders);
    LogManager::Initialize(program.logFile);
    GlobalDiagnosticService diagnostics(folders.data);
    diagnostics.Initialize();
    DeviceSettings() = PreferenceStore(folders.settings / "options.json");
    OrvResourceSettings::ApplyPending();
    if (program.development)
        TestSaves::Seed(OrvResourceSettings::GamePath(), folders.data);

    const bool isLimited = count == 3 && std::string_view(words[1]) == "--frames";
    try {
        Play(folders, isLimited ? std::atoi(words[2]) : -1);
    } catch (const Errors::NotSupported& error) { // no display, or no OpenGL ES 3.0
        ShowMessage(Name, error.what());
        return 1;
    }
    diagnostics.Dispose();
    ResetProcess();
}
