/*
 * Turns a flag's key into a byte and a bit, and reads or writes that bit in the bitmap the key
 * belongs to. Low keys pack eight to a byte, high keys ten to a byte with two left out. A key
 * without a place, or a bitmap too short for it, ends as a null byte pointer, which the callers
 * report as failure. Separately, a few event keys are mapped to fields of the running game.
 */
#include "game/records/state/GlobalFlagLayout.hpp"

#include "engine/base/Numbers.hpp"

namespace Quillmere {

namespace {
std::byte MaskOf(GlobalFlagLayout::Position position)
{
    return std::byte{1} << position.Bit;
}

// Serves writable and constant spans alike; an empty bitmap gives null too.
template <class Bytes>
auto* ByteAt(Bytes bytes, const std::optional<GlobalFlagLayout::Position>& position)
{
    return position && static_cast<std::size_t>(position->Byte) < bytes.size() ? &bytes[position->Byte] : nullptr;
}
} // namespace

bool GlobalFlagLayout::IsLowFlag(int id)
{
    return id >= 0 && id < LowLimit;
}

bool GlobalFlagLayout::IsHighFlag(int id)
{
    return id >= HighBase && id <= 65535;
}

auto GlobalFlagLayout::LowPosition(int id) -> std::optional<Position>
{
    // Key 8499, the last low one, gives byte 1062, bit 3, so a full bitmap has 1063 bytes.
    return IsLowFlag(id) ? std::optional(Position{id / 8, id % 8}) : std::nullopt;
}

auto GlobalFlagLayout::HighPosition(int id) -> std::optional<Position>
{
    if (!IsHighFlag(id))
        return {};
    // The wrap to 16 bits turns 56000 into 0. Key 56013 has offset 13, thus byte 1 and bit 2;
    // 56010 and 56019 would get bits -1 and 8 and have no place. From 56500 on, the byte is past
    // the bitmap.
    const int offset = Wrap<std::uint16_t>(id + HighBias);
    const Position position{offset / HighFlagsPerByte, offset % HighFlagsPerByte - 1};
    if (position.Byte >= HighByteCount || position.Bit < 0 || position.Bit > 7)
        return {};
    return position;
}

bool GlobalFlagLayout::TryWrite(std::span<std::byte> low, std::span<std::byte> high, int id, bool set)
{
    // A key that isn't low is tried as a high one; negative keys and those between the ranges then
    // get no position.
    const auto position = IsLowFlag(id) ? LowPosition(id) : HighPosition(id);
    std::byte* const byte = ByteAt(IsLowFlag(id) ? low : high, position);
    if (!byte)
        return false;
    *byte = set ? *byte | MaskOf(*position) : *byte & ~MaskOf(*position);
    return true;
}

std::optional<bool> GlobalFlagLayout::ReadHigh(std::span<const std::byte> high, int id)
{
    const auto position = HighPosition(id);
    const std::byte* const byte = ByteAt(high, position);
    return byte ? std::optional((*byte & MaskOf(*position)) != std::byte{0}) : std::nullopt;
}

auto GameStateEventFields::FieldFor(int eventId) -> Field
{
    switch (eventId) {
    case GlobalKeys::DialogSubject:
        return Field::EventArgCount;
    case GlobalKeys::LastRest:
        return Field::ClearLastActionSnapshot;
    case GlobalKeys::Chapter:
        return Field::Chapter;
    case GlobalKeys::DialogAmount:
        return Field::EventArgGoldCost;
    case GlobalKeys::DialogValue:
        return Field::EventArgValue;
    case GlobalKeys::PartyDown:
        return Field::PartyDeathState;
    case GlobalKeys::EndsTheChapter:
        return Field::WorldLoopExitRequest;
    case GlobalKeys::DialogNote:
        return Field::EventArgAuxValue;
    default:
        return Field::None;
    }
}

bool GameStateEventFields::IsBitmapFlag(int eventId)
{
    return eventId < LowBitmapLimit || eventId >= HighBitmapBase;
}

int GameStateEventFields::ValueWritten(Field field, int requested)
{
    return field == Field::ClearLastActionSnapshot ? 0 : requested;
}

int GameStateEventFields::FieldOffset(Field field)
{
    switch (field) {
    case Field::EventArgGoldCost:
        return 14;
    case Field::EventArgValue:
        return 15;
    case Field::EventArgAuxValue:
        return 18;
    default:
        return 0;
    }
}

} // namespace Quillmere
