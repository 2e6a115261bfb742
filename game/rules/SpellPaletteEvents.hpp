#pragma once

#include <cstdint>

/// The spells of the road that show while they last: a bit for each in one number.
namespace Quillmere::SpellPaletteEvents {

inline constexpr int Count = 9;

/// 0 for an event that doesn't show.
constexpr int BitFor(int eventId)
{
    return eventId >= 0 && eventId < Count ? 1 << eventId : 0;
}

constexpr int Apply(int mask, int eventId, std::int64_t remainingTime)
{
    return remainingTime != 0 ? mask | BitFor(eventId) : mask & ~BitFor(eventId);
}

} // namespace Quillmere::SpellPaletteEvents
