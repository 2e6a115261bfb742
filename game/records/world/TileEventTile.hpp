#pragma once

#include "game/records/IResource.hpp"
#include "game/records/state/Condition.hpp"
#include "game/records/state/Effect.hpp"

namespace Quillmere {

/// What a trigger does. Most types have a definition file, such as DEF_COMB.DAT.
enum class TileEventType : std::uint16_t { Bkgr, Comb, Comm, Dial, Heal, Soun, Town, Trap, Zone, Disa, Enab, Bloc };
BOOST_DESCRIBE_ENUM(TileEventType, Bkgr, Comb, Comm, Dial, Heal, Soun, Town, Trap, Zone, Disa, Enab, Bloc)

/// A rectangle of a tile that does something when the party steps into it. In cells; a tile has 40 x 40.
struct TileEventTrigger {
    TileEventType Type{};
    std::uint8_t StartX = 0;
    std::uint8_t EndY = 0;
    std::uint8_t EndX = 0;
    std::uint8_t StartY = 0;
    std::uint32_t EntryNumber = 0; // the index of its entry in the definition file
    std::string EntryKey;          // "base:def_comb:5"
    std::uint8_t FireOnce = 0;     // 0: as often as the party comes
    ConditionPtr Requires;
    ConditionPtr Forbids;
    EffectPtr OnFire;
    std::uint16_t Repeatable = 0; // not 0: a dialogue that always comes again, even with FireOnce

    bool Covers(int cellX, int cellY) const
    {
        return StartX <= cellX && cellX <= EndX && StartY <= cellY && cellY <= EndY;
    }
};
BOOST_DESCRIBE_STRUCT(TileEventTrigger, (),
                      (Type, StartX, EndY, EndX, StartY, EntryNumber, EntryKey, FireOnce, Requires, Forbids, OnFire,
                       Repeatable))

struct TileEventChapter {
    int ChapterNumber = 0;
    std::vector<TileEventTrigger> Triggers;
};
BOOST_DESCRIBE_STRUCT(TileEventChapter, (), (ChapterNumber, Triggers))

/// The triggers of a tile, chapter by chapter.
struct TileEventTile {
    static constexpr ResourceType Type = ResourceType::DAT;

    std::uint8_t ZoneNumber = 0;
    std::uint8_t X = 0;
    std::uint8_t Y = 0;
    std::vector<TileEventChapter> Chapters;
    std::string Id;
};
BOOST_DESCRIBE_STRUCT(TileEventTile, (), (ZoneNumber, X, Y, Chapters, Id))
extern template const TypeInfo& TypeOf<TileEventTile>();

} // namespace Quillmere
