/*
 * Decodes the values that a game or a chapter starts from: place, gold and time, songs,
 * preferences, the combat camera and the party. Each Extract reads its stream forward in the order
 * of the file and converts values as they arrive, with heights and pitches going through WorldUp
 * and screen measures through the VGA scale. Some fields are derived once the reading is done,
 * such as the map mark, the world position and the focal length. The party's names are matched to
 * its members by their offset in the file.
 */
#include "game/resources/state/StartExtractors.hpp"

#include "engine/base/Numbers.hpp"
#include "game/records/WorldUp.hpp"
#include "game/records/world/WorldPlacement.hpp"
#include "game/resources/AspectCorrection.hpp"
#include "game/resources/BinaryReaderExtensions.hpp"
#include "game/resources/saves/ActorRecords.hpp"

namespace Quillmere {

using AspectCorrection::ScaleVgaX;
using AspectCorrection::ScaleVgaY;

namespace {

/// Where the party's mark stands on the old full map when a chapter begins. Chapter 8 has none.
FullMapIcon IconOf(int chapter)
{
    struct Mark {
        int chapter;
        int x;
        int y;
        int icon;
    };
    static constexpr Mark marks[] = {
        {1, 116, 75, 18}, {2, 168, 147, 18}, {3, 256, 114, 2}, {4, 167, 24, 26},
        {5, 234, 52, 2},  {6, 168, 148, 2},  {7, 184, 92, 18}, {9, 203, 128, 2},
    };
    const Mark* mark = std::ranges::find(marks, chapter, &Mark::chapter);
    // A chapter that is not in the table gets a default icon.
    if (mark == std::end(marks))
        return {};
    // Percentages do not depend on the size at which the map is drawn. On a screen of 320 by 200,
    // chapter 1 stands at 36.25 and 37.5. The cast comes before the division, which would
    // otherwise cut the fraction to 0.
    return {
        .Visible = true,
        .XPercent = static_cast<float>(mark->x) / AspectCorrection::VgaWidth * 100,
        .YPercent = static_cast<float>(mark->y) / AspectCorrection::VgaHeight * 100,
        .IconIndex = mark->icon,
    };
}

int ReadHeight(BinaryReader& reader)
{
    // The conversion can leave the 16-bit range, so the result is wrapped back into it: 32768
    // becomes -32768.
    return Wrap<std::int16_t>(WorldUp::FromOriginal(reader.I16()));
}

int ReadPitch(BinaryReader& reader)
{
    return WorldUp::PitchFromOriginal(reader.I16());
}

} // namespace

ChapterStartData ChapterDataExtractor::Extract(std::string_view id, Stream& resourceStream)
{
    BinaryReader reader(resourceStream);
    // The reads run in the order of the initializers, which has to stay that of the file.
    ChapterStartData data{
        .Id = std::string(id),
        .ChapterNumber = reader.I16(),
        .Gold = reader.I32(),
        .GameTimeIn2Seconds = reader.I32(),
        .TimeSnapshot = reader.I32(),
        .PartyDeathState = reader.U8(),
        .ChapterTransitionPending = reader.U8(),
        .StartLocation = ReadLocation(reader),
    };
    Location& start = data.StartLocation;
    // A stored 65535 becomes -1.
    start.ZRotation = Wrap<std::int16_t>(start.ZRotation); // the rotation is signed here
    // The world position is worked out from the location just read, each axis from its coordinate
    // and its offset.
    data.PositionX = static_cast<int>(WorldPlacement::CentreOf(start.X, start.XOffset));
    data.PositionY = static_cast<int>(WorldPlacement::CentreOf(start.Y, start.YOffset));
    // The mark follows the chapter number in the file, not the one in its name.
    data.FullMapIcon = IconOf(data.ChapterNumber);
    return data;
}

ChapterSongMap ChapterSongMapExtractor::Extract(std::string_view id, Stream& resourceStream)
{
    constexpr int chapters = 9;
    BinaryReader reader(resourceStream);
    ChapterSongMap songs{.Id = std::string(id)};
    // The file is read without a count: nine pairs, the first book's song before the second's,
    // with entry 0 for the first chapter.
    for (int i = 0; i < chapters; i++)
        songs.Entries.push_back({.Book1Song = reader.I16(), .Book2Song = reader.I16()});
    return songs;
}

Preferences PreferencesExtractor::Extract(std::string_view id, Stream& resourceStream)
{
    BinaryReader reader(resourceStream);
    Preferences preferences{
        .StepSize = StepSize{reader.U8()},
        .TurnSize = TurnSize{reader.U8()},
        .DetailLevel = DetailLevel{reader.U8()},
        .TextSpeed = TextSpeed{reader.U8()},
        .Id = std::string(id),
    };
    // One byte holds five switches. A value of 11, which is 1 + 2 + 8, turns on sound, game music
    // and the introduction and leaves combat music and CD music off.
    const int switches = reader.U8();
    preferences.Sound = (switches & 1) != 0;
    preferences.GameMusic = (switches & 2) != 0;
    preferences.CombatMusic = (switches & 4) != 0;
    preferences.Introduction = (switches & 8) != 0;
    preferences.CdMusic = (switches & 16) != 0;
    return preferences;
}

StartData StartDataExtractor::Extract(std::string_view id, Stream& resourceStream)
{
    BinaryReader reader(resourceStream);
    // Heights come as a pair, then pitches as a pair, each above ground first. The widths and
    // heights of the viewport are scaled like its corner, so that they stay in proportion.
    StartData data{
        .CombatCameraHeightAboveGround = ReadHeight(reader),
        .CombatCameraHeightUnderground = ReadHeight(reader),
        .CombatCameraPitchAboveGround = ReadPitch(reader),
        .CombatCameraPitchUnderground = ReadPitch(reader),
        .CombatGridCellSize = reader.I16(),
        .ViewportX = ScaleVgaX(reader.I16()),
        .ViewportY = ScaleVgaY(reader.I16()),
        .ViewportWidth = ScaleVgaX(reader.I16()),
        .ViewportHeight = ScaleVgaY(reader.I16()),
        .ProjectionShift = reader.I16(),
        .Id = std::string(id),
    };
    // The file stores a power of two: a shift of 8 gives 256, times the horizontal scale. The mask
    // keeps the shift within 0 to 31, since a shift by the full width of the type or more is
    // undefined.
    data.FocalLength = WrapMultiply(Wrap<int>(1u << (data.ProjectionShift & 31)), AspectCorrection::VgaScaleX);
    return data;
}

PartyData PartyExtractor::Extract(std::string_view id, Stream& resourceStream)
{
    BinaryReader reader(resourceStream);
    PartyData party{.Id = std::string(id), .Members = std::vector<PartyMember>(PartyData::MemberCount)};
    // The actor records come first and hold only pointers to names, which are resolved further
    // down.
    for (PartyMember& member : party.Members)
        member.Actor = ActorRecordReader::ParseActor(reader);
    // This word is dropped, but it has to be consumed: name offsets count from the byte after it.
    reader.U16();
    const std::int64_t start = resourceStream.Position();
    while (!reader.AtEnd()) {
        // The offset must be taken before the name is read, as it marks the first character. For
        // the strings "ab" and "cd" the offsets are 0 and 3, because the closing zero counts.
        const std::int64_t offset = resourceStream.Position() - start;
        const std::string name = ReadZeroTerminatedString(reader);
        // There is no early exit, so members that point to the same string all get it. A member
        // whose pointer meets no start of a string keeps its default name.
        for (PartyMember& member : party.Members) {
            if (member.Actor.NamePointer == offset)
                member.Name = name;
        }
    }
    return party;
}

// Explicit instantiations make the compiler emit TypeOf for these records here, where other units
// can link to it.
template const TypeInfo& TypeOf<ChapterSongMap>();
template const TypeInfo& TypeOf<ChapterStartData>();
template const TypeInfo& TypeOf<PartyData>();
template const TypeInfo& TypeOf<Preferences>();
template const TypeInfo& TypeOf<StartData>();

} // namespace Quillmere
