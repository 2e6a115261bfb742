/*
 * Writes the values a chapter starts with, the songs, the preferences and the settings of the
 * combat view as plain rows of numbers, without a head or a count. The fields must therefore keep
 * their order and width. Where the records hold converted heights, pitches or screen places, these
 * are turned back into the file's units first.
 */
#include "sample/writer/Start.hpp"

#include "engine/base/ByteWriter.hpp"
#include "engine/base/Errors.hpp"
#include "game/records/WorldUp.hpp"
#include "game/resources/AspectCorrection.hpp"

namespace Quillmere::Sample {

namespace {

/// The pitch in the file that the game reads as this one.
int OldPitch(int pitch)
{
    // Tries each old pitch from -16384 to 16383 with the game's own conversion instead of
    // inverting it. If several are read as the same pitch, the lowest is taken; if none is, it
    // throws rather than write a near one.
    constexpr int quarter = 16384;
    for (int old = -quarter; old < quarter; old++) {
        if (WorldUp::PitchFromOriginal(old) == pitch)
            return old;
    }
    throw Errors::InvalidData(fmt::format("No old pitch is read as {}", pitch));
}

} // namespace

Data Encode(const ChapterStartData& chapter)
{
    const Location& start = chapter.StartLocation;
    ByteWriter to;
    to.U16(chapter.ChapterNumber).U32(chapter.Gold).U32(chapter.GameTimeIn2Seconds).U32(chapter.TimeSnapshot);
    to.U8(chapter.PartyDeathState).U8(chapter.ChapterTransitionPending);
    to.U8(start.ZoneNumber).U8(start.X).U8(start.Y).U8(start.XOffset).U8(start.YOffset).U16(start.ZRotation);
    return to.Take();
}

Data Encode(const ChapterSongMap& songs)
{
    ByteWriter to;
    for (const ChapterSongEntry& entry : songs.Entries)
        to.U16(entry.Book1Song).U16(entry.Book2Song);
    return to.Take();
}

Data Encode(const Preferences& preferences)
{
    ByteWriter to;
    to.U8(static_cast<int>(preferences.StepSize)).U8(static_cast<int>(preferences.TurnSize));
    to.U8(static_cast<int>(preferences.DetailLevel)).U8(static_cast<int>(preferences.TextSpeed));
    // Each switch is one bit: with only Sound and CombatMusic on, the byte is 1 + 4 = 5.
    to.U8(preferences.Sound | preferences.GameMusic << 1 | preferences.CombatMusic << 2 |
          preferences.Introduction << 3 | preferences.CdMusic << 4);
    return to.Take();
}

Data Encode(const StartData& data)
{
    using namespace AspectCorrection;
    ByteWriter to;
    to.U16(WorldUp::ToOriginal(data.CombatCameraHeightAboveGround));
    to.U16(WorldUp::ToOriginal(data.CombatCameraHeightUnderground));
    to.U16(OldPitch(data.CombatCameraPitchAboveGround)).U16(OldPitch(data.CombatCameraPitchUnderground));
    to.U16(data.CombatGridCellSize).U16(data.ViewportX / VgaScaleX).U16(data.ViewportY / VgaScaleY);
    to.U16(data.ViewportWidth / VgaScaleX).U16(data.ViewportHeight / VgaScaleY).U16(data.ProjectionShift);
    return to.Take();
}

} // namespace Quillmere::Sample
