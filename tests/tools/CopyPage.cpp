/*
 * Checks the page of text that DescribeCopy writes about a copy of the game: that it reports odd,
 * torn and absent files, and that it gives away neither the names inside the copy nor the folder
 * it lies in. Most tests start from a ChangedCopy, spoil its archived files in memory or its loose
 * files on disk, and then search the result of Page() for the lines they expect.
 */
#include "tools/copy/CopyPage.hpp"
#include "engine/base/BinaryReader.hpp"
#include "engine/base/Errors.hpp"
#include "engine/base/Files.hpp"
#include "engine/base/ProcessWide.hpp"
#include "game/records/KeywordList.hpp"
#include "game/records/creatures/Creatures.hpp"
#include "game/records/items/ObjectInfo.hpp"
#include "game/records/saves/SaveGame.hpp"
#include "game/records/spells/Spells.hpp"
#include "game/records/world/ZoneTable.hpp"
#include "game/resources/GeneralResourceProvider.hpp"
#include "game/resources/ResourceProviderFactory.hpp"
#include "sample/writer/Archive.hpp"
#include "tests/support/Bytes.hpp"
#include "tests/support/SampleGame.hpp"
#include "tests/support/TestFolder.hpp"
#include "tools/copy/CopySections.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;
using Tools::DescribeCopy;

namespace {

/// A copy of the made-up game whose archive can be changed.
class ChangedCopy {
public:
    // The folder gets the whole sample, and the archive is also unpacked into Files, so that a
    // test can change, add or remove single entries.
    ChangedCopy()
    {
        std::filesystem::copy(SampleGame(), _folder, std::filesystem::copy_options::recursive);
        const GeneralResourceProvider files(SampleGame());
        for (const auto& [name, place] : files.GetDictionary()) {
            Stream file = files.GetResourceStream(name);
            Files[name] = BinaryReader(file).Bytes(place.Size);
        }
    }

    // Packs Files into a new archive over the old one and describes the folder. Changes to Files
    // and End have no effect before this, while loose files must be changed on disk.
    std::string Page() const
    {
        Data archive = Sample::EncodeArchive(Files);
        archive.insert(archive.end(), End.begin(), End.end());
        WriteFile(_folder / "VELMARK.001", archive);
        return DescribeCopy(_folder);
    }
    Path In(const char* file) const { return _folder / file; }

    Sample::ArchivedFiles Files;
    Data End; // follows the last archived file

private:
    const TestFolder _folder;
};

/// The names of people, creatures, things, spells, topics and shapes in the made-up game.
std::set<std::string> NamesInside()
{
    // Reads the untouched sample, since the files of a changed copy may be too damaged to decode.
    const GeneralResourceProvider files(SampleGame());
    std::set<std::string> names;
    const auto save = files.GetResource<SaveGame>("STARTUP.GAM");
    for (const std::string& name : save->Data.value().StateData.ActorNames)
        names.insert(name);
    const auto creatures = files.GetResource<CreatureNames>("MNAMES.DAT");
    for (const CreatureName& creature : creatures->Creatures)
        names.insert(creature.Name);
    const auto things = files.GetResource<ObjectInfoSet>("OBJINFO.DAT");
    for (const ObjectInfo& thing : things->Items)
        names.insert(thing.Name);
    const auto spells = files.GetResource<SpellList>("SPELLS.DAT");
    for (const auto& [number, spell] : spells->Spells)
        names.insert(spell.Name);
    const auto topics = files.GetResource<KeywordList>("KEYWORD.DAT");
    for (const auto& [number, topic] : topics->Keywords)
        names.insert(topic);
    const auto shapes = files.GetResource<ZoneTable>("Z01.TBL");
    for (const ZoneTableEntry& shape : shapes->Entries)
        names.insert(shape.Name);
    std::erase_if(names, [](const std::string& name) { return name.size() < 4; }); // "inn" may be a part of any word
    return names;
}

} // namespace

// Puts many oddities into one copy and looks for the line that each should cause. They share a
// page, so a new one may also shift the counts that other lines expect.
TEST(CopyPage, TellsWhatIsOdd)
{
    ChangedCopy copy;
    copy.Files.erase("ACT004.PAL");
    copy.Files.erase("COMPASS.BMX");
    copy.Files.erase("C91.BOK");
    copy.Files.erase("REQ_SMP9.DAT");
    // Twenty bytes are too few for the decoders. The three palettes fail in the same way, so the
    // page names them together before one message.
    for (const char* const name : {"OBJINFO.DAT", "ACT001.PAL", "ACT002.PAL", "ACT003.PAL"})
        copy.Files.at(name).resize(20);
    // CARD10.DRV to CARD29.DRV differ only in their digits, so the page sums them up as CARD##.DRV
    // (20).
    for (int i = 10; i < 30; i++)
        copy.Files[fmt::format("CARD{}.DRV", i)] = {};
    // The new game lies beside the archive, so it is changed on disk and not in Files. With its
    // party size at zero, the page reports a party of 0.
    Data newGame = ReadFile(copy.In("STARTUP.GAM"), 1 << 20);
    newGame.at(SaveGameOffsets::ActivePartySize) = {};
    WriteFile(copy.In("STARTUP.GAM"), newGame);
    WriteFile(copy.In("THORN.EXE"), "MZ");
    // A loose file with the name of an archived one counts as its replacement, even with the same
    // content. The next file has no namesake in the archive, so the page tells only its ending:
    // *.DAT (1).
    WriteFile(copy.In("START.DAT"), copy.Files.at("START.DAT"));
    WriteFile(copy.In("Req_Anns.dat"), copy.Files.at("SHEET.DAT"));
    // Overwrites 16-bit words from a byte offset on, in the byte order of this machine. The length
    // stays as it is, so the file must already reach far enough.
    const auto put = [&](const char* file, std::ptrdiff_t at, std::initializer_list<std::uint16_t> words) {
        std::ranges::copy(std::as_bytes(std::span(words)), copy.Files.at(file).begin() + at);
    };
    put("GDS1A.DAT", 73, {56012, 1, 65535});         // the condition of its first hotspot
    // The area of 320 by 200 lies over another one, hence "1 lie wholly under others". As it is no
    // way out any more, GDS2B.DAT is listed as a room where none leads back.
    put("GDS2B.DAT", 79, {0, 0, 320, 200, 0, 5, 2}); // the way out is a talk, with whatever fills the picture
    // The two words left over are then read as commands of their own, which is why the page counts
    // 0000 twice beside 1310.
    put("C92.ADS", 55, {0x1310});                    // a command that has two words less than the one before

    // A head of 11 bytes, then two branches and two actions of 10 bytes each. Numbers have the low
    // byte first: 0x28, 0x23 is 0x2328 = 9000. The page should call this condition and action 99
    // unknown.
    copy.Files["DIAL_Z25.DDX"] = Bytes({
        0,    0,    0,    0,    0,    0, 0, 2, 2, 0, 0, // a page without a number, two branches, two actions
        0x3D, 0xC7, 0,    0,    0,    0, 0, 0, 0, 0,    // when nobody has note 5
        0x28, 0x23, 1,    0,    1,    0, 0, 0, 0, 0,    // when 9000 is 1
        4,    0,    0xD4, 0xDA, 0xFF, 0, 3, 0, 0, 0,    // flags 56021 and 56022 change sides
        99,   0,    1,    2,    3,    4, 5, 6, 7, 8,
    });

    const std::string page = copy.Page();
    // The number of files is taken from Files, so this line still fits when entries are added or
    // removed above. The number of sounds is fixed.
    const std::string count = fmt::format("  {} files, 79 sounds\n", copy.Files.size());
    // Pieces of the page, to be found anywhere in it. Several stop before a checksum, a count or a
    // message that this test leaves open.
    for (const char* const line : {
             count.c_str(),
             "  STARTUP.GAM 334505 bytes, CRC ",
             "  Another program: 2 bytes, CRC 8FB09B5D; it lacks 119 of our 119 words\n",
             "  Of an unknown kind: CARD##.DRV (20)\n",
             "  Replaced by loose files: START.DAT\n",
             "  Only beside the archive, where no search finds them: *.DAT (1)\n",
             "Can't be read\n  OBJINFO.DAT: ",
             "\n  ACT001.PAL, ACT002.PAL, ACT003.PAL: ",
             "\n  MNAMES.DAT is read without name 0: ",
             "Missing\n  ACT004.PAL, COMPASS.BMX\n",
             "  No template fits ShootMenu, of these:\n",
             "  New game: no header; chapter 1; party of 0: ",
             "  Chapters: a closing part, but no opening one: 9\n",
             "  Notes: 18 of 19 songs have some for General MIDI; 0 the same for the Sound Blaster, 0 for MT-32\n",
             "TAN1.BMX 37 104 140 335 290 240 363 403 63 87 102\n",
             "OPTIONS1.SCX 63 14 26 19 14\n",
             "  Walls: 2 of 33 pictures have pen 0 inside, ",
             " walls can be seen from outside, 0 from inside; ",
             " pictures stand upright, 0 don't\n",
             " slanting ones rise as they are drawn\n",
             " who go to and fro look along their way, 0 don't\n",
             "  Cut-scenes: unknown commands: 0000 (2), 1310 (1); 0 with several files of frames\n",
             "  Dialogues: unknown conditions: 9000 (1); unknown actions: 99 (1); asking for lack of a note or spell: "
             "1;\n"
             "      toggles: 1; at most 16 topics at once\n",
             "  Places in rooms: rooms where none leads back: GDS2B.DAT; 1 lie wholly under others\n",
             "  Conditions in rooms: 5, 1 of them up to 65535; of high numbers: 56012 (1), 56013 (1)\n",
         })
        EXPECT_NE(page.find(line), page.npos) << line << "isn't in " << page;
}

// Error messages could quote what a decoder has just read, so the page is searched for names with
// whole files and also with halved ones.
TEST(CopyPage, HoldsNoTextOfTheCopy)
{
    const std::set<std::string> names = NamesInside();
    for (const std::size_t whole : {1, 2}) { // half of each file, so that its decoder has something to say
        ChangedCopy copy;
        for (auto& [name, data] : copy.Files)
            data.resize(data.size() / whole);
        const std::string page = copy.Page();
        for (const std::string& name : names)
            EXPECT_EQ(page.find(name), page.npos) << name << " is in " << page;
    }
}

// The files are opened while a loose START.DAT exists, and it is removed afterwards, so that
// reading it fails with a system error. Such a message could hold the full path, but the line must
// go on with the bare file name. Removing the file earlier would leave the provider without a
// loose file to miss.
TEST(CopyPage, DoesNotTellWhereTheCopyLies)
{
    const TestFolder folder;
    std::filesystem::copy(SampleGame(), folder, std::filesystem::copy_options::recursive);
    WriteFile(folder / "START.DAT", "");
    const auto files = ResourceProviderFactory::CreateResourceProvider(folder);
    std::filesystem::remove(folder / "START.DAT");
    const auto lines = Tools::CopySections::Unreadable(folder, *files);
    EXPECT_TRUE(lines.at(0).starts_with("START.DAT: START.DAT: No such file")) << lines.at(0);
}

TEST(CopyPage, TellsOfTornFiles)
{
    // Each case has one change and a piece of the page that it must cause. Five bytes behind the
    // last file are too few for another entry, so the archive counts as cut short. STARTUP.GAM
    // loses one of its 334505 bytes, and MONST19.DAT one of 48.
    const struct {
        const char* line;
        std::function<void(ChangedCopy&)> change;
    } cases[] = {
        {"The game doesn't begin with this copy\n  VELMARK.001 is cut short",
         [](ChangedCopy& copy) { copy.End.resize(5); }},
        {"  STARTUP.GAM: It is too short, so no game can begin. (334504 bytes)\n",
         [](ChangedCopy& copy) { std::filesystem::resize_file(copy.In("STARTUP.GAM"), 334504); }},
        {"  ZAZ.IR is read without the names of sounds: There is no table of them.\n",
         [](ChangedCopy& copy) { std::filesystem::resize_file(copy.In("ZAZ.IR"), 41800); }},
        {"  MONST19.DAT: The data end too early. It lacks one byte. (47 bytes)\n",
         [](ChangedCopy& copy) { copy.Files.at("MONST19.DAT").pop_back(); }},
        {"Missing\n  Z01.DAT, Z01.PAL, Z01.RMP, Z01.TBL, ", // the first chapter begins there
         [](ChangedCopy& copy) {
             std::erase_if(copy.Files, [](auto& file) { return file.first.starts_with("Z01"); });
         }},
        {"  Of an unknown kind: no name\n", // a text stands in its place
         [](ChangedCopy& copy) { copy.End = Sample::EncodeArchive({{"HELLO YOU!", {}}}); }},
        {"  Sound 7: ", // a sound is called so, too
         [](ChangedCopy& copy) { copy.Files["7"] = {}; }},
    };
    for (const auto& [line, change] : cases) {
        ResetProcess(); // the log tells of each fault once
        ChangedCopy copy;
        // Runs on the finished copy, as some changes need its files on disk. Page() then packs the
        // archive anew, with the changes made to Files and End.
        change(copy);
        const std::string page = copy.Page();
        EXPECT_NE(page.find(line), page.npos) << line << " isn't in " << page;
        // One case plants this text where an entry's name belongs. The page must say "no name"
        // there and not repeat it.
        EXPECT_EQ(page.find("HELLO"), page.npos) << page;
    }
}

// The remains lie two folders down, and the archive's namesake is in lower case, yet FindCopy has
// to find them from the top.
TEST(CopyPage, FindsWhatIsLeftOfACopy)
{
    const TestFolder folder;
    std::filesystem::create_directories(folder / "Ann's games/old");
    WriteFile(folder / "Ann's games/old/zaz.ir", "SND");
    WriteFile(folder / "Ann's games/old/Ann's tool.exe", "MZ");
    const std::string page = DescribeCopy(Tools::FindCopy(folder));
    // Compared to the very end, so from "Edition" on the page can hold nothing else, such as the
    // name of the folder or of the other program.
    EXPECT_EQ(page.substr(page.find("Edition")),
              "Edition\n"
              "  VELMARK.001: missing\n"
              "  ZAZ.IR 3 bytes, CRC 8EF0AEF9\n"
              "  STARTUP.GAM: missing\n"
              "  Another program: 2 bytes, CRC 8FB09B5D; it lacks 119 of our 119 words\n"
              "\n"
              "The game doesn't begin with this copy\n"
              "  VELMARK.001 is missing. STARTUP.GAM is missing.\n"
              "\n"
              "Can't be read\n"
              "  An archive, so nothing more can be told.\n");
    // A search that starts at a file and not at a folder finds no copy.
    EXPECT_THROW(Tools::FindCopy(folder / "Ann's games/old/zaz.ir"), Errors::NotFound);
}
