#pragma once

#include "game/combat/rules/Combatant.hpp"

namespace Quillmere {

class CombatGrid;

/// A fight: both sides, whose turn it is, and when it is over. No fighter leaves the lists: the dead stay where they
/// are, and creatures that are called join the party's side at the end.
///
/// Order counts: where two are equal, the one who stands later in a list acts first.
class CombatEncounter {
public:
    static constexpr int PartyDeployFacing = 4;
    static constexpr int EnemyDeployFacing = 0;

    CombatEncounter() = default;
    CombatEncounter(const CombatEncounter&) = delete;
    CombatEncounter& operator=(const CombatEncounter&) = delete;
    ~CombatEncounter();

    std::vector<CombatantPtr> Party; // members, then who helps them
    std::vector<CombatantPtr> Enemies;
    ActiveSpellEffectPool Effects;
    std::optional<int> ObjectiveExitRow; // of a trap: the party must get that far, too
    bool EscapeAllowed = true;
    Combatant* Current = nullptr;
    Combatant* LastFallenMember = nullptr;
    bool PartyOutOfAction = false; // spells hold all who are left

    /// The party's side, then the enemies. It is a copy: helpers may join meanwhile.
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
    /// Time passes for lasting spells, and all who can have a turn again. Without a grid no cell becomes free.
    void BeginRound(CombatGrid* grid);
    bool RoundComplete() const;
    /// Who is next becomes `Current`. Null when the fight is over, or the round.
    Combatant* PickNext();
    void EndTurn();
    static int EffectiveSpeed(const Combatant& combatant);

    enum class Fall { Shown, Unseen }; // who isn't seen to fall is just gone
    DeathOutcome Kill(Combatant& combatant, Fall fall, CombatGrid* grid);

    // Where they look
    /// At his target; without one at the nearest opponent.
    void FaceTarget(Combatant& actor) const;
    enum class Facing { Octants, Quarters };
    static void FaceToward(Combatant& actor, const Combatant& other, Facing how);
    Combatant* NearestOpponent(const Combatant& actor) const;
    /// How near the nearest opponent of a fighter is to a cell; CombatCapability::NobodyNear without one.
    int OpponentDistance(const Combatant& of, BoardCell from) const;

private:
    int _deaths = 0;
};

} // namespace Quillmere
