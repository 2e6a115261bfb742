#include "engine/base/Errors.hpp"
#include "engine/platform/System.hpp"
#include "engine/platform/Window.hpp"
#include "game/core/Game.hpp"
#include "game/core/ProgramRun.hpp"

#include <cstdlib>

using namespace Quillmere;

constexpr const char* Name = "Quillmere";

/// "--frames N" ends the game after N frames, for scripts.
int main(int count, char** words)
{
    const bool isLimited = count == 3 && std::string_view(words[1]) == "--frames";
    const Folders folders = Folders::OfUser();
    const ProgramRun run(folders);
    try {
        Game game(folders, std::make_shared<Window>(Name, 1280, 960));
        game.Run(isLimited ? std::optional(std::atoi(words[2])) : std::nullopt);
    } catch (const Errors::NotSupported& error) { // no display, or no OpenGL ES 3.0
        ShowMessage(Name, error.what());
        return 1;
    }
}
