#include "engine/base/Files.hpp"
#include "engine/base/Text.hpp"
#include "game/records/world/ZoneFiles.hpp"
#include "game/resources/ResourceProviderFactory.hpp"
#include "game/resources/ZoneTableExtractor.hpp"
#include "sample/world/Place.hpp"
#include "tools/dev/Command.hpp"
#include "tools/dev/ZonePainter.hpp"

using namespace Quillmere;

namespace {

constexpr float UnitsPerPlace = 100;

std::shared_ptr<ZoneTable> TableOf(const IResourceProvider& files, const std::string& name)
{
    auto table = files.GetResource<ZoneTable>(name);
    ZoneTableExtractor::StampTextureKeys(*table, name, files);
    return table;
}

} // namespace

COMMAND(Model, "model", "FOLDER TABLE ENTRY OUT.png", "draws one model of a zone's table from two sides")
{
    if (arguments.size() != 4)
        throw Tools::WrongUse();
    const auto files = std::shared_ptr(ResourceProviderFactory::CreateResourceProvider(arguments[0]));
    const auto table = TableOf(*files, arguments[1]);
    const ZoneTableEntry& shape = table->Entries.at(static_cast<std::size_t>(ParseInt(arguments[2])));
    Tools::ZonePainter painter(files, ParseInt(arguments[1].substr(1, 2)));
    const int high = shape.Dat.Max ? shape.Dat.Max->Z : 0;
    const auto size = static_cast<float>(std::max(std::abs(shape.Dat.Extent), high * 3 / 4)) / UnitsPerPlace;
    painter.Add(shape, {}, 0);
    painter.Add(shape, {3.2f * size * UnitsPerPlace, 0, 0}, 0x8000 + 0x1800);
    Camera camera{.position = {0.2f * size, 1.1f * size + 2, -5.5f * size}, .fieldOfView = 35, .aspect = 2};
    camera.rotation = Quaternion::Looking(Vec3{1.6f * size, 0.5f * size, 0} - camera.position);
    WriteFile(arguments[3], EncodePng(painter.Draw(camera, 1400, 700)));
    return 0;
}

COMMAND(Look, "look", "FOLDER PLACE DEGREES|above OUT.png",
        "draws what one sees from a place such as 1/10,16:12,14; 90 is the east")
{
    if (arguments.size() != 4)
        throw Tools::WrongUse();
    const auto files = std::shared_ptr(ResourceProviderFactory::CreateResourceProvider(arguments[0]));
    const auto place = Sample::Place::Parse(arguments[1], "the place");
    const auto table = TableOf(*files, fmt::format("Z{:02}.TBL", place.zone));
    Tools::ZonePainter painter(files, place.zone);
    for (int x = place.tileX - 1; x <= place.tileX + 1; x++) {
        for (int y = place.tileY - 1; y <= place.tileY + 1; y++) {
            const std::string name = fmt::format("T{:02}{:02}{:02}.WLD", place.zone, x, y);
            if (!files->CanProvideResource(name))
                continue;
            const auto tile = files->GetResource<WorldTile>(name);
            for (const WorldItem& item : tile->Items)
                painter.Add(table->Entries.at(item.TypeId),
                            {static_cast<float>(item.Position.X) - static_cast<float>(place.X()),
                             static_cast<float>(item.Position.Y) - static_cast<float>(place.Y()), 0},
                            item.Rotation.Z);
        }
    }
    Camera camera{.position = {0, 3.6f, 0}, .fieldOfView = 26.6f, .aspect = 294 * 5 / (101 * 6.f)};
    if (arguments[2] == "above") {
        camera = {.position = {0, 210, -260},
                  .rotation = Quaternion::FromDegrees({40, 0, 0}),
                  .fieldOfView = 60,
                  .aspect = 1.5f};
        WriteFile(arguments[3], EncodePng(painter.Draw(camera, 1500, 1000)));
        return 0;
    }
    camera.rotation = Quaternion::FromDegrees({0, static_cast<float>(ParseInt(arguments[2])), 0});
    WriteFile(arguments[3], EncodePng(painter.Draw(camera, 1470, 606)));
    return 0;
}
