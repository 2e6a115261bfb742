#pragma once

#include "game/records/fights/BoardCell.hpp"
#include "game/records/items/ObjectInfo.hpp"

#include <optional>

namespace Quillmere {

/// A thing that can be used in a fight, and what it does there.
struct CombatItemUse {
    enum class Effect {
        CastSpell,
        SlayTarget,
        Summon,
        RouteOne,      // the target runs
        RouteTeam,     // all enemies run
        AmplifiedCast, // a spell of the user's own, half as strong again
    };
    enum class Targeting { None, AnyEnemy, AdjacentEnemy };

    int ObjectId = 0;
    CombatItemUse::Effect Effect{};
    CombatItemUse::Targeting Targeting{};
    // The spell. Its power is below 0: it costs nothing, and can't miss
    int SpellId = 0;
    int Power = 0;
    // The helpers that come
    int Creature = 0;
    int Count = 0;
    int SoundId = 0; // 0: none
    int BackfirePercent = 0;
    bool FailsUnderground = false;
    int FailsInChapter = 0; // 0: in none

    bool Works(bool underground, int chapter) const;
    bool Reaches(BoardCell from, BoardCell target) const;

    /// Null for a thing that has no use in fights.
    static const CombatItemUse* For(int objectId);
};

/// What becomes of a thing that the player picks in the pack during a fight.
struct CombatItemPick {
    int ObjectId = 0;                 // to be used by the fight; 0: none
    std::optional<int> RefusedRecord; // the dialogue that refuses a staff; 0: there is nothing special to say

    struct Picked {
        Quillmere::ObjectType ObjectType{};
        int ObjectId = 0;
        bool IsEquipped = false;
        int Charges = 0;
    };
    static CombatItemPick Of(const Picked& item, bool underground, int chapter);

    bool operator==(const CombatItemPick&) const = default;
};
BOOST_DESCRIBE_STRUCT(CombatItemPick, (), (ObjectId, RefusedRecord))

} // namespace Quillmere
