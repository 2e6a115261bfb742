/*
 * Checks what is read out of the old executable: combat tables at fixed addresses and words that
 * are searched for by their text. A made-up program is encoded from known tables, read back, then
 * damaged byte by byte to see that the readers notice. The last test needs no program, for it
 * looks for words in a few handwritten bytes.
 */
#include "sample/sold/OldProgram.hpp"
#include "engine/base/Errors.hpp"
#include "game/resources/ExtractorFactory.hpp"
#include "game/resources/creatures/CombatAffinityReader.hpp"
#include "game/text/ExeStringManifest.hpp"
#include "game/text/UiStringCatalog.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

namespace {

// Gives "none" when nothing is thrown, so a test can compare success and failure in the same way.
// Exceptions of other kinds pass through and fail the test.
std::string ErrorOf(const std::function<void()>& run)
{
    try {
        run();
    } catch (const Errors::Error& error) {
        return error.what();
    }
    return "none";
}

/// Two equal words, one that is part of another, and a table whose rooms are 6 wide.
constexpr std::string_view Words("\0Health\0Health\0Health:\0Sick\0\0Drunk\0xy", 37);

} // namespace

TEST(OldProgram, GivesBackTheTablesThatWentIn)
{
    CombatAffinityTables tables = CombatAffinityTables::CreateShipped("ORV.EXE");
    // Two values are changed so that the result can only match if they really come out of the file
    // and not from the built-in tables.
    tables.Creatures[3].WeaknessFlags = 0xFFFF;
    tables.AiFleeThresholds[9] = -2;
    Data program = Sample::EncodeOldProgram(tables);
    const RecordType& type = ExtractorFactory::GetExtractor(TypeOf<CombatAffinityTables>());
    Stream stream = Stream::Over(program);
    EXPECT_EQ(*std::static_pointer_cast<CombatAffinityTables>(type.Extract("ORV.EXE", stream)), tables);

    // An address becomes a place in the file by taking off the base of 0x10000 and adding the 512
    // bytes in front of the program's image.
    constexpr std::size_t modifiers = CombatAffinityReader::ClassGroupModifierAddress - 0x10000 + 512;
    // Byte 14 is the lower half of the 16-bit value at index 7. The -2 there is 0xFFFE; with a
    // lower byte of 9 it becomes 0xFF09, which is -247.
    program[modifiers + 14] = std::byte{9};
    const std::string error = ErrorOf([&] { CombatAffinityReader::Read(program, ""); });
    EXPECT_NE(error.find("at index 7: got -247, expected -2"), error.npos) << error;
    EXPECT_EQ(ErrorOf([&] { CombatAffinityReader::Read(std::span(program).first(30), ""); }), "Not an MZ executable.");
    // A thousand bytes still hold the header, but not the tables.
    EXPECT_THROW(CombatAffinityReader::Read(std::span(program).first(1000), ""), Errors::InvalidOperation);
}

TEST(OldProgram, GivesBackTheWordsThatWentIn)
{
    Data program = Sample::EncodeOldProgram(CombatAffinityTables::CreateShipped());
    const auto words = ExeStringManifest::Extract(program);
    EXPECT_EQ(words.size(), 140);
    for (const auto& [key, text] : words)
        EXPECT_EQ(UiStringCatalog::Embedded()->Get(key), text) << key;
    EXPECT_EQ(ExeStringManifest::Problems(program), std::vector<std::string>());

    // The search must find each word, for its result is written to without a check.
    for (const std::string_view word : {"Bookmark", "shopkeeper", "tavernkeeper"}) // the last one, and two neighbours
        *std::ranges::search(program, std::as_bytes(std::span(word))).begin() = std::byte{'C'};
    // All damaged words are reported, in an order other than that of the damage above: the
    // bookmark was changed first but comes last.
    const std::vector<std::string> problems = ExeStringManifest::Problems(program);
    ASSERT_EQ(problems.size(), 3);
    EXPECT_TRUE(problems[0].ends_with("In its place: \"Chopkeeper\"")) << problems[0];
    EXPECT_TRUE(problems[1].ends_with("In its place: \"Cavernkeeper\"")) << problems[1];
    EXPECT_TRUE(problems[2].starts_with("base:uistring:savegame.bookmark_name: ")) << problems[2];
    EXPECT_NE(problems[2].find("In its place: \"Cookmark\""), std::string::npos) << problems[2];
    EXPECT_THROW(ExeStringManifest::Extract(program), Errors::InvalidData);
}

TEST(OldProgram, CountsOnlyWholeWords)
{
    const auto exe = std::as_bytes(std::span(Words));
    const auto single = [&](std::string_view text, int occurrence, int expected) {
        return ErrorOf([&] { ExeStringReader::ReadSingle(exe, text, occurrence, expected); });
    };
    // Occurrences count from 0, and the last argument is how many there should be in all.
    // "Health:" is no third one, because a colon and not a zero follows.
    EXPECT_EQ(single("Health", 1, 2), "none");
    EXPECT_EQ(single("Health", 2, 3), "EXE string 'Health' occurrence 2 not found (found 2).");
    EXPECT_TRUE(single("Health", 0, 1).starts_with("EXE string 'Health' found 2 times but only 1"));
    EXPECT_EQ(single("ealth", 0, 1), "EXE string 'ealth' occurrence 0 not found (found 0).");
    EXPECT_EQ(ExeStringReader::ReadTable(exe, "Sick", 6, 2), std::vector<std::string>({"Sick", "Drunk"}));
    // Entries are cut by width alone: from "Sick" on, rooms of 3 hold "Sic" and then "k" with two
    // zeros.
    EXPECT_EQ(ExeStringReader::ReadTable(exe, "Sick", 3, 2), std::vector<std::string>({"Sic", "k"}));
    // A third room of 6 would begin at "xy", where only two bytes are left.
    EXPECT_THROW(ExeStringReader::ReadTable(exe, "Sick", 6, 3), Errors::InvalidData);
    EXPECT_THROW(ExeStringReader::ReadTable(exe, "xy", 6, 1), Errors::InvalidData); // no zero after it
}
