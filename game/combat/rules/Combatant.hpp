#pragma once

#include "engine/base/Geometry.hpp"
#include "game/records/fights/CombatAnimSlot.hpp"
#include "game/records/fights/EnemyNumbers.hpp"
#include "game/records/fights/RosterIdentity.hpp"
#include "game/records/fights/SpellVisual.hpp"
#include "game/rules/party/ActorStat.hpp"
#include "game/rules/spells/ActiveSpellEffectPool.hpp"

#include <memory>

namespace Quillmere {

struct Combatant;

enum class CombatantFlags {
    Ready = 1, // still to act in this round
    Dead = 2,
    DefendCommand = 4, // rests
    Parry = 8,         // defends, until its next turn
    Fleeing = 16,
    Poisoned = 32,
    Knockback = 64, // reacts to a hit
    AiSummon = 128, // a creature on the party's side, which acts by itself
};
BOOST_DESCRIBE_ENUM(CombatantFlags, Ready, Dead, DefendCommand, Parry, Fleeing, Poisoned, Knockback, AiSummon)
template <>
inline constexpr bool IsFlags<CombatantFlags> = true;

constexpr CombatantFlags operator|(CombatantFlags a, CombatantFlags b)
{
    return static_cast<CombatantFlags>(static_cast<int>(a) | static_cast<int>(b));
}
constexpr CombatantFlags operator&(CombatantFlags a, CombatantFlags b)
{
    return static_cast<CombatantFlags>(static_cast<int>(a) & static_cast<int>(b));
}
constexpr CombatantFlags operator~(CombatantFlags flags)
{
    return static_cast<CombatantFlags>(~static_cast<int>(flags));
}

/// What a death leaves behind.
enum class DeathOutcome { LeavesCorpse, RemovedFromField, Unsummoned };
BOOST_DESCRIBE_ENUM(DeathOutcome, LeavesCorpse, RemovedFromField, Unsummoned)

/// The deed behind the number over a fighter's head.
enum class FloatCause { None, Thrust, Swing, Shoot, Cast };
BOOST_DESCRIBE_ENUM(FloatCause, None, Thrust, Swing, Shoot, Cast)

/// The patterns of MonsterAttempts by which a fighter decides whom the player doesn't command, each from 1 to 8.
struct MonsterPatterns {
    int Spellcast = 0;
    int Crossbow = 0;
    int MeleeMove = 0;

    bool operator==(const MonsterPatterns&) const = default;
};
BOOST_DESCRIBE_STRUCT(MonsterPatterns, (), (Spellcast, Crossbow, MeleeMove))

/// What the rules leave for the arena to show, and what the arena keeps from drawing to drawing. No rule depends on it.
/// A new value replaces one that the arena hasn't taken yet.
struct CombatantStaging {
    // An attack
    bool SwingPending = false;
    int PendingAttackSlot = CombatAnimSlot::Swing;
    int PendingAttackRuns = 1;
    std::optional<int> SwingCue; // its sound

    // A missile or a spell that the fighter sends off
    int FlightEffectId = 0; // the effect in COMBAT.TBL; 0: nothing
    RosterIdentity FlightTo;
    int FlightArcSteps = 0; // of a thrown rock
    int FlightArcDelta = 0;
    std::optional<Vec2> FlightMissEnd; // where a miss ends, in cells: (0.5, 0.5) is the middle of the first

    // What the fighter is struck by
    std::vector<int> LandingCues; // sounds
    std::vector<SpellVisual> LandingVisuals;
    std::optional<int> DamageFloat; // a number over the head; 0: a miss
    Combatant* DamageFloatBy = nullptr;
    FloatCause DamageFloatCause{};
    int HitReactionTimer = 0; // runs while the flag Knockback is set
    int HitReactionRemap = 0;

    std::vector<BoardCell> WalkedCells; // from the first to the last

    // Death and escape
    int DeathOrder = 0; // from 1, as they fell
    bool DeathShown = false;
    bool RunOffPending = false;
};

/// A fighter: a member of the party, an enemy, a creature that was called, or a decoy. Two with the same values are
/// still two, so fighters are never copied.
///
/// Pointers to other fighters hold while the fight lasts. CombatEncounter clears them when it goes.
struct Combatant : SpellEffectOwner, std::enable_shared_from_this<Combatant> {
    Combatant() = default;
    Combatant(const Combatant&) = delete;
    Combatant& operator=(const Combatant&) = delete;

    // Who it is
    int PartySlot = 0;  // from 1 for a member of the party; 0 for all others, helpers included
    int Character = -1; // whose face, pack and abilities a member has
    int Creature = -1;  // the kind, also of members, by which pictures and tables know it; -1: no table does
    // Of an enemy who came with the encounter
    std::optional<Quillmere::ActorSlot> ActorSlot;
    std::optional<Quillmere::RosterPlace> RosterPlace;
    std::shared_ptr<ActorStats> Stats; // live; null for a decoy, and for members: the session has theirs

    // How it fares
    BoardCell Cell;
    int FacingOctant = 0; // clockwise; 0 looks at the party's side of the board, 2 to the right
    int Health = 0;
    int Stamina = 0;
    int Speed = 0; // cells in a turn; the fastest acts first
    CombatantFlags Flags = CombatantFlags::Ready;
    std::optional<DeathOutcome> Death; // in this fight
    int RevivalCountdown = -1;         // rounds until a fallen Gravewalker rises; -1: it doesn't

    // What it does
    Combatant* Target = nullptr;
    std::optional<MonsterPatterns> AiPatterns;
    std::optional<BoardCell> FleeDestination;
    int RememberedQuarrelKind = 0; // what the player chose last
    int SpellSchool = 0;

    CombatantStaging Staging;

    bool Has(CombatantFlags flag) const { return (Flags & flag) != CombatantFlags{}; }
    void Set(CombatantFlags flag) { Flags = Flags | flag; }
    void Clear(CombatantFlags flag) { Flags = Flags & ~flag; }

    bool IsPartyMember() const { return PartySlot != 0; }
    bool IsDead() const { return Has(CombatantFlags::Dead); }
    /// No spell holds the fighter. Also true for the dead.
    bool CanAct() const { return !Incapacitated; }
    bool CanTakeTurn() const { return CanAct() && Has(CombatantFlags::Ready) && !IsDead(); }
};

using CombatantPtr = std::shared_ptr<Combatant>;

} // namespace Quillmere
