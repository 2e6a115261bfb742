/*
 * Tests what is made for mods, and the art behind it, by looking at the results: the texts in a
 * written catalogue, the pens of a drawn oak, and the pixels of a creature's picture under the
 * frames of its sheet. None of them compares whole files, so the art may change in detail.
 */
#include "engine/base/Files.hpp"
#include "game/resources/IndexedPng.hpp"
#include "sample/art/places/Landscape.hpp"
#include "sample/mods/CreaturePackage.hpp"
#include "sample/writer/GameFiles.hpp"
#include "tests/support/TestFolder.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;
using namespace Quillmere::Sample;

namespace {

TEST(SampleMods, TranslateWhatTheGameSays)
{
    const TestFolder folder;
    MakeGame(SampleSources()).WriteModsTo(folder);
    const std::string catalogue = ReadText(folder / "potlish/Lang/xx/xx.po", 1 << 20);
    // A doubled backslash stands for the two characters \n inside a catalogue's text, the single
    // one after msgctxt for a real line break.
    for (const char* text :
         {"msgid \"Sit, sit. You are wet, and it isn't even raining.\\n", "msgid \"SALT\\n#\\nBREW\\n",
          "msgctxt \"base:bok:C11:0.0\"\nmsgid \"The lake was flat as a plate"})
        EXPECT_NE(catalogue.find(text), std::string::npos) << text;
}

/// How much light one half of an oak has more than the other.
int LightFromTheLeft(Vec3 lamp)
{
    // The foot stands at 32, half of the width, so the trunk parts the two halves that are
    // compared.
    Picture oak(64, 84);
    Oak(3).DrawOn(oak, {.foot = {32, 81}, .light = lamp});
    int light = 0;
    for (int y = 0; y < oak.height; y++)
        for (int x = 0; x < oak.width; x++)
            if (const Pen pen = oak.At(x, y); pen >= Pens::Leaf.dark && pen <= Pens::Leaf.light)
                light += (pen - Pens::Leaf.dark) * (x < 32 ? 1 : -1);
    return light;
}

TEST(SampleMods, OaksAreLitFromTheirLamp)
{
    // Comparing two lamps that differ only in their side cancels out a crown that is fuller on one
    // side.
    EXPECT_GT(LightFromTheLeft({-1, 0.45f, 0.25f}), LightFromTheLeft({1, 0.45f, 0.25f}));
}

TEST(SampleMods, CreaturesAreWhereTheirSheetSays)
{
    const CreaturePackage crab{.name = "CRA", .finer = 2};
    const IndexedImage png = IndexedPng::TryRead(crab.Png()).value();
    const Json sheet = crab.Sheet();
    for (const auto& [name, frame] : sheet.Find("frames")->Members()) {
        const auto side = [at = frame.Find("frame")](const char* member) {
            return static_cast<int>(at->Find(member)->AsInteger());
        };
        int drawn = 0;
        // at() throws if a frame reaches past the last pixel of the picture.
        for (int y = side("y"); y < side("y") + side("h"); y++)
            for (int x = side("x"); x < side("x") + side("w"); x++)
                drawn += png.Indices.at(static_cast<std::size_t>(y * png.Width + x)) != std::byte{0};
        EXPECT_GT(drawn, 1000) << name;
    }
}

} // namespace
