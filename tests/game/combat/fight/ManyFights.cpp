/*
 * Lets the monsters' resolver or random orders play fights to see that they hold together, whoever
 * wins. PlayToTheEnd gives members and enemies alike to the resolver and checks the board after
 * each turn. The tests feed it the encounters of the sample game and then damaged saves; the last
 * one casts altered spells on odd boards by itself. Each round of a test starts from its own seed,
 * which is named in the trace of a failure.
 */
#include "tests/game/combat/fight/FightScene.hpp"

#include "game/assets/AddressableResourceProviderService.hpp"
#include "game/combat/rules/monsters/MonsterTurnResolver.hpp"
#include "game/core/session/EncounterRoster.hpp"
#include "game/core/session/MarchingParty.hpp"
#include "game/records/saves/SaveGame.hpp"
#include "game/resources/saves/SaveGameExtractor.hpp"
#include "tools/dev/GameAssets.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

// Fights that go on by themselves, whatever stands in the save. FIGHT_SEEDS=1000 plays each so often.

struct ManyFights : testing::Test, FightScene {
    ManyFights()
    {
        const Tools::GameAssets assets(SampleGame());
        AddressableResourceProviderService resources(assets);
        // Open copies Files, so the real ones have to be in place before the first fight.
        Files = *FightFiles::Load(resources);
    }

    static int Seeds()
    {
        const char* wanted = std::getenv("FIGHT_SEEDS");
        // Text that isn't a number counts as 0, and then no seed is played.
        return wanted ? std::atoi(wanted) : 5;
    }

    /// No two of the living share a cell, and the board knows where they are.
    void CheckBoard()
    {
        const FightState& state = Fight->State;
        std::map<BoardCell, int> living;
        for (const Combatant* who : state.Encounter.AllCombatants())
            if (!who->IsDead())
                living[who->Cell]++;
        for (const BoardCell cell : CombatGrid::ByRow) {
            ASSERT_LE(living[cell], 1) << cell.Column << "," << cell.Row;
            // This works both ways: a living fighter must hold his cell, and a cell without one
            // must be free.
            ASSERT_EQ(state.Board.Grid.IsOccupied(cell), living[cell] == 1) << cell.Column << "," << cell.Row;
        }
    }

    void PlayToTheEnd()
    {
        // A fight that goes round in circles fails here and doesn't run for good.
        constexpr int longest = 3000; // turns of members
        // The same function serves as the callback for monsters and, further down, for the
        // members.
        const auto takeTurn = [this](CombatantPtr who) {
            Fight->Monsters.TakeTurn(*who);
            CheckBoard();
            return Task<>();
        };
        CheckBoard();
        int turns = 0;
        while (const CombatantPtr member = Finish(Fight->AdvanceToPartyTurnAsync(takeTurn))) {
            ASSERT_LT(++turns, longest) << "it doesn't end";
            takeTurn(member).Result();
            // The resolver only plays the member's turn; it has to be ended before the next
            // advance can pass it on.
            Fight->Orders.EndTurn();
        }
        EXPECT_TRUE(Fight->State.Encounter.IsOver());
        Fight->Aftermath.Store();
        Fight->Leave();
    }
};

TEST_F(ManyFights, EveryEncounterEnds)
{
    std::vector<int> encounters;
    for (int encounter = 0; encounter < SaveGameOffsets::EncounterCount; encounter++)
        if (!Session->Roster.RosterOf(encounter).empty())
            encounters.push_back(encounter);
    // Without this the test would pass even if it found nobody to fight.
    ASSERT_FALSE(encounters.empty());
    for (const int encounter : encounters) {
        for (int seed = 0; seed < Seeds(); seed++) {
            SCOPED_TRACE(fmt::format("encounter {}, seed {}", encounter, seed));
            // The session is begun again for each seed, so that losses stored by the fight before
            // don't reach this one.
            BeginSampleGame(*Session);
            Open({.Encounter = encounter, .Seed = static_cast<std::uint64_t>(seed)});
            PlayToTheEnd();
            // A failed check in a helper leaves only that helper, so it is looked for here and
            // stops the remaining seeds.
            ASSERT_FALSE(HasFailure());
        }
    }
}

// Saves from the middle of a story, or of other copies, may have dead, doubled and missing fighters, kinds that no file
// knows, patterns beyond the tables, and everybody on one cell.
TEST_F(ManyFights, OddSavesFightToo)
{
    Stream stream = Stream::Open(SampleSave());
    const SaveGame whole = SaveGameExtractor::Extract("", stream);
    for (int seed = 0; seed < 20 * Seeds(); seed++) {
        SCOPED_TRACE(seed);
        Random random(static_cast<std::uint64_t>(seed));
        auto save = std::make_shared<SaveGame>(whole);
        SaveGameData& data = *save->Data;
        auto& roster = data.WorldStateData.EnemyPartyActorSlots[TwoNewts];
        // Between 0 and 9 places, so the encounter may have no enemies at all.
        roster.resize(static_cast<std::size_t>(random.Next(10)));
        for (std::int16_t& slot : roster) {
            constexpr int few = 40;
            // One place in twenty points far beyond the records. The others get -1, which is
            // nobody, up to 38, and the same number may come twice.
            slot = static_cast<std::int16_t>(random.Next(20) == 0 ? 30000 : random.Next(few) - 1);
            // There is no record to change for these, but the place keeps its odd number.
            if (slot < 0 || slot >= few)
                continue;
            SaveGameCombatData& fighter = data.CombatStateData.at(static_cast<std::size_t>(slot));
            // Half of the fighters start on the same cell. The others may get any byte, which is
            // mostly far off the board.
            const bool onOneCell = random.Next(2) == 0;
            fighter.CreatureType = static_cast<std::int16_t>(random.Next(70) - 2);
            fighter.XOnGrid = static_cast<std::uint8_t>(onOneCell ? 3 : random.Next(256));
            fighter.YOnGrid = static_cast<std::uint8_t>(onOneCell ? 3 : random.Next(256));
            // From 0 to 3, so the bit that means dead is set about half the time.
            fighter.CombatStatus = static_cast<std::uint8_t>(random.Next(4));
            fighter.MeleeAttackType = static_cast<std::uint8_t>(random.Next(12));
            fighter.RangedAttackType = static_cast<std::uint8_t>(random.Next(12));
            fighter.MovementAiType = static_cast<std::uint8_t>(random.Next(12));
            SaveGameActorData& actor = data.ActorStateData.at(static_cast<std::size_t>(slot));
            for (SaveGameAttributeValuesData* value : {&actor.Health, &actor.Stamina, &actor.Speed}) {
                // Who can't walk would wait forever for a caster who rests
                value->Current = static_cast<std::uint8_t>(1 + random.Next(60));
                // Current was drawn without a look at the old maximum, which is raised where it
                // would be lower.
                value->Maximum = std::max(value->Maximum, value->Current);
            }
        }
        Session->Initialize(save, GameSessionSource::LoadSave);
        Open({.Encounter = TwoNewts, .Seed = static_cast<std::uint64_t>(seed)});
        PlayToTheEnd();
        ASSERT_FALSE(HasFailure());
    }
}

// Mods bring spells that say anything, and boards with anything on them. Whatever a spell sets off comes to an end.
TEST_F(ManyFights, OddSpellsAreCast)
{
    // The spells as they were loaded. Each seed starts again from these, so that changes don't
    // pile up.
    const std::map<int, Spell> whole = Files.Spells.Spells;
    int casts = 0;
    for (int seed = 0; seed < 40 * Seeds(); seed++) {
        SCOPED_TRACE(seed);
        Random random(static_cast<std::uint64_t>(seed));
        const auto any = [&](int from, int to) { return from + random.Next(to - from + 1); };
        // One number in five may be as wild as 40000 either way; the rest stay between -4 and 9.
        const auto number = [&] { return any(0, 4) == 0 ? any(-40000, 40000) : any(-4, 9); };
        // Both ends count, so a cell can lie one step outside the board on each side.
        const auto cell = [&] { return BoardCell{any(-1, CombatGrid::Width), any(-1, CombatGrid::Height)}; };
        for (auto& [id, spell] : Files.Spells.Spells) {
            spell = whole.at(id);
            // About one value in three is replaced, so that a spell keeps enough of itself to be
            // castable.
            for (int* value : {&spell.MinimumCost, &spell.MaximumCost, &spell.TargetingType, &spell.EffectSubject,
                               &spell.AnimationEffectType, &spell.Damage, &spell.Duration})
                *value = any(0, 2) == 0 ? number() : *value;
            spell.IsMartial = true;
            spell.Calculation = static_cast<SpellCalculation>(any(0, 5));
        }
        std::vector<TrapElement> elements;
        for (int left = any(0, 12); left > 0; left--) {
            const BoardCell place = cell();
            elements.push_back({any(0, 1) == 0 ? any(7, 11) : any(-13, -10), place.Column, place.Row});
        }
        BeginSampleGame(*Session);
        Session->Marching.ActivePartyIndices = {3, 2, 0};
        Open({.Encounter = 9, .Board = TrapPuzzle(elements, false), .Seed = static_cast<std::uint64_t>(seed)});
        // The fight needn't be decided here; it is broken off after 60 turns of members.
        for (int turn = 0; turn < 60 && Finish(Fight->AdvanceToPartyTurnAsync()); turn++) {
            const auto fighters = Fight->State.Encounter.AllCombatants();
            // The aim names both a fighter, who may be dead, and a cell, so it has something to
            // offer whichever the altered spell asks for.
            const AimedAt aim{fighters[any(0, static_cast<int>(fighters.size()) - 1)], cell()};
            if (any(0, 4) == 0)
                Fight->Orders.MoveTo(*aim.Cell);
            // Random spells and strengths are often refused, which leaves the turn as it is, so
            // there are many tries. They stop once nobody acts any more, be it after a cast or
            // after the move above.
            for (int tries = 0; tries < 60 && Fight->Orders.Acting(); tries++)
                casts += Fight->Orders.Cast(any(0, 47), any(-2, 30), aim) == FightOrders::Result::Done;
            Fight->Orders.Use(any(0, 1) == 0 ? 11 : 15, aim);
            Fight->Orders.EndTurn();
            std::set<BoardCell> taken;
            // The insertion fails when the cell is taken already. The dead are never inserted.
            for (const Combatant* who : Fight->State.Encounter.AllCombatants())
                ASSERT_TRUE(who->IsDead() || taken.insert(who->Cell).second) << "two on one cell";
        }
        Fight->Aftermath.Store();
        Fight->Leave();
    }
    // On average each fight must see more than one spell that works: with 5 seeds that is over 200
    // casts in 200 fights.
    EXPECT_GT(casts, 40 * Seeds());
}
