#include "engine/base/ByteWriter.hpp"
#include "engine/base/Files.hpp"
#include "engine/graphics/Renderer.hpp"
#include "engine/graphics/WorldCamera.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/SessionPlace.hpp"
#include "game/records/world/OrvCoordinateConverter.hpp"
#include "game/world/play/PartyMovement.hpp"
#include "game/world/play/WorldRuntime.hpp"
#include "tests/support/HeadlessGame.hpp"
#include "tests/support/SampleGame.hpp"

#include <gtest/gtest.h>

namespace Quillmere {

namespace {

enum Pen { Red = 20, Green, Blue, White };

constexpr int TileSize = 64000, Column = 40, Row = 30;
constexpr int X = Column * TileSize + 32800, Y = Row * TileSize + 32800; // the middle of cell 20,20

Data Palette()
{
    ByteWriter file;
    file.Text("PAL:", 4).U16(784).U16(0).Text("VGA:", 4).U32(768).Zeros(std::size_t{3} * Red);
    for (const int level : {63, 0, 0, 0, 63, 0, 0, 0, 63, 63, 63, 63})
        file.U8(level);
    return file.Zeros(std::size_t{3} * (255 - White)).Take();
}

/// Two pictures of two by two pixels. The second is stored column by column.
Data Pictures()
{
    ByteWriter file;
    file.U16(0x1066).U16(7).U16(2).U16(8).U32(8);
    for (const int flags : {0, 32})
        file.U16(4).U16(flags).U16(2).U16(2);
    return file.U8(Red).U8(Green).U8(Blue).U8(White).U8(White).U8(Green).U8(Blue).U8(Red).Take();
}

/// Hills all round, a colour for each picture.
Data Hills()
{
    constexpr int width = 256, height = 60;
    ByteWriter file;
    file.U16(0x1066).U16(7).U16(4).U16(width * height * 4 & 0xFFFF).U32(width * height * 4);
    for (int i = 0; i < 4; i++)
        file.U16(width * height).U16(0).U16(width).U16(height);
    for (const Pen pen : {Blue, Green, Red, White})
        file.Bytes(Data(width * height, static_cast<std::byte>(pen)));
    return file.Take();
}

/// Models begin with their kind and a single mesh, at byte 20.
ByteWriter Model(int flags, int extent)
{
    ByteWriter model;
    model.U8(flags).U8(10).U16(0).U32(0).U16(1).U16(14).U16(extent).U16(0).U16(1).U16(20);
    return model;
}

/// A picture on a face of four corners. The first one is its upper left, and the others follow clockwise.
Data Board(int picture, std::initializer_list<std::array<int, 3>> corners)
{
    ByteWriter model = Model(0x20, 2000);
    model.U8(255).U16(0).U8(4).U16(34).U16(1).U16(58).U32(0);
    for (const auto& [x, y, z] : corners)
        model.U16(x).U16(y).U16(z);
    model.U16(0).U16(1).U16(66).U16(0);
    model.U8(0x91).U8(picture).U32(0).U16(74).U8(0).U8(1).U8(2).U8(3).U8(255);
    return model.Take();
}

/// The first picture, which turns to whoever looks. Its lower left corner stands on the ground.
Data Sign()
{
    ByteWriter model = Model(0x60, 1000);
    model.U8(255).U16(0).U8(0).U16(0).U16(1).U16(34).U32(0);
    constexpr int across = 0, down = 2;
    return model.U8(2).U8(0).U16(0).U8(down).U8(across).U8(0).U8(255).Take();
}

Data Table(const std::vector<Data>& models)
{
    constexpr int segment = 16, size = 5 * segment;
    const auto count = std::ssize(models);
    ByteWriter file;
    file.Text("MAP:", 4).U32(7 + 2 * count).U16(count).U16(count).Zeros(2 * models.size()).U16(1).U8(0);
    file.Text("DAT:", 4).U32(segment + size * count);
    for (int i = 0; i < count; i++)
        file.U16(0).U16(1 + i * size / segment);
    file.Zeros(segment - 4 * models.size());
    for (const Data& model : models)
        file.Bytes(model).Zeros(size - model.size());
    return file.Take();
}

/// Boards in the north and the east, a sign in the west, and a board on the ground.
Data Things()
{
    const struct {
        int model, heading, x, y;
    } things[] = {{0, 0, X, Y + 1500}, {1, 0xC000, X + 1500, Y}, {2, 0, X - 1500, Y}, {3, 0, X, Y}};
    ByteWriter file;
    for (const auto& thing : things)
        file.U16(thing.model).U32(0).U16(thing.heading).U32(thing.x).U32(thing.y).U32(0);
    return file.Take();
}

/// Writes a zone of one tile, byte by byte: the made-up copy was drawn until it looked right in this very game, and
/// would be turned or mirrored along with it.
void WriteZone(const Path& folder)
{
    const auto standing = {std::array{-2000, 0, 2000}, {2000, 0, 2000}, {2000, 0, -2000}, {-2000, 0, -2000}};
    const auto lying = {std::array{-2000, 2000, 0}, {2000, 2000, 0}, {2000, -2000, 0}, {-2000, -2000, 0}};
    ByteWriter tiles;
    tiles.Zeros(8 * Row + Column / 8).U8(1 << Column % 8).Zeros(400);
    WriteFile(folder / "Z01MAP.DAT", tiles.Result());
    WriteFile(folder / "Z01.PAL", Palette());
    WriteFile(folder / "Z01SLOT0.BMX", Pictures());
    WriteFile(folder / "Z01H.BMX", Hills());
    WriteFile(folder / "Z01.TBL", Table({Board(0, standing), Board(1, standing), Sign(), Board(0, lying)}));
    WriteFile(folder / "T014030.WLD", Things());
}

/// The colours in the four quarters of what the camera sees, a letter each.
std::string Seen(WorldCamera& camera, Renderer& renderer)
{
    constexpr int size = 40;
    camera.target = std::make_shared<Target>("view", size, size, Target::For::World);
    renderer.DrawView(camera);
    const Image seen = camera.target->Read();
    const auto letter = [&](int x, int y) {
        const Pixel& pixel = seen.pixels[y * size + x];
        return ".rgybmcw"[(pixel.r > 99) + 2 * (pixel.g > 99) + 4 * (pixel.b > 99)];
    };
    return {letter(10, 30), letter(30, 30), '/', letter(10, 10), letter(30, 10)};
}

} // namespace

TEST(Directions, LandAndPicturesStandAsTheirFilesSay)
{
    const TestFolder copy;
    std::filesystem::copy(SampleGame(), copy, std::filesystem::copy_options::recursive);
    WriteZone(copy);
    HeadlessGame game({}, 400, 300, copy);
    auto& session = game.services.Get<GameSession>();
    BeginSampleGame(session);
    StandAt(session, "1/40,30:20,20");
    session.Place.PositionZ = 0; // no ground carries the party
    auto& world = game.services.Get<WorldRuntime>();
    game.Finish(world.BuildAsync());

    auto& renderer = game.services.Get<Renderer>();
    const struct {
        const char* side;
        std::uint16_t heading;
        const char* seen;
    } cases[] = {
        {"north", 0, "rg/bw"}, {"west", 0x4000, "rb/.."}, {"south", 0x8000, "gg/.."}, {"east", 0xC000, "wb/gr"}};
    for (const auto& c : cases) {
        world.Party()->LookTo(c.heading);
        game.Frames(1);
        EXPECT_EQ(Seen(*world.Camera(), renderer), c.seen) << c.side;
    }

    Camera lens = world.Camera()->Lens();
    lens.position.y = 20;
    lens.rotation = OrvCoordinateConverter::ConvertRotation(0xC000, 0, 0);
    world.Camera()->SetLens(lens);
    EXPECT_EQ(Seen(*world.Camera(), renderer), "rg/bw") << "from above, with the north at the top";
}

} // namespace Quillmere
