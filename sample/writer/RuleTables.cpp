/*
 * Writes each rule table as a plain run of numbers, with no tag or version, so the order and width
 * of the writes are the whole format. Places and sizes made for today's screen go through OldX and
 * OldY first. Lists whose length can differ begin with a count; the others are written as they
 * come, and the traps are filled up to a fixed number of slots.
 */
#include "sample/writer/RuleTables.hpp"

#include "engine/base/ByteWriter.hpp"
#include "game/resources/AspectCorrection.hpp"
#include "game/resources/Cp437Encoding.hpp"

namespace Quillmere::Sample {

namespace {

// Turns a place on today's screen back into old pixels.
int OldX(int x)
{
    return x / AspectCorrection::VgaScaleX;
}
int OldY(int y)
{
    return y / AspectCorrection::VgaScaleY;
}

/// Writes an icon's place and size, with which several tables begin.
template <class Record>
void WriteIcon(ByteWriter& to, const Record& record)
{
    // The icon's place and size are both scaled back, across by OldX and down by OldY.
    to.U16(OldX(record.IconAnchorX)).U16(OldY(record.IconAnchorY));
    to.U16(OldX(record.IconWidth)).U16(OldY(record.IconHeight));
}

} // namespace

Data Encode(const MovementData& movement)
{
    ByteWriter to;
    for (const int distance : movement.StepDistances)
        to.U16(distance);
    for (const int angle : movement.TurnAngles)
        to.U16(angle);
    // The table holds whole minutes: 1800 seconds are stored as 30, and a remainder is dropped.
    for (const int seconds : movement.SecondsPerStep)
        to.U16(seconds / 60);
    return to.Take();
}

Data Encode(const FilterData& filter)
{
    ByteWriter to;
    // The levels follow each other without counts, so each list of distances must have its full
    // length.
    for (const DetailLevelFilter& level : filter.DetailLevels) {
        for (const int distance : level.DrawDistances)
            to.U32(distance);
    }
    return to.Take();
}

Data Encode(const DetectData& detect)
{
    ByteWriter to;
    for (const DetectLocationRanges& location : detect.Locations) {
        for (const int range : location.DetectRanges)
            to.U32(range);
    }
    return to.Take();
}

Data Encode(const EncampData& camp)
{
    ByteWriter to;
    WriteIcon(to, camp);
    // Both lists have the same form, each with its own count, and the clock's must come first.
    for (const auto* points : {&camp.ClockEntries, &camp.NeedleEntries}) {
        to.U16(static_cast<int>(points->size()));
        for (const EncampPoint& point : *points)
            to.U16(OldX(point.X)).U16(OldY(point.Y));
    }
    return to.Take();
}

Data Encode(const FullMapPositions& map)
{
    ByteWriter to;
    for (const FullMapZone& zone : map.Zones) {
        to.U16(static_cast<int>(zone.Markers.size()));
        // A missing marker still takes its two words, both -1, so the markers behind it keep their
        // numbers.
        for (const auto& marker : zone.Markers)
            to.U16(marker ? OldX(marker->X) : -1).U16(marker ? OldY(marker->Y) : -1);
    }
    return to.Take();
}

Data Encode(const FullMapTowns& map)
{
    ByteWriter to;
    WriteIcon(to, map);
    to.U16(static_cast<int>(map.Towns.size()));
    for (const FullMapTown& town : map.Towns) {
        // The name is encoded before it is measured, because the length in the file counts encoded
        // bytes.
        const std::string name = Cp437Encoding::Encode(town.Name);
        to.U16(static_cast<int>(name.size())).Text(name, name.size()).U16(OldX(town.X)).U16(OldY(town.Y));
    }
    return to.Take();
}

Data Encode(const TeleportDestinationSet& set)
{
    ByteWriter to;
    for (const TeleportDestination& destination : set.Destinations) {
        const Location& place = destination.Location;
        to.U8(place.ZoneNumber).U8(place.X).U8(place.Y).U8(place.XOffset).U8(place.YOffset).U16(place.ZRotation);
        to.U16(destination.GdsNumber).U16(destination.GdsLetter);
    }
    return to.Take();
}

Data Encode(const GridData& grid)
{
    ByteWriter to;
    for (const int pen : grid.ZoneBorderPens)
        to.U16(pen);
    return to.Take();
}

Data Encode(const TrapData& traps)
{
    ByteWriter to;
    for (const TrapEncounter& encounter : traps.Encounters) {
        // The count is written as the record holds it and isn't worked out from the elements.
        to.U16(encounter.RawCount);
        for (const TrapElement& element : encounter.Elements)
            to.U16(element.Type).U8(element.GridX).U8(element.GridY);
        // An element takes four bytes, so two free slots give eight zeros and the next encounter
        // begins at its fixed place. An encounter may not have more elements than slots.
        to.Zeros(4 * (TrapData::SlotsPerEncounter - encounter.Elements.size()));
    }
    return to.Take();
}

} // namespace Quillmere::Sample
