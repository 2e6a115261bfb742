/*
 * Reads the two kinds of cut-scene files, both made of tagged sections that must come in a fixed
 * order, since a single reader moves through them and a wrong tag throws. For ADS files it parses
 * the script into scenes and then names them from the tag section behind it. For TTM files it
 * unpacks the block of commands, reads the tags and then splits the commands into frames. A table
 * sorted by code creates the command objects, which say themselves what values to read from the
 * data.
 */
#include "game/resources/cutscenes/AnimationExtractors.hpp"

#include "engine/base/Text.hpp"
#include "game/content/names/ContentKey.hpp"
#include "game/resources/BinaryReaderExtensions.hpp"
#include "game/resources/CanonicalSpace.hpp"
#include "game/resources/Compression.hpp"
#include "game/resources/ExtractorTrace.hpp"
#include "game/resources/InterestingDataException.hpp"
#include "game/resources/LeaveOut.hpp"
#include "game/resources/cutscenes/AdsScriptBuilder.hpp"

#include <set>

namespace Quillmere {

namespace {

void ExpectTag(BinaryReader& reader, std::string_view expected)
{
    if (const std::string tag = ReadTag(reader); tag != expected)
        throw Errors::InvalidData(fmt::format("Expected {} tag, got {}", expected, tag));
}

/// Checks the word that follows the size of a section.
void ExpectWord(BinaryReader& reader, int expected, std::string_view tag)
{
    if (reader.U16() != expected)
        throw InterestingDataException(fmt::format("UInt16 after size is not 0x{:04X} in {} tag", expected, tag));
}

/// Reads the start of a section: its tag, its size, which is returned, and a word that must be `word`.
int ReadHeader(BinaryReader& reader, std::string_view tag, int word = 0)
{
    ExpectTag(reader, tag);
    const int size = reader.U16();
    ExpectWord(reader, word, tag);
    return size;
}

} // namespace

AnimatorResource AdsExtractor::Extract(std::string_view id, Stream& resourceStream)
{
    BinaryReader reader(resourceStream);
    AnimatorResource animator{.Id = std::string(id)};
    ReadHeader(reader, "VER");
    animator.Version = ReadZeroTerminatedString(reader);
    ExpectTag(reader, "ADS");
    // Read only to move past it to the next tag.
    reader.U32();

    ExpectTag(reader, "RES");
    reader.U32();
    for (int count = reader.U16(); count > 0; count--) {
        const int number = reader.U16();
        std::string name = ReadZeroTerminatedString(reader);
        if (std::ranges::count(animator.ResourceFiles, number, &FrameFile::Number) == 0)
            animator.ResourceFiles.push_back({number, std::move(name)});
        else
            LeaveOut(id, fmt::format("its second file {}", number), "The first one counts.");
    }

    ExpectTag(reader, "SCR");
    const std::uint32_t size = reader.U32();
    const std::vector<CutsceneScene> scenes = AdsScriptBuilder::Parse(id, CompressedBlock::Read(reader, size));
    ExpectTag(reader, "TAG");
    // The names come after the script in the file, so the scenes can be turned into animations
    // only from here on.
    const std::map<int, std::string> names = ReadTags(reader);

    std::set<int> numbers;
    for (const CutsceneScene& scene : scenes) {
        const int number = scene.SceneNumber;
        // The insertion fails for a number seen before, which keeps the animations' Ids unique.
        if (!numbers.insert(number).second) {
            LeaveOut(id, fmt::format("its second scene {}", number), "The first one counts.");
            continue;
        }
        const auto name = names.find(number);
        // This uses the found name, so it may run only after the check below that there is one.
        const auto isTaken = [&](const AnimatorScript& other) { return SameIgnoringCase(other.Tag, name->second); };
        // A scene without a name, or with one that an earlier scene has in any letter case, is
        // tagged with its number. If scenes 3 and 5 are both called "Intro", their tags are
        // "Intro" and "5".
        const bool hasOwn = name != names.end() && std::ranges::none_of(animator.Animations, isTaken);
        animator.Animations.push_back({.Id = number,
                                       .Tag = hasOwn ? name->second : std::to_string(number), // rooms play them by name
                                       .Script = scene.ToHumanReadableScript()});
    }
    return animator;
}

namespace {

using namespace FrameCommands;
using TtmExtractor::CommandCode;

// Not a command: it closes the current frame and has no values.
constexpr int EndOfFrame = 0x0FF0;
constexpr int MarkedTagFrame = 0x1111; // the second code of TagFrame

template <class Command>
constexpr CommandCode Code(int code)
{
    // The lambda captures nothing, so it converts to a plain function pointer and the table can be
    // constexpr.
    return {code, []() -> std::shared_ptr<FrameCommand> { return std::make_shared<Command>(); }};
}

// In ascending order. In the file, a command's values follow its code.
constexpr CommandCode Codes[] = {
    Code<StoreScreen>(0x0020),
    Code<DisposeCurrentPalette>(0x0070),
    Code<DisposeCurrentBitmap>(0x0080),
    Code<DisposeTargetBuffer>(0x00C0),
    Code<EndScene>(0x0110),
    Code<ResetPalette>(0x0400),
    Code<ObsoleteCommand0500>(0x0500),
    Code<ObsoleteCommand0510>(0x0510),
    Code<SetFramesDuration>(0x1021),
    Code<SelectImageSlot>(0x1051),
    Code<SelectPaletteSlot>(0x1061),
    Code<SelectFontSlot>(0x1071),
    Code<TagFrame>(0x1101),
    Code<TagFrame>(MarkedTagFrame),
    Code<SetTargetBuffer>(0x1121),
    Code<GotoFrame>(0x1201),
    Code<PlaySound>(0x1301),
    Code<StopSoundPlayback>(0x1311),
    Code<SetColors>(0x2002),
    Code<DialogCommand>(0x2012),
    Code<SetRange1>(0x2302),
    Code<SetRange2>(0x2312),
    Code<SetRange3>(0x2322),
    Code<StartPaletteCycle>(0x2402),
    Code<SetClipArea>(0x4004),
    Code<FadeOut>(0x4114),
    Code<FadeIn>(0x4124),
    Code<StoreArea>(0x4204),
    Code<CopyToTargetBuffer>(0x4214),
    Code<ScreenTransitionInstant>(0xA014),
    Code<ScreenTransitionBoxIn>(0xA034),
    Code<ScreenTransitionBoxOut>(0xA094),
    Code<ScreenTransitionInstant5>(0xA0B5),
    Code<FillArea>(0xA104),
    Code<DrawBorder>(0xA114),
    Code<DrawImage>(0xA504),
    Code<DrawImageScaled>(0xA506),
    Code<DrawImageFlippedVertically>(0xA514),
    Code<DrawImageFlippedVerticallyScaled>(0xA516),
    Code<DrawImageFlippedHorizontally>(0xA524),
    Code<DrawImageFlippedHorizontallyScaled>(0xA526),
    Code<DrawImageRotated180>(0xA534),
    Code<DrawImageRotated180Scaled>(0xA536),
    Code<DrawImageRotated>(0xA5A7),
    Code<DrawAreaFromBuffer>(0xA601),
    Code<CopyAreaBetweenBuffers>(0xB606),
    Code<LoadSoundResource>(0xC02F),
    Code<LoadSound>(0xC031),
    Code<StopSound>(0xC041),
    Code<PlaySound>(0xC051),
    Code<StopSoundPlayback>(0xC061),
    Code<LoadScreenResource>(0xF01F),
    Code<LoadImageResource>(0xF02F),
    Code<LoadFontResource>(0xF04F),
    Code<LoadPaletteResource>(0xF05F),
};

// Fills a command's fields from the file. A command lists pointers to its fields, and the type of
// each pointer picks the overload and so the format to read.
struct ValueReader {
    BinaryReader& reader;

    // Numbers are signed words: 0xFFFF becomes -1.
    void operator()(int* number) { *number = reader.I16(); }
    // Takes nothing from the file, or the values after it would be read from the wrong place.
    void operator()(bool*) {} // follows from the command's code
    void operator()(float* degrees) { *degrees = DrawImageRotated::DegreesFromRaw(reader.U16()); }
    void operator()(Ranges* ranges) { *ranges = static_cast<Ranges>(reader.U16()); }
    void operator()(std::string* fileName) { *fileName = ReadAlignedString(reader); }
};

/// The last digit of a code says how many words follow, or with F that a text does.
void SkipValues(int code, BinaryReader& reader)
{
    // The unknown code 0x1234 ends in 4, so 4 words or 8 bytes are skipped.
    const int words = code & 0xF;
    if (words == 0xF)
        ReadAlignedString(reader);
    else
        reader.Skip(2 * words);
}

/// Null for an unknown command.
std::shared_ptr<FrameCommand> GetFrameCommand(int code, BinaryReader& reader)
{
    // The binary search needs the table to be in ascending order. It finds the first code that
    // isn't smaller, which may be a different one, so equality is checked as well.
    const auto* known = std::ranges::lower_bound(Codes, code, {}, &CommandCode::Code);
    if (known == std::end(Codes) || known->Code != code) {
        SkipValues(code, reader);
        return nullptr;
    }
    auto command = known->Make();
    // The code is kept as four hexadecimal digits. It tells apart commands that share a class,
    // such as PlaySound for 1301 and C051.
    command->Id = fmt::format("{:04X}", code);
    // The order of Values() must be the order in the file, as each visit reads on from where the
    // last one stopped.
    for (const FrameCommand::Value& value : command->Values())
        std::visit(ValueReader{reader}, value);

    // These slot numbers are unsigned.
    if (auto* image = dynamic_cast<SelectImageSlot*>(command.get()))
        image->SlotNumber &= 0xFFFF;
    else if (auto* palette = dynamic_cast<SelectPaletteSlot*>(command.get()))
        palette->SlotNumber &= 0xFFFF;
    else if (auto* tag = dynamic_cast<TagFrame*>(command.get()))
        tag->UnknownBool = code == MarkedTagFrame;
    // Comes after all values have been read and corrected, as it works on the finished command.
    CanonicalSpace::Apply(*command);
    return command;
}

/// Sets the key of the frame or dialogue to which a command leads.
void StampKey(FrameCommand& command, const std::string& tags)
{
    // A dialogue number below 1 leads nowhere and leaves the key unset. Others are shifted by the
    // base: 12 becomes dialogue 1600012.
    if (auto* jump = dynamic_cast<GotoFrame*>(&command))
        jump->TargetKey = ContentKey::ForBase(tags, jump->NextFrame);
    else if (auto* dialog = dynamic_cast<DialogCommand*>(&command); dialog && dialog->Dialog16Id >= 1)
        dialog->TargetKey = ContentKey::ForBase("dialog", dialog->Dialog16Id + TtmExtractor::DialogIdBase);
}

std::vector<Frame> ExtractFrames(std::span<const std::byte> commands, std::string_view id)
{
    // Frames and the jumps to them build their keys from this same base, which is what makes them
    // match. For INTRO.TTM it is "ttm:intro:tag".
    const std::string tags = fmt::format("ttm:{}:tag", Lower(Path(id).stem().string()));
    Stream stream = Stream::Over(commands);
    BinaryReader reader(stream);
    std::vector<Frame> frames;
    Frame frame;
    const auto readCommand = [&] {
        const int code = reader.U16();
        if (code == EndOfFrame) {
            // Moves the finished frame out and leaves an empty one to fill. A frame without
            // commands is kept here, so the numbers of later frames don't shift.
            frames.push_back(std::exchange(frame, {}));
            return;
        }
        auto command = GetFrameCommand(code, reader);
        // The values of the unknown command have been skipped by now, so reading goes on at the
        // next code. The frame number in the log counts from 0.
        if (!command) {
            LeaveOut(id, fmt::format("command 0x{:04X} in frame {}", code, frames.size()), "It isn't known.");
            return;
        }
        StampKey(*command, tags);
        // The tag names the frame it stands in, and the command stays in the list as well. If a
        // frame has several, the last one counts.
        if (const auto* tag = dynamic_cast<const TagFrame*>(command.get())) {
            frame.Tag = tag->TagNumber;
            frame.Key = ContentKey::ForBase(tags, tag->TagNumber);
        }
        if (IsTracing())
            Trace("0x{:04X}: {} [{}]", code, command->ToText(), id);
        // Done last, so a command whose values break off is never added.
        frame.Commands.push_back(std::move(command));
    };
    ReadOrLeaveOut(id, "its last command", [&] {
        while (!reader.AtEnd())
            readCommand();
    });
    // Commands after the last end mark still form a frame, but an empty remainder is dropped.
    if (!frame.Commands.empty())
        frames.push_back(std::move(frame));
    return frames;
}

Data ReadCommands(BinaryReader& reader, std::string_view id)
{
    constexpr int headerSize = 5; // the packing and the unpacked size
    const int size = ReadHeader(reader, "TT3");
    const auto packing = static_cast<CompressionType>(reader.U8());
    const std::uint32_t unpackedSize = reader.U32();
    // The section's size includes one byte for the packing and four for the unpacked size, so a
    // size of 105 leaves 100 packed bytes. The lower limit of 0 keeps a size below 5 from turning
    // into a huge unsigned count.
    const Data packed = reader.Bytes(static_cast<std::uint64_t>(std::max(0, size - headerSize)));
    Data commands = Decompress(packing, packed, packed.size());
    // A block of the wrong length fails the whole file, before any frame is made from it.
    if (commands.size() != unpackedSize)
        throw Errors::InvalidOperation(fmt::format("Decompressed TT3 size {} does not match expected size {} in {}",
                                                   commands.size(), unpackedSize, id));
    return commands;
}

} // namespace

std::span<const CommandCode> TtmExtractor::CommandCodes()
{
    // The table lives as long as the program, so the span stays valid.
    return Codes;
}

AnimationResource TtmExtractor::Extract(std::string_view id, Stream& resourceStream)
{
    // The TTI section has this word after its size where the other headers have 0.
    constexpr int wordOfIndex = 0x8000;

    Trace("Extracting {}", id);
    BinaryReader reader(resourceStream);
    AnimationResource animation{.Id = std::string(id)};
    ReadHeader(reader, "VER");
    animation.Version = ReadZeroTerminatedString(reader);
    ReadHeader(reader, "PAG");
    reader.U16();
    // The commands are unpacked into memory here because they precede the tags in the file. They
    // are split into frames at the end.
    const Data commands = ReadCommands(reader, id);
    ReadHeader(reader, "TTI", wordOfIndex);
    ExpectTag(reader, "TAG");
    animation.Tags = ReadTags(reader);
    animation.Frames = ExtractFrames(commands, id);
    return animation;
}

// Instantiates the template for this type here, so that other files can link to it.
template const TypeInfo& TypeOf<AnimatorResource>();

} // namespace Quillmere
