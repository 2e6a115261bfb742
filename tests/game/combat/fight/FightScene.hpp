/*
 * Holds what the fight tests share: a session filled with the sample game, a host that writes down
 * what it is asked to play or show, and the fight that Open builds from both. Open has to come
 * before Roll, Member, Enemy, Put, Give and Stat, since they all go through Fight, which is null
 * until then.
 */
#pragma once

#include "game/combat/fight/CombatRuntime.hpp"
#include "game/combat/fight/FightFiles.hpp"
#include "game/core/session/GameSession.hpp"
#include "tests/support/LogLines.hpp"
#include "tests/support/SampleGame.hpp"
#include "tests/support/ScriptedDice.hpp"
#include "tests/support/TestLoop.hpp"

namespace Quillmere {

/// A fight in the made-up game, with dice that roll what a test wants.
struct FightScene : TestLoop {
    /// Remembers what is heard.
    struct Host final : IFightHost {
        void PlaySfx(int id) override { Sounds.push_back(id); }
        void ShowDialog(int id) override { Dialogs.push_back(id); }
        void LayOutGround(CombatGrid&) override { HasLaidOutGround = true; }
        Task<> OpenStolenPack(RuntimeContainerPtr pack) override
        {
            StolenPack = pack;
            // The pack is noted before this runs, so the hook can already reach it through
            // StolenPack.
            if (WhilePackIsOpen)
                WhilePackIsOpen();
            return {};
        }
        std::vector<int> Sounds;
        std::vector<int> Dialogs;
        bool HasLaidOutGround = false;
        RuntimeContainerPtr StolenPack;
        std::function<void()> WhilePackIsOpen;
    };

    LogLines Log;

    FightScene() { BeginSampleGame(*Session); }

    /// The old newts near the quarry, with an empty place between them.
    static constexpr int TwoNewts = 2;
    static constexpr EncounterActorPersistence::RecordAddress Address{3, 1};

    CombatRuntime& Open(FightOpening opening = {.Encounter = TwoNewts, .Address = Address})
    {
        // Session and Ear carry on from one fight to the next, but dice and combatants belong to
        // the fight they came from. Files is copied, so a change to it counts from the next Open.
        Fight = std::make_shared<CombatRuntime>(Session, Ear, std::make_shared<FightFiles>(Files), opening);
        return *Fight;
    }
    /// Repeats these rolls until the next call.
    void Roll(std::vector<int> rolls)
    {
        // Rolls are cut to what the die can show: {99, 0} asked for less than 50 gives 49, 0, 49.
        // The list can't be empty, as its size is the divisor.
        Fight->State.Rnd = [rolls = std::move(rolls), next = std::size_t{0}](int below) mutable {
            return std::min(rolls[next++ % rolls.size()], below - 1);
        };
    }
    Combatant& Member(std::size_t i) { return *Fight->State.Encounter.Party.at(i); }
    Combatant& Enemy(std::size_t i) { return *Fight->State.Encounter.Enemies.at(i); }
    void Put(Combatant& who, BoardCell cell)
    {
        // The old cell is freed first, so that somebody put where he stands already still holds
        // it.
        Fight->State.Board.Grid.SetOccupied(who.Cell, false);
        who.Cell = cell;
        Fight->State.Board.Grid.SetOccupied(cell, true);
    }
    /// Gives `who` the turn.
    void Give(Combatant& who)
    {
        // Both are needed for a turn. Whoever had it before keeps his own Ready flag.
        who.Set(CombatantFlags::Ready);
        Fight->State.Encounter.Current = &who;
    }
    ActorStat& Stat(Combatant& who, ActorAttribute attribute) { return (*Fight->Fighters.StatsOf(who))[attribute]; }

    std::shared_ptr<GameSession> Session = std::make_shared<GameSession>();
    std::shared_ptr<Host> Ear = std::make_shared<Host>();
    FightFiles Files{.CellSize = 300};
    std::shared_ptr<CombatRuntime> Fight;
};

} // namespace Quillmere
