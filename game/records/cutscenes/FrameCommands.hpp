#pragma once

#include "engine/base/Records.hpp"
#include "game/records/Area.hpp"

#include <variant>

namespace Quillmere {

/// The ranges of pens whose colours a palette cycle rotates.
enum class Ranges : std::uint16_t { Range1 = 1, Range2 = 2, Range3 = 4 };
BOOST_DESCRIBE_ENUM(Ranges, Range1, Range2, Range3)
template <>
inline constexpr bool IsFlags<Ranges> = true;

/// One step in drawing a frame of a cut-scene. It prints as a call: "DrawImage(100, 60, 2, 0);".
struct FrameCommand {
    std::string Id = "Unknown"; // its code in old files: "A504"

    virtual ~FrameCommand() = default;

    using Value = std::variant<int*, bool*, float*, Ranges*, std::string*>;
    using ConstValue = std::variant<const int*, const bool*, const float*, const Ranges*, const std::string*>;
    /// The command's arguments, in the order of its fields and of the file.
    std::vector<Value> Values();
    std::vector<ConstValue> Values() const;

    std::string ToText() const;

protected:
    FrameCommand() = default;
    FrameCommand(const FrameCommand&) = default;
    FrameCommand& operator=(const FrameCommand&) = default;
};
BOOST_DESCRIBE_STRUCT(FrameCommand, (), (Id))
using FrameCommandPtr = std::shared_ptr<const FrameCommand>;

/// The kinds of commands. Places and sizes are in pixels of 1600 x 1200.
namespace FrameCommands {

struct AreaCommand : FrameCommand, Area {};
BOOST_DESCRIBE_STRUCT(AreaCommand, (FrameCommand, Area), ())

struct DrawImageBase : FrameCommand {
    int X = 0;
    int Y = 0;
    int ImageNumber = 0; // the picture's number in its set
    int ImageSlot = 0;   // the slot that holds the set
};
BOOST_DESCRIBE_STRUCT(DrawImageBase, (FrameCommand), (X, Y, ImageNumber, ImageSlot))

struct DrawSizedImageBase : DrawImageBase {
    int Width = 0;
    int Height = 0;
};
BOOST_DESCRIBE_STRUCT(DrawSizedImageBase, (DrawImageBase), (Width, Height))

// The screen's buffers, and rectangles saved from them.

struct CopyAreaBetweenBuffers final : AreaCommand {
    int SourceBuffer = 0;
    int DestinationBuffer = 0;
};
BOOST_DESCRIBE_STRUCT(CopyAreaBetweenBuffers, (AreaCommand), (SourceBuffer, DestinationBuffer))

/// Saves a rectangle into the slot that SetTargetBuffer chose.
struct CopyToTargetBuffer final : AreaCommand {};
BOOST_DESCRIBE_STRUCT(CopyToTargetBuffer, (AreaCommand), ())

struct SetTargetBuffer final : FrameCommand {
    int BufferNumber = 0;
};
BOOST_DESCRIBE_STRUCT(SetTargetBuffer, (FrameCommand), (BufferNumber))

struct DisposeTargetBuffer final : FrameCommand {};
BOOST_DESCRIBE_STRUCT(DisposeTargetBuffer, (FrameCommand), ())

/// Puts a saved rectangle back where it was taken.
struct DrawAreaFromBuffer final : FrameCommand {
    int BufferNumber = 0;
};
BOOST_DESCRIBE_STRUCT(DrawAreaFromBuffer, (FrameCommand), (BufferNumber))

/// Copies a rectangle to the background, from which each new frame starts.
struct StoreArea final : AreaCommand {};
BOOST_DESCRIBE_STRUCT(StoreArea, (AreaCommand), ())

struct StoreScreen final : FrameCommand {};
BOOST_DESCRIBE_STRUCT(StoreScreen, (FrameCommand), ())

// Pens and plain shapes.

struct SetColors final : FrameCommand {
    int ForegroundColor = 0;
    int BackgroundColor = 0;
};
BOOST_DESCRIBE_STRUCT(SetColors, (FrameCommand), (ForegroundColor, BackgroundColor))

/// Limits the drawing of images.
struct SetClipArea final : FrameCommand {
    int X = 0;
    int Y = 0;
    int Width = 0;  // the last column that is drawn
    int Height = 0; // the last row that is drawn
};
BOOST_DESCRIBE_STRUCT(SetClipArea, (FrameCommand), (X, Y, Width, Height))

struct DrawBorder final : AreaCommand {};
BOOST_DESCRIBE_STRUCT(DrawBorder, (AreaCommand), ())

struct FillArea final : AreaCommand {};
BOOST_DESCRIBE_STRUCT(FillArea, (AreaCommand), ())

// Images. Sized ones are stretched.

struct DrawImage final : DrawImageBase {};
BOOST_DESCRIBE_STRUCT(DrawImage, (DrawImageBase), ())

struct DrawImageFlippedHorizontally final : DrawImageBase {};
BOOST_DESCRIBE_STRUCT(DrawImageFlippedHorizontally, (DrawImageBase), ())

struct DrawImageFlippedVertically final : DrawImageBase {};
BOOST_DESCRIBE_STRUCT(DrawImageFlippedVertically, (DrawImageBase), ())

struct DrawImageRotated180 final : DrawImageBase {};
BOOST_DESCRIBE_STRUCT(DrawImageRotated180, (DrawImageBase), ())

struct DrawImageScaled final : DrawSizedImageBase {};
BOOST_DESCRIBE_STRUCT(DrawImageScaled, (DrawSizedImageBase), ())

struct DrawImageFlippedHorizontallyScaled final : DrawSizedImageBase {};
BOOST_DESCRIBE_STRUCT(DrawImageFlippedHorizontallyScaled, (DrawSizedImageBase), ())

struct DrawImageFlippedVerticallyScaled final : DrawSizedImageBase {};
BOOST_DESCRIBE_STRUCT(DrawImageFlippedVerticallyScaled, (DrawSizedImageBase), ())

struct DrawImageRotated180Scaled final : DrawSizedImageBase {};
BOOST_DESCRIBE_STRUCT(DrawImageRotated180Scaled, (DrawSizedImageBase), ())

/// Draws an image turned round its middle, which lies at X and Y.
struct DrawImageRotated final : DrawSizedImageBase {
    static constexpr int UnitsPerTurn = 4096;
    static constexpr int RawShift = 4;

    float AngleDegrees = 0; // anticlockwise

    // Files hold the angle clockwise, in 4096ths of a turn, shifted left by RawShift bits. 0 reads as 360 degrees.
    static float DegreesFromRaw(std::uint16_t raw);
    static std::uint16_t RawFromDegrees(float degrees);
};
BOOST_DESCRIBE_STRUCT(DrawImageRotated, (DrawSizedImageBase), (AngleDegrees))

// Files, and the slots that they are put into.

struct LoadImageResource final : FrameCommand {
    std::string Filename;
};
BOOST_DESCRIBE_STRUCT(LoadImageResource, (FrameCommand), (Filename))

struct LoadPaletteResource final : FrameCommand {
    std::string Filename;
};
BOOST_DESCRIBE_STRUCT(LoadPaletteResource, (FrameCommand), (Filename))

/// Draws a full-screen picture.
struct LoadScreenResource final : FrameCommand {
    std::string Filename;
};
BOOST_DESCRIBE_STRUCT(LoadScreenResource, (FrameCommand), (Filename))

/// The game ignores this command and SelectFontSlot.
struct LoadFontResource final : FrameCommand {
    std::string Filename;
};
BOOST_DESCRIBE_STRUCT(LoadFontResource, (FrameCommand), (Filename))

struct LoadSoundResource final : FrameCommand {
    std::string Filename;
};
BOOST_DESCRIBE_STRUCT(LoadSoundResource, (FrameCommand), (Filename))

struct SelectImageSlot final : FrameCommand {
    int SlotNumber = 0;
};
BOOST_DESCRIBE_STRUCT(SelectImageSlot, (FrameCommand), (SlotNumber))

struct SelectPaletteSlot final : FrameCommand {
    int SlotNumber = 0;
};
BOOST_DESCRIBE_STRUCT(SelectPaletteSlot, (FrameCommand), (SlotNumber))

struct SelectFontSlot final : FrameCommand {
    int SlotNumber = 0;
};
BOOST_DESCRIBE_STRUCT(SelectFontSlot, (FrameCommand), (SlotNumber))

struct DisposeCurrentBitmap final : FrameCommand {};
BOOST_DESCRIBE_STRUCT(DisposeCurrentBitmap, (FrameCommand), ())

struct DisposeCurrentPalette final : FrameCommand {};
BOOST_DESCRIBE_STRUCT(DisposeCurrentPalette, (FrameCommand), ())

// Colours. Fades change `Length` pens from `Start` on. Speed 0 is at once, 6 the slowest.

struct FadeIn final : FrameCommand {
    int Start = 0;
    int Length = 0;
    int Color = 0; // the pen whose colour the fade starts from
    int Speed = 0;
};
BOOST_DESCRIBE_STRUCT(FadeIn, (FrameCommand), (Start, Length, Color, Speed))

struct FadeOut final : FrameCommand {
    int Start = 0;
    int Length = 0;
    int Color = 0; // the pen whose colour the fade ends with
    int Speed = 0;
};
BOOST_DESCRIBE_STRUCT(FadeOut, (FrameCommand), (Start, Length, Color, Speed))

struct ResetPalette final : FrameCommand {};
BOOST_DESCRIBE_STRUCT(ResetPalette, (FrameCommand), ())

struct SetRange1 final : FrameCommand {
    int Start = 0;
    int End = 0;
};
BOOST_DESCRIBE_STRUCT(SetRange1, (FrameCommand), (Start, End))

struct SetRange2 final : FrameCommand {
    int Start = 0;
    int End = 0;
};
BOOST_DESCRIBE_STRUCT(SetRange2, (FrameCommand), (Start, End))

struct SetRange3 final : FrameCommand {
    int Start = 0;
    int End = 0;
};
BOOST_DESCRIBE_STRUCT(SetRange3, (FrameCommand), (Start, End))

struct StartPaletteCycle final : FrameCommand {
    Ranges Range{};
    int Step = 0; // its sign is the direction
};
BOOST_DESCRIBE_STRUCT(StartPaletteCycle, (FrameCommand), (Range, Step))

// Ways to show the new picture.

/// Covers the area from the edges inwards.
struct ScreenTransitionBoxIn final : AreaCommand {};
BOOST_DESCRIBE_STRUCT(ScreenTransitionBoxIn, (AreaCommand), ())

struct ScreenTransitionBoxOut final : AreaCommand {};
BOOST_DESCRIBE_STRUCT(ScreenTransitionBoxOut, (AreaCommand), ())

struct ScreenTransitionInstant final : AreaCommand {};
BOOST_DESCRIBE_STRUCT(ScreenTransitionInstant, (AreaCommand), ())

struct ScreenTransitionInstant5 final : AreaCommand {
    int Arg5 = 0;
};
BOOST_DESCRIBE_STRUCT(ScreenTransitionInstant5, (AreaCommand), (Arg5))

// Sounds.

struct LoadSound final : FrameCommand {
    int SoundId = 0;
};
BOOST_DESCRIBE_STRUCT(LoadSound, (FrameCommand), (SoundId))

struct PlaySound final : FrameCommand {
    int SoundId = 0;
};
BOOST_DESCRIBE_STRUCT(PlaySound, (FrameCommand), (SoundId))

struct StopSound final : FrameCommand {
    int SoundId = 0;
};
BOOST_DESCRIBE_STRUCT(StopSound, (FrameCommand), (SoundId))

struct StopSoundPlayback final : FrameCommand {
    int SoundId = 0;
};
BOOST_DESCRIBE_STRUCT(StopSoundPlayback, (FrameCommand), (SoundId))

// Words, and the order of frames.

/// Shows or clears a dialogue, draws its speaker, opens a book or turns its page, depending on both numbers.
struct DialogCommand final : FrameCommand {
    int Dialog16Id = 0; // a dialogue's number minus 1,600,000
    int Arg2 = 0;
    std::optional<std::string> TargetKey; // the dialogue's key
};
BOOST_DESCRIBE_STRUCT(DialogCommand, (FrameCommand), (Dialog16Id, Arg2, TargetKey))

/// Jumps to the frame with this tag when the current one is over. 0 is no jump.
struct GotoFrame final : FrameCommand {
    int NextFrame = 0;
    std::string TargetKey; // key of the frame with this tag
};
BOOST_DESCRIBE_STRUCT(GotoFrame, (FrameCommand), (NextFrame, TargetKey))

/// Shows this frame and the following ones for `Amount` + 1 ticks each, see GameTick.
struct SetFramesDuration final : FrameCommand {
    int Amount = 0;
};
BOOST_DESCRIBE_STRUCT(SetFramesDuration, (FrameCommand), (Amount))

struct EndScene final : FrameCommand {};
BOOST_DESCRIBE_STRUCT(EndScene, (FrameCommand), ())

struct NextFrame final : FrameCommand {};
BOOST_DESCRIBE_STRUCT(NextFrame, (FrameCommand), ())

struct TagFrame final : FrameCommand {
    int TagNumber = 0;
    bool UnknownBool = false; // true for 0x1111, the command's second code
};
BOOST_DESCRIBE_STRUCT(TagFrame, (FrameCommand), (TagNumber, UnknownBool))

// The game ignores these.

struct ObsoleteCommand0500 final : FrameCommand {};
BOOST_DESCRIBE_STRUCT(ObsoleteCommand0500, (FrameCommand), ())

struct ObsoleteCommand0510 final : FrameCommand {};
BOOST_DESCRIBE_STRUCT(ObsoleteCommand0510, (FrameCommand), ())

using All =
    Family<FrameCommand, CopyAreaBetweenBuffers, CopyToTargetBuffer, SetTargetBuffer, DisposeTargetBuffer,
           DrawAreaFromBuffer, StoreArea, StoreScreen, SetColors, SetClipArea, DrawBorder, FillArea, DrawImage,
           DrawImageFlippedHorizontally, DrawImageFlippedVertically, DrawImageRotated180, DrawImageScaled,
           DrawImageFlippedHorizontallyScaled, DrawImageFlippedVerticallyScaled, DrawImageRotated180Scaled,
           DrawImageRotated, LoadImageResource, LoadPaletteResource, LoadScreenResource, LoadFontResource,
           LoadSoundResource, SelectImageSlot, SelectPaletteSlot, SelectFontSlot, DisposeCurrentBitmap,
           DisposeCurrentPalette, FadeIn, FadeOut, ResetPalette, SetRange1, SetRange2, SetRange3, StartPaletteCycle,
           ScreenTransitionBoxIn, ScreenTransitionBoxOut, ScreenTransitionInstant, ScreenTransitionInstant5, LoadSound,
           PlaySound, StopSound, StopSoundPlayback, DialogCommand, GotoFrame, SetFramesDuration, EndScene, NextFrame,
           TagFrame, ObsoleteCommand0500, ObsoleteCommand0510>;

} // namespace FrameCommands

template <>
struct FamilyOf<FrameCommand> : FrameCommands::All {};

extern template const TypeInfo& TypeOf<std::shared_ptr<const FrameCommand>>();

} // namespace Quillmere
