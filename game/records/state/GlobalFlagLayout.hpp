#pragma once

#include "engine/base/Records.hpp"
#include "game/records/state/GlobalKeys.hpp"

#include <span>

namespace Quillmere {

struct FlagState {
    int Flag = 0;
    bool Set = false;

    bool operator==(const FlagState&) const = default;
};
BOOST_DESCRIBE_STRUCT(FlagState, (), (Flag, Set))

struct BitState {
    int Bit = 0;
    bool Set = false;

    bool operator==(const BitState&) const = default;
};
BOOST_DESCRIBE_STRUCT(BitState, (), (Bit, Set))

/// Where the story's flags lie in the two bitmaps of a save. Other global keys are no flags and have no place here.
namespace GlobalFlagLayout {

inline constexpr int LowLimit = 8500;
inline constexpr int LowByteCount = 1063;
inline constexpr int HighBase = 56000;
inline constexpr int HighBias = 9536;       // 65536 - HighBase
inline constexpr int HighFlagsPerByte = 10; // ten keys share a byte; the first and the last have no bit
inline constexpr int HighByteCount = 50;

struct Position {
    int Byte = 0;
    int Bit = 0;

    bool operator==(const Position&) const = default;
};

bool IsLowFlag(int id);
bool IsHighFlag(int id);
std::optional<Position> LowPosition(int id);
std::optional<Position> HighPosition(int id);

/// False, and nothing changes, for a key without a place. Either bitmap may be empty.
bool TryWrite(std::span<std::byte> low, std::span<std::byte> high, int id, bool set);
/// None for a key without a place.
std::optional<bool> ReadHigh(std::span<const std::byte> high, int id);

} // namespace GlobalFlagLayout

/// Which global keys are fields of the running game rather than flags.
namespace GameStateEventFields {

inline constexpr int LowBitmapLimit = GlobalFlagLayout::LowLimit;
inline constexpr int HighBitmapBase = GlobalFlagLayout::HighBase;
inline constexpr int FieldBase = GlobalKeys::Vars;

enum class Field {
    None,
    EventArgCount,
    ClearLastActionSnapshot,
    Chapter,
    EventArgGoldCost,
    EventArgValue,
    PartyDeathState,
    WorldLoopExitRequest,
    EventArgAuxValue,
};

Field FieldFor(int eventId);
bool IsBitmapFlag(int eventId); // unused
/// The value that is stored: 0 for ClearLastActionSnapshot.
int ValueWritten(Field field, int requested);
/// How far the key of EventArgGoldCost, EventArgValue or EventArgAuxValue is from FieldBase; 0 for others. Unused.
int FieldOffset(Field field);

} // namespace GameStateEventFields

} // namespace Quillmere
