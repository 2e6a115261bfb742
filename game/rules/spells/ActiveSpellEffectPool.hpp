#pragma once

#include <array>
#include <cstdint>
#include <vector>

namespace Quillmere {

/// What ActiveSpellEffectPool keeps with each fighter.
struct SpellEffectOwner {
    int ActiveEffectSlot = -1;  // the fighter's first effect; -1: none
    bool Incapacitated = false; // an effect keeps the fighter from acting
};

struct ActiveSpellEffect {
    int SpellNumber = -1; // -1: the slot is free
    int InvestedCost = 0;
    int Duration = 0; // rounds left; WardensRefuge also loses a round for each point of damage it absorbs
    std::uint8_t Flag = 0;
    int Next = -1; // the owner's next effect; -1: none
};

/// The spells that last for rounds of a fight. The same spell can lie on a fighter twice: ask `Find` first.
class ActiveSpellEffectPool {
public:
    static constexpr int Capacity = 20;
    static constexpr int None = -1;

    /// Null for an unknown slot.
    ActiveSpellEffect* operator[](int slot);
    const ActiveSpellEffect* operator[](int slot) const;

    /// Returns the effect's slot, or None when no slot is free.
    int Register(SpellEffectOwner& actor, int spellNumber, int investedCost, int duration, std::uint8_t flag = 0);
    void Remove(SpellEffectOwner& actor, int slot);
    void ClearActor(SpellEffectOwner& actor);
    /// Counts an owner's effects down by a round. True when the owner is a decoy whose time is over.
    bool TickActor(SpellEffectOwner& actor);

    /// The slot of the oldest effect of that spell, or None.
    int Find(const SpellEffectOwner& actor, int spellNumber) const;
    std::vector<const ActiveSpellEffect*> EffectsOf(const SpellEffectOwner& actor) const;
    int InUse() const;

private:
    int Allocate() const;
    void RefreshIncapacitation(SpellEffectOwner& actor) const;

    std::array<ActiveSpellEffect, Capacity> _effects;
};

} // namespace Quillmere
