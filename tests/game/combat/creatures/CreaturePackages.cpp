/*
 * Checks that creature packages can take the place of the old sprites: exported ones look the same
 * pixel by pixel, changed ones show the change where it was painted, and faulty ones are refused
 * or warned about in clear words. The picture tests run on the sample game's files, to which a
 * test adds packages under a creature's number or the name of its sprite set. Both kinds of art
 * are reduced to Ink, counted from the creature's standing point, so that differently cut frames
 * can be compared. The later tests feed texts to the resolver, the readers and the writer
 * directly.
 */
#include "game/combat/creatures/CreaturePackages.hpp"

#include "engine/base/Files.hpp"
#include "game/records/PaletteResource.hpp"
#include "game/records/creatures/CreatureAnimationResolver.hpp"
#include "game/records/creatures/Creatures.hpp"
#include "game/records/world/ZoneTable.hpp"
#include "game/resources/IndexedPng.hpp"
#include "game/resources/PngEncoder.hpp"
#include "game/resources/ResourceProviderFactory.hpp"
#include "game/resources/creatures/AsepriteDocument.hpp"
#include "game/resources/creatures/CreatureColorSet.hpp"
#include "game/resources/creatures/CreatureExporter.hpp"
#include "game/resources/creatures/CreaturePackageReader.hpp"
#include "game/resources/creatures/OriginalPixels.hpp"
#include "sample/mods/CreaturePackage.hpp"
#include "tests/support/LogLines.hpp"
#include "tests/support/SampleGame.hpp"
#include "tests/support/TestFolder.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;
using namespace CreatureAnimationResolver;
using Kind = CreatureAnimationKind;
using Pixels = CreatureExporter::Pixels;

namespace {

/// The made-up game's files, and packages that a test brings.
class Files final : public IResourceProviderService {
public:
    // Adding a second package under the same id replaces the first, which the comparison of both
    // export kinds relies on.
    void Add(const std::string& id, CreaturePackage package)
    {
        packages[id + ".CREATURE"] = std::make_shared<CreaturePackage>(std::move(package));
    }

    std::shared_ptr<IResourceProvider> game = ResourceProviderFactory::CreateResourceProvider(SampleGame());
    std::map<std::string, std::shared_ptr<void>> packages;
    // Counts every request that comes through Get, also those that find nothing. What the tests
    // read from game directly isn't counted.
    int loads = 0;

protected:
    std::shared_ptr<void> Get(const std::string& key, const TypeInfo& type) override
    {
        loads++;
        // A package is looked for among the added ones only, and anything else in the game only.
        // If there is none the result is null, which stands for a creature without a package.
        const bool isPackage = type == TypeOf<CreaturePackage>();
        std::shared_ptr<void> found;
        if (isPackage && packages.contains(key))
            found = packages[key];
        else if (!isPackage && game->CanProvideResource(key))
            found = game->GetResource(type, key);
        return found;
    }
};

/// What is drawn on each pixel around the place where the creature stands.
using Ink = std::map<std::pair<int, int>, int>;

class CreaturePackagesTest : public testing::Test {
protected:
    // Uses a new CreaturePackages each time, so a package added since the last call is found and
    // nothing remembered gets in the way.
    CreaturePackages::Package Find(int creature) { return CreaturePackages(files).Find(creature); }

    /// An action from one side, as the old game draws it. Empty when the creature lacks it.
    std::vector<Ink> Old(int creature, Kind kind, int octant)
    {
        const int slot = Rule(rules, kind).Slot;
        const TableDatInfo& model = _table->Entries[creature].Dat;
        const auto& meshes = model.Lods[0].Meshes;
        // The model keeps one mesh per action, and the mesh is recognised by its slot and not by
        // its position.
        const auto mesh = std::ranges::find(meshes, slot, &MeshRecord::RuntimeFlagsIndex);
        std::vector<Ink> frames;
        if (mesh == meshes.end())
            return frames;
        const std::string key = Sprite(creature).KeyFor(slot, model);
        auto& set = _sets[key];
        // Only the first part of the key names the file. The loaded set is kept under the whole
        // key, as the same one is needed for many actions and sides.
        if (!set)
            set = files->game->GetResource<ImageSet>(CreatureColorSet::ParseVariantKey(key).first + ".BMX");
        // A mesh holds the pictures of all sides one after another; the run says where those for
        // this octant start and how many there are.
        const auto run = RunAmong(kind, mesh->MeshFaces.size(), octant);
        for (int i = run.Start; i < run.Start + run.Frames; i++) {
            // Casting to a reference throws if a face is no sprite, so a wrong model fails the
            // test instead of being skipped.
            const auto& face = dynamic_cast<const SpriteBMeshFace&>(*mesh->MeshFaces[i]);
            const auto pixels = OriginalPixels::Of(set->Images[face.BitmapIndex]);
            frames.push_back(
                InkOf(pixels.Pens, pixels.Width, {0, 0, pixels.Width, pixels.Height}, {face.AnchorX, face.AnchorY}));
        }
        return frames;
    }

    static Ink New(const CreaturePackage& package, Kind kind, int octant, int frame)
    {
        // The way leads from the run of this side to the number of a frame in the package, and
        // from there to its rectangle and anchor on the sheet. The package needs an indexed sheet.
        const auto& shown = package.Frames[RunFor(package, kind, octant).FrameIndices[frame]];
        return InkOf(package.IndexedSheet->Indices, package.IndexedSheet->Width, shown.SheetRect, shown.AnchorInFrame);
    }

    // The creature has to be listed in BNAMES.DAT, as the entry found is used directly.
    CreatureSprite Sprite(int creature) const
    {
        return *std::ranges::find(bitmaps->Creatures, creature, &CreatureSprite::CreatureId);
    }

    // Must stay ahead of bitmaps and _table: members are initialised in the order of their
    // declaration, and both of those read from files.
    std::shared_ptr<Files> files = std::make_shared<Files>();
    const CreatureAnimationRules rules = CreatureAnimationRules::CreateShipped();
    const std::shared_ptr<CreatureBitmaps> bitmaps = files->game->GetResource<CreatureBitmaps>("BNAMES.DAT");
    LogLines log;

private:
    const std::shared_ptr<ZoneTable> _table = files->game->GetResource<ZoneTable>("COMBAT.TBL");
    std::map<std::string, std::shared_ptr<ImageSet>> _sets;

    static Ink InkOf(std::span<const std::byte> pens, int width, SheetRect part, SheetPoint anchor)
    {
        Ink ink;
        for (int y = 0; y < part.H; y++)
            for (int x = 0; x < part.W; x++)
                if (const auto pen = pens[(part.Y + y) * width + part.X + x]; pen != std::byte{})
                    ink[{x - anchor.X, y - anchor.Y}] = std::to_integer<int>(pen);
        return ink;
    }
};

constexpr int Newt = 25, RedNewt = 34, Crab = 28;

} // namespace

TEST_F(CreaturePackagesTest, EachCreatureLooksTheSameFromAPackage)
{
    std::set<std::vector<std::string>> seen;
    for (const CreatureSprite& creature : bitmaps->Creatures) {
        // Creatures with the same list of sprite sets are drawn from the same pictures, so one of
        // them is enough.
        if (!seen.insert(creature.SpriteKeys).second)
            continue;
        // A package may carry the pixels itself or refer to those of the game; either way it has
        // to end in the same picture.
        for (const Pixels pixels : {Pixels::Indexed, Pixels::ByReference}) {
            const auto number = std::to_string(creature.CreatureId);
            files->Add(number, CreatureExporter::Take(*files->game, creature.CreatureId, pixels).Read());
            const auto package = Find(creature.CreatureId);
            ASSERT_TRUE(package && package->UsesOldPalette) << log.Text();
            // The octants 5 to 7 are left out because they are shown by mirroring those of the
            // other side.
            for (const auto& [kind, rule] : rules.Animations)
                for (int octant = 0; octant <= 4; octant++) {
                    const std::vector<Ink> frames = Old(creature.CreatureId, kind, octant);
                    // An action that the creature lacks gives no old frames, so there is nothing
                    // to compare for it.
                    for (std::size_t i = 0; i < frames.size(); i++)
                        ASSERT_EQ(frames[i], New(*package, kind, octant, static_cast<int>(i)))
                            << creature.Name << " " << ToText(kind) << " " << octant << " " << i;
                }
        }
    }
    // Makes sure that the loop has really compared a good number of creatures and didn't pass for
    // want of any.
    EXPECT_GT(seen.size(), 10u);
    EXPECT_EQ(log.Text(), "");
}

TEST_F(CreaturePackagesTest, AHatIsSeenWhereItWasPainted)
{
    auto newt = CreatureExporter::Take(*files->game, Newt, Pixels::Indexed);
    const CreaturePackage before = newt.Read();
    const SheetRect cell = before.Frames[4].SheetRect;
    // A copy, so that before keeps the unpainted sheet for the comparison below.
    IndexedImage sheet = *before.IndexedSheet;
    // The top left pixel of the cell of frame 4. Rows follow one another in Indices, hence Y times
    // the width plus X.
    sheet.Indices[cell.Y * sheet.Width + cell.X] = std::byte{40};
    newt.Png = PngEncoder::Indexed(sheet);
    files->Add("NEW", newt.Read());

    const auto package = Find(Newt);
    int changed = 0;
    // Looks at octants 0, 2 and 4 with three frames each for four actions, 36 pictures in all, and
    // none may contain the painted pixel.
    for (const Kind kind : {Kind::Idle, Kind::Death, Kind::Swing, Kind::Cast})
        for (int octant = 0; octant <= 4; octant += 2)
            for (int frame = 0; frame < 3; frame++)
                changed += New(before, kind, octant, frame) != New(*package, kind, octant, frame);
    EXPECT_EQ(changed, 0) << "one can't see these from where it was painted";
    // Frame 1 of the idle seen from octant 1 is where the painted cell shows up, so the zero above
    // isn't owed to a change that got lost.
    EXPECT_NE(New(before, Kind::Idle, 1, 1), New(*package, Kind::Idle, 1, 1));
}

TEST_F(CreaturePackagesTest, ACreaturesOwnComesBeforeThatOfItsSet)
{
    const CreaturePackage newts = CreatureExporter::Take(*files->game, Newt, Pixels::Indexed).Read();
    CreaturePackage red = newts;
    // Serves as a mark by which the two otherwise equal packages can be told apart.
    red.PixelSize = 77;
    files->Add("NEW", newts);
    files->Add("34", red);
    // One object for the whole test, unlike in the fixture's Find, because its memory of earlier
    // finds is what is being tested.
    CreaturePackages packages(files);
    // Creature 34 could use either package: "NEW" fits its sprite set, but the one under its own
    // number comes first.
    EXPECT_EQ(packages.Find(RedNewt)->PixelSize, 77);
    const auto first = packages.Find(Newt);
    const int loads = files->loads;
    EXPECT_EQ(packages.Find(Newt), first);
    // The second find neither makes another package nor asks the files again.
    EXPECT_EQ(files->loads, loads);
    EXPECT_EQ(packages.Find(Crab), nullptr) << "it looks as ever";
}

TEST_F(CreaturePackagesTest, AFinerCrabIsNoLarger)
{
    const Sample::CreaturePackage made{.name = "CRA", .finer = 2};
    const Data png = made.Png();
    // Throws if the PNG that was made is not an indexed one.
    const auto sheet = std::make_shared<IndexedImage>(IndexedPng::TryRead(png).value());
    files->Add("CRA", CreaturePackageReader::Read("CRA", made.Creature().Write(), made.Sheet().Write(), sheet, png));
    const auto crab = Find(Crab);
    ASSERT_TRUE(crab);
    EXPECT_EQ(WorldPerSheetPixel(*crab, {3, 1, 2, 10}), 1.25);
    const TexturePtr texture = CreaturePackages::SheetTexture(*crab, {});
    EXPECT_EQ(texture->Kind().filter, Filter::Mipmaps);
    // Level 1 has half the width, so the smaller levels are really there and not just asked for by
    // the filter.
    EXPECT_EQ(texture->Pixels(1).width, texture->Width() / 2);
}

TEST_F(CreaturePackagesTest, OtherColorsKeepThemselves)
{
    CreaturePackage newts = CreatureExporter::Take(*files->game, Newt, Pixels::Indexed).Read();
    // The sheet is copied, changed and then put back, so that the one the package came with stays
    // as it was.
    auto sheet = std::make_shared<IndexedImage>(*newts.IndexedSheet);
    for (Color& color : sheet->Palette)
        color.R ^= 1;
    newts.IndexedSheet = sheet;
    files->Add("25", newts);
    EXPECT_FALSE(Find(Newt)->UsesOldPalette);
    EXPECT_NE(log.Text().find("Creature sheet '25' is drawn in full colour: it is not indexed with the game palette "
                              "(Z01.PAL)"),
              std::string::npos)
        << log.Text();
}

TEST(CreatureAnimationResolver, PlaysWhatAPackageHas)
{
    // Nine frames cover the tags below, whose highest frame is 8. One tag is in capitals and must
    // still be found as idle_0.
    CreaturePackage package{.Frames = std::vector<PackageFrame>(9)};
    package.Tags = {
        {"IDLE_0", {0, 3, PlayDirection::PingPong}},
        {"idle_2", {4, 5}},
        {"swing_3", {6, 8, PlayDirection::Reverse, AnimationDuration{.First = 300, .Min = 100, .Max = 200}}}};
    const auto played = [&](Kind kind, int octant) {
        const PackageRun& run = RunFor(package, kind, octant);
        return fmt::format("{}{}", run.Tag, run.Mirrored ? " mirrored" : "");
    };
    EXPECT_EQ(played(Kind::Idle, 1), "idle_0");
    // Octant 6 has the mirrored picture of octant 2, just as 5 has that of 3.
    EXPECT_EQ(played(Kind::Idle, 6), "idle_2 mirrored");
    EXPECT_EQ(played(Kind::Swing, 5), "swing_3 mirrored");
    // Octant 7 would mirror swing_1, which is missing, so the only swing there is gets played as
    // it is, unmirrored.
    EXPECT_EQ(played(Kind::Swing, 7), "swing_3");
    // No cast exists from any side, so the idle takes its place, seen from the right side.
    EXPECT_EQ(played(Kind::Cast, 2), "idle_2");
    EXPECT_EQ(RunFor(package, Kind::Idle, 0).PlayOrder, (std::vector{0, 1, 2, 3, 2, 1, 0}));

    const PackageRun& swing = RunFor(package, Kind::Swing, 3);
    // The order counts from the start of the tag, so the frames 6 to 8 played in reverse are 2, 1,
    // 0.
    EXPECT_EQ(swing.PlayOrder, (std::vector{2, 1, 0}));
    // The last argument sets the longer first showing apart from the ones between Min and Max: 5
    // ticks against 3 with the same fourth argument. For the latter that argument varies the
    // length, so 7 gives 3 ticks and 8 gives 2.
    EXPECT_EQ(PackageFrameTicks(package, swing, 0, 7, true), 5);
    EXPECT_EQ(PackageFrameTicks(package, swing, 0, 7, false), 3);
    EXPECT_EQ(PackageFrameTicks(package, swing, 0, 8, false), 2);

    std::string shown;
    int frame = 0;
    bool advancing = true;
    for (int i = 0; i < 7; i++) {
        // Changes both frame and advancing, which together carry the place in the loop and its
        // direction from step to step. The turning points are shown once each: after 3 comes 2,
        // and after 0 comes 1.
        AdvanceLoop(frame, advancing, 4, PlayDirection::PingPong);
        shown += std::to_string(LoopShown(frame, 4, PlayDirection::PingPong));
    }
    EXPECT_EQ(shown, "1232101");
}

namespace {

// The smallest sheet that can be read: one frame and one idle tag. The tests below spoil one piece
// of it at a time, so a verdict can be traced to that piece.
constexpr std::string_view PlainSheet = R"({"frames": {"a 0": {"frame": {"x": 0, "y": 0, "w": 3, "h": 4}}},
    "meta": {"frameTags": [{"name": "idle_0", "from": 0, "to": 0}]}})";

/// Why a package is refused, or what is odd about it.
std::string Verdict(std::string_view creature, std::string_view sheet)
{
    // As large as the one frame in PlainSheet, 3 by 4, so twelve indices are needed.
    const auto indexed = std::make_shared<IndexedImage>(IndexedImage{.Width = 3, .Height = 4, .Indices = Data(12)});
    try {
        // Warnings and refusals come back as the same kind of text, so one table can hold both.
        // Any exception other than InvalidData passes through and fails the test.
        std::string all;
        for (const std::string& warning : CreaturePackageReader::Read("5", creature, sheet, indexed, {}).Warnings)
            all += warning + "\n";
        return all;
    } catch (const Errors::InvalidData& error) {
        return error.what();
    }
}

std::string Replaced(std::string_view text, std::string_view what, std::string_view by)
{
    std::string changed(text);
    // Replaces the first occurrence only. If the text isn't there, replace throws, so a case can't
    // pass by changing nothing.
    return changed.replace(changed.find(what), what.size(), by);
}

} // namespace

TEST(CreaturePackageReader, TellsWhatIsWrongWithACreature)
{
    // Each case holds the text of creature.json and a part of the verdict it must bring. Names are
    // read in any case, and null counts as not given. Wrong values are refused, while names that
    // fit nothing in Fallbacks or FrameSizes are reported and ignored.
    const std::pair<std::string_view, std::string_view> cases[] = {
        {"[]", "creature.json must be an object."},
        {"{,}", "Creature package '5': creature.json is invalid: "},
        {R"({"scale": null})", "Creature package '5': creature.json needs a positive \"Scale\"."},
        {R"({"Scale": null, "SCALE": 1, "PixelSize": "2"})", "creature.json is invalid: Expected"},
        {R"({"Scale": 1, "PixelSize": 0})", "\"PixelSize\" must be positive, not 0."},
        {R"({"Scale": 1, "Anchor": [1, 2, 3]})", "\"Anchor\" must be [x, y]."},
        {R"({"Scale": 1, "Anchor": [1.5, 2]})", "creature.json is invalid: "},
        {R"({"Scale": 1, "FrameSizes": {"b": -1}})", "FrameSizes 'b' must be positive, not -1."},
        {R"({"Scale": 1, "FrameSizes": {"b": 1, "a 0": 2, "c": 1}})", "names no frame of the sheet: b, c; ignored."},
        {R"({"Scale": 1, "Fallbacks": ["dance"]})", "Fallbacks names no animation: 'dance'; ignored."},
        {R"({"Scale": 1, "FromOriginal": {"a 0": {"Image": "#3", "At": [0, 0]}}})",
         "FromOriginal 'a 0' Image '#3' must be <sprite>#<index>."},
        {R"({"Scale": 1, "FromOriginal": {"a 0": {"Image": "NEW0#-1", "At": [0, 0]}}})", "must be <sprite>#<index>."},
        {R"({"Scale": 1, "FromOriginal": {"b": {"Image": "NEW0#1", "At": [0, 0]}}})",
         "FromOriginal names no frame of the sheet: 'b'."},
        {R"({"Scale": 2, "FromOriginal": {"a 0": {"Image": "NEW0#1", "At": [0, 0]}}})", "needs \"Scale\": 1, not 2."},
        {R"({"Scale": 1, "Fallbacks": ["IDLE", "death"]})", "Swing has no tag and plays the idle."},
        {R"({"Scale": 1})", "Idle is missing some facings, which play idle_0 unmirrored."},
    };
    // Looks for a part of the text, since a verdict may hold further warnings, such as those about
    // missing actions.
    for (const auto& [creature, verdict] : cases)
        EXPECT_NE(Verdict(creature, PlainSheet).find(verdict), std::string::npos) << creature << "\n"
                                                                                  << Verdict(creature, PlainSheet);
    // Actions listed as Fallbacks are missing on purpose, so naming all of them leaves nothing to
    // warn about.
    EXPECT_EQ(
        Verdict(R"({"Scale": 1, "Fallbacks": ["idle", "death", "swing", "thrust", "crossbow", "windup", "cast"]})",
                PlainSheet),
        "");
}

TEST(CreaturePackageReader, TellsWhatIsWrongWithASheet)
{
    // Each case replaces the first text by the second in PlainSheet. Unlike creature.json, the
    // sheet is read with exact names: "H" doesn't count as "h", nor "Forward" as a direction. Bad
    // timing data on a tag is ignored with a warning, but a bad frame range is refused.
    const std::tuple<std::string_view, std::string_view, std::string_view> cases[] = {
        {R"("frames")", R"("pictures")", "Aseprite JSON has no 'frames'."},
        {R"({"frames")", R"(// no
            {"frames")",
         "Not valid JSON: "},
        {R"({"frame": {)", R"({"rotated": true, "frame": {)", "Frame 'a 0' is rotated"},
        {R"("h": 4)", R"("H": 4)", "Missing 'h'."},
        {R"("h": 4)", R"("h": 4.5)", "Malformed Aseprite sheet JSON: "},
        {R"("to": 0)", R"("to": 1)", "Tag 'idle_0' has an invalid frame range 0..1 (sheet has 1 frames)."},
        {R"("to": 0)", R"("to": 0, "direction": "Forward")", "Unknown tag direction 'Forward'."},
        {R"("to": 0)", R"("to": 0, "data": "{\"random\": [80, 40]}")", "(random must be [min, max]); ignored."},
        {R"("to": 0)", R"("to": 0, "data": "{}")", "(neither random nor first); ignored."},
        {"idle_0", "idle_8", "Creature package '5' has no idle tag (idle_0 .. idle_7)."},
        {R"({"a 0": {"frame": {"x": 0, "y": 0, "w": 3, "h": 4}}})", "{}", "the sheet has no frames."},
    };
    for (const auto& [what, by, verdict] : cases) {
        const std::string sheet = Replaced(PlainSheet, what, by);
        EXPECT_NE(Verdict(R"({"Scale": 1})", sheet).find(verdict), std::string::npos)
            << sheet << "\n"
            << Verdict(R"({"Scale": 1})", sheet);
    }
}

TEST(CreaturePackageReader, FindsWhereACreatureStands)
{
    constexpr std::string_view frame = R"({"filename": "f", "frame": {"x": 0, "y": 0, "w": 33, "h": 40}})";
    // The text goes through fmt, so doubled braces stand for single ones and {0} puts in the same
    // frame four times.
    const std::string sheet = fmt::format(
        R"({{"frames": [{0}, {0}, {0}, {0}], "meta": {{"frameTags": [{{"name": "Idle_0", "from": 0, "to": 3}}],
            "slices": [{{"name": "Anchor", "keys": [{{"frame": 3, "bounds": {{"x": 1, "y": 2, "w": 9, "h": 9}},
                "pivot": {{"x": 4, "y": 5}}}}, {{"frame": 1, "bounds": {{"x": 10, "y": 20, "w": 7, "h": 9}}}}]}}]}}}})",
        frame);
    // No image is handed over, as the anchors follow from the JSON alone.
    const CreaturePackage package = CreaturePackageReader::Read("5", R"({"Scale": 1})", sheet, nullptr, {});
    std::vector<SheetPoint> anchors;
    for (const PackageFrame& one : package.Frames)
        anchors.push_back(one.AnchorInFrame);
    // A key holds from its frame until the next one, although the keys are listed out of order
    // here. Frame 0 comes before any key and stands at the middle of its bottom edge: 33 / 2 = 16
    // and 40. Frames 1 and 2 use the bottom middle of the slice: 10 + 7 / 2 = 13 and 20 + 9 = 29.
    // Frame 3 has a pivot, counted from the corner of the slice: 1 + 4 = 5 and 2 + 5 = 7.
    EXPECT_EQ(anchors, (std::vector<SheetPoint>{{16, 40}, {13, 29}, {13, 29}, {5, 7}}));
    EXPECT_TRUE(package.Tags.contains("idle_0"));
}

TEST(AsepriteWriter, WritesWhatItsReaderReads)
{
    // Two frames share a name on purpose: if they were written as an object keyed by name, one
    // would be lost on reading. Optional parts appear both filled in and left empty.
    const AsepriteSheet sheet{
        .Frames = {{"é <1>", {1, 2, 3, 4}, true, {5, 6, 7, 8}, {9, 10}, 120},
                   {"é <1>", {0, 0, 1, 1}, false, {}, {}, 1}},
        .Tags = {{"idle_0", 0, 1, PlayDirection::PingPong, R"({"first":3})"}, {"x", 1, 1, PlayDirection::Reverse, {}}},
        .Slices = {{"anchor", {{0, {0, 0, 2, 2}, SheetPoint{1, 2}}, {1, {}, {}}}}},
        .Image = "a.png",
        .Size = {30, 40}};
    const std::string text = AsepriteWriter::Write(sheet, "I8");
    EXPECT_EQ(AsepriteReader::Read(text), sheet);
    // The round trip alone would also pass with escaped characters, so the text itself is checked
    // for the plain name.
    EXPECT_NE(text.find("\"é <1>\""), std::string::npos) << text;
}

TEST(CreaturePackageFolder, ReadsNothingBesideItself)
{
    const TestFolder folder;
    std::filesystem::create_directories(folder / "5");
    WriteFile(folder / "secret.png", "no picture");
    WriteFile(folder / "5/creature.json", R"({"Scale": 1})");
    // In this raw string the two backslashes reach the JSON as they are and are read there as one,
    // so the sheet names a picture in the folder above.
    WriteFile(folder / "5/sheet.json", Replaced(PlainSheet, R"("meta": {)", R"("meta": {"image": "..\\secret.png", )"));
    EXPECT_THROW(CreaturePackageReader::ReadFolder("5", folder / "5"), Errors::InvalidData);
    WriteFile(folder / "5/own.png",
              PngEncoder::Indexed({.Width = 3, .Height = 4, .Indices = Data(12), .Palette = {{}}}));
    // The sheet still names the picture outside, yet the folder can now be read, because it holds
    // a picture of its own.
    EXPECT_TRUE(CreaturePackageReader::ReadFolder("5", folder / "5").IndexedSheet);
    // With a second JSON file beside creature.json and sheet.json the folder is refused.
    WriteFile(folder / "5/other.json", "{}");
    EXPECT_THROW(CreaturePackageReader::ReadFolder("5", folder / "5"), Errors::InvalidData);
}
