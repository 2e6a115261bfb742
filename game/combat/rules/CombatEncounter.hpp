#pragma once

#include "game/combat/rules/Combatant.hpp"

namespace Quillmere {

class CombatGrid;

/// A fight: both sides, whose turn it is, and when it is over. Fighters never leave the lists: the dead stay where they
/// are, and creatures that are called join the party's side at the end.
///
/// Of two who are equally fast the later one in the lists acts first.
class CombatEncounter {
public:
    static constexpr int PartyDeployFacing = 4;
    static constexpr int EnemyDeployFacing = 0;

    CombatEncounter() = default;
    CombatEncounter(const CombatEncounter&) = delete;
    CombatEncounter& operator=(const CombatEncounter&) = delete;
    ~CombatEncounter();

    std::vector<CombatantPtr> Party; // members, then helpers
    std::vector<CombatantPtr> Enemies;
    ActiveSpellEffectPool Effects;
    std::optional<int> ObjectiveExitRow; // of a trap: the party has to get there, too
    bool EscapeAllowed = true;
    Combatant* Current = nullptr;
    Combatant* LastFallenMember = nullptr;
    bool PartyOutOfAction = false; // spells hold all members who are left

    /// The party's side, then the enemies. A copy, for helpers may join while the caller goes through it.
    std::vector<Combatant*> AllCombatants() const;
    const CombatantPtr& EnemyAt(EnemyIndex enemy) const { return Enemies[static_cast<std::size_t>(enemy)]; }
    /// None for a fighter of the party's side.
    std::optional<EnemyIndex> IndexOf(const Combatant& enemy) const;
    bool IsOnPartySide(const Combatant& combatant) const;
    const std::vector<CombatantPtr>& AlliesOf(const Combatant& c) const { return IsOnPartySide(c) ? Party : Enemies; }
    const std::vector<CombatantPtr>& OpponentsOf(const Combatant& c) const
    {
        return IsOnPartySide(c) ? Enemies : Party;
    }

    Combatant* LiveCombatantAt(BoardCell cell) const;
    /// A fighter who died there in this fight and left a body.
    Combatant* BodyAt(BoardCell cell) const;

    bool PartyCanAct() const;
    int PartyAlive() const; // members only
    int EnemiesAlive() const;
    bool ObjectiveIsMet() const;
    bool IsOver() const;

    // Turns
    void DeployFacings();
    /// Lasting spells come nearer to their end, and all who are able have a turn again. A decoy that ends frees its
    /// cell on the grid, which may be null.
    void BeginRound(CombatGrid* grid);
    bool RoundComplete() const;
    /// The next fighter to act becomes `Current`. Null when the fight or the round is over.
    Combatant* PickNext();
    void EndTurn();
    static int EffectiveSpeed(const Combatant& combatant);

    enum class Fall { Shown, Unseen }; // unseen: the fighter is just gone
    DeathOutcome Kill(Combatant& combatant, Fall fall, CombatGrid* grid);

    // Facing
    /// Turns a fighter to his target, or to the nearest opponent if he has none.
    void FaceTarget(Combatant& actor) const;
    enum class Facing { Octants, Quarters };
    static void FaceToward(Combatant& actor, const Combatant& other, Facing how);
    Combatant* NearestOpponent(const Combatant& actor) const;
    /// From a cell to the nearest opponent of a fighter. CombatCapability::NobodyNear without one.
    int OpponentDistance(const Combatant& of, BoardCell from) const;

private:
    int _deaths = 0;
};

} // namespace Quillmere
