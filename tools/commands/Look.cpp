#include "engine/base/Text.hpp"
#include "engine/graphics/WorldCamera.hpp"
#include "engine/tasks/FrameLoop.hpp"
#include "game/core/session/GameState.hpp"
#include "game/world/triggers/WorldTriggerOverlay.hpp"
#include "tools/dev/Command.hpp"
#include "tools/dev/ZoneVisit.hpp"

using namespace Quillmere;

static void LookFromAbove(WorldCamera& camera)
{
    Camera lens = camera.Lens();
    lens.position = lens.position + Vec3{0, 400, -200};
    lens.rotation = Quaternion::FromDegrees({60, 0, 0});
    camera.SetLens(lens);
}

static void OutlineTriggers(Tools::ZoneVisit& visit)
{
    const auto& zone = *visit.World().Scene();
    const auto outlines = FrameLoop::Current().Finish(
        WorldTriggerOverlay::BuildAsync(zone.Root, zone.Tiles, visit.Session().State.Chapter, 1, visit.Resources()));
    fmt::print("{}\n", outlines.Summary());
    for (const auto& [kind, count] : outlines.CountsByType())
        fmt::print("  {}: {}\n", ToText(kind), count);
}

COMMAND(Look, "look", "FOLDER PLACE DEGREES|above OUT.png [HOUR] [triggers]",
        "draws what one sees from a place such as 1/10,16:12,14 or from where a game begins; 90 is the east")
{
    const bool showsTriggers = !arguments.empty() && arguments.back() == "triggers";
    if (showsTriggers)
        arguments = arguments.first(arguments.size() - 1);
    if (arguments.size() < 4 || arguments.size() > 5)
        throw Tools::WrongUse();
    const bool isFromAbove = arguments[2] == "above";
    Tools::ZoneVisit visit(arguments[0], arguments[1], isFromAbove ? 0 : ParseInt(arguments[2]),
                           arguments.size() == 5 ? std::optional(ParseInt(arguments[4])) : std::nullopt);
    if (isFromAbove)
        LookFromAbove(*visit.World().Camera());
    if (showsTriggers)
        OutlineTriggers(visit);
    visit.WritePicture(arguments[3]);
    return 0;
}
