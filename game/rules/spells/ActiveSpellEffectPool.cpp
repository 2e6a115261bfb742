/*
 * Keeps the running spell effects of all actors in one pool of fixed size. An actor holds the slot
 * of its first effect, and each effect's Next holds the slot of the following one, so an actor's
 * effects form a chain inside the pool. Registering appends to the chain, and removing unlinks the
 * effect and frees its slot. Both then refresh the actor's Incapacitated flag, so chains should be
 * changed only through these methods.
 */
#include "game/rules/spells/ActiveSpellEffectPool.hpp"

#include "game/records/spells/Spells.hpp"

#include <algorithm>

namespace Quillmere {

namespace {

bool IsFree(const ActiveSpellEffect& effect)
{
    // The spell number alone marks a slot as free, so a live effect must never carry None.
    return effect.SpellNumber == ActiveSpellEffectPool::None;
}

bool Incapacitates(const ActiveSpellEffect* effect)
{
    const int spell = effect->SpellNumber;
    return spell == SpellIds::VeilOfMurk || spell == SpellIds::GloomSight || spell == SpellIds::WintersLament;
}

} // namespace

ActiveSpellEffect* ActiveSpellEffectPool::operator[](int slot)
{
    // Null for an index outside the pool is also what ends the walks along a chain.
    return slot >= 0 && slot < Capacity ? &_effects[slot] : nullptr;
}

const ActiveSpellEffect* ActiveSpellEffectPool::operator[](int slot) const
{
    return slot >= 0 && slot < Capacity ? &_effects[slot] : nullptr;
}

int ActiveSpellEffectPool::Register(SpellEffectOwner& actor, int spellNumber, int investedCost, int duration,
                                    std::uint8_t flag)
{
    // The slot is found before the chain is touched, so a full pool leaves the actor unchanged.
    const int slot = Allocate();
    if (slot == None)
        return None;
    // `end` points at the link to fill, either the actor's own or the last Next, so an empty chain
    // needs no special case.
    int* end = &actor.ActiveEffectSlot;
    while (ActiveSpellEffect* effect = (*this)[*end])
        end = &effect->Next;
    *end = slot;
    *(*this)[slot] = {.SpellNumber = spellNumber, .InvestedCost = investedCost, .Duration = duration, .Flag = flag};
    RefreshIncapacitation(actor);
    return slot;
}

void ActiveSpellEffectPool::Remove(SpellEffectOwner& actor, int slot)
{
    int* link = &actor.ActiveEffectSlot;
    while (ActiveSpellEffect* effect = (*this)[*link]) {
        // A slot that isn't in this actor's chain is never matched, and nothing changes.
        if (*link == slot) {
            *link = effect->Next;
            effect->SpellNumber = None;
            RefreshIncapacitation(actor);
            return;
        }
        link = &effect->Next;
    }
}

void ActiveSpellEffectPool::ClearActor(SpellEffectOwner& actor)
{
    // Each removal moves the actor's first slot on, until the chain is empty.
    while ((*this)[actor.ActiveEffectSlot])
        Remove(actor, actor.ActiveEffectSlot);
    actor = {};
}

bool ActiveSpellEffectPool::TickActor(SpellEffectOwner& actor)
{
    bool veilEnded = false;
    for (int slot = actor.ActiveEffectSlot; ActiveSpellEffect* effect = (*this)[slot];) {
        // Next is saved first, because the slot may be freed before the walk goes on.
        const int next = effect->Next;
        // An effect with a duration of 1 ends at this tick.
        if (--effect->Duration <= 0) {
            // The spell must be checked before Remove, which overwrites its number with None.
            veilEnded |= effect->SpellNumber == SpellIds::VeilOfMurk;
            Remove(actor, slot);
        }
        slot = next;
    }
    return veilEnded;
}

int ActiveSpellEffectPool::Find(const SpellEffectOwner& actor, int spellNumber) const
{
    int slot = actor.ActiveEffectSlot;
    // If a spell was registered twice, the older effect is found.
    for (const ActiveSpellEffect* effect; (effect = (*this)[slot]); slot = effect->Next) {
        if (effect->SpellNumber == spellNumber)
            return slot;
    }
    return None;
}

std::vector<const ActiveSpellEffect*> ActiveSpellEffectPool::EffectsOf(const SpellEffectOwner& actor) const
{
    std::vector<const ActiveSpellEffect*> effects;
    // The pointers lead into the pool itself, so they show later changes to those slots.
    for (const auto* effect = (*this)[actor.ActiveEffectSlot]; effect; effect = (*this)[effect->Next])
        effects.push_back(effect);
    return effects;
}

int ActiveSpellEffectPool::InUse() const
{
    return Capacity - static_cast<int>(std::ranges::count_if(_effects, IsFree));
}

int ActiveSpellEffectPool::Allocate() const
{
    const auto free = std::ranges::find_if(_effects, IsFree);
    return free == _effects.end() ? None : static_cast<int>(free - _effects.begin());
}

void ActiveSpellEffectPool::RefreshIncapacitation(SpellEffectOwner& actor) const
{
    // The flag is worked out from the whole chain, since another such spell may still run when one
    // ends.
    actor.Incapacitated = std::ranges::any_of(EffectsOf(actor), Incapacitates);
}

} // namespace Quillmere
