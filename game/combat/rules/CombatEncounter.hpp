#pragma once

#include "game/combat/rules/Combatant.hpp"

namespace Quillmere {

class CombatGrid;

/// Both sides of a fight, and whose turn it is. The dead stay in the lists. Summoned creatures are added to `Party`.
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
    std::optional<int> ObjectiveExitRow; // the row that the party has to reach in a trap
    bool EscapeAllowed = true;
    Combatant* Current = nullptr;
    Combatant* LastFallenMember = nullptr;

    /// The party's side, then the enemies. Since it is a copy, helpers may join while the caller loops over it.
    std::vector<Combatant*> AllCombatants() const;
    const CombatantPtr& EnemyAt(EnemyIndex enemy) const { return Enemies[static_cast<std::size_t>(enemy)]; }
    /// None for fighters on the party's side.
    std::optional<EnemyIndex> IndexOf(const Combatant& enemy) const;
    bool IsOnPartySide(const Combatant& combatant) const;
    const std::vector<CombatantPtr>& AlliesOf(const Combatant& c) const { return IsOnPartySide(c) ? Party : Enemies; }
    const std::vector<CombatantPtr>& OpponentsOf(const Combatant& c) const
    {
        return IsOnPartySide(c) ? Enemies : Party;
    }

    Combatant* LiveCombatantAt(BoardCell cell) const;
    /// A fighter who died on the cell in this fight, and left a body.
    Combatant* BodyAt(BoardCell cell) const;

    static int LiveCount(const std::vector<CombatantPtr>& side);
    int PartyAlive() const; // helpers don't count
    int EnemiesAlive() const;
    bool ObjectiveIsMet() const;
    /// Members who act by themselves don't find their way out of a trap, and walk into its beams.
    bool AutoResolveAllowed(const CombatGrid& grid) const;
    bool IsOver() const;

    void DeployFacings();
    /// Lasting spells run down, and all who can act get a new turn. Decoys whose time is over vanish, and free their
    /// cells on the grid, which may be null.
    void BeginRound(CombatGrid* grid);
    bool RoundComplete() const;
    /// Sets `Current` to the fastest fighter who can act. Null when the round or the fight is over.
    Combatant* PickNext();
    void EndTurn();
    static int EffectiveSpeed(const Combatant& combatant);

    enum class Fall { Shown, Unseen }; // unseen: the fighter vanishes
    DeathOutcome Kill(Combatant& combatant, Fall fall, CombatGrid* grid);

    /// Turns a fighter to his target, or to the nearest opponent if he has none.
    void FaceTarget(Combatant& actor) const;
    enum class Facing { Octants, Quarters };
    static void FaceToward(Combatant& actor, const Combatant& other, Facing how);
    Combatant* NearestOpponent(const Combatant& actor) const;
    /// How far a cell is from the nearest opponent of a fighter. CombatCapability::NobodyNear when he has none.
    int OpponentDistance(const Combatant& of, BoardCell from) const;

private:
    int _deaths = 0;
};

} // namespace Quillmere
