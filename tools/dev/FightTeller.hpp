#pragma once

#include "game/combat/fight/CombatRuntime.hpp"
#include "game/combat/rules/monsters/MonsterTurnResolver.hpp"

namespace Quillmere::Tools {

/// Plays a fight and tells it: the board, what everybody does, and why those do it whom nobody commands.
class FightTeller {
public:
    using Print = std::function<void(const std::string& line)>;
    /// Gives a line such as "thrust A", "swing A", "shoot B", "move 3,5", "rest", "defend" or "flee". None when there
    /// are no more: then the fight goes on by itself.
    using NextCommand = std::function<std::optional<std::string>()>;

    FightTeller(std::shared_ptr<CombatRuntime> fight, Print print) : _fight(std::move(fight)), _print(std::move(print))
    {
    }

    void Play(const NextCommand& next);

private:
    /// How somebody was when it was last told of him.
    struct Known {
        BoardCell cell;
        bool isDead = false;
        bool isPoisoned = false;
    };

    void TakeTurn(Combatant& who);
    /// False when nothing came of it.
    bool Obey(Combatant& member, const std::string& command);
    bool RunAway(const Combatant& member);
    Combatant* EnemyCalled(const std::string& letter) const;

    void TellRound();
    void TellBoard() const;
    /// What somebody has done, and what came of it. Whom he wanted may be null.
    void TellTurn(Combatant& who, const Combatant* aim, std::string_view why = {});
    std::string BlowOf(Combatant& who, std::string_view verb, const std::string& aim);
    /// What happened to others, and by nobody's hand.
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
