#include "app/BuiltFrom.hpp"
#include "app/MessageWindow.hpp"
#include "engine/graphics/NoOpenGl.hpp"
#include "engine/platform/FolderLock.hpp"
#include "engine/platform/System.hpp"
#include "engine/platform/Window.hpp"
#include "game/audio/SoundBank.hpp"
#include "game/content/setup/MetaMenu.hpp"
#include "game/core/Game.hpp"
#include "game/core/ProgramRun.hpp"
#include "game/core/start/StartFault.hpp"
#include "game/core/start/StartSequence.hpp"
#include "game/log/Logger.hpp"

#include <cstdlib>
#include <thread>

using namespace Quillmere;

constexpr const char* Name = "Quillmere";

/// Shows a message in a box of the system, or else in a window of our own.
static void Tell(const std::string& text, std::optional<int> frames)
{
    try {
        if (!ShowMessage(Name, text))
            ShowMessageWindow(Name, text, frames);
    } catch (const std::exception&) { // without a display the message was only printed
    }
}

/// Doesn't wait for a running import of the old game: its files may lie on a computer that doesn't answer. Nothing else
/// is still to be written.
static void EndInASecond()
{
    std::thread([] {
        std::this_thread::sleep_for(std::chrono::seconds(1));
        std::_Exit(0);
    }).detach();
}

/// The arguments name a copy of the old game, or where to begin, or both. "--frames N" before them ends the game after
/// N frames, for scripts.
int main(int count, char** words)
{
    KeepFreedMemory();
    std::vector<std::string> asked(words + 1, words + count);
    std::optional<int> frames;
    if (asked.size() >= 2 && asked[0] == "--frames") {
        frames = std::atoi(asked[1].c_str());
        asked.erase(asked.begin(), asked.begin() + 2);
    }
    const Folders folders = Folders::OfUser();
    const FolderLock own(folders.data); // two programs would write over each other's saves
    if (own.IsRefused()) {
        Tell("It is running already.", frames);
        return 1;
    }
    const ProgramRun run(folders);
    Logger(Name).LogInformation("Built from {Commit}", BuiltFrom);
    try {
        const StartRequest request = StartRequest::Obey(std::move(asked));
        const auto bank = SoundBank::LoadAsync(); // loads while the window opens
        Game game(folders, std::make_shared<Window>(Name, 1280, 960));
        game.Run(request, frames);
        if (game.services.Get<MetaMenu>().IsOpen())
            EndInASecond();
    } catch (const std::exception& error) {
        const std::exception_ptr thrown = std::current_exception();
        Logger(Name).LogCritical(thrown, "The game ends");
        std::string reason = StartFault::IsMemoryFull(thrown) ? "There isn't enough memory." : error.what();
        if (dynamic_cast<const NoOpenGl*>(&error))
            reason += "\n\nThe processor can draw the classic look without it. To play so, begin the command like this:"
                      "\n\nLIBGL_ALWAYS_SOFTWARE=1 ./play";
        Tell(fmt::format("{}\n\n{}", reason, ProgramInfo::Of(folders).logFile.string()), frames);
        return 1;
    }
}
