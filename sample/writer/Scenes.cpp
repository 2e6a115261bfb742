/*
 * Writes town scenes, cutscene scripts, animations and books. Measures of today's screen are
 * divided by the scales of AspectCorrection on the way. Scripts and animations consist of tagged
 * sections, whose data is made first because its size stands before it; a book's pages are
 * likewise gathered apart while the table of their offsets is written. Scripts arrive as text,
 * which WritePhrase turns into tokens piece by piece, while the commands of an animation give
 * their own values.
 */
#include "sample/writer/Scenes.hpp"

#include "engine/base/ByteWriter.hpp"
#include "engine/base/Errors.hpp"
#include "engine/base/Numbers.hpp"
#include "engine/base/Text.hpp"
#include "game/resources/AspectCorrection.hpp"
#include "game/resources/Cp437Encoding.hpp"
#include "game/resources/books/BokExtractor.hpp"
#include "game/resources/cutscenes/AdsScriptBuilder.hpp"
#include "game/resources/dialogue/DialogBranchFactory.hpp"
#include "game/resources/locations/GdsSceneExtractor.hpp"
#include "sample/writer/Compression.hpp"
#include "sample/writer/StoryState.hpp"

#include <charconv>

namespace Quillmere::Sample {

using namespace AspectCorrection;

namespace {

void Write(ByteWriter& to, const GdsHotspot& hotspot)
{
    constexpr int defaultTarget = 0x8000;
    int flags = hotspot.CanBeDefaultTarget ? defaultTarget : 0;
    // Chapter n sets bit n - 1, so a default target hidden in chapters 1 and 3 gives 0x8005.
    // Chapters run from 1 to 15, as the next bit is that of the default target.
    for (const int chapter : hotspot.HiddenInChapters)
        flags |= 1 << (chapter - 1);
    to.U16(hotspot.XPosition / VgaScaleX).U16(hotspot.YPosition / VgaScaleY);
    to.U16(hotspot.Width / VgaScaleX).U16(hotspot.Height / VgaScaleY);
    to.U16(flags).U16(hotspot.Cursor).U8(hotspot.ActionCode).U8(0);
    to.U16(hotspot.NextSceneLetter).U16(hotspot.AnimationSceneId);
    to.U32(hotspot.ActionDialogId).U32(hotspot.ExamineDialogId).U32(0);
    // A hotspot without a gate gets a maximum of 0, while a gate that has no maximum gets
    // NoUpperBound.
    const StateRange gate = hotspot.VisibilityGate ? RangeOf(*hotspot.VisibilityGate) : StateRange{.max = 0};
    to.U16(gate.key).U16(gate.min).U16(gate.max.value_or(DialogBranchFactory::NoUpperBound));
}

} // namespace

Data EncodeTownScene(const GdsScene& scene)
{
    ByteWriter to;
    to.U16(0).Text(scene.AnimationResource, GdsSceneExtractor::LabelLength);
    to.U16(scene.EntryFlagWord).U16(scene.NextSceneLetter).U16(scene.Song).U16(scene.Unknown13);
    to.U16(scene.EntryAnimationTag).U16(scene.TransitionAnimationTag).U16(scene.IdleAnimationTag);
    // The count comes from the list, and the hotspots follow right behind this header.
    to.U16(static_cast<int>(scene.Hotspots.size())).U32(scene.SceneDialogId).Zeros(8);
    for (const GdsHotspot& hotspot : scene.Hotspots)
        Write(to, hotspot);
    return to.Take();
}

namespace {

/// Writes a section: its tag, the size of its data and a word that tells kinds of sections apart.
void WriteSection(ByteWriter& to, std::string_view tag, const Data& data, int word = 0)
{
    // The size covers the data only, not the eight bytes of tag, size and word before it.
    to.Text(tag, 4).U16(static_cast<int>(data.size())).U16(word).Bytes(data);
}

// Takes any list of pairs of number and name. Each name ends with a zero byte, so only the number
// of names is stored and no lengths.
Data NamesOf(const auto& names)
{
    ByteWriter to;
    to.U16(static_cast<int>(names.size()));
    for (const auto& [number, name] : names)
        to.U16(number).TextAndZero(Cp437Encoding::Encode(name));
    return to.Take();
}

struct Phrase {
    std::string_view text; // a number follows it when the command has arguments
    int token;
};
// The first phrase that fits is taken. No phrase here begins with another one, so their order is
// free; a longer form of an existing phrase would have to stand before it.
constexpr Phrase Phrases[] = {
    {"IF NOT PLAYED scene_", AdsScriptBuilder::IfNotPlayed},
    {"IF PLAYED scene_", AdsScriptBuilder::IfPlayed},
    {"IF CHAPTER <= ", AdsScriptBuilder::IfChapterAtMost},
    {"IF CHAPTER >= ", AdsScriptBuilder::IfChapterAtLeast},
    {"AND", AdsScriptBuilder::And},
    {"ELSE", AdsScriptBuilder::Else},
    {"END IF", AdsScriptBuilder::EndIf},
    {"CONTINUE scene_", AdsScriptBuilder::Continue},
    {"START scene_", AdsScriptBuilder::Start},
    {"STOP scene_", AdsScriptBuilder::Stop},
};

/// Writes what stands at the start of a line and gives the rest.
std::string_view WritePhrase(ByteWriter& to, std::string_view line)
{
    constexpr int file = 1; // the file whose scene is meant
    const auto* phrase = std::ranges::find_if(Phrases, [&](const Phrase& p) { return line.starts_with(p.text); });
    if (phrase == std::end(Phrases))
        throw Errors::InvalidData(fmt::format("No script says \"{}\"", line));
    line.remove_prefix(phrase->text.size());
    to.U16(phrase->token);
    // The number of arguments decides what follows the token: one is the number alone, two are the
    // file and the number, and further ones become zero words, so four arguments end with four
    // zero bytes. Where no digits follow, the number stays 0 and nothing is removed.
    if (const int count = CutsceneCommand::GetCommandArgCount(static_cast<std::uint16_t>(phrase->token))) {
        int number = 0;
        line.remove_prefix(std::from_chars(line.data(), line.data() + line.size(), number).ptr - line.data());
        if (count > 1)
            to.U16(file);
        to.U16(number).Zeros(count > 2 ? 2 * (static_cast<std::size_t>(count) - 2) : 0);
    }
    // At the end of the line the search finds nothing and gives a huge position; the minimum turns
    // that into an empty rest.
    line.remove_prefix(std::min(line.find_first_not_of(' '), line.size()));
    return line;
}

Data BytesOf(const std::vector<AnimatorScript>& scripts)
{
    ByteWriter to;
    for (const AnimatorScript& script : scripts) {
        to.U16(script.Id);
        std::string_view rest = script.Script;
        while (!rest.empty()) {
            std::string_view line = rest.substr(0, rest.find('\n'));
            // One more than the line's length skips the line break, and the minimum covers a last
            // line without one.
            rest.remove_prefix(std::min(line.size() + 1, rest.size()));
            line.remove_prefix(std::min(line.find_first_not_of(' '), line.size()));
            // A line can hold several phrases, as in "IF PLAYED scene_3 AND IF PLAYED scene_5".
            // Each call takes at least one phrase off or throws, so the loop ends.
            while (!line.empty())
                line = WritePhrase(to, line);
        }
        // The mark is written even for an empty script, since no length tells where the next one
        // begins.
        to.U16(AdsScriptBuilder::EndOfScript);
    }
    return to.Take();
}

} // namespace

Data EncodeScripts(const AnimatorResource& animator)
{
    std::map<int, std::string> names;
    // The map sorts the tags by number, and of scripts with the same number the last one's tag
    // stays.
    for (const AnimatorScript& script : animator.Animations)
        names[script.Id] = script.Tag;
    const Data files = NamesOf(animator.ResourceFiles);
    const Data tags = NamesOf(names);
    const Data scripts = CompressedBlock(Packing::None, BytesOf(animator.Animations));

    ByteWriter to;
    WriteSection(to, "VER:", ByteWriter().TextAndZero(animator.Version).Take());
    // The size spans the three sections below, with eight bytes of tag and size for each: data of
    // 10, 100 and 20 bytes gives 154.
    to.Text("ADS:", 4).U32(static_cast<std::int64_t>(files.size() + scripts.size() + tags.size()) + 24);
    to.Text("RES:", 4).U32(static_cast<std::int64_t>(files.size())).Bytes(files);
    to.Text("SCR:", 4).U32(static_cast<std::int64_t>(scripts.size())).Bytes(scripts);
    to.Text("TAG:", 4).U32(static_cast<std::int64_t>(tags.size())).Bytes(tags);
    return to.Take();
}

namespace {

/// Turns a number of a command back into old pixels. Places and sizes come in pairs, across and down.
int OldNumber(const FrameCommand& command, std::size_t index, int number)
{
    using namespace FrameCommands;
    // Even positions lie across and odd ones down, which holds for each kind of command handled
    // here.
    const int scale = index % 2 == 0 ? VgaScaleX : VgaScaleY;
    // The last two numbers of a clip area are taken as the last pixels inside, so the division
    // works on the edge behind them: with a scale of 5, 99 gives 100 / 5 - 1 = 19.
    if (dynamic_cast<const SetClipArea*>(&command))
        return index < 2 ? number / scale : (number + 1) / scale - 1;
    const bool isArea = dynamic_cast<const AreaCommand*>(&command) && index < 4;
    // The third and fourth numbers of an image command aren't places and stay as they are.
    const bool isPlace = dynamic_cast<const DrawImageBase*>(&command) && (index < 2 || index >= 4);
    return isArea || isPlace ? number / scale : number;
}

void Write(ByteWriter& to, const FrameCommand& command)
{
    int code = 0;
    // The command's Id is text in base 16, so "2010" gives 8208.
    std::from_chars(command.Id.data(), command.Id.data() + command.Id.size(), code, 16);
    to.U16(code);
    const auto values = command.Values();
    // The type of each value picks its form. A name with its zero byte must fill whole words:
    // "abc" takes four bytes as it is, and "ab" gets one more zero to do so.
    for (std::size_t i = 0; i < values.size(); i++) {
        if (const auto* number = std::get_if<const int*>(&values[i]))
            to.U16(OldNumber(command, i, **number));
        else if (const auto* ranges = std::get_if<const Ranges*>(&values[i]))
            to.U16(static_cast<int>(**ranges));
        else if (const auto* angle = std::get_if<const float*>(&values[i]))
            to.U16(FrameCommands::DrawImageRotated::RawFromDegrees(**angle));
        else if (const auto* name = std::get_if<const std::string*>(&values[i]))
            to.TextAndZero(**name).Zeros((*name)->size() % 2 == 0 ? 1 : 0);
    }
}

} // namespace

Data EncodeAnimation(const AnimationResource& animation)
{
    constexpr int endOfFrame = 0x0FF0;
    constexpr int wordOfIndex = 0x8000;

    ByteWriter commands;
    for (const Frame& frame : animation.Frames) {
        for (const FrameCommandPtr& command : frame.Commands)
            Write(commands, *command);
        // A frame without commands still gets its mark, so the number of frames is kept.
        commands.U16(endOfFrame);
    }
    const Data tags = NamesOf(animation.Tags);
    ByteWriter to;
    WriteSection(to, "VER:", ByteWriter().TextAndZero(animation.Version).Take());
    WriteSection(to, "PAG:", ByteWriter().U16(1).Take());
    WriteSection(to, "TT3:", CompressedBlock(Packing::None, commands.Result()));
    // This section has no data; the word in its head is all it says.
    WriteSection(to, "TTI:", {}, wordOfIndex);
    // The size takes four bytes here, where WriteSection writes a short size and a word.
    to.Text("TAG:", 4).U32(static_cast<std::int64_t>(tags.size())).Bytes(tags);
    return to.Take();
}

namespace {

int OldBookY(int y)
{
    // Only measures down the page are rounded this way; those across are just divided.
    return RoundEven(y / EgaScaleY);
}

void Write(ByteWriter& to, const Page& page)
{
    to.U16(page.XOffset / EgaScaleX).U16(OldBookY(page.YOffset));
    to.U16(page.Width / EgaScaleX).U16(OldBookY(page.Height));
    to.U16(page.PageDisplayNumber).U16(page.PageNumber).U16(page.PreviousPageNumber).U16(page.NextPageNumber);
    // The numbers of images and areas are copied from the page and must match its lists, which
    // have no other count.
    to.U16(page.NextPagePointer).U16(0).U16(page.NumberOfImages).U16(page.NumberOfReservedAreas);
    to.U16(page.ShowPageNumber).Zeros(30);
    for (const ReservedArea& area : page.ReservedAreas) {
        to.U16(area.X / EgaScaleX).U16(OldBookY(area.Y));
        to.U16(area.X2 / EgaScaleX).U16(OldBookY(area.Y2));
    }
    for (const BookImage& image : page.Images) {
        to.U16(image.X / EgaScaleX).U16(OldBookY(image.Y));
        to.U16(image.ImageNumber).U16(static_cast<int>(image.Mirroring));
    }
    // Paragraphs and segments have no counts or lengths. Each begins with a byte of its own kind,
    // and the page's end has another.
    for (const Paragraph& paragraph : page.Paragraphs) {
        to.U8(BokExtractor::StartOfParagraph);
        to.U16(paragraph.XOffset / EgaScaleX).U16(paragraph.Width / EgaScaleX);
        to.U16(OldBookY(paragraph.LineSpacing)).U16(OldBookY(paragraph.InterParagraphSpacing));
        to.U16(paragraph.StartIndent / EgaScaleX).U16(0).U16(OldBookY(paragraph.YOffset));
        to.U16(static_cast<int>(paragraph.Alignment));
        for (const TextSegment& segment : paragraph.TextSegments) {
            to.U8(BokExtractor::StartOfTextSegment).U16(segment.Font).U16(segment.YOffset).U16(segment.Color);
            to.U16(0).U16(static_cast<int>(segment.FontStyle));
            const std::string text = Cp437Encoding::Encode(segment.Text);
            to.Text(text, text.size());
        }
    }
    to.U8(BokExtractor::EndOfPage);
}

} // namespace

Data EncodeBook(const BookResource& book)
{
    ByteWriter pages;
    ByteWriter to;
    const std::size_t start = 2 + 4 * book.Pages.size(); // offsets count from behind the first number
    to.U32(0).U16(static_cast<int>(book.Pages.size()));
    for (const Page& page : book.Pages) {
        // The offset is taken before the page is written. With three pages the first gets 14, and
        // if that page has 200 bytes, the second gets 214.
        to.U32(static_cast<std::int64_t>(start + pages.Size()));
        Write(pages, page);
    }
    to.Bytes(pages.Result());
    // The first number was only a placeholder until now; it becomes the size of all that follows
    // it.
    to.PutU32(0, static_cast<std::int64_t>(to.Size()) - 4);
    return to.Take();
}

} // namespace Quillmere::Sample
