/*
 * Starts the game straight in a zone and takes pictures of it, with a real window or a hidden one.
 * The constructor opens the game folder, loads a new game, changes the session's place, direction
 * and hour, and waits until the world is built. After that Frame moves time on by hand, and the
 * picture methods draw through the world's camera into its target, which stays on the camera
 * between calls.
 */
#include "tools/dev/ZoneVisit.hpp"

#include "engine/base/Files.hpp"
#include "engine/base/Text.hpp"
#include "engine/graphics/Renderer.hpp"
#include "engine/graphics/WorldCamera.hpp"
#include "engine/platform/Folders.hpp"
#include "engine/platform/HiddenWindow.hpp"
#include "engine/platform/Window.hpp"
#include "engine/tasks/FrameLoop.hpp"
#include "game/assets/IResourceProviderService.hpp"
#include "game/core/saves/IGameStateLoader.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/SessionPlace.hpp"
#include "game/core/session/StoryProgress.hpp"
#include "game/records/world/WorldPlacement.hpp"
#include "game/records/world/ZoneFiles.hpp"
#include "sample/world/Place.hpp"

namespace Quillmere::Tools {

constexpr int Width = 1470, Height = 606;

static Game Open(const std::shared_ptr<Window>& window)
{
    const Folders folders = Folders::Under(std::filesystem::temp_directory_path() / "quillmere-visit");
    return window ? Game(folders, window) : Game(folders, std::make_shared<HiddenWindow>(Width, Height));
}

/// Places the party in the middle of the zone's first tile.
static void StandInTheMiddle(int zone, SessionPlace& place, IResourceProviderService& resources)
{
    const std::string file = fmt::format("Z{:02}MAP.DAT", zone);
    const auto map = resources.Load<const ZoneMap>(file);
    if (!map)
        throw Errors::NotFound(fmt::format("There is no {}.", file));
    place.CurrentZone = static_cast<std::uint8_t>(zone);
    // Goes from the last tile to the first without stopping, so the lowest one is written last and
    // stays: with tiles 12 and 40 in the zone, the party ends on 12. With none, the position is
    // left as it was.
    for (int tile = ZoneMap::Width * ZoneMap::Height - 1; tile >= 0; tile--) {
        const int x = tile % ZoneMap::Width, y = tile / ZoneMap::Width;
        if (!map->IsTileInZone(x, y))
            continue;
        place.PositionX = static_cast<int>(WorldPlacement::CornerOf(x, 0)) + WorldPlacement::TileSize / 2;
        place.PositionY = static_cast<int>(WorldPlacement::CornerOf(y, 0)) + WorldPlacement::TileSize / 2;
    }
}

ZoneVisit::ZoneVisit(const std::string& folder, const std::string& place, int degrees, std::optional<int> hour,
                     const std::shared_ptr<Window>& window)
    : _game(Open(window))
{
    _game.Open(folder);
    FrameLoop& loop = FrameLoop::Current();
    // Must come before the changes to the session below, and the world is built after them, so
    // that it is built for the new place.
    _game.services.Get<IGameStateLoader>().LoadNewGame();

    GameSession& game = Session();
    if (place.find('/') == std::string::npos) {
        // In the zone where a new game starts, the party keeps its own starting place.
        if (const int zone = ParseInt(place); zone != game.Place.CurrentZone)
            StandInTheMiddle(zone, game.Place, _game.services.Get<IResourceProviderService>());
    } else {
        const auto at = Sample::Place::Parse(place, "the place");
        game.Place.CurrentZone = static_cast<std::uint8_t>(at.zone);
        game.Place.PositionX = at.X();
        game.Place.PositionY = at.Y();
    }
    // 90 degrees give -16384. 270 give -49152, which wraps in 16 bits to 16384, the same direction
    // as -90 degrees.
    game.Place.Rotation = static_cast<std::int16_t>(-degrees * 65536 / 360);
    // Hour 6 becomes 10800 steps of two seconds.
    if (hour)
        game.Progress.GameTimeIn2Seconds = std::int64_t{*hour} * 1800;
    loop.Finish(World().BuildAsync());
}

void ZoneVisit::Frame()
{
    // A fixed step, so the time passed to the loop doesn't depend on how long a frame takes.
    constexpr double seconds = 0.1;
    FrameLoop::Current().Frame(seconds);
}

void ZoneVisit::WritePicture(const Path& file)
{
    WorldCamera& camera = *World().Camera();
    camera.target = std::make_shared<Target>("view", Width, Height, Target::For::World);
    // Runs with the new target in place; Picture then finds its size right and draws into the same
    // one.
    Frame();
    WriteFile(file, EncodePng(Picture(Width, Height)));
}

Image ZoneVisit::Picture(int width, int height)
{
    WorldCamera& camera = *World().Camera();
    if (!camera.target || camera.target->Width() != width || camera.target->Height() != height)
        camera.target = std::make_shared<Target>("view", width, height, Target::For::World);
    _game.services.Get<Renderer>().DrawView(camera);
    return camera.target->Read();
}

} // namespace Quillmere::Tools
