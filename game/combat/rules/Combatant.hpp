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
using CombatantPtr = std::shared_ptr<Combatant>;

enum class CombatantFlags {
    Ready = 1, // still to act in this round
    Dead = 2,
    DefendCommand = 4, // the fighter rests
    Parry = 8,         // the fighter defends until his next turn
    Fleeing = 16,
    Poisoned = 32,
    Knockback = 64, // the fighter was just hit, see HitReaction
    AiSummon = 128, // a creature on the party's side, which acts by itself
};
BOOST_DESCRIBE_ENUM(CombatantFlags, Ready, Dead, DefendCommand, Parry, Fleeing, Poisoned, Knockback, AiSummon)
template <>
inline constexpr bool IsFlags<CombatantFlags> = true;

enum class DeathOutcome { LeavesCorpse, RemovedFromField, Unsummoned };
BOOST_DESCRIBE_ENUM(DeathOutcome, LeavesCorpse, RemovedFromField, Unsummoned)

/// What caused the number over a fighter's head.
enum class FloatCause { None, Thrust, Swing, Shoot, Cast };
BOOST_DESCRIBE_ENUM(FloatCause, None, Thrust, Swing, Shoot, Cast)

/// Which of eight patterns of behaviour a monster follows, from 1 to 8. MonsterAttempts lists them.
struct MonsterPatterns {
    int Spellcast = 0;
    int Crossbow = 0;
    int MeleeMove = 0;

    bool operator==(const MonsterPatterns&) const = default;
};
BOOST_DESCRIBE_STRUCT(MonsterPatterns, (), (Spellcast, Crossbow, MeleeMove))

/// What hits a fighter, as the screen still has to show it.
struct CombatantHit {
    std::vector<int> LandingCues; // sounds
    std::vector<SpellVisual> LandingVisuals;
    std::optional<int> DamageFloat; // the number over his head; 0: a miss
    Combatant* DamageFloatBy = nullptr;
    FloatCause DamageFloatCause{};
    bool IsFatal = false;     // he falls when it has been shown
    int HitReactionTimer = 0; // counts down while the flag Knockback is set
    int HitReactionRemap = 0; // the colour of the hit, see HitReaction
};

/// A cannon's shot.
struct CellFlight {
    int Effect = 0; // the missile's picture in COMBAT.TBL
    BoardCell From;
    Vec2 To;                              // a point in cells: (0.5, 0.5) is the middle of the first
    CombatantPtr Victim = nullptr;        // null when the shot hits no fighter
    std::vector<int> FiringCues, EndCues; // sounds
};

/// What the rules have decided and the screen still has to show. New values replace those that weren't shown yet.
struct CombatantStaging : CombatantHit {
    // An attack
    bool SwingPending = false;
    int PendingAttackSlot = CombatAnimSlot::Swing;
    int PendingAttackRuns = 1;
    std::vector<int> SwingCues; // the sounds of the attack, and of a missile that leaves

    // A missile or a spell from this fighter
    int FlightEffectId = 0; // the picture in COMBAT.TBL; 0: nothing flies
    RosterIdentity FlightTo;
    int FlightArcSteps = 0; // this and the next are for thrown rocks, see ThrownRockFlight
    int FlightArcDelta = 0;
    std::optional<Vec2> FlightMissEnd; // where a miss ends, in cells; (0.5, 0.5) is the first cell's middle

    /// One thing that has happened to him on his way. He stands still until all of it was shown, in this order.
    struct Stop {
        struct Effect {
            SpellVisual Visual;
            CombatantPtr From, To; // either may be null
        };
        std::size_t Steps = 0; // how many he had taken
        BoardCell Cell;        // where he was then
        std::optional<CellFlight> Shot;
        std::vector<Effect> Effects;
        CombatantHit Hit;
    };
    std::vector<BoardCell> WalkedCells; // the way of his last walk
    std::vector<Stop> Stops;            // on that way, the first one first

    // Death and escape
    int DeathOrder = 0; // 1 for the first who fell
    bool DeathShown = false;
    bool RunOffPending = false;
};

/// A fighter: a party member, an enemy, a called creature or a decoy.
///
/// Pointers to other fighters are valid while the fight lasts. CombatEncounter clears them at its end.
struct Combatant : SpellEffectOwner, std::enable_shared_from_this<Combatant> {
    Combatant() = default;
    Combatant(const Combatant&) = delete;
    Combatant& operator=(const Combatant&) = delete;

    int PartySlot = 0;  // a member's place in the party, from 1; 0 for all others
    int Character = -1; // a member's number, by which his face, pack and abilities are found
    int Creature = -1;  // the kind of creature, for pictures and tables; members have one, too
    std::optional<Quillmere::ActorSlot> ActorSlot;     // only for enemies of the encounter
    std::optional<Quillmere::RosterPlace> RosterPlace; // only for enemies of the encounter
    std::shared_ptr<ActorStats> Stats; // null for decoys, and for members, whose abilities are in the session

    BoardCell Cell;
    int FacingOctant = 0; // eighths of a turn: 0 faces the party's side of the board, 2 the right, 4 the far side
    int Health = 0;
    int Stamina = 0;
    int Speed = 0; // cells in a turn; the fastest acts first
    CombatantFlags Flags = CombatantFlags::Ready;
    std::optional<DeathOutcome> Death; // set when he dies in this fight
    int RevivalCountdown = -1;         // rounds until a dead Gravewalker rises; -1: he doesn't

    Combatant* Target = nullptr;
    std::optional<MonsterPatterns> AiPatterns;
    std::optional<BoardCell> FleeDestination;
    int RememberedQuarrelKind = 0; // the kind that the player chose last
    int SpellSchool = 0;
    int DamageSeen = 0; // all that the player has seen him take, healed or not

    CombatantStaging Staging;

    bool Has(CombatantFlags flag) const { return (Flags & flag) != CombatantFlags{}; }
    void Set(CombatantFlags flag) { Flags = Flags | flag; }
    void Clear(CombatantFlags flag) { Flags = Flags & ~flag; }

    bool IsPartyMember() const { return PartySlot != 0; }
    bool IsDead() const { return Has(CombatantFlags::Dead); }
    bool LeavesBody() const { return IsDead() && Death == DeathOutcome::LeavesCorpse; }
    /// Those who have run away count as dead. Whoever was struck down on his way hasn't run off.
    bool HasRunOff() const { return IsDead() && Has(CombatantFlags::Fleeing) && !LeavesBody(); }
    /// False while a spell holds the fighter. True for the dead.
    bool CanAct() const { return !Incapacitated; }
    bool CanTakeTurn() const { return CanAct() && Has(CombatantFlags::Ready) && !IsDead(); }
};

} // namespace Quillmere
