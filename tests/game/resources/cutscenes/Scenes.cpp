/*
 * Checks the readers of animation scripts, frame commands, book pages and scene hotspots against
 * files built word by word. Helpers wrap the bytes under test in a complete file: ScriptOf for one
 * script, Frames and FramesOf for commands, BookOf for one page. Read then runs the extractor, and
 * many results are compared as text, so that a change in any printed field shows. An unknown
 * command or mark is logged and the rest kept, while a broken header or an oversized result raises
 * an error.
 */
#include "sample/writer/Scenes.hpp"
#include "engine/base/ByteWriter.hpp"
#include "game/resources/InterestingDataException.hpp"
#include "game/resources/books/BokExtractor.hpp"
#include "game/resources/cutscenes/AdsScriptBuilder.hpp"
#include "game/resources/cutscenes/AnimationExtractors.hpp"
#include "game/resources/locations/GdsSceneExtractor.hpp"
#include "sample/writer/Compression.hpp"
#include "tests/support/LogLines.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

namespace {

template <auto Extract>
auto Read(const Data& file, std::string_view id)
{
    Stream stream = Stream::Over(file);
    return Extract(id, stream);
}

template <class E, class Function>
std::string ErrorOf(Function function)
{
    try {
        function();
    } catch (const E& error) {
        return error.what();
    }
    return "none";
}

// Puts the scene number 1 in front of the words and the closing 0xFFFF behind them, without which
// the scene would be left out.
std::string ScriptOf(std::initializer_list<int> words)
{
    ByteWriter bytes;
    bytes.U16(1);
    for (const int word : words)
        bytes.U16(word);
    return AdsScriptBuilder::Parse("A.ADS", bytes.U16(0xFFFF).Result()).at(0).ToHumanReadableScript();
}

TEST(AdsScriptBuilder, TurnsTokensIntoIndentedWords)
{
    // 0x1350 takes 1 and 3, and the second is the scene number; 0x2005 takes 1, 5, 0, 0 in the
    // same way. ELSE steps back to the level of its IF, and what follows is indented again.
    EXPECT_EQ(ScriptOf({0x1350, 1, 3, 0x2005, 1, 5, 0, 0, 0x1500, 0x2010, 1, 5, 0, 0x1510}),
              "IF PLAYED scene_3\n    START scene_5\nELSE\n    STOP scene_5\nEND IF\n\n");
    EXPECT_EQ(ScriptOf({0x1350, 1, 3, 0x1420, 0x1030, 1, 4, 0x2000, 1, 5, 0, 0}),
              "IF PLAYED scene_3 AND IF NOT PLAYED scene_4\n    CONTINUE scene_5\n\n");
    // One closing word too many: the third finds no open IF, and the indentation stays at zero
    // instead of going below.
    EXPECT_EQ(ScriptOf({0x13A0, 3, 0x13B0, 2, 0x1520, 0x1520, 0x1520}),
              "IF CHAPTER <= 3\n    IF CHAPTER >= 2\n    END IF\nEND IF\nEND IF\n\n");
    EXPECT_EQ(ScriptOf({0x1500, 0x1234, 0x13A1, 3, 0x1420, 0x1234}),
              "ELSE\n    UNKNOWN_COMMAND 0x1234, \n    UNKNOWN_COMMAND 0x13A1, 3 AND\n        UNKNOWN_COMMAND 0x1234, "
              "\n\n");
    EXPECT_EQ(ScriptOf({}), "\n");
}

TEST(AdsScriptBuilder, ASceneWithoutEndCostsNoOther)
{
    const auto scenes = AdsScriptBuilder::Parse("A.ADS", ByteWriter().U16(1).U16(0xFFFF).U16(2).U16(0x1500).Result());
    ASSERT_EQ(scenes.size(), 1u);
    EXPECT_EQ(scenes[0].SceneNumber, 1);
}

AnimatorResource Animator()
{
    return {.Version = "1.0",
            .ResourceFiles = {{2, "ROOM.TTM"}, {1, "YARD.TTM"}},
            .Animations = {{.Id = 7, .Tag = "rain", .Script = "START scene_2\n\n"}}};
}

TEST(AdsExtractor, ReadsScriptsAndTheirNames)
{
    const AnimatorResource animator = Read<AdsExtractor::Extract>(Sample::EncodeScripts(Animator()), "ROOM.ADS");
    EXPECT_EQ(ToText(animator),
              "AnimatorResource { Version = 1.0, ResourceFiles = {\"2\":\"ROOM.TTM\",\"1\":\"YARD.TTM\"}, "
              "Animations = [AnimatorScript { Id = 7, Tag = rain, Script = START scene_2\n\n, "
              "CommandsDebug = [] }], Id = ROOM.ADS }");
    EXPECT_EQ(FromJson<AnimatorResource>(ToJson(animator)), animator);
    const Json ofMod = Json::Parse(R"({"ResourceFiles": {"2": "ROOM.TTM", "1": "YARD.TTM"}})");
    EXPECT_EQ(FromJson<AnimatorResource>(ofMod).ResourceFiles, animator.ResourceFiles);

    // A script with a repeated id is dropped, so the result equals the single one. With id 8 but
    // the tag still "rain", the second is kept and gets its id as tag.
    AnimatorResource twice = Animator();
    twice.Animations.push_back(twice.Animations[0]);
    EXPECT_EQ(Read<AdsExtractor::Extract>(Sample::EncodeScripts(twice), "ROOM.ADS"), animator);
    twice.Animations[1].Id = 8;
    EXPECT_EQ(Read<AdsExtractor::Extract>(Sample::EncodeScripts(twice), "ROOM.ADS").Animations.at(1).Tag, "8");
    EXPECT_EQ(ErrorOf<Errors::InvalidData>(
                  [] { Read<AdsExtractor::Extract>(ByteWriter().Text("PAG:", 4).Zeros(9).Take(), "ROOM.ADS"); }),
              "Expected VER tag, got PAG");
}

/// A file of frames around some commands.
Data Frames(const Data& commands)
{
    // VER: and PAG: take ten bytes each, so TT3: begins at 20 and its packed block at 28, after
    // tag, size and a zero word. The test that damages single bytes counts on these places.
    ByteWriter file;
    file.Text("VER:", 4).U16(2).U16(0).TextAndZero("1").Text("PAG:", 4).U16(2).U16(0).U16(1);
    const Data packed = Sample::CompressedBlock(Sample::Packing::Rle, commands);
    file.Text("TT3:", 4).U16(static_cast<int>(packed.size())).U16(0).Bytes(packed);
    file.Text("TTI:", 4).U16(0).U16(0x8000).Text("TAG:", 4).U32(0).U16(0);
    return file.Take();
}

std::vector<Frame> FramesOf(const ByteWriter& commands)
{
    return Read<TtmExtractor::Extract>(Frames(commands.Result()), "Old/INTRO.TTM").Frames;
}

TEST(TtmExtractor, CutsCommandsIntoFrames)
{
    constexpr int endOfFrame = 0x0FF0;
    ByteWriter commands;
    // 0x1111 carries 5, which becomes the frame's tag even behind the 2 of 0x1101. Two ends in a
    // row give an empty second frame, and the third counts without an end of its own.
    commands.U16(0x1101).U16(2).U16(0x1111).U16(5).U16(endOfFrame).U16(endOfFrame).U16(0x1201).U16(3);
    const auto frames = FramesOf(commands);
    ASSERT_EQ(frames.size(), 3u);
    EXPECT_EQ(frames[0].Tag, 5);
    EXPECT_EQ(frames[0].Key, "base:ttm:intro:tag:5");
    EXPECT_EQ(frames[0].Commands[1]->ToText(), "TagFrame(5, True) ;");
    EXPECT_TRUE(frames[1].Commands.empty());
    EXPECT_EQ(dynamic_cast<const FrameCommands::GotoFrame&>(*frames[2].Commands[0]).TargetKey, "base:ttm:intro:tag:3");
    EXPECT_EQ(FramesOf(commands.U16(endOfFrame)).size(), 3u);
}

TEST(TtmExtractor, ReadsValuesAndScalesPlaces)
{
    const auto command = [](const ByteWriter& bytes) { return FramesOf(bytes).at(0).Commands.at(0)->ToText(); };
    // In these codes the last hex digit is the number of words that follow. Places grow from 320 x
    // 200 to 1600 x 1200, so x by 5 and y by 6, while image and slot numbers stay. In the rotated
    // case a full turn is 65536, which makes 0x8000 180 degrees.
    EXPECT_EQ(command(ByteWriter().U16(0xA104).U16(0).U16(0).U16(320).U16(200)), "FillArea(0, 0, 1600, 1200);");
    EXPECT_EQ(command(ByteWriter().U16(0xA504).U16(10).U16(20).U16(2).U16(-1)), "DrawImage(50, 120, 2, -1);");
    EXPECT_EQ(command(ByteWriter().U16(0xA506).U16(1).U16(1).U16(2).U16(3).U16(4).U16(5)),
              "DrawImageScaled(5, 6, 2, 3, 20, 30);");
    EXPECT_EQ(command(ByteWriter().U16(0xA5A7).U16(1).U16(1).U16(2).U16(3).U16(4).U16(5).U16(0x8000)),
              "DrawImageRotated(5, 6, 2, 3, 20, 30, 180);");
    EXPECT_EQ(command(ByteWriter().U16(0xB606).U16(1).U16(1).U16(2).U16(2).U16(3).U16(1)),
              "CopyAreaBetweenBuffers(5, 6, 10, 12, 3, 1);");
    // The far corner is the last pixel inside: (319 + 1) * 5 - 1 is 1599 and (199 + 1) * 6 - 1 is
    // 1199.
    EXPECT_EQ(command(ByteWriter().U16(0x4004).U16(0).U16(0).U16(319).U16(199)), "SetClipArea(0, 0, 1599, 1199);");
    EXPECT_EQ(command(ByteWriter().U16(0x1051).U16(-1)), "SelectImageSlot(65535);");
    EXPECT_EQ(command(ByteWriter().U16(0x1071).U16(-1)), "SelectFontSlot(-1);");

    // A last digit F means that a text follows, up to its zero. BOAT.BMX has 9 bytes with its zero
    // and needs one more, G2A.PAL has 8 and needs none.
    const auto texts = FramesOf(ByteWriter()
                                    .U16(0xF02F)
                                    .TextAndZero("BOAT.BMX")
                                    .U8(0) // fills up to an even length
                                    .U16(0xF05F)
                                    .TextAndZero("G2A.PAL")
                                    .U16(0x2012)
                                    .U16(12)
                                    .U16(0));
    EXPECT_EQ(texts[0].Commands[1]->ToText(), "LoadPaletteResource('G2A.PAL');");
    EXPECT_EQ(texts[0].Commands[2]->Id, "2012");
    EXPECT_EQ(dynamic_cast<const FrameCommands::DialogCommand&>(*texts[0].Commands[2]).TargetKey,
              "base:dialog:1600012");
}

TEST(TtmExtractor, ACommandThatIsntKnownCostsNoOther)
{
    const LogLines log;
    // 0x1232 isn't known, but its last digit says two words, so 0x0FF0 and 0xF01F are skipped as
    // its arguments and the first ends no frame. The text behind 0xF03F is skipped likewise,
    // 0x0020 is kept, and the single byte at the end is too short for a command.
    const auto frames =
        FramesOf(ByteWriter().U16(0x1232).U16(0x0FF0).U16(0xF01F).U16(0xF03F).TextAndZero("A.B").U16(0x0020).U8(0));
    ASSERT_EQ(frames.size(), 1u);
    ASSERT_EQ(frames[0].Commands.size(), 1u);
    EXPECT_EQ(frames[0].Commands[0]->Id, "0020");
    EXPECT_EQ(log.Text(), "Information Copy: Old/INTRO.TTM is read without command 0x1232 in frame 0: It isn't known.\n"
                          "Information Copy: Old/INTRO.TTM is read without command 0xF03F in frame 0: It isn't known.\n"
                          "Information Copy: Old/INTRO.TTM is read without its last command: The data end too early.");
}

TEST(TtmExtractor, SaysWhatIsWrong)
{
    Data file = Frames({});
    // Byte 6 is the low half of the zero word in VER:, behind four bytes of tag and two of size.
    file[6] = std::byte{1};
    EXPECT_EQ(ErrorOf<InterestingDataException>([&] { Read<TtmExtractor::Extract>(file, "INTRO.TTM"); }),
              "UInt16 after size is not 0x0000 in VER tag");
    file = Frames(ByteWriter().U16(0x0020).Result());
    // The size stands one byte into the packed block that starts at 28, and is 2 for one command
    // word. Raised to 3, it contradicts the two bytes that come out.
    constexpr int unpackedSize = 29;
    ASSERT_EQ(file[unpackedSize], std::byte{2});
    file[unpackedSize] = std::byte{3};
    EXPECT_EQ(ErrorOf<Errors::InvalidOperation>([&] { Read<TtmExtractor::Extract>(file, "INTRO.TTM"); }),
              "Decompressed TT3 size 2 does not match expected size 3 in INTRO.TTM");
}

// Fails for a command class that no code makes. The argument only carries the list of classes to
// the template; a code whose class is outside the list isn't noticed.
template <class... Commands>
void ExpectCodes(Family<FrameCommand, Commands...>)
{
    std::set<std::type_index> known{typeid(FrameCommands::NextFrame)}; // only a boundary
    for (const TtmExtractor::CommandCode& code : TtmExtractor::CommandCodes()) {
        const std::shared_ptr<const FrameCommand> command = code.Make();
        const FrameCommand& made = *command;
        known.insert(typeid(made));
    }
    for (const TypeInfo* type : {&TypeOf<Commands>()...})
        EXPECT_TRUE(known.contains(type->index)) << type->name;
}

TEST(TtmExtractor, KnowsACodeForEachCommand)
{
    ExpectCodes(FrameCommands::All());
}

Data BookOf(const ByteWriter& text, int images = 0, int areas = 0)
{
    ByteWriter file;
    // The page's offset counts from behind the first four bytes: 4 + 6 = 10, just after the table
    // of one entry.
    file.U32(0).U16(1).U32(6);
    file.U16(10).U16(7).U16(320).U16(100).U16(4).U16(1).U16(0).U16(2).U16(0).U16(0);
    return file.U16(images).U16(areas).U16(2).Zeros(30).Bytes(text.Result()).Take();
}

TEST(BokExtractor, ReadsPagesAndJoinsLines)
{
    ByteWriter text;
    text.U16(1).U16(1).U16(2).U16(2);                                       // an area comes before the images
    text.U16(3).U16(7).U16(6).U16(1);                                       //
    text.U8(0xF4).Zeros(8).U16(1).Text("lost", 4);                          // belongs to no paragraph
    text.U8(0xF1).U16(5).U16(6).U16(14).U16(7).U16(8).U16(0).U16(1).U16(3); //
    text.U8(0xF4).U16(0).U16(-1).U16(9).U16(0).U16(4).Text("salt\nand\n\n", 10).U8(0xF0);
    const Page page = Read<BokExtractor::Extract>(BookOf(text, 1, 1), "C11.BOK").Pages.at(0);
    // Widths double and heights grow by about 2.7 with rounding: 7 becomes 19, and further down a
    // line spacing of 14 becomes 38.
    EXPECT_EQ(page.YOffset, 19);
    EXPECT_EQ(page.Width, 640);
    EXPECT_TRUE(page.ShowPageNumber);
    EXPECT_EQ(page.ReservedAreas.at(0), (ReservedArea{2, 3, 4, 5}));
    EXPECT_EQ(page.Images.at(0), (BookImage{6, 19, 6, Mirroring::Horizontal}));
    ASSERT_EQ(page.Paragraphs.size(), 1u);
    EXPECT_EQ(ToText(page.Paragraphs[0]),
              "Paragraph { XOffset = 10, Width = 12, LineSpacing = 38, InterParagraphSpacing = 19, StartIndent = 16, "
              "YOffset = 3, Alignment = Justify, TextSegments = [TextSegment { Font = 0, YOffset = -1, FontStyle = "
              "Italic, Text = salt and, Color = 9 }] }");
}

TEST(BokExtractor, APageKeepsWhatComesBeforeAMarkThatIsntKnown)
{
    const LogLines log;
    ByteWriter text;
    text.U8(0xF1).Zeros(16).U8(0xF4).Zeros(10).Text("salt", 4).U8(0xF3).Text("lost", 4).U8(0xF0);
    const Page page = Read<BokExtractor::Extract>(BookOf(text), "C11.BOK").Pages.at(0);
    EXPECT_EQ(page.NextPageNumber, 2);
    EXPECT_EQ(page.Paragraphs.at(0).TextSegments.at(0).Text, "salt");
    EXPECT_EQ(log.Text(), "Information Copy: C11.BOK is read without the rest of page 1: Unknown type F3");
}

/// A small file may name one long page many times.
TEST(BokExtractor, RefusesToFillTheMemory)
{
    constexpr int pages = 60000;
    ByteWriter file;
    file.U32(0).U16(pages);
    // Each entry points at the one page behind the table, at 4 + 2 + 4 * 60000. Reading them all
    // would make 60000 * 50000, or 3 billion, characters from a file of about 290 KB.
    for (int i = 0; i < pages; i++)
        file.U32(2 + 4 * pages);
    file.Zeros(56).U8(0xF1).Zeros(16).U8(0xF4).Zeros(10).Text(std::string(50000, 'a'), 50000).U8(0xF0);
    EXPECT_THROW(Read<BokExtractor::Extract>(file.Result(), "C11.BOK"), Errors::InvalidData);
}

TEST(GdsSceneExtractor, ReadsHotspotsWithTheirGates)
{
    ByteWriter file;
    file.U16(0).Text("G2", 13).U16(129).U16(3).U16(1101).U16(13).U16(1).U16(2).U16(3).U16(2).U32(100070).Zeros(8);
    file.U16(10).U16(20).U16(30).U16(40).U16(0x8003).U16(5).U8(200).U8(0).U16(2).U16(4).U32(5).U32(6).U32(0);
    // Key 30001 stands for variable 1, and an upper limit of 0xFFFF means none.
    file.U16(30001).U16(0).U16(0xFFFF);
    // Key 0 means no gate, whatever the limits 5 and 9 say, but their bytes must still be there.
    file.Zeros(30).U16(0).U16(5).U16(9);
    const GdsScene scene = Read<GdsSceneExtractor::Extract>(file.Result(), "GDS2A.DAT");
    EXPECT_EQ(scene.AnimationResource, "G2");
    EXPECT_EQ(std::tuple(scene.EntryAnimationTag, scene.TransitionAnimationTag, scene.IdleAnimationTag),
              std::tuple(1, 2, 3));
    ASSERT_EQ(scene.Hotspots.size(), 2u);
    EXPECT_EQ(ToText(scene.Hotspots[0]),
              "GdsHotspot { XPosition = 50, YPosition = 120, Width = 150, Height = 240, HiddenInChapters = [1, 2], "
              "CanBeDefaultTarget = True, VisibilityGate = VarCondition { Var = 1, Min = 0, Max =  }, Cursor = 5, "
              "ActionCode = 200, NextSceneLetter = 2, AnimationSceneId = 4, ActionDialogId = 5, ExamineDialogId = 6 }");
    EXPECT_FALSE(scene.Hotspots[1].VisibilityGate);
    Data cut = file.Result();
    cut.pop_back();
    EXPECT_THROW(Read<GdsSceneExtractor::Extract>(cut, "GDS2A.DAT"), Errors::EndOfStream);
}

TEST(GdsSceneExtractor, HotspotsAskAsDialoguesDo)
{
    // For 51021 the limits choose the question: from 1 on it is whether note 21 is there, with 0
    // and 0 whether the flag itself is unset. 56010 stands for a group and turns into conditions
    // on its flags, here 56011.
    const struct {
        int key, min, max;
        const char* gate;
    } cases[] = {
        {300, 1, 0xFFFF, "FlagCondition { Flag = 300, Set = True }"},
        {56013, 1, 1, "FlagCondition { Flag = 56013, Set = True }"},
        {56010, 0x0100, 0xFF01, "AllOf { Conditions = [FlagCondition { Flag = 56011, Set = True }] }"},
        {51021, 1, 0xFFFF, "HasNoteCondition { Note = 21 }"},
        {51021, 0, 0, "FlagCondition { Flag = 51021, Set = False }"},
        {52003, 0, 0, "FlagCondition { Flag = 52003, Set = False }"},
        {56010, 1, 1, ""}, // names no flag of the group
    };
    for (const auto& c : cases) {
        ByteWriter file;
        // 29 bytes lead to the count of hotspots, 12 end the scene's head, and 30 are the hotspot
        // up to its gate.
        file.Zeros(29).U16(1).Zeros(12 + 30).U16(c.key).U16(c.min).U16(c.max);
        const GdsScene scene = Read<GdsSceneExtractor::Extract>(file.Result(), "GDS2A.DAT");
        EXPECT_EQ(ToText(scene.Hotspots.at(0).VisibilityGate), c.gate) << c.key;
    }
}

} // namespace
