/*
 * Reads a tile's trigger file into chapters of triggers. The zone and tile come from the file's
 * name; the content is a row of blocks of equal size, one per chapter, each with a count and then
 * its triggers. On the way each trigger gets a content key made from its type and entry number.
 */
#include "game/resources/world/TileEventExtractor.hpp"

#include "engine/base/BinaryReader.hpp"
#include "engine/base/Errors.hpp"
#include "engine/base/Text.hpp"
#include "game/content/names/ContentKey.hpp"
#include "game/resources/LeaveOut.hpp"
#include "game/resources/state/GlobalRef.hpp"
#include "game/resources/world/TileFileName.hpp"

namespace Quillmere {

namespace {

constexpr int Chapters = 10;
constexpr int ChapterSize = 192;
// A trigger takes 19 bytes, so ten of them and the two bytes of the count fill a block exactly: 2
// + 10 * 19 = 192.
constexpr int MostTriggers = 10;

std::string CatalogueOf(TileEventType type)
{
    const std::string name = ToText(type); // a number when the type is unknown
    return "def_" + Lower(name);
}

ConditionPtr ReadCondition(BinaryReader& reader)
{
    // A reference of 0 means no condition and gives null.
    const int reference = reader.U16();
    return reference != 0 ? GlobalRef::DecodeCondition(reference, 1) : nullptr;
}

TileEventTrigger ReadTrigger(BinaryReader& reader)
{
    TileEventTrigger trigger;
    trigger.Type = TileEventType{reader.U16()};
    // The file mixes the corners in this order, so moving a line would swap coordinates.
    trigger.StartX = reader.U8();
    trigger.EndY = reader.U8();
    trigger.EndX = reader.U8();
    trigger.StartY = reader.U8();
    trigger.EntryNumber = reader.U32();
    trigger.EntryKey = ContentKey::ForBase(CatalogueOf(trigger.Type), static_cast<int>(trigger.EntryNumber));
    trigger.FireOnce = reader.U8();
    trigger.Requires = ReadCondition(reader);
    trigger.Forbids = ReadCondition(reader);
    trigger.OnFire = DefEffect::ForKey(reader.U16(), true);
    trigger.Repeatable = reader.U16();
    return trigger;
}

} // namespace

TileEventTile TileEventExtractor::Extract(std::string_view id, Stream& resourceStream)
{
    const TileFileName name = TileFileName::Parse(id);
    TileEventTile tile{.ZoneNumber = name.ZoneNumber, .X = name.X, .Y = name.Y, .Id = std::string(id)};
    BinaryReader reader(resourceStream);
    // A short file has fewer chapters: 200 bytes still hold the count of chapter 2 at 192, but
    // chapter 3 would need 386.
    for (int i = 0; i < Chapters && resourceStream.Length() >= ChapterSize * i + 2; i++) {
        TileEventChapter& chapter = tile.Chapters.emplace_back(TileEventChapter{.ChapterNumber = i + 1});
        ReadOrLeaveOut(id, fmt::format("the triggers of chapter {}", chapter.ChapterNumber), [&] {
            // Seeking afresh makes a chapter independent of how far the one before was read.
            resourceStream.Seek(ChapterSize * i);
            const int count = reader.U16();
            if (count > MostTriggers)
                throw Errors::InvalidData(fmt::format("trigger count {} exceeds {}", count, MostTriggers));
            for (int trigger = 0; trigger < count; trigger++)
                chapter.Triggers.push_back(ReadTrigger(reader));
        });
    }
    return tile;
}

template const TypeInfo& TypeOf<TileEventTile>();

} // namespace Quillmere
