#pragma once

#include "engine/base/Signal.hpp"
#include "game/records/party/ActorCondition.hpp"
#include "game/records/saves/SaveGameStateData.hpp"

namespace Quillmere {

/// A character's rank in each condition, from 0 to 100. ConditionEngine::Apply changes one with its consequences.
class ActorConditions {
public:
    static constexpr int Count = std::size(AllActorConditions);
    static constexpr int MaxRank = 100;

    ActorConditions() = default;
    explicit ActorConditions(const SaveGameActorStatusEffectsData& saved) { Load(saved); }
    /// Reads the conditions of a save, without an event.
    void Load(const SaveGameActorStatusEffectsData&);
    SaveGameActorStatusEffectsData ToSaveData() const;

    /// Throws ArgumentOutOfRange for an unknown condition.
    int operator[](ActorCondition condition) const;
    /// Sets a condition to the nearest rank from 0 to 100, without an event.
    void Set(ActorCondition condition, int rank);

    bool Has(ActorCondition condition) const { return (*this)[condition] > 0; }
    bool None() const;
    /// Whether the character has a condition other than recovering.
    bool IsAfflicted() const;

    Signal<ActorCondition, bool> EventRaised; // true when the condition began, false when it ended
    Signal<> NearDeathChanged;

private:
    std::array<std::uint8_t, Count> _ranks{};
};

} // namespace Quillmere
