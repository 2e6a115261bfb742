#include "engine/base/Files.hpp"
#include "engine/base/Text.hpp"
#include "game/resources/ResourceProviderFactory.hpp"
#include "tools/dev/Command.hpp"
#include "tools/dev/ZonePainter.hpp"

using namespace Quillmere;
using Tools::ZonePainter;

COMMAND(Model, "model", "FOLDER TABLE ENTRY OUT.png",
        "draws a model of a zone's table, or somebody of COMBAT.TBL, from two sides")
{
    if (arguments.size() != 4)
        throw Tools::WrongUse();
    const auto files = ResourceProviderFactory::CreateResourceProvider(arguments[0]);
    ZonePainter painter(*files, arguments[1]);
    const int entry = ParseInt(arguments[2]);
    painter.Add(entry, {}, 0);

    const TableDatInfo& dat = painter.Shapes().Entries[static_cast<std::size_t>(entry)].Dat;
    const int high = dat.Max ? dat.Max->Z : 0;
    const auto size = static_cast<float>(std::max(std::abs(dat.Extent), high * 3 / 4));
    painter.Add(entry, {3.2f * size, 0, 0}, 0x9800);
    const Vec3 eye = Vec3{0.2f * size, 1.1f * size + 200, -5.5f * size} / ZonePainter::UnitsPerPlace;
    const Vec3 middle = Vec3{1.6f * size, 0.5f * size, 0} / ZonePainter::UnitsPerPlace;
    const Camera camera{.position = eye, .rotation = Quaternion::Looking(middle - eye), .fieldOfView = 35, .aspect = 2};
    WriteFile(arguments[3], EncodePng(painter.Draw(camera, 1400, 700)));
    return 0;
}
