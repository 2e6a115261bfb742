/*
 * Opens a place in a zone and either writes what the camera sees there to a picture or lets the
 * user fly about in a window. The command first strips the optional words, then reads the rest by
 * position. The camera is moved and the triggers are listed before either of the two begins.
 */
#include "engine/base/Text.hpp"
#include "engine/graphics/WorldCamera.hpp"
#include "engine/input/Controls.hpp"
#include "engine/input/Devices.hpp"
#include "engine/platform/Window.hpp"
#include "engine/tasks/FrameLoop.hpp"
#include "engine/ui/Panel.hpp"
#include "game/assets/IResourceProviderService.hpp"
#include "game/core/GameExit.hpp"
#include "game/core/session/StoryProgress.hpp"
#include "game/developer/ZoneFlight.hpp"
#include "game/options/GameOptions.hpp"
#include "game/ui/framework/input/GameKeys.hpp"
#include "game/world/triggers/WorldTriggerOverlay.hpp"
#include "tools/dev/Command.hpp"
#include "tools/dev/ZoneVisit.hpp"

using namespace Quillmere;

static void LookFromAbove(WorldCamera& camera)
{
    // The lens is a copy, so nothing moves until SetLens. The shift follows the axes of the world
    // and the old rotation is replaced, so the view from above faces the same way everywhere.
    Camera lens = camera.Lens();
    lens.position = lens.position + Vec3{0, 400, -200};
    lens.rotation = Quaternion::FromDegrees({60, 0, 0});
    camera.SetLens(lens);
}

static void OutlineTriggers(Tools::ZoneVisit& visit)
{
    const auto& zone = *visit.World().Scene();
    // Only the summary and the counts are used here; they depend on the session's chapter.
    const auto outlines = WorldTriggerOverlay::Build(zone.Root, zone.Tiles, visit.Session().Progress.Chapter, 1,
                                                     visit.Needs().Share<IResourceProviderService>());
    fmt::print("{}\n", outlines.Summary());
    for (const auto& [kind, count] : outlines.CountsByType())
        fmt::print("  {}: {}\n", ToText(kind), count);
}

/// Flies through a zone until the window is closed or Escape is pressed.
static void Fly(Tools::ZoneVisit& visit)
{
    Services& services = visit.Needs();
    ZoneFlight flight(services.Fill<ZoneFlight::Needs>(), visit.World().Camera());
    flight.Enter(visit.World().Scene());
    const auto& devices = services.Get<Devices>();
    FrameLoop::Current().Run([&] {
        return !services.Get<GameExit>().IsWanted && !devices.WentDown({Device::Keyboard, Controls::EscapeKey});
    });
}

static bool IsHour(const std::string& word)
{
    return word.find_first_not_of("0123456789") == std::string::npos;
}

COMMAND(Look, "look", "FOLDER PLACE DEGREES|above [OUT.png] [HOUR] [enhanced] [triggers]",
        "flies about a place such as 1/10,16:12,14, or draws what you see there; 90 is the east")
{
    std::vector<std::string> words(arguments.begin(), arguments.end());
    // Removes the word wherever it stands and says whether it was there. The flags must go before
    // the hour is looked for, since that has to be the last word left.
    const auto take = [&](std::string_view word) { return std::erase(words, word) > 0; };
    const bool showsTriggers = take("triggers");
    GameOptions::Enhanced.Set(take("enhanced"));
    std::optional<int> hour;
    // Three words are needed without an hour, so in FOLDER PLACE 90 the 90 stays the direction. In
    // FOLDER PLACE 90 18 the 18 is the hour, and the three words left mean a flight.
    if (words.size() > 3 && IsHour(words.back())) {
        hour = ParseInt(words.back());
        words.pop_back();
    }
    if (words.size() < 3 || words.size() > 4)
        throw Tools::WrongUse();
    const bool isPicture = words.size() == 4, isFromAbove = words[2] == "above";
    // A picture needs no window, so the visit gets null.
    const auto window = isPicture ? nullptr : std::make_shared<Window>("Quillmere", 1280, 720);
    Tools::ZoneVisit visit(words[0], words[1], isFromAbove ? 0 : ParseInt(words[2]), hour, window);
    if (isFromAbove)
        LookFromAbove(*visit.World().Camera());
    if (showsTriggers)
        OutlineTriggers(visit);
    if (isPicture)
        visit.WritePicture(words[3]);
    else
        Fly(visit);
    return 0;
}
