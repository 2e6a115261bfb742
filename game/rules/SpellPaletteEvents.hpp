#pragma once

#include <cstdint>

/// Spells that last outside of fights, and show on the screen meanwhile. Each has an event id, and a bit in a mask.
namespace Quillmere::SpellPaletteEvents {

inline constexpr int Count = 9;

/// 0 for an unknown event.
constexpr int BitFor(int eventId)
{
    return eventId >= 0 && eventId < Count ? 1 << eventId : 0;
}

constexpr int Apply(int mask, int eventId, std::int64_t remainingTime)
{
    return remainingTime != 0 ? mask | BitFor(eventId) : mask & ~BitFor(eventId);
}

} // namespace Quillmere::SpellPaletteEvents
