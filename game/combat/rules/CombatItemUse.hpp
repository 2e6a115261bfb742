#pragma once

#include "game/records/fights/BoardCell.hpp"
#include "game/records/items/ObjectInfo.hpp"

#include <optional>

namespace Quillmere {

/// An item that can be used in a fight, and what it does there.
struct CombatItemUse {
    enum class Effect {
        CastSpell,
        SlayTarget,
        Summon,
        RouteOne,      // the target flees
        RouteTeam,     // all enemies flee
        AmplifiedCast, // the user casts a spell with 1.5 times its power
    };
    enum class Targeting { None, AnyEnemy, AdjacentEnemy };

    int ObjectId = 0;
    CombatItemUse::Effect Effect{};
    CombatItemUse::Targeting Targeting{};
    // The spell of CastSpell. A power below 0 means that it costs nothing and can't miss
    int SpellId = 0;
    int Power = 0;
    // The creatures of Summon
    int Creature = 0;
    int Count = 0;
    int SoundId = 0; // 0: none
    int BackfirePercent = 0;
    bool FailsUnderground = false;
    int FailsInChapter = 0; // 0: in none

    bool Works(bool underground, int chapter) const;
    bool Reaches(BoardCell from, BoardCell target) const;

    /// Null for an item that has no use in fights.
    static const CombatItemUse* For(int objectId);
};

/// What happens when the player picks an item from the pack during a fight.
struct CombatItemPick {
    int ObjectId = 0;                 // the item that the fight has to use; 0: none
    std::optional<int> RefusedRecord; // set when a staff can't be used: the dialogue that says why, or 0 for none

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
