#pragma once

#include "game/combat/fight/CombatRuntime.hpp"
#include "game/combat/rules/monsters/MonsterTurnResolver.hpp"

namespace Quillmere::Tools {

/// Plays a fight and tells it in text: the board, what each fighter does, and why the game has him do it.
class FightTeller {
public:
    using Print = std::function<void(const std::string& line)>;
    /// Returns the next command for the party: "thrust A", "swing A", "shoot B", "move 3,5", "rest", "defend" or
    /// "flee"; "cast 4 10 A" with a spell and its power; "use 11 3,5" with an item; "ask thrust A" for a forecast. A
    /// letter is an enemy, a digit a member, "3,5" a cell. None: from now on the game commands the party, too.
    using NextCommand = std::function<std::optional<std::string>()>;

    FightTeller(std::shared_ptr<CombatRuntime> fight, Print print) : _fight(std::move(fight)), _print(std::move(print))
    {
    }

    void Play(const NextCommand& next);

private:
    /// What was last told of a fighter.
    struct Known {
        BoardCell cell;
        bool isDead = false;
        bool isPoisoned = false;
    };

    void TakeTurn(Combatant& who);
    /// False when the command isn't possible.
    bool Obey(Combatant& member, const std::string& command);
    bool RunAway(const Combatant& member);
    bool Answer(const Combatant& member, std::istream& question);
    AimedAt Aim(const std::vector<std::string>& words) const;
    std::string VerbForSpell(int spell) const;

    void TellRound();
    void TellBoard() const;
    /// What a fighter has done. His target may be null.
    struct Deed {
        const Combatant* aim = nullptr;
        std::string_view why;
        std::string verb; // empty: the fighter's animation tells it
    };
    void TellTurn(Combatant& who, const Deed& deed);
    std::string BlowOf(Combatant& who, std::string_view verb, const std::string& aim, bool canMiss);
    /// Tells what no fighter did, such as a cannon's shot or poison.
    void TellTheRest();
    void TellEnd() const;
    std::string NameOf(const Combatant& who) const { return _fight->Fighters.FullNameOf(who); }

    const std::shared_ptr<CombatRuntime> _fight;
    const Print _print;
    std::map<const Combatant*, Known> _known;
    int _round = 0;
    bool _escaped = false;
};

} // namespace Quillmere::Tools
