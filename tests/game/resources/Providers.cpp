/*
 * Checks how resources are found by name and decoded: from a folder with an archive and loose
 * files, from a second kind of source, and from both joined. The tests write a folder first and
 * then build a GeneralResourceProvider, because it lists the folder once, when it is built.
 * GetResourceStream gives raw bytes and GetResource a decoded record; messages of failures are
 * compared through ErrorOf. Some records need no file of their own name: they come from built-in
 * values, from the names of other files or from an old program.
 */
#include "engine/base/BinaryReader.hpp"
#include "engine/base/ByteWriter.hpp"
#include "engine/base/Errors.hpp"
#include "engine/base/Files.hpp"
#include "game/records/BackgroundImage.hpp"
#include "game/records/ChapterData.hpp"
#include "game/records/PaletteResource.hpp"
#include "game/records/RemapResource.hpp"
#include "game/records/creatures/CombatAffinityTables.hpp"
#include "game/records/creatures/CreatureAnimationRules.hpp"
#include "game/records/dialogue/DialogStyleTable.hpp"
#include "game/resources/CompositeResourceProvider.hpp"
#include "game/resources/GeneralResourceProvider.hpp"
#include "sample/sold/OldProgram.hpp"
#include "sample/writer/Archive.hpp"
#include "sample/writer/Pictures.hpp"
#include "tests/support/Bytes.hpp"
#include "tests/support/LogLines.hpp"
#include "tests/support/TestFolder.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

namespace {
std::string ReadAll(Stream stream)
{
    const Data data = BinaryReader(stream).Bytes(static_cast<std::uint64_t>(stream.Length()));
    return {reinterpret_cast<const char*>(data.data()), data.size()};
}

// Gives the message of the expected error or a text that matches no message, so one comparison
// covers both kind and wording. An error of another kind passes through and fails the test.
template <class Kind>
std::string ErrorOf(std::function<void()> call)
{
    try {
        call();
    } catch (const Kind& error) {
        return error.what();
    }
    return "no error";
}

/// Sounds 1 and 2, each holding its own name.
class Sounds final : public IResourceProvider {
public:
    Kind ResourceType() const override { return Kind::Audio; }
    bool CanProvideResource(std::string_view id) const override { return id == "1" || id == "2"; }
    // Answers with the id itself, whatever it is; unknown ids are turned away in
    // CanProvideResource.
    Stream GetResourceStream(std::string_view id) const override { return Stream(Bytes(id)); }
    std::map<std::string, ArchiveLocation> GetDictionary(std::optional<Kind>) const override
    {
        return {{"1", {}}, {"2", {}}};
    }
    std::shared_ptr<void> GetResource(const TypeInfo&, std::string_view) const override { return {}; }
};

struct Unheard {
    static constexpr ResourceType Type = ResourceType::DAT;
    std::string Id;
};
} // namespace

TEST(GeneralResourceProvider, ServesLooseFilesBeforeArchivedOnes)
{
    const TestFolder folder;
    WriteFile(folder / "velmark.001",
              Sample::EncodeArchive({{"COMBAT.TBL", Bytes("old")}, {"CAST.BMX", Bytes("cast")}}));
    // This provider is gone before the loose file exists, so it shows what the archive alone
    // gives.
    EXPECT_EQ(ReadAll(GeneralResourceProvider(folder).GetResourceStream("combat.tbl")), "old");
    WriteFile(folder / "Combat.tbl", "new");
    WriteFile(folder / "EXTRA.DAT", "");
    const GeneralResourceProvider provider(folder);
    EXPECT_EQ(ReadAll(provider.GetResourceStream("COMBAT.TBL")), "new");
    EXPECT_TRUE(provider.CanProvideResource("extra.dat"));
    EXPECT_FALSE(provider.CanProvideResource("CAST"));
    WriteFile(folder / "CAST.BMX", "late");
    EXPECT_EQ(ReadAll(provider.GetResourceStream("CAST.BMX")), "cast") << "it looks in the folder only at the start";
    // An entry has 13 bytes of name and 4 of size before its data. CAST.BMX is stored first, so
    // its data start at 17 and end at 21, and those of COMBAT.TBL start at 21 + 17 = 38. Loose
    // files aren't listed: EXTRA.DAT is absent, and COMBAT.TBL keeps its archived place though the
    // loose one is served.
    const std::map<std::string, ArchiveLocation> archived = {{"CAST.BMX", {17, 4}}, {"COMBAT.TBL", {38, 3}}};
    EXPECT_EQ(provider.GetDictionary(), archived);

    EXPECT_EQ(ErrorOf<Errors::NotFound>([&] { provider.GetResourceStream("X.DAT"); }), "Resource X.DAT not found.");
    EXPECT_EQ(ErrorOf<Errors::Argument>([&] { provider.GetDictionary(IResourceProvider::Kind::Audio); }),
              "Invalid resource type: Audio. Expected: General");
}

TEST(GeneralResourceProvider, DecodesIntoTheRecordThatIsAskedFor)
{
    const TestFolder folder;
    WriteFile(folder / "VELMARK.001", Sample::EncodeArchive({{"RED.RMP", Data(256, std::byte{1})}}));
    const GeneralResourceProvider provider(folder);

    const auto remap = provider.GetResource<RemapResource>("red.rmp");
    EXPECT_EQ(remap->Id, "red.rmp");
    EXPECT_EQ(remap->Mappings[0].size(), 255U);
    EXPECT_NE(provider.GetResource<RemapResource>("red.rmp"), remap); // the caller's own
    EXPECT_THROW(provider.GetResource<PaletteResource>("X.PAL"), Errors::NotFound);

    // The extractor is looked for before the file: the name is missing as well, but the type is
    // what gets reported.
    EXPECT_EQ(ErrorOf<Errors::InvalidOperation>([&] { provider.GetResource<Unheard>("missing"); }),
              "No extractor found for type Unheard");
}

TEST(GeneralResourceProvider, ReadsDamagedArchivesAsFarAsTheyGo)
{
    // Size and data are given apart, so that an entry can claim more than it holds.
    const auto entry = [](std::string_view name, std::int64_t size, std::string_view data) {
        return ByteWriter().Text(name, 13).U32(size).Bytes(Bytes(data)).Take();
    };
    const auto open = [](std::initializer_list<Data> parts) {
        const TestFolder folder;
        ByteWriter archive;
        for (const Data& part : parts)
            archive.Bytes(part);
        WriteFile(folder / "VELMARK.001", archive.Result());
        const GeneralResourceProvider provider(folder);
        for (const auto& [name, location] : provider.GetDictionary())
            provider.GetResourceStream(name);
    };
    EXPECT_NO_THROW(open({}));
    EXPECT_NO_THROW(open({entry("A", 3, "abc"), entry("a ", 0, "")})); // a blank belongs to the name
    EXPECT_THROW(open({entry("A", 3, "abc"), Bytes("cut")}), Errors::EndOfStream);
    EXPECT_THROW(open({entry("A", 0xFFFFFFFF, "abc")}), Errors::EndOfStream); // found, but not whole
    EXPECT_THROW(GeneralResourceProvider("/nowhere"), Errors::InputOutput);
}

/// An earlier version of a file, the end of a longer name and two empty entries were left in the archive.
TEST(GeneralResourceProvider, PassesOverLeftovers)
{
    const TestFolder folder;
    Data archive = Sample::EncodeArchive({{"CAST.BMX", Bytes("new")}});
    // The name field gets a letter behind the zero that ends CAST.BMX; the name must stop at that
    // zero.
    archive[GeneralResourceProvider::FileNameLength - 1] = std::byte{'X'};
    const Data old = Sample::EncodeArchive({{"CAST.BMX", Bytes("old")}, {"LAST.DAT", {}}});
    archive.insert(archive.end(), old.begin(), old.end());
    // 34 zero bytes make two entries of 17 bytes with no name and no size.
    archive.resize(archive.size() + 34);
    WriteFile(folder / "VELMARK.001", archive);
    const LogLines log;
    const GeneralResourceProvider provider(folder);
    EXPECT_EQ(ReadAll(provider.GetResourceStream("CAST.BMX")), "new");
    EXPECT_TRUE(provider.CanProvideResource("LAST.DAT"));
    EXPECT_FALSE(provider.CanProvideResource("")) << "a screen without a known template asks so";
    EXPECT_EQ(log.Text(), "Information Copy: VELMARK.001 is read without a second CAST.BMX: the first one counts");
}

TEST(CompositeResourceProvider, AsksOneSourceAfterTheOther)
{
    const TestFolder folder;
    WriteFile(folder / "VELMARK.001", Sample::EncodeArchive({{"A.DAT", Bytes("a")}}));
    WriteFile(folder / "2", "loose");
    CompositeResourceProvider all;
    // The order of adding is the order of asking: this one has a loose 2 and so wins over the
    // sound of that name, unless the request names the kind.
    all.AddProvider(std::make_shared<GeneralResourceProvider>(folder));
    all.AddProvider(std::make_shared<Sounds>());
    using enum IResourceProvider::Kind;

    EXPECT_EQ(ReadAll(all.GetResourceStream("1")), "1");
    EXPECT_EQ(ReadAll(all.GetResourceStream("2")), "loose");
    EXPECT_EQ(ReadAll(all.GetResourceStream(ResourceRequest{"2", Audio})), "2");
    // A.DAT, 1 and 2. The loose 2 isn't in its provider's dictionary, so it doesn't clash with the
    // sound 2.
    EXPECT_EQ(all.GetDictionary().size(), 3U);
    EXPECT_EQ(all.GetDictionary(Audio).size(), 2U);

    EXPECT_EQ(ErrorOf<Errors::NotFound>([&] { all.GetResourceStream("3"); }), "Resource 3 not found in any provider.");
    EXPECT_EQ(ErrorOf<Errors::NotFound>([&] { all.GetResource<PaletteResource>("3"); }),
              "Resource 3 not found in any provider.");
    EXPECT_EQ(ErrorOf<Errors::NotFound>([&] { all.GetResourceStream(ResourceRequest{"A.DAT", Audio}); }),
              "Audio resource A.DAT not found.");
    EXPECT_EQ(ErrorOf<Errors::NotSupported>([&] { all.ResourceType(); }),
              "Composite provider doesn't have a single resource type");
    EXPECT_THROW(all.AddProvider(nullptr), Errors::ArgumentNull);

    // A second source with the same keys makes the joined dictionary fail instead of dropping one,
    // so this comes after the other uses.
    all.AddProvider(std::make_shared<Sounds>());
    EXPECT_THROW(all.GetDictionary(), Errors::DuplicateKey);
    EXPECT_TRUE(CompositeResourceProvider().GetDictionary(General).empty());
}

TEST(GeneralResourceProvider, MakesBothPagesOfTheBookFromOnePicture)
{
    const TestFolder folder;
    Sample::Picture page(320, 200);
    page.Set(0, 0, 9);
    WriteFile(folder / "VELMARK.001", Sample::EncodeArchive({{"CAST.SCX", {}}}));
    // Nothing answers to the page names until BOOK.SCX is there, and a new provider is needed
    // afterwards to notice it.
    EXPECT_FALSE(GeneralResourceProvider(folder).CanProvideResource("book_even.scx"));
    WriteFile(folder / "BOOK.SCX", Sample::EncodeScreen(page));
    const GeneralResourceProvider provider(folder);
    EXPECT_TRUE(provider.CanProvideResource("book_even.scx"));

    const auto even = provider.GetResource<BackgroundImage>("BOOK_EVEN.SCX");
    const auto odd = provider.GetResource<BackgroundImage>("BOOK_ODD.SCX");
    EXPECT_EQ(odd->Id, "BOOK_ODD.SCX");
    EXPECT_EQ(even->BitMapData.front(), std::byte{9});
    EXPECT_EQ(odd->BitMapData.front(), std::byte{0});
    // The odd page is the picture turned upside down: the marked corner moves from the first row
    // to the start of the last, which begins one row's width before the end.
    EXPECT_EQ(odd->BitMapData[odd->BitMapData.size() - static_cast<std::size_t>(odd->Columns())], std::byte{9});
    // The name decides that a background is made, so asking for another record is a mismatch
    // rather than a missing file.
    EXPECT_THROW(provider.GetResource<PaletteResource>("BOOK_ODD.SCX"), Errors::TypeMismatch);
}

TEST(GeneralResourceProvider, AnswersForWhatComesWithTheGame)
{
    const TestFolder folder;
    // In these names the first digit is the chapter and the second the part: c32.ads is chapter 3,
    // part 2. Archived and loose names count alike.
    WriteFile(folder / "VELMARK.001", Sample::EncodeArchive({{"C11.BOK", {}}, {"C12.BOK", {}}, {"C12.ADS", {}}}));
    WriteFile(folder / "c32.ads", "");
    const GeneralResourceProvider provider(folder);
    // These can be provided although no such file exists, so there are no raw bytes to stream.
    for (const char* name : {"CHAPTERS.DAT", "dialstyl.dat", "CREATANI.DAT"}) {
        EXPECT_TRUE(provider.CanProvideResource(name)) << name;
        EXPECT_THROW(provider.GetResourceStream(name), Errors::NotFound) << name;
    }

    const auto catalog = provider.GetResource<ChapterCatalog>("any");
    ASSERT_EQ(catalog->Chapters.size(), 9U);
    // A part holds its BOK name and its ADS name, the latter without the ending, and leaves empty
    // what isn't there: C11 has no ADS. Chapter 3 has files for part 2 alone, and that becomes its
    // first element without a gap before it.
    EXPECT_EQ(catalog->Chapters[0].Parts, (std::vector<ChapterPart>{{"C11.BOK", ""}, {"C12.BOK", "C12"}}));
    EXPECT_TRUE(catalog->Chapters[1].Parts.empty());
    EXPECT_EQ(catalog->Chapters[2], (Chapter{3, 4, "CHAPTER3", {{"", "C32"}}}));
    EXPECT_EQ(FromJson<ChapterCatalog>(ToJson(*catalog)), *catalog);

    EXPECT_EQ(provider.GetResource<DialogStyleTable>("DIALSTYL.DAT")->Frame.Width, 1600);
    EXPECT_EQ(provider.GetResource<CreatureAnimationRules>("x")->Id, "x");
    EXPECT_EQ(provider.GetResource<CombatAffinityTables>("affinity.dat")->Creatures.size(), 64U);
}

TEST(GeneralResourceProvider, ReadsHowCreaturesFightFromTheOldProgram)
{
    const TestFolder folder;
    WriteFile(folder / "VELMARK.001", Sample::EncodeArchive({}));
    WriteFile(folder / "AFFINITY.DAT", "no program");
    // A new provider for each call sees the files written since the last one.
    const auto read = [&](const char* name) {
        return *GeneralResourceProvider(folder).GetResource<CombatAffinityTables>(name);
    };
    const LogLines log;
    EXPECT_EQ(read("AFFINITY.DAT"), CombatAffinityTables::CreateShipped());
    EXPECT_EQ(log.Text(),
              "Information Copy: AFFINITY.DAT is read without the old program's numbers: the copy has no program, "
              "or one of another edition");

    CombatAffinityTables old = CombatAffinityTables::CreateShipped();
    // One number differs from the shipped tables, so falling back to them would be noticed.
    old.StatCheckThresholds[0]++;
    WriteFile(folder / "ANOTHER.EXE", "MZ");
    WriteFile(folder / "Orv.exe", Sample::EncodeOldProgram(old));
    EXPECT_EQ(read("AFFINITY.DAT"), old);
    old.Id = "orv.exe"; // its file can be named, too
    EXPECT_EQ(read("orv.exe"), old);
    // Still the one line from the first read: finding the program, with another EXE beside it,
    // adds nothing.
    EXPECT_EQ(log.All().size(), 1);
}
