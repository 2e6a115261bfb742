/*
 * Tests the reader of the sources from single lines up to a whole game. Small texts are read under
 * the name "test", so that every place in a complaint can be foretold as "test:" and a line. The
 * later tests write the complete sample into folders, to see that its bytes don't vary and that it
 * replaces only a game of its own kind.
 */
#include "sample/writer/Sources.hpp"
#include "engine/base/Errors.hpp"
#include "engine/base/Files.hpp"
#include "sample/art/screens/Letters.hpp"
#include "sample/writer/Archive.hpp"
#include "sample/writer/GameFiles.hpp"
#include "tests/support/TestFolder.hpp"

#include <gtest/gtest.h>

#include <fstream>

using namespace Quillmere;
using namespace Quillmere::Sample;

namespace {

Sources Read(std::string_view text)
{
    Sources sources;
    sources.Read(text, "test");
    return sources;
}

/// What an attempt complains about.
std::string Complaint(const std::function<void()>& attempt)
{
    // Errors of other types pass through and fail the test, so they can't be taken for a
    // complaint.
    try {
        attempt();
    } catch (const Error& error) {
        return error.what();
    }
    return "nothing";
}

/// Every byte of a folder under the names of its files.
std::map<std::string, std::string> BytesIn(const Path& folder)
{
    std::map<std::string, std::string> files;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(folder)) {
        if (!entry.is_regular_file())
            continue;
        // Binary, as a text stream may change line ends on some platforms and hide a difference.
        std::ifstream file(entry.path(), std::ios::binary);
        files[entry.path().lexically_relative(folder).generic_string()] =
            std::string(std::istreambuf_iterator<char>(file), {});
    }
    return files;
}

TEST(SampleSources, ABlockHoldsItsWordsTextsAndPlaces)
{
    const Sources sources = Read("dialogue 100012 \"Caraway about the lamp\"\r\n"
                                 "\n"
                                 "  by 8 \"two words\" -3\n"
                                 "  | It said \"| never\".  Not once.\n"
                                 "  answer yes | Yes.\n");
    const Block* block = sources.Find("dialogue", "100012");
    ASSERT_TRUE(block);
    EXPECT_EQ(block->Number(), 100012);
    EXPECT_EQ(block->title, "Caraway about the lamp");
    ASSERT_EQ(block->fields.size(), 3u);

    const Field& by = block->fields[0];
    EXPECT_EQ(by.name, "by");
    EXPECT_EQ(by.Number(0), 8);
    EXPECT_EQ(by.Word(1), "two words");
    EXPECT_EQ(by.Number(2), -3);
    EXPECT_EQ(by.place, "test:3");

    EXPECT_EQ(block->fields[1].name, "");
    // Behind the first bar everything is text: quotes, further bars and double spaces stay as they
    // are.
    EXPECT_EQ(block->fields[1].text, "It said \"| never\".  Not once.");
    EXPECT_EQ(block->fields[2].words, std::vector<std::string>{"yes"});
    EXPECT_EQ(block->fields[2].text, "Yes.");
}

TEST(SampleSources, BlocksAreSortedByNumberWhereverTheyStand)
{
    // Numbers are compared part by part, for as plain text 1/10 would come before 1/9. A number
    // that goes on, such as 1/9,4, follows the one it begins with.
    const Sources sources = Read("place 1/10\nplace 2/1\nplace 1/9,4\nplace 1/9\n");
    std::string order;
    for (const Block* block : sources.Of("place"))
        order += block->number + " ";
    EXPECT_EQ(order, "1/9 1/9,4 1/10 2/1 ");
}

TEST(SampleSources, MistakesNameTheirPlace)
{
    const std::pair<const char*, const char*> cases[] = {
        {"item 7\nitem 8\nitem 7\n", "item 7 stands in test:1 and in test:3"},
        {"\n  price 3\n", "test:2: this line belongs to no block"},
        {"item 7 \"Torch\n", "test:1: a quote isn't closed"},
        {"| a text\n", "test:1: a block begins with a word"},
        {"wish 1\n", "test:1: nobody reads a \"wish\""},
    };
    // Reading happens inside the attempt, so a case may fail while it is read or only when the
    // game is made.
    for (const auto& [text, complaint] : cases)
        EXPECT_EQ(Complaint([&] { MakeGame(Read(text)); }), complaint);

    // Reading accepts both words; they are refused only when somebody asks for them as numbers.
    const Sources sources = Read("item x\n  price 3x\n");
    const Block& block = *sources.Of("item").front();
    EXPECT_EQ(Complaint([&] { block.Number(); }), "test:1: \"x\" is no number");
    EXPECT_EQ(Complaint([&] { block.fields[0].Number(0); }), "test:2: \"3x\" is no number");
    // Words count from 0, so asking for word 1 needs two of them.
    EXPECT_EQ(Complaint([&] { block.fields[0].Word(1); }), "test:2: \"price\" needs 2 words");
}

TEST(SampleSources, LettersAreReadAsTheyAreDrawn)
{
    // Letters stand side by side, parted by spaces: 65 is 2 wide and 66 is 10 wide. "from 68"
    // leaves out 67, which still takes a place among the glyphs, so that an index is the character
    // less 65.
    const Sources sources = Read("font F\n"
                                 "  height 2\n"
                                 "  from 65\n"
                                 "  | #. .........#\n"
                                 "  | .# #.........\n"
                                 "  from 68\n"
                                 "  like 65 1\n");
    const FontResource font = ReadFont(*sources.Find("font", "F"));
    EXPECT_EQ(font.FirstCharacter, 65);
    ASSERT_EQ(font.Glyphs.size(), 4u); // 67 is a gap
    EXPECT_EQ(font.Glyphs[1].Width, 10);
    EXPECT_TRUE(font.Glyphs[1].IsSet(9, 0));
    EXPECT_TRUE(font.Glyphs[1].IsSet(0, 1));
    EXPECT_FALSE(font.Glyphs[1].IsSet(0, 0));
    EXPECT_TRUE(font.Glyphs[3].IsSet(1, 1));

    const std::pair<const char*, const char*> cases[] = {
        {"  height 2\n  | # #\n  | #\n", "test:4: this row has fewer letters than the one above it"},
        {"  height 2\n  | ##\n  | #\n", "test:4: a letter has another width than in the row above it"},
        {"  height 2\n  from 9\n  | #\n", "test:1: letter 9 has 1 rows instead of 2"},
        {"  height 2\n", "test:1: a font needs letters"},
    };
    for (const auto& [fields, complaint] : cases) {
        const Sources wrong = Read(std::string("font F\n") + fields);
        EXPECT_EQ(Complaint([&] { ReadFont(*wrong.Of("font").front()); }), complaint);
    }
}

TEST(SampleSources, TheSameSourcesAlwaysGiveTheSameBytes)
{
    const TestFolder once;
    const TestFolder again;
    MakeGame(SampleSources()).WriteTo(once);
    MakeGame(SampleSources()).WriteTo(again);
    const auto files = BytesIn(once);
    // Without this, two empty folders would pass as equal.
    EXPECT_TRUE(files.contains("VELMARK.001"));
    // Not EXPECT_EQ, which would print the bytes of both games when they differ.
    EXPECT_TRUE(files == BytesIn(again));
}

TEST(SampleSources, TheGameTakesThePlaceOfAnEarlierOneButNotOfACopy)
{
    const TestFolder folder;
    // Puts an archive with a single empty file in the folder and then writes the game over it.
    const auto writeOver = [&](const char* archive, const char* file) {
        WriteFile(folder / archive, EncodeArchive({{file, Data()}}));
        MakeGame(SampleSources()).WriteTo(folder);
    };
    // What the archive holds decides, not its name: with REQ_SMP1.DAT in it, it may be replaced,
    // with REQ_MAIN.DAT alone it may not.
    EXPECT_NO_THROW(writeOver("VELMARK.001", "REQ_SMP1.DAT"));
    EXPECT_THROW(writeOver("VELMARK.001", "REQ_MAIN.DAT"), Errors::InvalidOperation);
    // Where case matters in file names, the old archive would otherwise stay beside the one in
    // small letters.
    std::filesystem::remove(folder / "VELMARK.001");
    EXPECT_THROW(writeOver("velmark.001", "REQ_MAIN.DAT"), Errors::InvalidOperation) << "as from a CD";
}

} // namespace
