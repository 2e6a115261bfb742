/*
 * Checks the readers of a zone's files: its table of models, definition, map, references, colours
 * and items, and the rules for pictures, monsters and fog built on them. Many tests encode a value
 * with the sample writer, read it back and compare, while others place bytes by hand to fix
 * offsets, scales and limits. Hut and Table build the value that the table tests share, and
 * ModelAfter breaks one model beside a whole one. Keys depend on the file name, so names such as
 * Z05M.TBL are part of the input.
 */
#include "sample/writer/Zones.hpp"
#include "sample/writer/Archive.hpp"
#include "sample/writer/Pictures.hpp"

#include "engine/base/ByteWriter.hpp"
#include "engine/base/Errors.hpp"
#include "engine/base/Files.hpp"
#include "game/resources/GeneralResourceProvider.hpp"
#include "game/resources/world/ZoneFileExtractors.hpp"
#include "game/resources/world/ZoneTableExtractor.hpp"
#include "tests/support/LogLines.hpp"
#include "tests/support/TestFolder.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

namespace {

// Takes the extractor as a function pointer, from which the type of the result is deduced.
template <class Record>
Record Read(Record (*extract)(std::string_view, Stream&), std::string_view id, const Data& file)
{
    Stream stream = Stream::Over(file);
    return extract(id, stream);
}

ZoneTable ReadTable(const Data& file)
{
    return Read(ZoneTableExtractor::Extract, "Z05M.TBL", file);
}

/// A hut of all kinds of faces: two meshes that share their corners, one with a child, in two levels of detail.
TableDatInfo Hut()
{
    const auto polygons = std::make_shared<PolygonMeshFace>();
    polygons->FaceCount = 2;
    polygons->Faces = {{.Flags = 0x90, .VgaColor = 12, .VertexIndices = {0, 1, 2, 3}},
                       {.Flags = 0x93, .VgaColor = 5, .VertexIndices = {0, 1, 2}}};
    const auto dot = std::make_shared<SpriteAMeshFace>();
    dot->RenderType = 1;
    dot->HalfSize = 7;
    const auto sprite = std::make_shared<SpriteBMeshFace>();
    sprite->RenderType = 5;
    sprite->BitmapIndex = 15;
    sprite->AnchorX = 10;

    // These numbers survive the way through the file without rounding. At scale 2 a stored step is
    // 4 across and 4.8 in height, so 400 is kept as 100 and a height of 48 as 10. A height of 50
    // would come back changed.
    const std::vector<Position3DInt> corners{{4, 8, 48}, {400, 8, 48}, {400, 800, 0}, {-400, 800, -480}};
    MeshRecord child{.VertexCount = 4, .MeshFaceCount = 1, .VertexPoolIndex = 0, .MeshFaces = {sprite}};
    // The counts stand beside the lists they count and have to agree with them, here two faces and
    // one child. The walls and the child name the same pool of corners, 0.
    MeshRecord walls{.RuntimeFlagsIndex = MeshRecord::Static,
                     .VertexCount = 4,
                     .MeshFaceCount = 2,
                     .ChildCount = 1,
                     .VertexPoolIndex = 0,
                     .MeshFaces = {polygons, dot},
                     .Children = {child}};
    const LodLevel near{.Threshold = 9, .MeshCount = 2, .Meshes = {walls, child}, .VertexPools = {corners}};
    const LodLevel far{.Threshold = 99, .MeshCount = 1, .Meshes = {child}, .VertexPools = {corners}};
    return {.EntityType = WorldEntityType::Building,
            .VertexScale = 2,
            .LodCount = 2,
            .Extent = -12,
            .Min = corners[3],
            .Max = corners[1],
            .Lods = {near, far}};
}

ZoneTable Table()
{
    ZoneTable table{.MapSection = {.Capacity = 40}};
    table.Entries.push_back({.Name = "hut", .Dat = Hut()});
    // Has no bounds and no levels, so the reader must leave Min empty and not fill in zeros.
    table.Entries.push_back({.Name = "nothing", .Dat = {.EntityFlags = 0x60}});
    table.Entries[0].Gid = {.XRadius = 100,
                            .YRadius = -5,
                            .Flags = 2,
                            .Regions = {{.BaseElevation = 120,
                                         .SlopeShift = 3,
                                         .SlopeMagnitude = 4,
                                         .SlopeBearing = 5,
                                         .Subedges = {{1, -2, 3, -4}, {5, 6, 7, 8}},
                                         .Slope = GidSlopePlane{152, -12, 9, 10}}}};
    return table;
}

TEST(ZoneTableExtractor, ReadsWhatTheEncoderWrote)
{
    const ZoneTable written = Table();
    const ZoneTable read = ReadTable(Sample::Encode(written));
    ASSERT_EQ(read.Entries.size(), 2u);
    // Compared as text because the faces are held by shared pointers, which compare equal just
    // when they point to the same object.
    EXPECT_EQ(ToText(read.Entries[0].Dat), ToText(written.Entries[0].Dat));
    EXPECT_EQ(read.Entries[0].Gid, written.Entries[0].Gid);
    EXPECT_EQ(read.Entries[0].Key, "base:tbl:z05m:0");
    EXPECT_EQ(read.Entries[0].Behavior, "building");
    EXPECT_EQ(read.Entries[1].Name, "nothing");
    EXPECT_FALSE(read.Entries[1].Dat.Min);
    EXPECT_FALSE(read.Entries[1].Interaction);
}

TEST(ZoneTableExtractor, ScalesCoordinatesAndStretchesHeights)
{
    ByteWriter model;
    // The 2 in the fourth byte multiplies by 4, and the 32 beside it must not count. So -3 becomes
    // -12, and the corner 1, 2, 10 becomes 4, 8, 48, as heights are stretched by 1.2 as well. The
    // last height, -1, becomes -4.8 and is rounded to -5.
    model.U8(0).U8(0).U8(0).U8(2 + 32).Zeros(8).U16(-3).U16(1).U16(2).U16(10).U16(0).U16(0).U16(-1);
    ByteWriter file;
    file.Text("MAP:", 4).U32(10).U16(1).U16(1).U16(0).U16(2).Text("a", 2);
    file.Text("DAT:", 4).U32(16 + 26).U16(0xFFF0).U16(1).Zeros(12).Bytes(model.Result());
    const TableDatInfo info = ReadTable(file.Result()).Entries.at(0).Dat;
    EXPECT_EQ(info.Extent, -12);
    EXPECT_EQ(info.Min, (Position3DInt{4, 8, 48}));
    EXPECT_EQ(info.Max, (Position3DInt{0, 0, -5}));
}

/// Reads a table of two models after a change of the first one's bytes. The second one stays as it is.
TableDatInfo ModelAfter(const std::function<void(ByteWriter&)>& change)
{
    ByteWriter model; // a head, a level at 16, a mesh at 32, its child at 64
    model.U8(0x20).Zeros(7).U16(1).U16(16).Zeros(4);
    model.U16(0).U16(1).U16(32).Zeros(10);
    model.Zeros(128);
    const ByteWriter whole = model;
    change(model);
    ByteWriter file;
    // The first model starts 16 bytes into the section and has 160 bytes, so the second starts at
    // 176, stored in units of 16 as 11. A change may therefore overwrite bytes, but a new length
    // that is no multiple of 16 would misplace the second model.
    const auto end = static_cast<std::int64_t>(16 + model.Size());
    file.Text("MAP:", 4).U32(14).U16(2).U16(2).U16(0).U16(2).U16(4).Text("a", 2).Text("b", 2);
    file.Text("DAT:", 4).U32(end + static_cast<std::int64_t>(whole.Size()));
    file.U16(0).U16(1).U16(0).U16(end / 16).Zeros(8).Bytes(model.Result()).Bytes(whole.Result());
    const ZoneTable table = ReadTable(file.Result());
    // Checked here so that each change to the first model also proves that its neighbour is
    // unharmed.
    EXPECT_EQ(table.Entries.at(1).Dat.Lods.size(), 1u);
    return table.Entries[0].Dat;
}

TEST(ZoneTableExtractor, AModelThatCantBeReadCostsNoOther)
{
    // Where a mesh keeps the number of its children and their place. That place counts from the
    // start of the model, as do 32 and 64.
    constexpr int childCount = 10, children = 12;
    const LogLines log;
    EXPECT_EQ(ModelAfter([](ByteWriter&) {}).Lods.size(), 1u);
    const auto withChild = [](int at) {
        return ModelAfter([=](ByteWriter& model) {
            model.PutU16(32 + childCount, 1);
            model.PutU16(32 + children, at);
        });
    };
    EXPECT_EQ(withChild(64).Lods.at(0).Meshes.at(0).Children.size(), 1u);
    // Read before the damaged case, as the sound models must leave no line in the log.
    EXPECT_EQ(log.Text(), "");
    EXPECT_TRUE(withChild(32).Lods.empty()); // the mesh is its own child
    EXPECT_EQ(log.Text(),
              "Information Copy: Z05M.TBL is read without model 0 \"a\": It has more than 16 levels of meshes.");
}

TEST(ZoneTableExtractor, MeshesMayShareSomeOfTheirCorners)
{
    const TableDatInfo info = ModelAfter([](ByteWriter& model) {
        // Gives the level two meshes, 14 bytes each, at 32 and 46.
        model.PutU16(18, 2);
        // The number of corners is the single byte at 3, but PutU16 writes two. The place of the
        // corners, at 4, has to be put second to overwrite the spare zero; the other way round,
        // that zero would wipe out the 0x60. Both meshes start at 0x60 with 2 and 3 corners, and
        // each gets a pool of its own size.
        model.PutU16(32 + 3, 2), model.PutU16(32 + 4, 0x60);
        model.PutU16(46 + 3, 3), model.PutU16(46 + 4, 0x60);
    });
    const auto& pools = info.Lods.at(0).VertexPools;
    ASSERT_EQ(pools.size(), 2u);
    EXPECT_EQ(std::pair(pools[0].size(), pools[1].size()), std::pair(std::size_t{2}, std::size_t{3}));
}

TEST(ZoneTableExtractor, NeedsItsSections)
{
    // Caught by hand because the message is compared too. FAIL ends the test if nothing was
    // thrown.
    try {
        ReadTable(ByteWriter().Text("MAP:", 4).U32(4).Zeros(4).Result());
        FAIL();
    } catch (const Errors::InvalidData& error) {
        EXPECT_STREQ(error.what(), "TBL file Z05M.TBL missing required MAP or DAT sections");
    }
}

TEST(ZoneTableExtractor, FacesNameThePicturesOfTheirZone)
{
    const LogLines log;
    const TestFolder folder;
    const auto setOf = [](std::size_t pictures) {
        return Sample::EncodeImageSet(std::vector<Sample::SetPicture>(pictures, {.picture = Sample::Picture(1, 1, 1)}));
    };
    // The sets number their pictures on from each other: 0 to 9 in the first and 10 to 14 in the
    // second. The damaged third one ends the numbering, so the good fourth one is not moved up to
    // 15, which would give the sprite a wrong picture.
    WriteFile(folder / "VELMARK.001", Sample::EncodeArchive({{"Z05SLOT0.BMX", setOf(10)},
                                                             {"Z05SLOT1.BMX", setOf(5)},
                                                             {"Z05SLOT2.BMX", Data(9)}, // damaged
                                                             {"Z05SLOT3.BMX", setOf(5)}}));
    const GeneralResourceProvider files(folder);
    const auto stamped = [&](std::string_view id) {
        // Built anew for each id, because the keys are written into the faces, and copies of a
        // table would share those through their pointers.
        ZoneTable table = Table();
        ZoneTableExtractor::StampTextureKeys(table, id, files);
        const MeshRecord& walls = table.Entries[0].Dat.Lods[0].Meshes[0];
        const auto& faces = dynamic_cast<const PolygonMeshFace&>(*walls.MeshFaces[0]).Faces;
        const auto& sprite = dynamic_cast<const SpriteBMeshFace&>(*walls.Children[0].MeshFaces[0]);
        return std::vector{faces[0].TextureBitmap, faces[1].TextureBitmap, sprite.TextureBitmap};
    };
    using Keys = std::vector<std::optional<std::string>>;
    // The first face has number 12, which is picture 2 of the second set.
    EXPECT_EQ(stamped("Z05M.TBL"), (Keys{"Z05SLOT1.BMX#2", {}, {}})); // three corners, and a picture of no set
    // This name holds no zone number, so the three faces stay without keys.
    EXPECT_EQ(stamped("COMBAT.TBL"), Keys(3));
    EXPECT_NE(log.Text().find("Zone 5 lacks the pictures of Z05SLOT2.BMX."), std::string::npos) << log.Text();
}

TEST(ZoneSlotBitmapIndex, NumbersThePicturesOfAllSets)
{
    const ZoneSlotBitmapIndex index({10, 5});
    EXPECT_EQ(index.Resolve(9), (SlotBitmapRef{0, 9}));
    EXPECT_EQ(index.Resolve(12), (SlotBitmapRef{1, 2}));
    EXPECT_EQ(index.Resolve(15), std::nullopt);
    EXPECT_EQ(index.Resolve(-1), std::nullopt);
    // The arguments are a face's flags, its colour number and its count of corners. Here 12 counts
    // as a picture only with the flag 16 and four corners; without either, nothing is found.
    EXPECT_EQ(SlotFaceResolver::Resolve(16, 12, 4, index), (SlotBitmapRef{1, 2}));
    EXPECT_EQ(SlotFaceResolver::Resolve(16, 12, 3, index), std::nullopt);
    EXPECT_EQ(SlotFaceResolver::Resolve(0, 12, 4, index), std::nullopt);
}

TEST(PolygonFace, FlagsAndPensSayHowItIsDrawn)
{
    // 0x93 contains the bit of 0x02 as well and is still drawn from one side, so that bit alone
    // doesn't mean Skip.
    EXPECT_EQ(PolygonFace{.Flags = 0x93}.CullMode(), FaceCullMode::SingleSided);
    EXPECT_EQ(PolygonFace{.Flags = 0x02}.CullMode(), FaceCullMode::Skip);
    EXPECT_EQ(PolygonFace{.Flags = 0x80}.CullMode(), FaceCullMode::DoubleSided);
    using enum TerrainStripSampling;
    // The pens stand on both sides of each change, so a limit that is off by one shows: 223 and
    // 224, 231 and 232, 246 and 247.
    for (const auto& [pen, sampling] : {std::pair(9, Always),
                                        {10, None},
                                        {223, None},
                                        {224, LevelOfDetail},
                                        {231, LevelOfDetail},
                                        {232, None},
                                        {246, None},
                                        {247, LevelOfDetail}})
        EXPECT_EQ(PolygonFace::StripSamplingFor(static_cast<std::uint8_t>(pen)), sampling) << pen;
}

TEST(ZoneFiles, ReadWhatTheEncoderWrote)
{
    const ZoneDefinition zone{.ZoneLocation = 2,
                              .ZonePointer = 3,
                              .FocalLength = 40,
                              .DefaultCameraZ = 360,
                              .DefaultCameraPitch = 120,
                              .Flags = ZoneFlags::DrawEdgeObjects,
                              .SkyColor = 218,
                              .MapMaxZ = 120'000,
                              .RmpResourceCount = 8,
                              .FarClipDistance = 7,
                              .Id = "Z05DEF.DAT"};
    EXPECT_EQ(Read(ZoneDefExtractor::Extract, "Z05DEF.DAT", Sample::Encode(zone)), zone);

    ZoneMap map{.Id = "Z05MAP.DAT"};
    // Tiles are indexed by x and then y, but the file goes row by row with 8 bytes for 64 tiles,
    // lowest bit first. Tile 7, 0 is the top bit of byte 0, and tile 0, 1 is the lowest bit of
    // byte 8. Tile 63, 49 lies in the last of 400 bytes, which is why 399 are too few.
    map.Tiles[7][0] = map.Tiles[0][1] = map.Tiles[63][49] = true;
    const Data mapFile = Sample::Encode(map);
    EXPECT_EQ(mapFile[0], std::byte{0x80});
    EXPECT_EQ(mapFile[8], std::byte{1});
    EXPECT_EQ(Read(ZoneMapExtractor::Extract, "Z05MAP.DAT", mapFile), map);
    EXPECT_THROW(Read(ZoneMapExtractor::Extract, "Z05MAP.DAT", Data(399)), Errors::IndexOutOfRange);
    // One column with two tiles instead of the full grid. Positions outside it, negative ones
    // included, have to answer false and not read past the lists.
    map.Tiles = {{false, true}}; // as a document may have it
    EXPECT_TRUE(map.IsTileInZone(0, 1));
    for (const auto& [x, y] : {std::pair(0, 0), {0, 2}, {1, 0}, {-1, 0}, {0, -1}})
        EXPECT_FALSE(map.IsTileInZone(x, y)) << x << "," << y;

    const ZoneRef ref{{{1, 2}, {3, 4}}, "Z05REF.DAT"};
    EXPECT_EQ(Read(ZoneRefExtractor::Extract, "Z05REF.DAT", Sample::Encode(ref)), ref);
    const ZoneAppearance appearance{1, 2, 3, {{3, 7}, {3, 9}}, "Z05.DAT"};
    EXPECT_EQ(Read(ZoneAppearanceExtractor::Extract, "Z05.DAT", Sample::Encode(appearance)), appearance);
    // Pen 3 is remapped twice. The later entry wins in the table, while the count below still
    // takes both.
    EXPECT_EQ(appearance.ToPenTable()[3], 9);
    EXPECT_EQ(appearance.RemappedPenCount(), 2);
}

TEST(ZoneMonsterRoster, KnowsWhoRoamsInAChapter)
{
    using namespace ZoneMonsterRoster;
    // Chapters count from 1, so the second list belongs to chapter 2. -1 marks an empty place: it
    // is left out of the types and can't be asked for, while the repeated 12 is kept.
    const ZoneShape zone{.Chapters = {{-1, -1, -1, -1}, {12, -1, 12, 40}}};
    EXPECT_EQ(TypesIn(&zone, 2), (std::vector{12, 12, 40}));
    EXPECT_TRUE(Offers(&zone, 2, 40));
    EXPECT_FALSE(Offers(&zone, 2, -1));
    EXPECT_FALSE(HasAny(&zone, 1));
    for (const int chapter : {0, 3})
        EXPECT_FALSE(For(&zone, chapter)) << chapter;
    EXPECT_FALSE(For(nullptr, 1));
}

TEST(WorldItemExtractor, KeepsWhatLiesOnTheTileOrBesideIt)
{
    constexpr std::uint32_t tile = WorldTile::Size;
    WorldTile written;
    // The tile's x is 3, and one tile on either side still counts, so x may run from 2 * tile up
    // to 5 * tile - 1. The four items stand on and just beyond these two edges, and the outer two
    // are discarded.
    for (const std::uint32_t x : {2 * tile - 1, 2 * tile, 5 * tile - 1, 5 * tile})
        written.Items.push_back({.TypeId = 12, .Position = {x, 7 * tile, 60}});
    Data file = Sample::Encode(written);
    file.resize(file.size() + 19); // a part of one more
    const WorldTile read = Read(WorldItemExtractor::Extract, "T050307.WLD", file);
    EXPECT_EQ(read.Items.size(), 2u);
    EXPECT_EQ(read.DiscardedItems, 2);
    EXPECT_EQ(read.Items[0].EntityKey, "base:tbl:z05:12");
    EXPECT_EQ(read.Items[0].Position.Z, 60u);
    // With no tile in the name there is nothing to measure against, so the four items stay.
    EXPECT_EQ(Read(WorldItemExtractor::Extract, "NOTILE.WLD", file).Items.size(), 4u);
    // An item takes 20 bytes. There is room for 320, but reading stops at 300.
    EXPECT_EQ(Read(WorldItemExtractor::Extract, "NOTILE.WLD", Data(320 * 20)).Items.size(), 300u);
}

TEST(ZoneFog, GrowsBySteps)
{
    // The far end grows with the steps: 10 steps of 300 lead from 2000 to 5000. Location 2 or a
    // divisor of 0 doubles that way and gives 8000. With a single step in location 2 the far end
    // is just 1 beyond the near one. Negative steps are not held back: 4294965696 is -1600 in 32
    // unsigned bits.
    const struct {
        int location, steps, divisor;
        ZoneFog::Band band;
    } cases[] = {
        {0, 10, 300, {2000, 5000}}, {2, 10, 300, {2000, 8000}},       {0, 10, 0, {2000, 8000}},
        {2, 1, 300, {2000, 2001}},  {2, -3, 300, {2000, 4294965696}},
    };
    for (const auto& c : cases) {
        // These fields have 16 bits, so a case has to stay between -32768 and 32767 to arrive
        // unchanged.
        const ZoneDefinition zone{.ZoneLocation = static_cast<std::int16_t>(c.location),
                                  .RmpResourceCount = static_cast<std::int16_t>(c.steps),
                                  .SpriteFogDivisor = static_cast<std::int16_t>(c.divisor),
                                  .SpriteFogNearDistance = 2000};
        EXPECT_EQ(ZoneFog::Range(zone), c.band) << c.steps;
    }
}

} // namespace
