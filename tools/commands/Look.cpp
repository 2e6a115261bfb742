#include "engine/base/Files.hpp"
#include "engine/base/Text.hpp"
#include "game/records/world/ZoneFiles.hpp"
#include "game/resources/ResourceProviderFactory.hpp"
#include "sample/world/Place.hpp"
#include "tools/dev/Command.hpp"
#include "tools/dev/ZonePainter.hpp"

using namespace Quillmere;
using Sample::Place;

namespace {

/// Puts the things of a tile round the viewer's place.
void AddTile(Tools::ZonePainter& painter, const IResourceProvider& files, const std::string& name, const Place& place)
{
    const auto tile = files.GetResource<WorldTile>(name);
    for (const WorldItem& item : tile->Items)
        painter.Add(item.TypeId,
                    {static_cast<float>(std::int64_t{item.Position.X} - place.X()),
                     static_cast<float>(std::int64_t{item.Position.Y} - place.Y()),
                     static_cast<float>(item.Position.Z)},
                    item.Rotation.Z);
}

} // namespace

COMMAND(Look, "look", "FOLDER PLACE DEGREES|above OUT.png",
        "draws what one sees from a place such as 1/10,16:12,14; 90 is the east")
{
    if (arguments.size() != 4)
        throw Tools::WrongUse();
    const auto files = ResourceProviderFactory::CreateResourceProvider(arguments[0]);
    const Place place = Place::Parse(arguments[1], "look");
    Tools::ZonePainter painter(*files, fmt::format("Z{:02}.TBL", place.zone));
    for (int x = place.tileX - 1; x <= place.tileX + 1; x++)
        for (int y = place.tileY - 1; y <= place.tileY + 1; y++)
            if (const std::string name = fmt::format("T{:02}{:02}{:02}.WLD", place.zone, x, y);
                files->CanProvideResource(name))
                AddTile(painter, *files, name, place);

    Camera camera{
        .position = {0, 210, -260}, .rotation = Quaternion::FromDegrees({40, 0, 0}), .fieldOfView = 60, .aspect = 2.4f};
    if (arguments[2] != "above") { // the view of the travel screen
        camera.position = {0, 3.6f, 0};
        camera.rotation = Quaternion::FromDegrees({0, static_cast<float>(ParseInt(arguments[2])), 0});
        camera.fieldOfView = 26.6f;
    }
    WriteFile(arguments[3], EncodePng(painter.Draw(camera, 1464, 610)));
    return 0;
}
