/*
 * Checks the small readers on which the old files' texts depend: the code page, the forms in which
 * a text can end or be padded, and the pools and tag lists made of such texts. Most cases look at
 * the text and also at where the stream stands afterwards, because a reader that stops one byte
 * off would spoil every field behind it.
 */
#include "engine/base/Errors.hpp"
#include "game/resources/Cp437Encoding.hpp"
#include "game/resources/TextPool.hpp"
#include "game/resources/items/ItemExtractors.hpp"
#include "tests/support/Bytes.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;
using namespace std::string_literals;

TEST(Cp437Encoding, GoesThereAndBack)
{
    EXPECT_EQ(Cp437Encoding::Decode(Bytes({'A', 0x81, 0xE1, 0x7F, 0xFF})), "Aüß\x7F\u00A0");
    // The euro sign isn't in the code page, so a question mark takes its place.
    EXPECT_EQ(Cp437Encoding::Encode("Aü€"), "A\x81?");
    Data all;
    for (int code = 0; code < 256; code++)
        all.push_back(static_cast<std::byte>(code));
    // All 256 codes must come back unchanged, so no two of them may decode to the same character.
    EXPECT_EQ(Bytes(Cp437Encoding::Encode(Cp437Encoding::Decode(all))), all);
}

TEST(ObjectInfoSetExtractor, NamesLoseWhateverBlankTheyWereFilledWith)
{
    Data file(138 * 80);
    // 0xFF decodes to a no-break space, which has to be trimmed from the end like an ordinary
    // blank. The zero within the name becomes a space instead of ending it.
    std::ranges::fill(std::span(file).first(30), std::byte{0xFF});
    std::ranges::copy(Bytes("Old\0Dagger"s), file.begin());
    Stream stream = Stream::Over(file);
    EXPECT_EQ(ObjectInfoSetExtractor::Extract("OBJINFO.DAT", stream).Items[0].Name, "Old Dagger");
}

TEST(BinaryReaderExtensions, ReadsTextsInEachOldForm)
{
    const auto tag = [](BinaryReader& reader) { return ReadTag(reader); };
    const auto aligned = [](BinaryReader& reader) { return ReadAlignedString(reader); };
    const auto terminated = [](BinaryReader& reader) { return ReadZeroTerminatedString(reader); };
    const auto fixed = [](BinaryReader& reader) { return ReadFixedString(reader, 4); };
    const struct {
        const char* what;
        std::function<std::string(BinaryReader&)> read;
        Data data;
        std::string text;
        int position;
    } cases[] = {
        {"a short tag", tag, Bytes("TAG:x"), "TAG", 4},
        {"a full tag", tag, Bytes("TAGSx"), "TAGS", 4},
        {"a very short tag", tag, Bytes("TA::x"), "TA", 4},
        {"a tag at the end", tag, Bytes("TA"), "TA", 2},
        {"up to the zero", terminated, Bytes({'a', 0x81, 0, 'x'}), "aü", 3},
        {"an even text and a filler", aligned, Bytes({'a', 'b', 0, 'x', 'x'}), "ab", 4},
        {"an odd text", aligned, Bytes({'a', 'b', 'c', 0, 'x'}), "abc", 4},
        {"no text and a filler", aligned, Bytes({0, 'x', 'x'}), "", 2},
        {"a field with room", fixed, Bytes({'a', 0, 'x', 'x', 'y'}), "a", 4},
        {"a full field", fixed, Bytes("abcde"), "abcd", 4},
    };
    // An aligned text takes an even number of bytes with its zero: "ab" needs 3 and a filler,
    // "abc" needs exactly 4. A tag takes four bytes where there are that many, even if its colon
    // comes sooner.
    for (const auto& c : cases) {
        SCOPED_TRACE(c.what);
        Stream stream(c.data);
        BinaryReader reader(stream);
        EXPECT_EQ(c.read(reader), c.text);
        EXPECT_EQ(stream.Position(), c.position);
    }
    Stream open(Bytes("abc"));
    BinaryReader reader(open);
    // Peeking twice gives the same byte, for it doesn't move the stream.
    EXPECT_EQ(PeekByte(reader), 'a');
    EXPECT_EQ(PeekByte(reader), 'a');
    EXPECT_THROW(ReadZeroTerminatedString(reader), Errors::EndOfStream);
}

TEST(TextPool, GivesNothingForWhatWasGivenUp)
{
    TextPool texts(Bytes({'a', 0, 'b', 'c'}));
    // An offset may point into the middle of a text, as 3 does, and the last text may end with the
    // pool instead of a zero. Offsets outside of the pool give an empty text, not an error.
    for (const auto& [offset, text] : {std::pair(0, "a"), {1, ""}, {2, "bc"}, {3, "c"}, {4, ""}, {65535, ""}, {-1, ""}})
        EXPECT_EQ(texts.At(offset), text) << offset;
}

TEST(BinaryReaderExtensions, KeepsTheLaterOfTwoTags)
{
    // The first four bytes are passed over; then come the count of 3 and each tag as a 16-bit
    // number with its text. Tag 1 appears twice, and "c" replaces "a".
    Stream stream(Bytes({9, 9, 9, 9, 3, 0, 1, 0, 'a', 0, 2, 0, 'b', 0, 1, 0, 'c', 0}));
    BinaryReader reader(stream);
    const std::map<int, std::string> expected = {{1, "c"}, {2, "b"}};
    EXPECT_EQ(ReadTags(reader), expected);
}
