/*
 * Checks the timed changes to a character's abilities, which lie in a fixed set of slots. Flags of
 * zero mark a slot as free whatever else it holds; otherwise they say whether it expires, counts
 * in percent or works in fights. Apply works out a value from one slot, SweepExpired empties those
 * that have run out, and SlotToFill picks the place for a new one. Save and Load move the whole
 * set to and from bytes.
 */
#include "game/rules/party/ActorStatModifiers.hpp"

#include "engine/base/Stream.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;
using ActorStatModifiers::Slot;

namespace {

constexpr int Combat = static_cast<int>(ModifierFlags::CombatOnly);
constexpr int Expires = static_cast<int>(ModifierFlags::Expires);
constexpr int Percentage = static_cast<int>(ModifierFlags::Percentage);

TEST(ActorStatModifiers, ChangeAValueWhileTheyLast)
{
    // The value is 41 and the time 100. The end itself still counts: ExpiresAt 100 holds, 99 is
    // over. Minus 50 percent gives 41 * 50 / 100 = 20, cut once at the end; cutting the loss of
    // 20.5 first would leave 21. Without Expires the 99 means nothing.
    const struct {
        const char* what;
        Slot slot;
        bool inCombat;
        int value;
        bool expired;
    } cases[] = {
        {"a free slot", {.Value = 10}, true, 41, false},
        {"an amount", {.Flags = Expires, .Value = 10, .ExpiresAt = 100}, false, 51, false},
        {"a percentage", {.Flags = Percentage, .Value = -50}, false, 20, false},
        {"for fights only, on the road", {.Flags = Combat, .Value = 10}, false, 41, false},
        {"for fights only, in a fight", {.Flags = Combat, .Value = 10}, true, 51, false},
        {"over", {.Flags = Expires, .Value = 10, .ExpiresAt = 99}, false, 41, true},
        {"over, but nobody fights", {.Flags = Expires | Combat, .Value = 10, .ExpiresAt = 99}, false, 41, false},
        {"without an end", {.Flags = Percentage, .Value = 100, .ExpiresAt = 99}, false, 82, false},
    };
    for (const auto& c : cases) {
        const auto applied = ActorStatModifiers::Apply(c.slot, 41, c.inCombat, 100);
        EXPECT_EQ(applied.Value, c.value) << c.what;
        EXPECT_EQ(applied.Expired, c.expired) << c.what;
    }
    EXPECT_TRUE(ActorStatModifiers::Affects({.Flags = 1, .StatMask = 1 << 15}, ActorAttribute::Stealth));
    EXPECT_FALSE(ActorStatModifiers::Affects({.Flags = 0, .StatMask = 1 << 15}, ActorAttribute::Stealth));
    EXPECT_FALSE(ActorStatModifiers::Affects({.Flags = 1, .StatMask = 1 << 15}, ActorAttribute::Scouting));
}

TEST(ActorStatModifiers, TheCheapestMakesRoom)
{
    std::array<Slot, 8> slots;
    // The cost sits in the low bits of the flags. The lowest, 3, occurs at 1 and 2, and the first
    // of them is taken. A free slot goes before any cost, and an empty span gives -1.
    const int costs[] = {5, 3, 3, 9, 7, 8, 6, 4};
    for (std::size_t i = 0; i < slots.size(); i++)
        slots[i].Flags = Expires | costs[i];
    EXPECT_EQ(ActorStatModifiers::SlotToFill(slots), 1);
    slots[6] = {};
    EXPECT_EQ(ActorStatModifiers::SlotToFill(slots), 6);
    EXPECT_EQ(ActorStatModifiers::SlotToFill({}), -1);
}

TEST(ActorStatModifiers, EndWithTheirTime)
{
    std::array<Slot, 8> slots;
    slots[1] = {.Flags = Expires, .StatMask = 8, .ExpiresAt = 10};
    slots[2] = {.Flags = Expires | Combat, .StatMask = 8, .ExpiresAt = 10};
    slots[3] = {.Flags = Expires, .StatMask = 8, .ExpiresAt = 20};
    EXPECT_EQ(ActorStatModifiers::SweepExpired(slots, 20), 2);
    EXPECT_EQ(slots[1], Slot{});
    EXPECT_EQ(slots[2], Slot{}) << "also what works only in fights";
    EXPECT_FALSE(slots[3].IsEmpty());
}

TEST(ActorStatModifiers, OneItemBlocksTheNextButSpellsAddUp)
{
    const Slot spell{.Flags = ActorStatModifiers::SpellStatusFlags, .StatMask = 8};
    const Slot item{.Flags = Expires, .StatMask = 4};
    const Slot slots[] = {spell, item};
    EXPECT_FALSE(ActorStatModifiers::SpellStatusIsBlocked(slots, 8));
    EXPECT_TRUE(ActorStatModifiers::SpellStatusIsBlocked(slots, 4));
    EXPECT_TRUE(ActorStatModifiers::ItemModifierIsBlocked(slots, 8));
    // 12 overlaps both slots but equals neither: the masks are compared whole, not bit by bit.
    EXPECT_FALSE(ActorStatModifiers::ItemModifierIsBlocked(slots, 12));
    EXPECT_EQ(ActorStatModifiers::ItemExpiryAt(100, 2), 3700u);
}

TEST(ActorStatModifiers, StandInSavesInTheOrderOfTheirSlots)
{
    ActorStatModifiers::Slots slots;
    slots[ActorStatModifiers::IndexOf(5, 7)] = {
        .Flags = Expires | 3, .StatMask = 0x8001, .Value = -60, .AppliedAt = 0x80000001, .ExpiresAt = 0xFFFFFFFF};
    Data body(800);
    ASSERT_TRUE(ActorStatModifiers::Save(slots, body, 100));
    // The last slot: flags, abilities, value, from, until.
    const std::uint8_t last[] = {3, 2, 1, 0x80, 0xC4, 0xFF, 1, 0, 0, 0x80, 0xFF, 0xFF, 0xFF, 0xFF};
    // Numbers are stored low byte first, and -60 as the two bytes C4 FF. Each slot takes 14 bytes,
    // so slot 7 of member 5 is number 47 and starts at 658.
    EXPECT_TRUE(std::ranges::equal(std::span(body).subspan(100 + 658, 14), std::as_bytes(std::span(last))));
    EXPECT_EQ(ActorStatModifiers::Load(body, 100), slots);

    const Data untouched = body;
    // All 48 slots need 672 bytes, so 128 is the last offset that fits into 800 and 129 would run
    // one byte over.
    for (const int offset : {-1, 129}) {
        EXPECT_FALSE(ActorStatModifiers::Save({}, body, offset));
        EXPECT_EQ(ActorStatModifiers::Load(body, offset), ActorStatModifiers::Slots{});
    }
    EXPECT_EQ(body, untouched);
}

} // namespace
