/*
 * Reads the small tables of game rules, one extractor for each file. Some tables have no count, so
 * RowCount derives it from the stream's length; others store a count before each list, and the
 * movement table has a fixed size. Screen coordinates are scaled from VGA size as they are read.
 * Apart from the traps, which are found by seeking, everything is read straight through, so the
 * order of the reads is the file's layout.
 */
#include "game/resources/rules/RuleTableExtractors.hpp"

#include "engine/base/BinaryReader.hpp"
#include "game/content/names/ContentKey.hpp"
#include "game/resources/AspectCorrection.hpp"
#include "game/resources/BinaryReaderExtensions.hpp"

namespace Quillmere {

using AspectCorrection::ScaleVgaX;
using AspectCorrection::ScaleVgaY;

namespace {

/// The number of whole rows. An incomplete last row isn't read.
template <class Number>
int RowCount(const Stream& stream, Number rowSize)
{
    // Seven bytes with rows of two give 3 rows. The length is that of the whole stream, so the
    // table must start at its beginning and have no header.
    return static_cast<int>(stream.Length() / rowSize);
}

// One 32-bit number for each entity type.
constexpr int EntityRowSize = 4 * WorldEntityTypeCount;

std::array<int, WorldEntityTypeCount> ReadEntityRow(BinaryReader& reader)
{
    std::array<int, WorldEntityTypeCount> row;
    for (int& value : row)
        value = reader.I32();
    return row;
}

std::array<int, MovementData::PresetCount> ReadPresets(BinaryReader& reader)
{
    // The list has exactly three reads, and braces run them in order. With a larger PresetCount
    // the remaining values would be 0 and their words would stay unread.
    return {reader.U16(), reader.U16(), reader.U16()};
}

std::vector<EncampPoint> ReadPoints(BinaryReader& reader)
{
    std::vector<EncampPoint> points;
    for (int left = reader.U16(); left > 0; left--)
        points.push_back({.X = ScaleVgaX(reader.U16()), .Y = ScaleVgaY(reader.U16())});
    return points;
}

FullMapTown ReadTown(BinaryReader& reader)
{
    // The name has no fixed width, so its length must be known before the fields below are read.
    const int length = reader.U16();
    return {
        .Name = ReadFixedString(reader, length),
        .X = ScaleVgaX(reader.I16()),
        .Y = ScaleVgaY(reader.I16()),
    };
}

std::optional<MapMarker> ReadMarker(BinaryReader& reader)
{
    const int x = reader.I16();
    const int y = reader.I16();
    // Both must be -1: x = -1 with y = 5 is still a marker. The test comes before scaling, which
    // could change the values.
    if (x == -1 && y == -1)
        return {};
    return MapMarker{ScaleVgaX(x), ScaleVgaY(y)};
}

} // namespace

MovementData MovementExtractor::Extract(std::string_view id, Stream& resourceStream)
{
    constexpr int secondsAMinute = 60;
    BinaryReader reader(resourceStream);
    MovementData data{
        .StepDistances = ReadPresets(reader),
        .TurnAngles = ReadPresets(reader),
        .SecondsPerStep = ReadPresets(reader),
        .Id = std::string(id),
    };
    // The file has minutes and the record has seconds, so 30 becomes 1800.
    for (int& time : data.SecondsPerStep)
        time *= secondsAMinute;
    return data;
}

FilterData FilterExtractor::Extract(std::string_view id, Stream& resourceStream)
{
    BinaryReader reader(resourceStream);
    FilterData data{.Id = std::string(id)};
    // A row's position in the file is its detail level.
    for (int level = 0; level < RowCount(resourceStream, EntityRowSize); level++)
        data.DetailLevels.push_back({level, ReadEntityRow(reader)});
    return data;
}

DetectData DetectExtractor::Extract(std::string_view id, Stream& resourceStream)
{
    constexpr std::string_view names[] = {"Aboveground", "Underground"};
    BinaryReader reader(resourceStream);
    DetectData data{.Id = std::string(id)};
    for (std::size_t i = 0; i < static_cast<std::size_t>(RowCount(resourceStream, EntityRowSize)); i++) {
        // The first two rows have fixed names. Later ones are named by their index, so the third
        // is Block2.
        std::string name = i < std::size(names) ? std::string(names[i]) : fmt::format("Block{}", i);
        data.Locations.push_back({std::move(name), ReadEntityRow(reader)});
    }
    return data;
}

EncampData EncampExtractor::Extract(std::string_view id, Stream& resourceStream)
{
    BinaryReader reader(resourceStream);
    // The needle points begin where the clock points end, so the order of these initializers
    // matters.
    return {
        .IconAnchorX = ScaleVgaX(reader.U16()),
        .IconAnchorY = ScaleVgaY(reader.U16()),
        .IconWidth = ScaleVgaX(reader.U16()),
        .IconHeight = ScaleVgaY(reader.U16()),
        .ClockEntries = ReadPoints(reader),
        .NeedleEntries = ReadPoints(reader),
        .Id = std::string(id),
    };
}

FullMapTowns FullMapTownExtractor::Extract(std::string_view id, Stream& resourceStream)
{
    BinaryReader reader(resourceStream);
    FullMapTowns map{
        .IconAnchorX = ScaleVgaX(reader.U16()),
        .IconAnchorY = ScaleVgaY(reader.U16()),
        .IconWidth = ScaleVgaX(reader.U16()),
        .IconHeight = ScaleVgaY(reader.U16()),
        .Id = std::string(id),
    };
    // The count of towns follows the icon's four words, which the initializer above has already
    // read.
    for (int left = reader.U16(); left > 0; left--)
        map.Towns.push_back(ReadTown(reader));
    return map;
}

FullMapPositions FullMapPositionExtractor::Extract(std::string_view id, Stream& resourceStream)
{
    BinaryReader reader(resourceStream);
    FullMapPositions map{.Zones = std::vector<FullMapZone>(FullMapPositions::ZoneCount), .Id = std::string(id)};
    // The file doesn't say how many zones there are: ZoneCount lists are expected, and a zone
    // without markers still needs its count of 0.
    for (FullMapZone& zone : map.Zones) {
        // Absent markers are kept as empty entries, so that the others keep their index.
        for (int left = reader.U16(); left > 0; left--)
            zone.Markers.push_back(ReadMarker(reader));
    }
    return map;
}

TeleportDestinationSet TeleportExtractor::Extract(std::string_view id, Stream& resourceStream)
{
    // The two words take 4 of the 11 bytes, so ReadLocation has to take the other 7. Otherwise the
    // following rows would be out of step.
    constexpr int rowSize = 11;
    BinaryReader reader(resourceStream);
    TeleportDestinationSet set{.Id = std::string(id)};
    for (int i = 0; i < RowCount(resourceStream, rowSize); i++)
        set.Destinations.push_back({
            .Location = ReadLocation(reader),
            .GdsNumber = reader.I16(),
            .GdsLetter = reader.I16(),
            .Id = i,
        });
    return set;
}

GridData GridExtractor::Extract(std::string_view id, Stream& resourceStream)
{
    BinaryReader reader(resourceStream);
    GridData grid{.Id = std::string(id)};
    // One word for each pen, so the length alone gives the number of them.
    for (int left = RowCount(resourceStream, 2); left > 0; left--)
        grid.ZoneBorderPens.push_back(reader.U16());
    return grid;
}

TrapData TrapExtractor::Extract(std::string_view id, Stream& resourceStream)
{
    constexpr int elementSize = 4;
    // The count's word and a fixed number of slots, used or not.
    constexpr int recordSize = 2 + elementSize * TrapData::SlotsPerEncounter;
    constexpr int mostElements = 1000; // more than fit on a board; what fills an unused record may claim any number
    BinaryReader reader(resourceStream);
    TrapData traps{.Id = std::string(id)};
    for (int i = 0; i < RowCount(resourceStream, recordSize); i++) {
        // Goes to the record's own start, as the elements read before may have ended short of it
        // or beyond it. The reader works on the same stream and follows the seek.
        resourceStream.Seek(recordSize * i);
        // RawCount keeps the number as the file has it, even if fewer elements are read.
        TrapEncounter encounter{.Index = i, .Key = ContentKey::ForBase("traps", i), .RawCount = reader.I16()};
        // When the count exceeds the record's slots, the following records are read as elements.
        for (int left = std::min(encounter.RawCount, mostElements); left > 0 && reader.Left() >= elementSize; left--)
            encounter.Elements.push_back({.Type = reader.I16(), .GridX = reader.U8(), .GridY = reader.U8()});
        traps.Encounters.push_back(std::move(encounter));
    }
    return traps;
}

// These three are instantiated here, though nothing in this unit calls them.
template const TypeInfo& TypeOf<GridData>();
template const TypeInfo& TypeOf<TeleportDestinationSet>();
template const TypeInfo& TypeOf<TrapData>();

} // namespace Quillmere
