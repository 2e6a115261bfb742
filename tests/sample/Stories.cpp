/*
 * Tests the stories of the sample as the game's own readers see them. Records are taken through
 * their JSON documents and back, a walker looks for dead ends from each prepared save, and faulty
 * sources must name the line at fault. Most tests share one provider of the sample's files, while
 * the last one makes its files from short texts.
 */
#include "engine/base/Errors.hpp"
#include "game/records/KeywordList.hpp"
#include "game/records/books/BookResource.hpp"
#include "game/records/cutscenes/AnimationResource.hpp"
#include "game/records/cutscenes/AnimatorResource.hpp"
#include "game/records/cutscenes/CreditsData.hpp"
#include "game/records/dialogue/Dialog.hpp"
#include "game/records/locations/GdsScene.hpp"
#include "game/records/saves/SaveGame.hpp"
#include "game/records/screens/InputForm.hpp"
#include "game/records/screens/LabelSet.hpp"
#include "game/resources/ResourceProviderFactory.hpp"
#include "game/resources/saves/SaveGameExtractor.hpp"
#include "game/rules/trade/ShopPricing.hpp"
#include "sample/story/Walker.hpp"
#include "sample/writer/GameFiles.hpp"
#include "tests/support/SampleGame.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;
using namespace Quillmere::Sample;

namespace {

const IResourceProvider& Files()
{
    // Made at the first call and kept until the program ends, so references to it stay valid for
    // every test.
    static const auto files = ResourceProviderFactory::CreateResourceProvider(SampleGame());
    return *files;
}

TEST(SampleStories, RecordsComeBackFromTheirDocuments)
{
    // The empty type_identity only carries the type of the record, so that a call needn't spell
    // out the lambda's template argument.
    const auto comesBack = []<class Record>(std::type_identity<Record>, std::string_view file) {
        const Json document = ToJson(*Files().GetResource<Record>(file));
        // Unknown members are refused, so a member that is written but never read back shows up as
        // an error instead of getting lost quietly.
        EXPECT_EQ(ToJson(FromJson<Record>(document, {.refuseUnknownMembers = true})), document) << file;
    };
    comesBack(std::type_identity<Dialog>(), "DIAL_Z01.DDX");
    comesBack(std::type_identity<AnimationResource>(), "INTRO.TTM");
    comesBack(std::type_identity<AnimatorResource>(), "G2.ADS");
    comesBack(std::type_identity<BookResource>(), "C11.BOK");
    comesBack(std::type_identity<GdsScene>(), "GDS1C.DAT");
    comesBack(std::type_identity<CreditsData>(), "CRED.DAT");
    comesBack(std::type_identity<LabelSet>(), "LBL_PREF.DAT");
    comesBack(std::type_identity<KeywordList>(), "KEYWORD.DAT");
    comesBack(std::type_identity<InputForm>(), "IN_SMP1.DAT");
}

TEST(SampleStories, TwoReadingsOfACutSceneAreEqual)
{
    const auto scene = Files().GetResource<AnimationResource>("INTRO.TTM");
    EXPECT_EQ(*scene, *Files().GetResource<AnimationResource>("INTRO.TTM"));
    // Guards against a comparison that finds everything equal.
    EXPECT_NE(scene->Frames.at(0), scene->Frames.at(1));
}

TEST(SampleStories, TheInnsRefusalLiesWhereTheGameLooksForIt)
{
    const auto dialog = Files().GetResource<Dialog>("DIAL_Z13.DDX");
    const auto refusal = std::ranges::find(dialog->Entries, "base:ddx:dial_z13:16267", &DialogEntry::Key);
    ASSERT_NE(refusal, dialog->Entries.end());
    EXPECT_EQ(refusal->Text, "No coin, no bed.");
}

/// In parts that run at once: it takes minutes when threads are checked.
struct PreparedSaves : testing::TestWithParam<int> {
    static constexpr int Parts = 8;
};
// The end of a Range is left out, so the parts are numbered 1 to 8.
INSTANTIATE_TEST_SUITE_P(Each, PreparedSaves, testing::Range(1, 1 + PreparedSaves::Parts));

TEST_P(PreparedSaves, LeadToTheEnd)
{
    int count = 0;
    // Part 3 takes the saves 3, 11, 19 and so on. It ends at the first number that doesn't exist,
    // so the numbers must have no gaps, or the saves behind a gap go untested.
    for (int number = GetParam(); std::filesystem::exists(SampleSave(number)); number += Parts) {
        Stream stream = Stream::Open(SampleSave(number));
        const SaveGame save = SaveGameExtractor::Extract(SampleSave(number).filename().string(), stream);
        const auto lost = Walker(Files()).DeadEnds(save.Data.value());
        // The message is put together only on failure, so front() isn't called on an empty list.
        EXPECT_TRUE(lost.empty()) << SampleSave(number) << ": " << lost.front().Name();
        count++;
    }
    // Fails for a part without a save, so there must be at least as many saves as parts.
    EXPECT_GT(count, 0);
}

TEST(SampleStories, ManyCostMoreThanOne)
{
    const auto objects = Files().GetResource<ObjectInfoSet>("OBJINFO.DAT");
    const ObjectInfo& quarrels = objects->KindOf(36);
    const auto valueOf = [&](std::uint8_t count) {
        return ShopPricing::ItemValue({.ObjectId = 36, .Variable = count}, quarrels, quarrels.Price, 0);
    };
    EXPECT_EQ(valueOf(20), 20 * valueOf(1));
}

TEST(SampleStories, MistakesNameTheirLine)
{
    const std::pair<const char*, const char*> cases[] = {
        {"dialogue 7\n  | a\n  goto 8\n", "test:1: there is no dialogue 8"},
        {"dialogue 7\n  | a\nlines b\n  7 | b\n", "dialogue 7 stands in test:4 and in test:1"},
        {"dialogue 7\n  sings\n", "test:2: \"sings\" means nothing here"},
        {"animation A\n  frame\n  DrawImage 1 2\n", "test:3: \"DrawImage\" needs 3 words"},
        {"room 2A\n  spot 1 2 3 4 dances\n", "test:2: nothing in a town does \"dances\""},
        {"book C11\n  | a\n", "test:2: a page comes first"},
    };
    for (const auto& [text, expected] : cases) {
        Sources sources;
        sources.Read(text, "test");
        std::string message = "none";
        // Every maker with a block of its kinds gets a try with files of its own. The last
        // complaint is kept, so makers that have nothing to do with the text are passed over and
        // can't replace the expected message.
        for (const Maker& maker : AllMakers()) {
            try {
                GameFiles files;
                if (std::ranges::any_of(maker.kinds, [&](std::string_view kind) { return !sources.Of(kind).empty(); }))
                    maker.make(sources, files);
            } catch (const Errors::Error& error) {
                message = error.what();
            }
        }
        EXPECT_EQ(message, expected);
    }
}

} // namespace
