/*
 * Gives access by number to the attributes that an actor's record keeps as separate fields.
 */
#include "game/records/saves/SaveGameActorData.hpp"

namespace Quillmere {

const SaveGameAttributeValuesData* ActorAttributeValues::At(const SaveGameActorData* actor, int index)
{
    using A = SaveGameActorData;
    // Index 0 is Health and 15 is Stealth, in the order of ActorAttribute. HealthStaminaCombo has
    // no field here.
    constexpr SaveGameAttributeValuesData A::* attributes[Count] = {
        &A::Health,        &A::Stamina,         &A::Speed,      &A::Strength,   &A::Defense,     &A::AccuracyCrossbow,
        &A::AccuracyMelee, &A::AccuracyCasting, &A::Assessment, &A::Armorcraft, &A::Weaponcraft, &A::Barding,
        &A::Haggling,      &A::Lockpick,        &A::Scouting,   &A::Stealth,
    };
    return actor && index >= 0 && index < Count ? &(actor->*attributes[index]) : nullptr;
}

int ActorAttributeValues::MaximumOf(const SaveGameActorData* actor, int index)
{
    const SaveGameAttributeValuesData* const attribute = At(actor, index);
    // Without an actor or a valid index, the maximum is 0.
    return attribute ? attribute->Maximum : 0;
}

} // namespace Quillmere
