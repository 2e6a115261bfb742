/*
 * Starts the game on a hidden window, with its own folders under a temporary one that the
 * destructor deletes. The process id in the name keeps commands that run at the same time apart.
 */
#include "tools/dev/HiddenGame.hpp"

#include "engine/assets/Assets.hpp"
#include "engine/platform/Folders.hpp"
#include "engine/platform/HiddenWindow.hpp"
#include "game/assets/OrvResourceSettings.hpp"
#include "game/assets/ResourceManagementInitializer.hpp"

#include <unistd.h>

namespace Quillmere::Tools {

HiddenGame::HiddenGame(const Path& gameFolder, const std::function<void(Services&)>& change, int width, int height)
    : _folder(std::filesystem::temp_directory_path() / fmt::format("quillmere-dev-{}", getpid())),
      _game(Folders::Under(_folder), std::make_shared<HiddenWindow>(width, height))
{
    // Runs before Build, so the replaced services are in place when the others are built.
    if (change)
        change(services);
    OrvResourceSettings::SetGamePath(gameFolder.string());
    ResourceManagementInitializer::InitializeResourceManagement(services.Get<Assets>());
    services.Build();
}

HiddenGame::~HiddenGame()
{
    std::filesystem::remove_all(_folder);
}

} // namespace Quillmere::Tools
