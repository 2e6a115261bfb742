#pragma once

#include "game/records/party/ActorAttribute.hpp"

#include <array>
#include <span>

namespace Quillmere {

/// The kind of a timed modifier. The lowest byte of Slot::Flags is its cost: when no slot is free, a new modifier
/// replaces the cheapest one.
enum class ModifierFlags {
    None = 0,
    CombatOnly = 0x100,
    Expires = 0x200,
    Unestablished400 = 0x400,
    Percentage = 0x800, // its value is a percentage, not an amount
};
BOOST_DESCRIBE_ENUM(ModifierFlags, None, CombatOnly, Expires, Unestablished400, Percentage)
template <>
inline constexpr bool IsFlags<ModifierFlags> = true;

/// What spells and potions do to abilities for a while, in eight slots for each character.
namespace ActorStatModifiers {

inline constexpr int Characters = 6;
inline constexpr int SlotsPerCharacter = 8;
inline constexpr int SlotSize = 14;
inline constexpr int BlockSize = Characters * SlotsPerCharacter * SlotSize;
inline constexpr int BodyOffset = 758;
inline constexpr int SpellStatusFlags = 256;
inline constexpr int ItemDurationUnit = 1800; // ticks in an hour: `durationPoints` are hours

/// Times are ticks of two seconds.
struct Slot {
    int Flags = 0;    // 0: the slot is free
    int StatMask = 0; // a bit for each ActorAttribute
    std::int16_t Value = 0;
    std::uint32_t AppliedAt = 0;
    std::uint32_t ExpiresAt = 0;

    bool IsEmpty() const { return Flags == 0; }
    bool Has(ModifierFlags flag) const { return (Flags & static_cast<int>(flag)) != 0; }

    bool operator==(const Slot&) const = default;
};
BOOST_DESCRIBE_STRUCT(Slot, (), (Flags, StatMask, Value, AppliedAt, ExpiresAt))

using Slots = std::array<Slot, Characters * SlotsPerCharacter>;

constexpr int IndexOf(int character, int slot)
{
    return slot + character * SlotsPerCharacter;
}

/// Reads the slots from a save's body. All slots are free when the body is too short.
Slots Load(std::span<const std::byte> body, int offset = BodyOffset);
/// Writes the slots into a save's body. False, and nothing is written, when the body is too short.
bool Save(const Slots& slots, std::span<std::byte> body, int offset = BodyOffset);

bool Affects(const Slot& slot, ActorAttribute attribute);

struct Applied {
    int Value = 0;
    bool Expired = false; // the slot did nothing and can be freed
};
Applied Apply(const Slot& slot, int value, bool inCombat, std::int64_t gameTime);

// The eight slots of one character

/// A free slot, else the cheapest one. -1 when there are no slots.
int SlotToFill(std::span<const Slot> slots);
/// Frees the slots that have expired, and says how many.
int SweepExpired(std::span<Slot> slots, std::int64_t gameTime);
/// A spell is blocked when an item already changes the same abilities.
bool SpellStatusIsBlocked(std::span<const Slot> slots, int statMask);
/// An item is blocked when a spell or an item already changes the same abilities.
bool ItemModifierIsBlocked(std::span<const Slot> slots, int statMask);

/// Adds a modifier unless it is blocked, as one of the two functions above says. Frees the slots that have expired.
bool Add(std::span<Slot> slots, const Slot& modifier, bool isBlocked(std::span<const Slot> slots, int statMask));

std::uint32_t ItemExpiryAt(std::int64_t gameTime, int durationPoints);
constexpr int CostOf(int flagsWord)
{
    return flagsWord & 0xFF;
}

} // namespace ActorStatModifiers

} // namespace Quillmere
