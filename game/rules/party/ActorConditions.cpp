/*
 * Keeps a character's ranks as one byte for each condition, at the index that is the condition's
 * number. Load and the other writers go through Set, which clamps, and reads by condition go
 * through IndexOf, which rejects unknown numbers. Nothing here raises the signals;
 * ConditionEngine::Apply does that.
 */
#include "game/rules/party/ActorConditions.hpp"

#include "engine/base/Errors.hpp"

namespace Quillmere {

static_assert(ActorConditions::Count == SaveGameOffsets::ActorStatusEffectsStride,
              "Conditions are the seven that old saves have room for: see game/rules/README.md.");

namespace {

std::size_t IndexOf(ActorCondition condition)
{
    // Checked as a signed number, since a negative one would become a huge index after the cast.
    const int index = static_cast<int>(condition);
    if (index < 0 || index >= ActorConditions::Count)
        throw Errors::ArgumentOutOfRange("condition");
    return static_cast<std::size_t>(index);
}

} // namespace

void ActorConditions::Load(const SaveGameActorStatusEffectsData& saved)
{
    Set(ActorCondition::Sick, saved.Sick);
    Set(ActorCondition::Plagued, saved.Plagued);
    Set(ActorCondition::Poisoned, saved.Poisoned);
    Set(ActorCondition::Drunk, saved.Drunk);
    Set(ActorCondition::Healing, saved.Healing);
    Set(ActorCondition::Starving, saved.Starving);
    Set(ActorCondition::NearDeath, saved.NearDeath);
}

SaveGameActorStatusEffectsData ActorConditions::ToSaveData() const
{
    // Filled by position, so the record's fields must stay in the order of the ActorCondition
    // numbers.
    return {_ranks[0], _ranks[1], _ranks[2], _ranks[3], _ranks[4], _ranks[5], _ranks[6]};
}

int ActorConditions::operator[](ActorCondition condition) const
{
    return _ranks[IndexOf(condition)];
}

void ActorConditions::Set(ActorCondition condition, int rank)
{
    // Clamped before it is narrowed to a byte: 300 becomes 100 instead of wrapping to 44, and -5
    // becomes 0.
    _ranks[IndexOf(condition)] = static_cast<std::uint8_t>(std::clamp(rank, 0, MaxRank));
}

bool ActorConditions::None() const
{
    return std::ranges::all_of(_ranks, [](int rank) { return rank == 0; });
}

bool ActorConditions::IsAfflicted() const
{
    // With Healing alone, this is false and None() is false too.
    return std::ranges::any_of(AllActorConditions, [&](ActorCondition condition) {
        return condition != ActorCondition::Healing && Has(condition);
    });
}

} // namespace Quillmere
