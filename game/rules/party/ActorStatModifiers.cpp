/*
 * Reads, applies and replaces the timed modifiers of abilities, which a save keeps as a block of
 * fixed-size slots. Load and Save turn the block into slots and back. Add puts a new modifier into
 * one character's slots: it sweeps out expired ones, picks a slot, and lets the given rule refuse.
 * Apply only reports that a slot has expired; SweepExpired is what empties it.
 */
#include "game/rules/party/ActorStatModifiers.hpp"

#include "engine/base/BinaryReader.hpp"
#include "engine/base/ByteWriter.hpp"
#include "engine/base/Numbers.hpp"
#include "game/records/saves/SaveBlock.hpp"

namespace Quillmere::ActorStatModifiers {

namespace {

bool IsOver(const Slot& slot, std::int64_t gameTime)
{
    // A modifier still works on the tick ExpiresAt itself, and one without the Expires flag never
    // ends.
    return slot.Has(ModifierFlags::Expires) && slot.ExpiresAt < gameTime;
}

} // namespace

Slots Load(std::span<const std::byte> body, int offset)
{
    Slots slots;
    const auto block = SaveBlock::In(body, offset, BlockSize);
    if (block.empty())
        return slots;
    Stream stream = Stream::Over(block);
    BinaryReader reader(stream);
    for (Slot& slot : slots) {
        // Braces evaluate their values from left to right, so the reads follow the bytes of the
        // save: 2 + 2 + 2 + 4 + 4 = 14, which is SlotSize. Save has to write the same order.
        slot = {
            .Flags = reader.U16(),
            .StatMask = reader.U16(),
            .Value = reader.I16(),
            .AppliedAt = reader.U32(),
            .ExpiresAt = reader.U32(),
        };
    }
    return slots;
}

bool Save(const Slots& slots, std::span<std::byte> body, int offset)
{
    ByteWriter writer;
    for (const Slot& slot : slots)
        writer.U16(Wrap<std::uint16_t>(slot.Flags))
            .U16(Wrap<std::uint16_t>(slot.StatMask))
            .U16(slot.Value)
            .U32(slot.AppliedAt)
            .U32(slot.ExpiresAt);
    return SaveBlock::Save(writer.Result(), body, offset);
}

bool Affects(const Slot& slot, ActorAttribute attribute)
{
    // The mask of 31 keeps the shift within the width of an int.
    return !slot.IsEmpty() && (slot.StatMask >> (static_cast<int>(attribute) & 31) & 1) != 0;
}

Applied Apply(const Slot& slot, int value, bool inCombat, std::int64_t gameTime)
{
    // Tested before expiry, so outside combat a CombatOnly slot isn't reported as expired even
    // when its time is over.
    if (slot.IsEmpty() || (slot.Has(ModifierFlags::CombatOnly) && !inCombat))
        return {value};
    if (IsOver(slot, gameTime))
        return {value, true};
    // A percentage of -25 turns 40 into 40 * 75 / 100 = 30. The division drops fractions: 15 with
    // +10 percent gives 16.
    return {slot.Has(ModifierFlags::Percentage) ? value * (100 + slot.Value) / 100 : value + slot.Value};
}

int SlotToFill(std::span<const Slot> slots)
{
    // Only the first eight slots are considered, so the span must begin at the character's own
    // slots.
    const auto own = slots.first(std::min<std::size_t>(slots.size(), SlotsPerCharacter));
    if (own.empty())
        return -1;
    auto found = std::ranges::find_if(own, &Slot::IsEmpty);
    // Among equally cheap slots, the first is replaced.
    if (found == own.end())
        found = std::ranges::min_element(own, {}, [](const Slot& slot) { return CostOf(slot.Flags); });
    return static_cast<int>(found - own.begin());
}

int SweepExpired(std::span<Slot> slots, std::int64_t gameTime)
{
    int freed = 0;
    for (Slot& slot : slots) {
        if (IsOver(slot, gameTime)) {
            slot = {};
            freed++;
        }
    }
    return freed;
}

bool SpellStatusIsBlocked(std::span<const Slot> slots, int statMask)
{
    // Slots with no flag but SpellStatusFlags don't block. The masks must be equal, not just
    // overlap: a slot for 0x0006 doesn't block 0x0002.
    return std::ranges::any_of(
        slots, [&](const Slot& slot) { return (slot.Flags & ~SpellStatusFlags) != 0 && slot.StatMask == statMask; });
}

bool ItemModifierIsBlocked(std::span<const Slot> slots, int statMask)
{
    return std::ranges::any_of(slots, [&](const Slot& slot) { return !slot.IsEmpty() && slot.StatMask == statMask; });
}

bool Add(std::span<Slot> slots, const Slot& modifier, bool isBlocked(std::span<const Slot> slots, int statMask))
{
    // Swept first, so that an expired modifier neither takes up a slot nor blocks the new one. The
    // sweep stands even when Add then returns false.
    SweepExpired(slots, modifier.AppliedAt);
    const int slot = SlotToFill(slots);
    if (slot < 0 || isBlocked(slots, modifier.StatMask))
        return false;
    slots[slot] = modifier;
    return true;
}

std::uint32_t ItemExpiryAt(std::int64_t gameTime, int durationPoints)
{
    // Widened before multiplying so that long durations don't overflow an int. Two hours from tick
    // 1000 end at 1000 + 2 * 1800 = 4600.
    return Wrap<std::uint32_t>(gameTime + std::int64_t{durationPoints} * ItemDurationUnit);
}

} // namespace Quillmere::ActorStatModifiers
