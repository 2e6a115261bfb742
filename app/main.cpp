#include "engine/base/Errors.hpp"
#include "engine/platform/System.hpp"
#include "engine/platform/Window.hpp"
#include "game/assets/OrvResourceSettings.hpp"
#include "game/audio/SoundBank.hpp"
#include "game/core/Game.hpp"
#include "game/core/ProgramRun.hpp"
#include "game/core/start/StartSequence.hpp"
#include "game/core/start/StartStates.hpp"

#include <cstdlib>
#include <new>
#include <system_error>

using namespace Quillmere;

constexpr const char* Name = "Quillmere";

/// Why the game can't start or go on, for the player.
static std::string ReasonOf(const std::exception& error)
{
    const auto* const system = dynamic_cast<const std::system_error*>(&error);
    const bool isFull = dynamic_cast<const std::bad_alloc*>(&error) ||
                        (system && system->code() == std::errc::resource_unavailable_try_again); // for a thread
    return isFull ? "There isn't enough memory." : error.what();
}

/// The words name a copy of the old game, or where to begin, or both. "--frames N" before them ends the game after N
/// frames, for scripts.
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
    const ProgramRun run(folders);
    if (!asked.empty() && !asked.front().starts_with('-') && !StartStates::Find(asked.front())) {
        OrvResourceSettings::SetGamePath(std::filesystem::absolute(asked.front()).string());
        asked.erase(asked.begin());
    }
    try {
        const auto bank = SoundBank::LoadAsync(); // while the window opens
        Game game(folders, std::make_shared<Window>(Name, 1280, 960));
        game.Run(StartRequest::Parse(asked), frames);
    } catch (const std::exception& error) {
        ShowMessage(Name, fmt::format("{}\n\n{}", ReasonOf(error), ProgramInfo::Of(folders).logFile.string()));
        return 1;
    }
}
