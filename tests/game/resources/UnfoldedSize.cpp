/*
 * Checks that small files which would unfold into huge records are refused with InvalidData.
 * Thousands of names share one long text through offsets left at zero: 3000 times 60000 characters
 * would make 180 million. ExpectRefused runs an extractor over such a file; the last case builds a
 * scene by hand, as there the size comes from writing out its script.
 */
#include "game/resources/UnfoldedSize.hpp"

#include "engine/base/ByteWriter.hpp"
#include "game/resources/cutscenes/AdsScriptBuilder.hpp"
#include "game/resources/items/ItemExtractors.hpp"
#include "game/resources/spells/SpellExtractors.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

namespace {

template <auto Extract>
void ExpectRefused(const ByteWriter& file)
{
    Stream stream = Stream::Over(file.Result());
    EXPECT_THROW(Extract("ANY.DAT", stream), Errors::InvalidData);
}

/// Each of these files has less than 200 KB.
TEST(UnfoldedSize, SmallFilesDontFillTheMemory)
{
    constexpr int names = 3000;
    constexpr int length = 60000; // of the one text that all share
    // Each name takes 22 bytes, so the file has 2 + 66000 + 2 + 60000 = 128004.
    ByteWriter spells;
    ExpectRefused<SpellExtractor::Extract>(
        spells.U16(names).Zeros(22 * names).U16(length).Text(std::string(length, 'a'), length));

    ByteWriter texts;
    texts.U16(names).Zeros(4 * names + 2).Text(std::string(length, 'a'), length).U8(0);
    ExpectRefused<SpellDocExtractor::Extract>(texts);

    ByteWriter things;
    things.U16(names).Zeros(2 * names + 2).Text(std::string(length, 'a'), length).U8(0);
    ExpectRefused<OnamesExtractor::Extract>(things);

    CutsceneScene deep;
    deep.Commands.assign(7000, {.Token = AdsScriptBuilder::Else});
    EXPECT_THROW(deep.ToHumanReadableScript(), Errors::InvalidData);
}

} // namespace
