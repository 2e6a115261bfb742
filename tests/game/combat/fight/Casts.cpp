/*
 * Plays spells, shots and magic items through `Fight->Orders` and `Fight->Shots` on a fixed board
 * and checks results, costs and refusals. `Begin` sets up the party, the cells, the turn and the
 * dice, and a test may call it again after changing `Files` or the board. An order that is carried
 * out can end the caster's turn, so `Give` has to hand it back before the next one. The large
 * spell test takes a snapshot with `Remember` and has `WhatCameOf` put the differences into words.
 */
#include "game/assets/AddressableResourceProviderService.hpp"
#include "game/combat/rules/monsters/MonsterTurnResolver.hpp"
#include "game/combat/rules/shots/CombatEffectSprite.hpp"
#include "game/core/session/MarchingParty.hpp"
#include "game/core/session/PartyMembers.hpp"
#include "game/core/session/SessionContainers.hpp"
#include "game/options/GameOptions.hpp"
#include "game/records/creatures/CreatureIds.hpp"
#include "game/rules/items/RuntimeContainer.hpp"
#include "game/rules/spells/FieldSpells.hpp"
#include "game/rules/spells/SpellTargetingRules.hpp"
#include "tests/game/combat/fight/FightScene.hpp"
#include "tools/dev/GameAssets.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;
using enum FightOrders::Result;

/// Anise, who knows all spells, stands with Tansy and Borage before two newts.
struct FightCastsTest : testing::Test, FightScene {
    FightCastsTest()
    {
        // Both providers live only as long as the constructor runs, while `Files` is used by every
        // later `Begin`, so what it holds has to stand without them.
        const Tools::GameAssets assets(SampleGame());
        AddressableResourceProviderService resources(assets);
        Files = *FightFiles::Load(resources);
        Begin();
    }

    void Begin(const TrapPuzzle& board = TrapPuzzle())
    {
        BeginSampleGame(*Session);
        // Has to be set before `Open`, which takes the fighters from it. Index 3 comes first, so
        // `Member(0)` is Anise, `Member(1)` Tansy and `Member(2)` Borage.
        Session->Marching.ActivePartyIndices = {3, 0, 1};
        Open({.Encounter = TwoNewts, .Address = Address, .Board = board});
        // Anise at 3,2 and the first newt at 3,6 share a column with 3,4 halfway between them.
        // Many tests put a wall, a crystal or another fighter on that cell to block the line.
        const BoardCell cells[] = {{3, 2}, {1, 1}, {5, 1}};
        for (std::size_t i = 0; i < std::size(cells); i++)
            Put(Member(i), cells[i]);
        Put(Enemy(0), {3, 6});
        Put(Enemy(1), {4, 7});
        Give(Member(0));
        // A roll of 0 hits and one of 99 misses, so tests that want a miss call `Roll` again after
        // this.
        Roll({0});
    }

    /// What differs from when it was made.
    struct Before {
        struct Fighter {
            // The pointer serves as identity: a fighter in the party whose pointer is not in the
            // list has come since the snapshot.
            Combatant* who;
            std::string name;
            int pool;
            BoardCell cell;
            ActorStats stats;
        };
        std::vector<Fighter> fighters;
        CombatGrid grid;
    };
    Before Remember()
    {
        Before before{.grid = Fight->State.Board.Grid};
        // Not every fighter needs to have stats. Without them an empty `ActorStats` is kept, so
        // that reading an attribute later works the same for all.
        for (Combatant* who : Fight->State.Encounter.AllCombatants())
            before.fighters.push_back({who, Fight->Fighters.NameOf(*who), who->Health + who->Stamina, who->Cell,
                                       Fight->Fighters.StatsOf(*who) ? *Fight->Fighters.StatsOf(*who) : ActorStats()});
        return before;
    }
    // Gives one line such as "A -32 dead; B -32 dead": fighters first, then helpers, changed
    // terrain row by row, and last the pack and the sword. An empty string means that nothing
    // watched here has changed.
    std::string WhatCameOf(const Before& before)
    {
        std::string told;
        for (const auto& [who, name, pool, cell, stats] : before.fighters) {
            std::string changes;
            // Anise is left out because she pays for the spell from the same pool. Her loss is
            // checked apart from this, against the cost.
            if (who != &Member(0) && who->Health + who->Stamina != pool)
                changes += fmt::format(" {:+}", who->Health + who->Stamina - pool);
            // Not compared with the snapshot: somebody who was dead before the spell is told as
            // dead too. That is why spell 32 reads "A dead at -1,-1" without any loss.
            if (who->IsDead())
                changes += " dead";
            if (who->Cell != cell)
                changes += fmt::format(" at {},{}", who->Cell.Column, who->Cell.Row);
            for (const ActiveSpellEffect* effect : Fight->State.Encounter.Effects.EffectsOf(*who))
                changes += fmt::format(" under {} for {}", effect->SpellNumber, effect->Duration);
            for (const ActorAttribute attribute : {ActorAttribute::Strength, ActorAttribute::AccuracyMelee}) {
                // For party members the effective value is read, so a modifier shows although the
                // base stays as it was; for monsters the base itself is compared. With spell 42
                // Anise reads +2 and the newt -4.
                const int now = who->IsPartyMember()
                                    ? Fight->Fighters.PeekEffectiveStat(*who, attribute, StatReadMode::Unscaled)
                                    : Stat(*who, attribute).Base;
                const int then = stats[attribute].Base;
                if (now != then)
                    changes += fmt::format(" {} {:+}", ToText(attribute), now - then);
            }
            if (!changes.empty())
                told += name + changes + "; ";
        }
        for (const CombatantPtr& helper : Fight->State.Encounter.Party)
            if (std::ranges::find(before.fighters, helper.get(), &Before::Fighter::who) == before.fighters.end())
                told += fmt::format("{} comes; ", helper->Creature);
        for (const BoardCell cell : CombatGrid::ByRow)
            if (Fight->State.Board.Grid.TerrainAt(cell) != before.grid.TerrainAt(cell))
                told += fmt::format("{} at {},{}; ", ToText(Fight->State.Board.Grid.TerrainAt(cell)), cell.Column,
                                    cell.Row);
        // Taking the pack out while asking resets it, or the next spell in the loop would be told
        // to have opened one as well.
        if (std::exchange(Ear->StolenPack, nullptr))
            told += "a pack is open; ";
        const auto sword = Fight->Fighters.GearOf(Member(1), ObjectType::Sword);
        if (sword && (sword->Flags & ItemFlags::IronBlazed) != ItemFlags{})
            told += "a sword glows; ";
        // Cuts the last "; ". "A -3; " has 6 characters and keeps 4; the minimum keeps the
        // subtraction from wrapping round when nothing was told.
        return told.substr(0, told.size() - std::min<std::size_t>(told.size(), 2));
    }
};

TEST_F(FightCastsTest, EachSpellDoesWhatItSaysForWhatItCosts)
{
    // Looked up with `at`, which throws for an id without a line, so a spell added to the data
    // needs its line here unless it is a field spell. The empty text for 5 still demands that the
    // cast is `Done` and paid for.
    const std::map<int, std::string_view> expected{
        {1, "15 comes"},                                                  // Kitchen Fog
        {3, "A under 3 for 4 AccuracyMelee -20"},                         // Sooty Eyes
        {4, "A -3"},                                                      // Hot Spoon
        {5, ""},                                                          // Kettle Spark
        {6, "Tansy under 6 for 15"},                                      // Pot Lid
        {7, "Tansy +8"},                                                  // Morning Tea
        {9, "A -32 dead"},                                                // Grave Manners
        {10, "A -1"},                                                     // Thimble Rain
        {12, "a pack is open"},                                           // Light Fingers
        {13, "A under 13 for 2"},                                         // Frost Bite
        {14, "Wall at 3,4"},                                              // Window Pane
        {15, "A -32 dead"},                                               // Last Nudge
        {16, "A -3"},                                                     // Sweep
        {19, "A -6"},                                                     // Needle Storm
        {20, "A -32 dead"},                                               // Turned Tide
        {21, "A -32 dead; B -32 dead"},                                   // Kitchen Temper
        {22, "A -5"},                                                     // Hornet Temper
        {23, "Tansy under 23 for 2"},                                     // Shell Skin
        {24, "Trap at 3,4"},                                              // Salt Line
        {25, "a sword glows"},                                            // Warm Blade
        {27, "A at 3,9"},                                                 // Big Sneeze
        {28, "A -12; B -12"},                                             // Coal Shower
        {29, "27 comes"},                                                 // Moth Call
        {30, "A at 3,3"},                                                 // Come Here
        {31, "A under 31 for 2"},                                         // Muddle
        {32, "A dead at -1,-1"},                                          // Good Night
        {33, "A -4"},                                                     // Loud Lid
        {36, "A -4 under 13 for 4"},                                      // Cold Feet
        {37, "Wreck at 0,10; Open at 1,10; Open at 2,10; Wreck at 3,10"}, // Crack the Red Stone
        {38, "Burning at 3,4"},                                           // Kitchen Fire
        {39, "A -2"},                                                     // Hard Crumbs
        {40, "A -10"},                                                    // Table Quake
        {41, "A -5"},                                                     // Pepper Cloud
        {42, "Anise Strength +2; A Strength -4"},                         // Borrowed Strength
        {43, "Tansy +10"},                                                // Mend the Pot
        {44, "A -20; B -16"},                                             // Hopping Spark
        {45, "A -6"},                                                     // Ice Ladle
        {46, "30 comes"},                                                 // Crab Call
        {47, "A -32 dead"},                                               // one without a name
    };
    constexpr BoardCell crystal{0, 10};
    // A pair in row 10, away from all the fighters. Aiming at the one in column 0 wrecks both and
    // opens columns 1 and 2 between them, as the line for spell 37 says.
    const TrapElement crystals[] = {{7, 0, 10}, {7, 3, 10}};
    for (const auto& [id, spell] : Files.Spells.Spells) {
        if (FieldSpells::IsFieldSpell(id))
            continue;
        SCOPED_TRACE(fmt::format("{} \"{}\"", id, spell.Name));
        // Every spell gets a fight of its own, so no wound, effect or wall from the one before
        // gets into its result.
        Begin(TrapPuzzle(crystals, false));
        using SpellTargetingRules::Aim;
        const Aim kind = SpellTargetingRules::AimOf(spell.TargetingType);
        // Target and cell are both filled in, whichever the spell asks for. Only spells for a
        // named character go to Tansy; the others get the first newt and the free cell 3,4, or the
        // crystal.
        const AimedAt aim{.Target = kind == Aim::NamedCharacter ? &Member(1) : &Enemy(0),
                          .Cell = kind == Aim::Crystal ? crystal : BoardCell{3, 4}};
        // This and the changes below come before `Remember`, so that they belong to the starting
        // state and are not told as the work of the spell.
        if (kind == Aim::DownedActor)
            Fight->Harm.Kill(Enemy(0), CombatEncounter::Fall::Shown);
        if (id == SpellIds::GravewalkersDoom)
            Enemy(0).Creature = CreatureIds::Gravewalker;
        // Gives healing something to fill: at full health the +8 and +10 in the table could not
        // show. `WriteBack` then brings the character's own record in line with the fighter.
        Member(1).Health -= 30;
        Fight->Fighters.WriteBack(Member(1));
        const Before before = Remember();
        const int pool = Member(0).Health + Member(0).Stamina;
        EXPECT_EQ(Fight->Orders.Cast(id, spell.MinimumCost, aim), Done);
        EXPECT_EQ(WhatCameOf(before), expected.at(id));
        const int strikes = id == SpellIds::TempestOfWrath ? 4 : 0; // the tempest costs her at each strike
        // The tempest is checked against 3 points for each of 4 strikes, 12 in all, instead of its
        // minimum cost.
        EXPECT_EQ(pool - Member(0).Health - Member(0).Stamina, strikes > 0 ? 3 * strikes : spell.MinimumCost);
    }
}

TEST_F(FightCastsTest, OnHerselfASpellLastsAsLongAsItsPowerPays)
{
    const Spell& shellSkin = Files.Spells.Spells.at(SpellIds::WyrmHide);
    ASSERT_EQ(Fight->Orders.Cast(SpellIds::WyrmHide, shellSkin.MinimumCost, {.Target = &Member(0)}), Done);
    // The slot is set by the cast, which is why the cast above is asserted and not merely
    // expected. Counting the effect down as her own turn ends would already show here as 1.
    EXPECT_EQ(Fight->State.Encounter.Effects[Member(0).ActiveEffectSlot]->Duration, 2);
}

TEST_F(FightCastsTest, WhatSomebodyDrinksWhileAPackIsStolenHelpsHim)
{
    Member(1).Health = 10;
    Fight->Fighters.WriteBack(Member(1));
    // Runs in the middle of the cast and changes the character's record, not the fighter. Health
    // going from 10 to 20 shows that the fight reads the record again once the pack is closed.
    Ear->WhilePackIsOpen = [&] { Stat(Member(1), ActorAttribute::Health).Base = 20; };
    Fight->Orders.Cast(SpellIds::Shadowpilfer, Files.Spells.Spells.at(SpellIds::Shadowpilfer).MinimumCost,
                       {.Target = &Enemy(0)});
    EXPECT_EQ(Member(1).Health, 20);
}

TEST_F(FightCastsTest, OrdersAreRefusedThatCantBeCarriedOut)
{
    // A refusal must cost nothing: the turn goes on and the pool stays as it was. This also lets
    // the calls below follow one another without `Give`.
    const auto refused = [&](int spell, int power, const AimedAt& aim) {
        const int pool = Member(0).Health + Member(0).Stamina;
        EXPECT_EQ(Fight->Orders.Cast(spell, power, aim), Refused) << spell;
        EXPECT_TRUE(Fight->Orders.Acting());
        EXPECT_EQ(Member(0).Health + Member(0).Stamina, pool);
    };
    refused(99, 5, {.Target = &Enemy(0)});
    refused(SpellIds::Emberlash, 2, {.Target = &Enemy(0)}); // too little
    refused(SpellIds::Emberlash, 21, {.Target = &Enemy(0)});
    refused(SpellIds::Emberlash, -5, {.Target = &Enemy(0)});
    // Next come wrong aims: a friend, a cell where a fighter is wanted, a cell that is taken, and
    // one off the board.
    refused(SpellIds::Emberlash, 5, {.Target = &Member(1)});
    refused(SpellIds::Emberlash, 5, {.Cell = BoardCell{3, 4}});
    refused(SpellIds::Glassward, 5, {.Cell = Enemy(0).Cell});
    refused(SpellIds::Glassward, 5, {.Cell = BoardCell{3, 99}});
    Fight->State.Board.Grid.SetTerrain({5, 5}, CombatTerrain::Burning);
    refused(SpellIds::Glassward, 5, {.Cell = BoardCell{5, 5}}); // nothing comes up there
    refused(SpellIds::VeilOfMurk, 8, {.Target = &Member(1)});   // where?
    refused(SpellIds::WickShine, 5, {.Target = &Member(1)});    // for the road
    refused(SpellIds::Stillsleep, 30, {.Target = &Enemy(0)});   // it lives
    refused(SpellIds::DuskHalo, 5, {.Cell = BoardCell{3, 4}});  // no crystal
    // Halfway between Anise at 3,2 and her target at 3,6. Moved on to 3,3, the same newt stands
    // right beside her and becomes the target that is too near.
    Put(Enemy(1), {3, 4});
    refused(SpellIds::Emberlash, 5, {.Target = &Enemy(0)}); // hidden
    Put(Enemy(1), {3, 3});
    refused(SpellIds::Emberlash, 5, {.Target = &Enemy(1)}); // too near for magic
}

TEST_F(FightCastsTest, MissesAreTold)
{
    // Changed before `Begin`, so that the fight is opened with it. The spell now has to roll to
    // hit, which lets the test tell a failed roll from a spell without effect.
    Files.Spells.Spells.at(SpellIds::VigourLeech).TargetingType = 0; // like a shot
    Begin();
    GameOptions::Enhanced.Set(true); // or nobody reads it
    // Empties the log after reading, so each call returns only the lines written since the last
    // one.
    const auto told = [this] {
        const auto lines = Fight->State.Log.Last(9, 9);
        Fight->State.Log.Clear();
        return fmt::format("{}", fmt::join(lines, ", "));
    };
    Roll({99});
    // Goes straight to `Shots` and not through `Orders`, so Anise keeps her turn for the cast that
    // follows.
    Fight->Shots.Shoot(Member(2), Enemy(0), 0);
    EXPECT_EQ(told(), Fight->Fighters.NameOf(Member(2)) + " shoots A: a miss");
    EXPECT_EQ(Fight->Orders.Cast(SpellIds::Emberlash, 6, {.Target = &Enemy(0)}), Missed);
    EXPECT_EQ(told(), "Anise casts at A: a miss");
    Give(Member(0));
    // The result is `Missed`, yet no line may appear: a player would take "a miss" to mean that
    // nothing happened.
    EXPECT_EQ(Fight->Orders.Cast(SpellIds::VigourLeech, 8, {.Target = &Enemy(0)}), Missed);
    EXPECT_EQ(told(), "") << "it works all the same";
}

TEST_F(FightCastsTest, ChancesAreWhatTheRulesGive)
{
    Files.Spells.Spells.at(SpellIds::VigourLeech).TargetingType = 0; // like a shot
    Begin();
    const auto chances = [this] {
        // Fetched on every call because `Begin` opens another fight between the two uses.
        const FightForecasts& forecasts = Fight->Forecasts;
        return std::pair(forecasts.ChanceOfShot(Member(2), Enemy(0), 0),
                         forecasts.ChanceOfSpell(Member(0), Enemy(0), SpellIds::Emberlash, 5));
    };
    // With 150 the chance would pass 100 if it were not capped; both forecasts have to stop at
    // 100.
    Stat(Member(2), ActorAttribute::AccuracyCrossbow).Base = Stat(Member(0), ActorAttribute::AccuracyCasting).Base =
        150;
    EXPECT_EQ(chances(), std::pair(std::optional(100), std::optional(100)));
    // No number at all, which is not the same as 0: this spell works even when its roll fails, so
    // a chance to hit would mislead. The blocked shots below do give 0.
    EXPECT_EQ(Fight->Forecasts.ChanceOfSpell(Member(0), Enemy(0), SpellIds::VigourLeech, 5), std::nullopt);
    // The beam runs along row 4 from column 0 to 7. Both shooters stand above it in rows 1 and 2
    // and the newt below it in row 6, so neither can get round it.
    const TrapElement crystals[] = {{TrapElementIds::RedCrystal, 0, 4}, {TrapElementIds::RedCrystal, 7, 4}};
    Begin(TrapPuzzle(crystals, false));
    EXPECT_EQ(chances(), std::pair(std::optional(0), std::optional(0))) << "a beam is in the way";
}

TEST_F(FightCastsTest, WhatIsThrownAtAWallComesBack)
{
    // Counts from the full pool and not from a snapshot, which works because both fighters start
    // unhurt.
    const auto lost = [&](Combatant& who) {
        const auto [health, stamina] = Fight->Fighters.PoolOf(who);
        return health.Max + stamina.Max - who.Health - who.Stamina;
    };
    Fight->State.Board.Grid.SetTileEffect({3, 4}, CombatTerrain::Wall, 5);
    EXPECT_EQ(Fight->Orders.Cast(SpellIds::Emberlash, 8, {.Target = &Enemy(0)}), Done);
    EXPECT_EQ(lost(Enemy(0)), 0);
    // 8 points of power are paid and the same 8 come back as harm, 16 together. With the wall
    // gone, the second cast does its 8 to the newt instead.
    EXPECT_EQ(lost(Member(0)), 8 + 8) << "the price, and the coals";

    Give(Member(0));
    Fight->State.Board.Grid.SetTileEffect({3, 4}, CombatTerrain::Open, CombatGrid::NoEffect);
    EXPECT_EQ(Fight->Orders.Cast(SpellIds::Emberlash, 8, {.Target = &Enemy(0)}), Done);
    EXPECT_EQ(lost(Enemy(0)), 8);
}

TEST_F(FightCastsTest, MinersRiseAgainUnlessTheyArePutToRest)
{
    Combatant& miner = Enemy(0);
    Enemy(1).Creature = miner.Creature = CreatureIds::Gravewalker;
    Enemy(1).Set(CombatantFlags::Parry);
    // Plays up to the given number of rounds and stops as soon as the miner stands. Clearing
    // `Ready` on everybody leaves no one to act, so each call runs on into another round instead
    // of stopping at a turn still open.
    const auto risesIn = [&](int rounds) {
        for (; rounds > 0 && miner.IsDead(); rounds--) {
            for (Combatant* who : Fight->State.Encounter.AllCombatants())
                who->Clear(CombatantFlags::Ready);
            Finish(Fight->AdvanceToPartyTurnAsync([](CombatantPtr) { return Task<>(); }));
        }
        return !miner.IsDead();
    };
    const auto strikeDown = [&] {
        // Next to Anise, within reach of a thrust, and with a single point left, so that any hit
        // is enough. All this is set each time because the miner has risen in between.
        Put(miner, {3, 3});
        miner.Health = 1;
        miner.Stamina = 0;
        Roll({0});
        Give(Member(0));
        EXPECT_EQ(Fight->Orders.Thrust(miner), Done);
        EXPECT_TRUE(miner.IsDead());
    };
    strikeDown();
    EXPECT_TRUE(risesIn(12));
    strikeDown();
    Give(Member(0));
    // Cast at the body, since this spell is refused on the living. The same 12 rounds that were
    // enough to rise before must now pass without it.
    EXPECT_EQ(Fight->Orders.Cast(SpellIds::Stillsleep, 30, {.Target = &miner}), Done);
    EXPECT_FALSE(risesIn(12));
}

TEST_F(FightCastsTest, HelpersComeWhileThereIsRoom)
{
    const auto& party = Fight->State.Encounter.Party;
    // Item 11 brings two helpers for one charge, each with its own call and cell. The turn stays
    // open after the first and ends with the second, and `Variable` goes from 4 to 3.
    const auto put = [&](int column) { return Fight->Orders.Use(11, {.Cell = BoardCell{column, 4}}); };
    Give(Member(0));
    EXPECT_EQ(put(0), Refused) << "she has none";
    const auto lanterns = std::make_shared<RuntimeItem>();
    lanterns->ObjectId = 11;
    lanterns->Variable = 4;
    Fight->Fighters.PackOf(Member(0))->Items.push_back(lanterns);

    EXPECT_EQ(put(0), Done);
    EXPECT_TRUE(Fight->Orders.Acting()) << "two of them come";
    EXPECT_EQ(put(0), Refused) << "the first one stands there";
    EXPECT_EQ(put(1), Done);
    EXPECT_FALSE(Fight->Orders.Acting());
    EXPECT_EQ(lanterns->Variable, 3);
    EXPECT_FALSE(party.back()->CanTakeTurn()) << "in the next round";

    Give(Member(0));
    EXPECT_EQ(Fight->Orders.Cast(SpellIds::VeilOfMurk, 8, {&Member(1), BoardCell{2, 4}}), Done);
    // The reference stays good while the list grows, because the list holds pointers and the
    // fighter itself does not move.
    const Combatant& decoy = *party.back();
    EXPECT_EQ(decoy.Creature, Member(1).Creature);
    EXPECT_FALSE(decoy.CanAct());
    Give(Member(0));
    put(3);
    // Three members, two helpers, the decoy and one more helper make 7. The second helper of that
    // pair finds no room, so dialog 145 comes up and the turn ends.
    EXPECT_EQ(party.size(), 7u);
    put(4);
    EXPECT_EQ(Ear->Dialogs, std::vector{145});
    EXPECT_FALSE(Fight->Orders.Acting()) << "nothing else could be done with it";
    const int left = lanterns->Variable;
    Fight->State.Encounter.BeginRound(&Fight->State.Board.Grid);
    Give(Member(0));
    // The party is still full, so this use brings nobody and must not take a charge.
    put(5);
    EXPECT_EQ(lanterns->Variable, left) << "nobody has come";
    // With the round begun above this makes three, after which the decoy must be gone and its cell
    // free for others.
    for (int round = 0; round < 2; round++)
        Fight->State.Encounter.BeginRound(&Fight->State.Board.Grid);
    EXPECT_TRUE(decoy.IsDead()) << "it goes with its spell";
    EXPECT_FALSE(Fight->State.Board.Grid.IsOccupied({2, 4}));
}

TEST_F(FightCastsTest, AnEchoMakesTheNextSpellThatHitsStronger)
{
    const auto bell = std::make_shared<RuntimeItem>();
    bell->ObjectId = 13;
    bell->Variable = 1;
    Fight->Fighters.PackOf(Member(0))->Items.push_back(bell);
    // Tried too near first: the bell has a single charge, and the use from 3,6 succeeds only if
    // the refusal left it alone.
    Put(Enemy(0), {3, 3});
    EXPECT_EQ(Fight->Orders.Use(13, {}), Refused) << "too near for magic";
    Put(Enemy(0), {3, 6});
    EXPECT_EQ(Fight->Orders.Use(13, {}), Done);
    const auto harm = [&] {
        Give(Member(0));
        const int before = Enemy(0).Health + Enemy(0).Stamina;
        Fight->Orders.Cast(SpellIds::Emberlash, 6, {.Target = &Enemy(0)});
        return before - Enemy(0).Health - Enemy(0).Stamina;
    };
    // A miss must not use up the echo. The first hit after it does 9 instead of 6, half as much
    // again, and the one after that is back to 6.
    Roll({99});
    EXPECT_EQ(harm(), 0);
    Roll({0});
    EXPECT_EQ(harm(), 9);
    EXPECT_EQ(harm(), 6);
}

TEST_F(FightCastsTest, WhatAMonsterBreathesBringsCrystalsDown)
{
    const TrapElement crystals[] = {{TrapElementIds::RedCrystal, 3, 4}, {TrapElementIds::RedCrystal, 6, 4}};
    Begin(TrapPuzzle(crystals, false));
    const auto stand = [this] { return Fight->State.Board.ElementAt({3, 4})->IsCrystal(); };
    // The crystal at 3,4 stands between the newt at 3,6 and Anise at 3,2. Both strikes take the
    // same path and differ only in `FlightEffect`, so that alone decides whether it falls.
    Fight->Shots.StrikeFromAfar(Enemy(0), Member(0), {.FlightEffect = CombatEffectSprite::GenericSpell});
    EXPECT_TRUE(stand());
    Fight->Shots.StrikeFromAfar(Enemy(0), Member(0), {.FlightEffect = CombatEffectSprite::Emberlash});
    EXPECT_FALSE(stand());
}

TEST_F(FightCastsTest, AStaffLosesAChargeAndNobodyPays)
{
    const RuntimeItemPtr staff = Fight->Fighters.PackOf(Member(0))->Items.front();
    ASSERT_EQ(staff->ObjectId, 2);
    const int charges = staff->Variable, pool = Member(0).Health + Member(0).Stamina;
    EXPECT_EQ(Fight->Orders.Use(2, {.Target = &Enemy(0)}), Done);
    EXPECT_EQ(staff->Variable, charges - 1);
    EXPECT_EQ(Member(0).Health + Member(0).Stamina, pool);
    // She gets her turn back first, so that the refusal can only come from the staff no longer
    // being equipped.
    Give(Member(0));
    staff->Clear(ItemFlags::Equipped);
    EXPECT_EQ(Fight->Orders.Use(2, {.Target = &Enemy(0)}), Refused) << "she doesn't hold it";
}
