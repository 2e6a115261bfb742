/*
 * Reads the event triggers of one map tile, stored as a block of fixed size for each chapter. The
 * tile's zone and place come from the file's name, not from its contents. Every block starts with
 * a count, and the triggers follow it without gaps.
 */
#include "game/resources/TileEventExtractor.hpp"

#include "engine/base/BinaryReader.hpp"
#include "engine/base/Errors.hpp"
#include "engine/base/Text.hpp"
#include "game/content/names/ContentKey.hpp"
#include "game/resources/GlobalRef.hpp"

namespace Quillmere {

namespace {

constexpr int Chapters = 10;
// A count of 2 bytes and room for 10 triggers of 19 bytes: 2 + 190 = 192.
constexpr int ChapterSize = 192;
constexpr int MostTriggers = 10;

std::string CatalogueOf(TileEventType type)
{
    const std::string name = ToText(type); // a number when the type is unknown
    return "def_" + Lower(name);
}

ConditionPtr ReadCondition(BinaryReader& reader)
{
    // Reference 0 means that there is no condition, which is a null pointer here.
    const int reference = reader.U16();
    return reference != 0 ? GlobalRef::DecodeCondition(reference, 1) : nullptr;
}

TileEventTrigger ReadTrigger(BinaryReader& reader)
{
    TileEventTrigger trigger;
    trigger.Type = TileEventType{reader.U16()};
    // The corners are stored mixed, as StartX, EndY, EndX, StartY; these reads must keep that
    // order.
    trigger.StartX = reader.U8();
    trigger.EndY = reader.U8();
    trigger.EndX = reader.U8();
    trigger.StartY = reader.U8();
    trigger.EntryNumber = reader.U32();
    trigger.EntryKey = ContentKey::ForBase(CatalogueOf(trigger.Type), static_cast<int>(trigger.EntryNumber));
    trigger.FireOnce = reader.U8() != 0;
    trigger.Requires = ReadCondition(reader);
    trigger.Forbids = ReadCondition(reader);
    trigger.OnFire = DefEffect::ForKey(reader.U16(), true);
    trigger.Repeatable = reader.U16();
    return trigger;
}

/// Two digits of a file's name; 0 when they are none.
std::uint8_t NumberAt(std::string_view name, std::size_t place)
{
    // There is no check of the length here, so the caller must make sure that `place + 1` is
    // inside the name.
    const auto digit = [&](std::size_t i) { return name[i] >= '0' && name[i] <= '9' ? name[i] - '0' : -1; };
    const int tens = digit(place);
    const int ones = digit(place + 1);
    return static_cast<std::uint8_t>(tens >= 0 && ones >= 0 ? 10 * tens + ones : 0);
}

} // namespace

TileEventTile TileEventExtractor::Extract(std::string_view id, Stream& resourceStream)
{
    TileEventTile tile;
    tile.Id = id;
    // Seven characters are needed for the digits at 1 to 6: "T010512" gives zone 1, X 5 and Y 12.
    if (const std::string name = Path(id).stem().string(); name.size() > 6 && (name[0] == 'T' || name[0] == 't')) {
        tile.ZoneNumber = NumberAt(name, 1);
        tile.X = NumberAt(name, 3);
        tile.Y = NumberAt(name, 5);
    }

    BinaryReader reader(resourceStream);
    // A short file simply yields fewer chapters: the third needs 2 * 192 + 2 = 386 bytes for its
    // count to be there.
    for (int i = 0; i < Chapters && resourceStream.Length() >= ChapterSize * i + 2; i++) {
        // Unused room may follow the last trigger, so each block is found by its place.
        resourceStream.Seek(ChapterSize * i);
        const int count = reader.U16();
        // More triggers than this would run into the next chapter's block.
        if (count > MostTriggers)
            throw Errors::InvalidData(
                fmt::format("{} chapter {}: trigger count {} exceeds {}", id, i + 1, count, MostTriggers));
        TileEventChapter chapter{.ChapterNumber = i + 1};
        for (int trigger = 0; trigger < count; trigger++)
            chapter.Triggers.push_back(ReadTrigger(reader));
        tile.Chapters.push_back(std::move(chapter));
    }
    return tile;
}

} // namespace Quillmere
