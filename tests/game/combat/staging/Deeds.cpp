/*
 * Plays small fights and compares what is seen and heard of them, as lines of text in their order,
 * with what is expected. The rules settle a blow, shot or spell at once, and only a redraw of the
 * arena starts to show it; so a test first calls the rules, then redraws, then plays frames until
 * the arena is no longer busy. Audience collects the lines: sounds and floating texts reach it
 * through services it puts in place, while figures and flying things are found by comparing the
 * scene with the last look at it.
 */
#include "engine/base/Files.hpp"
#include "engine/base/Text.hpp"
#include "engine/graphics/MeshRenderer.hpp"
#include "engine/scene/Scene.hpp"
#include "game/audio/IMenuSoundService.hpp"
#include "game/combat/fight/CombatRuntime.hpp"
#include "game/combat/rules/monsters/MonsterTurnResolver.hpp"
#include "game/combat/staging/BoardDeeds.hpp"
#include "game/combat/staging/BoardFlights.hpp"
#include "game/combat/staging/IArena.hpp"
#include "game/combat/staging/effects/LingeringSpellVfx.hpp"
#include "game/content/mods/ModLayers.hpp"
#include "game/options/GameOptions.hpp"
#include "game/records/creatures/CreatureIds.hpp"
#include "game/resources/ResourceProviderFactory.hpp"
#include "game/resources/creatures/CreatureExporter.hpp"
#include "game/ui/travel/ITravelScreen.hpp"
#include "sample/writer/GameFiles.hpp"
#include "tests/game/combat/staging/NewtsAtTheQuarry.hpp"
#include "tests/support/LeaveAtEachWait.hpp"
#include "tests/support/TestFolder.hpp"
#include "tools/dev/Duel.hpp"

#include <malloc.h>

namespace Quillmere {

/// Writes down what one sees and hears of a fight, in its order.
struct Audience {
    // Takes the place of the game's sound service, so that a sound becomes a line such as "sound
    // 65" instead of being played.
    struct Sounds final : IMenuSoundService {
        explicit Sounds(Audience& audience) : audience(audience) {}
        void Cue(int sound, int) override
        {
            constexpr std::array storm{17, 21}; // it rolls whenever it likes
            if (std::ranges::find(storm, sound) == storm.end())
                audience.Tell(fmt::format("sound {}", sound));
        }

        Audience& audience;
    };
    struct Screen final : ITravelScreen {
        explicit Screen(Audience& audience) : audience(audience) {}
        void FloatText(FloatingText text) override { audience.Tell("\"" + text.Text + "\""); }

        Audience& audience;
    };
    // Declared before newts, as members are initialised in the order of their declaration: the
    // services that newts gets may call Tell while the quarry is still being built, and Tell reads
    // isWatching first.
    std::vector<std::string> told;
    bool isWatching = false;
    NewtsAtTheQuarry newts{[this](Services& s) {
        s.Put<IMenuSoundService>(std::make_shared<Sounds>(*this));
        s.Put<ITravelScreen>(std::make_shared<Screen>(*this));
    }};
    // What Look compares with: the last state of each fighter by his name in the tales, and in
    // flying the names of the things that were in the air or on the ground. The maps are ordered
    // by address, so two fighters who change in the same look are told in no fixed order.
    std::map<const Combatant*, std::string> names, doing;
    std::set<std::string> flying;

    Audience()
    {
        newts.Meet();
        const CombatEncounter& all = Fight().State.Encounter;
        for (std::size_t i = 0; i < all.Party.size(); i++)
            names[all.Party[i].get()] = fmt::format("member {}", i);
        for (std::size_t i = 0; i < all.Enemies.size(); i++)
            names[all.Enemies[i].get()] = fmt::format("newt {}", i);
        // The first look fills doing and flying with how things stand at the start. Its lines are
        // thrown away, so a tale holds only what changes afterwards.
        Look();
        told.clear();
        isWatching = true;
    }
    CombatRuntime& Fight() { return *newts.fights.Current->Runtime; }
    Combatant& Member(std::size_t i) { return *Fight().State.Encounter.Party.at(i); }
    Combatant& Newt(std::size_t i) { return *Fight().State.Encounter.Enemies.at(i); }
    // Adds a line for something that comes as an event, not as a picture. Look runs first, so a
    // change in the scene that nobody has looked at yet is told before the sound or text that
    // follows it. Look writes to told itself and doesn't come back here.
    void Tell(std::string what)
    {
        if (!isWatching)
            return;
        Look(); // what one saw before
        told.push_back(std::move(what));
    }
    /// Somebody with a crossbow.
    Combatant& Shooter()
    {
        // Somebody in the party must have a crossbow, as the result of the search is used without
        // a check for the end. In the tales it is member 1.
        const auto& party = Fight().State.Encounter.Party;
        return **std::ranges::find_if(party, [&](const CombatantPtr& who) {
            return Fight().Fighters.GearOf(*who, ObjectType::Crossbow).has_value();
        });
    }
    /// Dice that give this for ever.
    void Roll(int number)
    {
        // The number is cut to what the die can give: Roll(99) yields 99 of 100 but 5 of 6, and
        // Roll(0) yields 0. The inner max keeps the upper limit at 0 or more when below is 0,
        // since std::clamp must not get a lower limit above the upper one.
        Fight().State.Rnd = [number](int below) { return std::clamp(number, 0, std::max(below - 1, 0)); };
    }

    /// Traps on the ground, which somebody can see.
    void SetTraps(std::initializer_list<BoardCell> cells)
    {
        for (const BoardCell cell : cells)
            Fight().State.Board.Grid.SetTileEffect(cell, CombatTerrain::Trap, 5);
        // One pass draws the traps, and clearing told afterwards keeps their appearance out of the
        // tale. They stay in flying, which is why a tale can say later that one "is down".
        Watch(1.0 / 60);
        told.clear();
    }

    /// Lets a foe leave the field two cells away.
    void Flee(Combatant& foe)
    {
        // The flag and the destination have to be there before the turn is taken. Two rows on
        // means that a trap one or two steps ahead lies on his way.
        foe.Set(CombatantFlags::Fleeing);
        foe.FleeDestination = foe.Cell + BoardStep{0, 2};
        Fight().Monsters.TakeTurn(foe);
    }

    // Turns the scene into words. Each fighter gets one state, and each flying or lying thing a
    // name; whatever differs from the last look is added to told. It may be called several times
    // in a frame, as a second look at an unchanged scene adds nothing.
    void Look()
    {
        // A test may have torn down the zone or ended the fight by now, and then there is nothing
        // to look at.
        if (!newts.world.Scene() || !newts.fights.Current)
            return;
        SceneObject& zone = *newts.world.Scene()->Root;
        const auto boards = zone.FindAll<BoardFigures>();
        for (const auto& [who, name] : names) {
            const CreatureFigure* const figure = boards.empty() ? nullptr : boards.front()->FigureOf(*who);
            std::string now = "is gone";
            if (figure) {
                const auto kind = figure->Wanted().Kind;
                // The first case that fits wins. An animation that plays hides the rest, so a
                // dying newt reads "death" and only later "lies". The rules move a fighter to his
                // new cell before his figure gets there, so a figure more than 3 away from its
                // cell "runs away", even if it merely walks. Somebody with a negative row has left
                // the board and isn't measured.
                now = figure->IsPlaying()                    ? fmt::format("{}", Lower(ToText(kind)))
                      : kind == CreatureAnimationKind::Death ? "lies"
                      : who->Cell.Row >= 0 && Length(figure->Place() - PlaceOf(*who)) > 3 ? "runs away"
                                                                                          : "stands";
            }
            // The new state is remembered even when it isn't told. "Stands" never makes a line,
            // but it separates two equal states: whoever swings, stands and swings again is told
            // twice.
            if (std::exchange(doing[who], now) != now && now != "stands")
                told.push_back(name + " " + now);
        }
        std::set<std::string> seen;
        for (const BoardFlights* const flights : zone.FindAll<BoardFlights>()) {
            for (const auto& thing : flights->Object().Children()) {
                // The prefix "Effect " has 7 characters, so "Effect quarrel in the air" becomes
                // "quarrel in the air". Drawn shadows are left out, since they belong to one of
                // the two looks only. Other children count if they bear the name of a known spell
                // visual, and are passed over if not.
                if (thing->name.starts_with("Effect ") && thing->name.find("shadow") == std::string::npos)
                    seen.insert(thing->name.substr(7));
                else if (std::ranges::any_of(Tools::Duel::Visuals(), [&](const SpellVisual& visual) {
                             return ToText(visual.Kind) == thing->name;
                         }))
                    seen.insert(thing->name);
            }
        }
        // What is new comes before what is gone, so when a crystal bursts its shards are told
        // first and "red crystal is down" after them. As names are kept in a set, two things of
        // the same name are told once, and are down only when both have gone.
        for (const std::string& thing : seen)
            if (!flying.contains(thing))
                told.push_back(thing);
        for (const std::string& thing : flying)
            if (!seen.contains(thing))
                told.push_back(thing + " is down");
        flying = seen;
    }
    Vec3 PlaceOf(const Combatant& who) { return newts.fights.Current->Board->PlaceOf(who.Cell); }

    // Starts what the rules have left to show and plays it to its end, one frame at a time with a
    // look after each. At least one frame is played even if the arena isn't busy, which is what
    // draws a newly set trap or wall. The result holds all lines since told was last cleared, not
    // only those of this call.
    std::vector<std::string> Watch(double frame)
    {
        newts.arena.Redraw();
        for (int i = 0; i == 0 || newts.arena.IsBusy(); i++) {
            newts.game.Frames(1, frame);
            Look();
            // Without a limit a deed that never finishes would hang the whole run; here it ends as
            // a failure after some 5000 frames.
            if (i > 5000) {
                ADD_FAILURE() << "it never ends";
                break;
            }
        }
        return told;
    }
};

// One row of the table below: a title, what the rules are made to do, and the lines that must
// follow from it. A line in inner quotes, such as "\"30\"", is a floating text.
struct Tale {
    const char* what;
    std::function<void(Audience&)> happens;
    std::vector<std::string> told;
};
// GoogleTest finds this by the type of its argument and prints the title when a tale fails,
// instead of the bytes of the struct.
void PrintTo(const Tale& tale, std::ostream* to)
{
    *to << tale.what;
}
struct ATale : testing::TestWithParam<Tale> {};

TEST_P(ATale, ReadsTheSameAtAnySpeed)
{
    // Each tale is played in eight new fights, two frame rates times four combat speeds, so no
    // expected line may depend on how many frames fall between two events. The speed is set before
    // the fight is built.
    for (const int framesASecond : {20, 60}) {
        for (const int speed : {0, 1, 2, 3}) {
            SCOPED_TRACE(fmt::format("{} frames a second, combat speed {}", framesASecond, speed));
            GameOptions::CombatSpeed.Set(speed);
            Audience audience;
            GetParam().happens(audience);
            // The rules have done their work by now, yet nothing may have been shown: only the
            // redraw in Watch begins it.
            EXPECT_EQ(audience.told, std::vector<std::string>()) << "before one sees it";
            EXPECT_EQ(audience.Watch(1.0 / framesASecond), GetParam().told);
        }
    }
}

static const Tale Tales[] = {
    {"a blow that kills",
     [](Audience& a) {
         // The order matters here: the sound and the number come when the blow lands, and only
         // after them does the newt fall.
         a.newts.Weaken();
         a.Roll(0);
         a.Fight().Blows.Strike(a.Member(0), a.Newt(0), MeleeAttack::Swing);
     },
     {"member 0 swing", "sound 65", "\"30\"", "newt 0 death", "newt 0 lies"}},
    {"a shot that misses",
     [](Audience& a) {
         // The highest roll and no accuracy make the shot miss. Shoot writes no "miss" of its own,
         // so the tale notes it afterwards, and the text has to wait until the quarrel is down.
         a.Roll(99);
         (*a.Fight().Fighters.StatsOf(a.Shooter()))[ActorAttribute::AccuracyCrossbow] = {};
         a.Fight().Shots.Shoot(a.Shooter(), a.Newt(0), 0);
         a.Fight().Harm.NoteMiss(a.Newt(0));
     },
     {"member 1 crossbow", "sound 68", "quarrel in the air", "quarrel in the air is down", "\"miss\""}},
    {"a shot that hits",
     [](Audience& a) {
         a.Roll(0);
         a.Fight().Shots.Shoot(a.Shooter(), a.Newt(0), 0);
     },
     {"member 1 crossbow", "sound 68", "quarrel in the air", "quarrel in the air is down", "sound 66", "\"9\""}},
    {"two deaths at once",
     [](Audience& a) {
         // The harm to newt 0 has no blow that leads up to it, but its 5 still waits for the
         // thrust that was made before. Both newts are dead by the rules at that point, and they
         // fall one after the other, in the order in which they were struck.
         a.newts.Weaken();
         a.Roll(0);
         a.Fight().Blows.Strike(a.Member(1), a.Newt(1), MeleeAttack::Thrust);
         a.Fight().Harm.Hurt(a.Newt(0), 5);
     },
     {"member 1 thrust", "sound 65", "\"5\"", "\"25\"", "newt 1 death", "newt 1 lies", "newt 0 death", "newt 0 lies"}},
    {"a spell that hops",
     [](Audience& a) {
         // The spell goes on from one newt to the next, so there are two bursts, each gone before
         // the following one appears. The numbers 20 and 16 wait until the last flash is over.
         a.Roll(0);
         a.Fight().Casts.Resolve(
             {.SpellId = SpellIds::Malhunt, .Power = 10, .Caster = &a.Member(0), .Target = &a.Newt(0)});
     },
     {"member 0 cast", "sound 19", "HopBurst", "HopBurst is down", "HopBurst", "HopBurst is down", "StormFlash",
      "StormFlash is down", "\"20\"", "\"16\""}},
    {"a spell that takes somebody away",
     [](Audience& a) {
         // The newt vanishes while the flash is still there, between its beginning and its end, so
         // one doesn't see him disappear from an open field.
         a.Roll(0);
         a.Fight().Casts.Resolve(
             {.SpellId = SpellIds::Stillsleep, .Power = 10, .Caster = &a.Member(0), .Target = &a.Newt(0)});
     },
     {"member 0 windup", "sound 18", "PaletteFlash", "newt 0 is gone", "PaletteFlash is down"}},
    {"a rock that skips",
     [](Audience& a) {
         // With an accuracy of 80 and a roll of 0 the rock hits. It skips on its way, heard as
         // sound 72, and the hit with its number comes only when the rock is down.
         a.Roll(0);
         (*a.Fight().Fighters.StatsOf(a.Newt(0)))[ActorAttribute::AccuracyCrossbow] = {.Base = 80, .Max = 80};
         a.Fight().Shots.Shoot(a.Newt(0), a.Member(0), Quarrels::ThrownRockKind);
     },
     {"newt 0 crossbow", "rock", "sound 72", "rock is down", "sound 73", "sound 66", "\"12\""}},
    {"something flies that this copy has no picture of",
     [](Audience& a) {
         a.Roll(0);
         a.Fight().Shots.Shoot(a.Shooter(), a.Newt(0), 0);
         // Changed after Shoot and before the redraw: the shot is settled already, and only its
         // picture can't be found. Sounds and number must come all the same, with no line for a
         // quarrel.
         a.Shooter().Staging.FlightEffectId = 9999;
     },
     {"member 1 crossbow", "sound 68", "sound 66", "\"9\""}},
    {"a wall that grows when something has come down",
     [](Audience& a) {
         a.Roll(0);
         a.Fight().Shots.Shoot(a.Shooter(), a.Newt(0), 0);
         // The wall is on the grid at once, but it was set after the shot and so may be seen only
         // after the quarrel has landed and its 9 has risen.
         a.Fight().State.Board.Grid.SetTileEffect({0, 0}, CombatTerrain::Wall, 5);
     },
     {"member 1 crossbow", "sound 68", "quarrel in the air", "quarrel in the air is down", "sound 66", "\"9\"",
      "wall that throws spells back"}},
    {"two traps on the way",
     [](Audience& a) {
         Combatant& walker = a.Member(0);
         const BoardCell way[] = {walker.Cell + BoardStep{0, 1}, walker.Cell + BoardStep{0, 2}};
         // Both traps bear the same name, so the first one that goes off makes no "is down" line.
         // That comes with the second, just before its sound, because Tell looks at the scene
         // first.
         a.SetTraps({way[0], way[1]});
         a.Fight().Moves.BeginWalk().WalkPath(walker, way);
     },
     {"member 0 runs away", "sound 29", "\"5\"", "cell that waits is down", "sound 29", "\"5\""}},
    {"a trap on the way of a foe who gets away",
     [](Audience& a) {
         // The trap stops the newt for a moment, in which he counts as standing. Look remembers
         // that without telling it, hence "runs away" a second time when he goes on.
         a.SetTraps({a.Newt(0).Cell + BoardStep{0, 1}});
         a.Flee(a.Newt(0));
     },
     {"newt 0 runs away", "cell that waits is down", "sound 29", "\"5\"", "newt 0 runs away"}},
    {"two cannons on the way to a trap",
     [](Audience& a) {
         a.Roll(0);
         Combatant& walker = a.Member(0);
         const BoardCell way[] = {walker.Cell + BoardStep{0, 1}, walker.Cell + BoardStep{0, 2},
                                  walker.Cell + BoardStep{0, 3}};
         // The trap is on the third cell and the cannons aim along the row of the second, one from
         // each end. The bolts must not overlap: the second is fired only when the burst of the
         // first is over, and the trap goes off last, though the rules knew of all three at once.
         a.SetTraps({way[2]});
         CombatGrid& grid = a.Fight().State.Board.Grid;
         grid.SetTerrain({0, way[1].Row}, CombatTerrain::CannonEast);
         grid.SetTerrain({CombatGrid::Width - 1, way[1].Row}, CombatTerrain::CannonWest);
         a.Fight().Moves.BeginWalk().WalkPath(walker, way);
     },
     {"member 0 runs away",
      "sound 1",
      "sound 10",
      "bolt of magic",
      "bolt of magic is down",
      "sound 1",
      "sound 29",
      "\"20\"",
      "SparkBurst",
      "SparkBurst is down",
      "sound 1",
      "sound 10",
      "bolt of magic",
      "bolt of magic is down",
      "sound 1",
      "sound 29",
      "\"20\"",
      "SparkBurst",
      "SparkBurst is down",
      "cell that waits is down",
      "sound 29",
      "\"5\""}},
    {"a diamond that is pushed before one cannon by somebody who steps before another",
     [](Audience& a) {
         a.Roll(0);
         Combatant& walker = a.Member(0);
         TrapPuzzle& board = a.Fight().State.Board;
         const BoardCell diamond = walker.Cell + BoardStep{0, 1};
         // A thing on the board needs both parts: an element, which says what it is, and the
         // terrain of its cell, which says that it can be pushed.
         board.Elements.push_back({TrapElementIds::DiamondSolid, diamond});
         board.Grid.SetTerrain(diamond, CombatTerrain::Pushable);
         // The step pushes the diamond from its row into the next one, and the walker takes its
         // old cell; a cannon aims along each of the two rows. The first bolt ends at the diamond
         // with no burst and no number, the second hits the walker for 20.
         for (const int row : {diamond.Row, diamond.Row + 1})
             board.Grid.SetTerrain({0, row}, CombatTerrain::CannonEast);
         // Draws the diamond before the step and drops the lines about it, so the tale begins with
         // the push.
         a.Watch(1.0 / 60);
         a.told.clear();
         a.Fight().Moves.BeginWalk().Walk(walker, diamond, 1);
     },
     {"sound 1", "sound 10", "bolt of magic", "bolt of magic is down", "sound 1", "sound 1", "sound 10",
      "bolt of magic", "bolt of magic is down", "sound 1", "sound 29", "\"20\"", "SparkBurst", "SparkBurst is down"}},
    {"a clear diamond that is pushed between a cannon and a crystal",
     [](Audience& a) {
         a.Roll(0);
         Combatant& walker = a.Member(0);
         TrapPuzzle& board = a.Fight().State.Board;
         // The cannon stands one row beyond the diamond, so the push brings the diamond into its
         // line of fire, with the crystal at the far end of the same row. The second crystal is
         // two rows further on, and the cell between them has crystal terrain but no element.
         const BoardCell diamond = walker.Cell + BoardStep{0, 1}, cannon{0, diamond.Row + 1};
         const BoardCell crystal{CombatGrid::Width - 1, cannon.Row}, other = crystal + BoardStep{0, 2};
         board.Elements = {{TrapElementIds::DiamondPassthrough, diamond},
                           {TrapElementIds::RedCrystal, crystal},
                           {TrapElementIds::RedCrystal, other}};
         board.Grid.SetTerrain(diamond, CombatTerrain::Pushable);
         board.Grid.SetTerrain(cannon, CombatTerrain::CannonEast);
         for (const BoardCell cell : {crystal, crystal + BoardStep{0, 1}, other})
             board.Grid.SetTerrain(cell, CombatTerrain::Crystal);
         a.Watch(1.0 / 60);
         a.told.clear();
         a.Fight().Moves.BeginWalk().Walk(walker, diamond, 1);
     },
     {"sound 1", "sound 10", "bolt of magic", "bolt of magic is down", "sound 1", "DiamondFired", "shards of a crystal",
      "red crystal is down", "sound 69", "sound 69", "sound 69", "sound 69", "sound 69", "sound 69", "sound 69",
      "sound 69", "sound 69", "sound 29", "DiamondFired is down"}},
    {"a storm that strikes twice",
     [](Audience& a) {
         // Both strikes, each with flash, sound and burst, are shown before either number. Then
         // the two 20s rise, and the newts fall one after the other.
         a.newts.Weaken();
         a.Roll(0);
         a.Fight().Casts.Resolve(
             {.SpellId = SpellIds::TempestOfWrath, .Power = 10, .Caster = &a.Member(0), .Target = &a.Newt(0)});
     },
     {"member 0 cast", "sound 19", "sound 78", "StormFlash", "StormFlash is down", "sound 29", "SparkBurst",
      "SparkBurst is down", "StormFlash", "StormFlash is down", "sound 29", "SparkBurst", "SparkBurst is down",
      "\"20\"", "\"20\"", "newt 0 death", "newt 0 lies", "newt 1 death", "newt 1 lies"}},
    {"a spell that flies",
     [](Audience& a) {
         a.Roll(0);
         a.Fight().Casts.Resolve(
             {.SpellId = SpellIds::GloomSight, .Power = 10, .Caster = &a.Member(0), .Target = &a.Newt(0)});
     },
     {"member 0 cast", "sound 1", "sound 19", "falling star", "falling star is down", "sound 58", "sound 29",
      "SparkBurst", "SparkBurst is down"}},
    {"a spell that misses, and that a wall throws back",
     [](Audience& a) {
         a.Roll(99);
         CombatGrid& grid = a.Fight().State.Board.Grid;
         // The wall fills the whole row before the newt, on the side of the party, so the spell
         // has to cross it whatever its column.
         for (int column = 0; column < CombatGrid::Width; column++)
             grid.SetTileEffect({column, a.Newt(0).Cell.Row - 1}, CombatTerrain::Wall, 5);
         // The wall is drawn first and its line dropped, or the tale would begin with it.
         a.Watch(1.0 / 60);
         a.told.clear();
         a.Fight().Casts.Resolve(
             {.SpellId = SpellIds::Emberlash, .Power = 10, .Caster = &a.Member(0), .Target = &a.Newt(0)});
     },
     {"member 0 windup", "sound 1", "sound 18", "bolt of magic", "bolt of magic is down", "sound 10", "sound 1",
      "sound 29", "SparkBurst", "SparkBurst is down", "\"10\""}},
    {"a blow of somebody who can't be drawn",
     [](Audience& a) {
         a.Newt(0).Creature = 999;
         // Figures are made when the arena is shown, so it has to be shown again after the
         // creature has changed. No figure can be made for this one, and the newt reads as gone;
         // his blow is still heard and still hurts.
         a.newts.game.Finish(a.newts.arena.ShowArenaAsync(a.newts.fights.Current->Board));
         a.Roll(0);
         a.Fight().Blows.Strike(a.Newt(0), a.Member(0), MeleeAttack::Swing);
     },
     {"newt 0 is gone", "sound 65", "\"11\""}},
};
INSTANTIATE_TEST_SUITE_P(AFight, ATale, testing::ValuesIn(Tales));

TEST(WhatIsSeenOfAFight, AHitColoursWhoeverIsStruckForAMoment)
{
    for (const bool isEnhanced : {false, true}) {
        Audience a;
        GameOptions::Enhanced.Set(isEnhanced);
        a.Roll(0);
        a.Fight().Blows.Strike(a.Member(0), a.Newt(0), MeleeAttack::Swing);
        a.newts.arena.Redraw();
        const CreatureFigure& struck =
            *a.newts.world.Scene()->Root->FindAll<BoardFigures>().front()->FigureOf(a.Newt(0));
        const auto flash = [&] { return struck.Object().Find<MeshRenderer>()->flash.a; };
        // HitRung is set as soon as the hit is seen. One more frame lets the figure and its
        // renderer take it over before they are read.
        a.newts.game.PlayUntil([&] { return struck.HitRung() != 0; });
        a.newts.game.Frames(1);
        // The two looks colour in different ways: one moves the palette to rung 1 and leaves the
        // flash at 0, the other keeps rung 0 and blends in a flash of 0.5.
        EXPECT_EQ(struck.Wanted().Rung, isEnhanced ? 0 : 1) << "by the palette";
        EXPECT_EQ(flash(), isEnhanced ? 0.5f : 0);

        a.Fight().Blows.Strike(a.Newt(0), a.Member(0), MeleeAttack::Thrust); // he strikes back at once
        a.newts.arena.Redraw();
        // Two arena frames are enough for the colour to go, while his own thrust is still being
        // shown. So it neither lasts as long as the arena is busy nor carries over into his next
        // animation.
        a.newts.game.Play(2 / GameOptions::ArenaFramesPerSecond());
        EXPECT_TRUE(a.newts.arena.IsBusy());
        EXPECT_EQ(struck.Wanted().Rung, 0);
        EXPECT_EQ(flash(), 0);
    }
}

TEST(WhatIsSeenOfAFight, ABlowIsHeardWhenTheArmIsDown)
{
    Audience a;
    a.Roll(0);
    a.Fight().Blows.Strike(a.Member(0), a.Newt(0), MeleeAttack::Swing);
    a.newts.arena.Redraw();
    // Stops in the very frame in which the sound is told, which Watch couldn't do, as it plays on
    // to the end.
    a.newts.game.PlayUntil([&] { return std::ranges::count(a.told, "sound 65") > 0; });
    EXPECT_FALSE(a.newts.world.Scene()->Root->FindAll<BoardFigures>().front()->FigureOf(a.Member(0))->IsPlaying());
}

TEST(WhatIsSeenOfAFight, ASpellPullsWhenItsCastersHandsAreUp)
{
    Audience a;
    a.Roll(0);
    const auto& board = *a.newts.world.Scene()->Root->FindAll<BoardFigures>().front();
    const CreatureFigure& pulled = *board.FigureOf(a.Newt(0));
    const Vec3 start = pulled.Place();
    a.Fight().Casts.Resolve(
        {.SpellId = SpellIds::Beckoning, .Power = 10, .Caster = &a.Member(0), .Target = &a.Newt(0)});
    a.newts.arena.Redraw();
    // The rules have moved the newt already, so it is the figure that is watched. When it first
    // stirs the caster's animation must be over, and the sound of the pull must have come once.
    a.newts.game.PlayUntil([&] { return Length(pulled.Place() - start) > 0; });
    EXPECT_FALSE(board.FigureOf(a.Member(0))->IsPlaying());
    EXPECT_EQ(std::ranges::count(a.told, "sound 81"), 1);
}

/// Casts a lasting spell on somebody, and waits until one sees it.
static std::vector<LingeringSpellVfx*> Enchant(Audience& a, Combatant& who)
{
    constexpr int withAHalo = 16;
    a.Fight().State.Encounter.Effects.Register(who, withAHalo, 1, 9);
    a.newts.game.Play(0.2);
    // The scene owns these; the pointers are good only as long as the spell is still shown.
    return a.newts.world.Scene()->Root->FindAll<LingeringSpellVfx>();
}

TEST(WhatIsSeenOfAFight, ALastingSpellWalksWithItsFighter)
{
    Audience a;
    Combatant& walker = a.Member(0);
    const auto looks = Enchant(a, walker);
    ASSERT_EQ(looks.size(), 1u);
    const BoardCell way[] = {walker.Cell + BoardStep{0, 1}, walker.Cell + BoardStep{0, 2}};
    a.Fight().Moves.BeginWalk().WalkPath(walker, way);
    a.newts.arena.Redraw();
    const CreatureFigure& figure = *a.newts.world.Scene()->Root->FindAll<BoardFigures>().front()->FigureOf(walker);
    const Vec3 start = figure.Place();
    for (int frame = 0; a.newts.arena.IsBusy(); frame++) {
        a.newts.game.Frames(1);
        // Checked in each frame and not just at the end, since a spell that lags behind and
        // catches up later would look wrong on the way.
        ASSERT_LT(Length(looks.front()->Object().World().place - figure.Object().World().place), 0.01f) << frame;
    }
    // Had he not walked at all, the check in the loop would have passed for nothing.
    EXPECT_GT(Length(figure.Place() - start), 1);
}

TEST(WhatIsSeenOfAFight, WhatHitsSomebodyOnHisWayIsSeenWhereItHitsHim)
{
    for (const bool isFoe : {false, true}) {
        Audience a;
        a.Roll(0);
        const FightBoard& board = *a.newts.fights.Current->Board;
        Combatant& walker = isFoe ? a.Newt(0) : a.Member(0);
        // Enough to live through two crystals and a bolt, or the walk would end early.
        walker.Health = 1000;
        const BoardCell start = walker.Cell;
        std::vector<BoardCell> way;
        for (int step = 1; step <= 5; step++)
            way.push_back(start + BoardStep{0, isFoe ? -step : step});
        // Foes walk towards lower rows and members towards higher ones. Crystals lie on steps 1
        // and 4, and the cannon aims along the row of step 2; these are the numbers expected
        // below.
        CombatGrid& grid = a.Fight().State.Board.Grid;
        grid.SetTerrain(way[0], CombatTerrain::Crystal);
        grid.SetTerrain({0, way[1].Row}, CombatTerrain::CannonEast);
        grid.SetTerrain(way[3], CombatTerrain::Crystal);
        a.Fight().Moves.BeginWalk().WalkPath(walker, way);
        a.newts.arena.Redraw();

        const auto* const figures = a.newts.world.Scene()->Root->FindAll<BoardFigures>().front();
        std::map<std::string, std::vector<long>> steps; // after how many of them one sees or hears something
        // Runs after each frame. What the look finds new is filed under its name with the distance
        // walked so far, in cells and rounded: a figure 1.9 cells from its start counts as 2
        // steps.
        a.newts.game.PlayUntil([&] {
            a.told.clear();
            a.Look();
            const Vec3 from = board.PlaceOf(start);
            const float walked = Length(figures->FigureOf(walker)->Place() - from);
            for (const std::string& what : a.told)
                steps[what].push_back(std::lround(walked / Length(board.PlaceOf(way[0]) - from)));
            return !a.newts.arena.IsBusy();
        });
        // A name that was never seen gives an empty list here, which fails the comparison.
        EXPECT_EQ(steps["CrystalZap"], (std::vector<long>{1, 4}));
        EXPECT_EQ(steps["bolt of magic"], std::vector<long>{2});
        EXPECT_EQ(steps["SparkBurst"], std::vector<long>{2});
        EXPECT_LT(Length(figures->FigureOf(walker)->Place() - a.PlaceOf(walker)), 1);
    }
}

TEST(WhatIsSeenOfAFight, OneNumberHasGoneBeforeTheNextOneCoversIt)
{
    Audience a;
    Combatant& walker = a.Member(0);
    const BoardCell way[] = {walker.Cell + BoardStep{0, 1}, walker.Cell + BoardStep{0, 2}};
    a.SetTraps({way[0], way[1]});
    a.Fight().Moves.BeginWalk().WalkPath(walker, way);
    a.newts.arena.Redraw();
    std::vector<double> numbers; // when they rose
    a.newts.game.PlayUntil([&] {
        // Taking told away and leaving it empty means that each number is counted once, with the
        // time of the frame in which it rose. Two numbers in one frame would count as one and fail
        // the check of the size.
        if (std::ranges::count(std::exchange(a.told, {}), "\"5\"") > 0)
            numbers.push_back(FrameLoop::Current().Now().seconds);
        return !a.newts.arena.IsBusy();
    });
    constexpr int colours = 8;
    ASSERT_EQ(numbers.size(), 2);
    // A number runs through 8 colours, one for each visual frame, so the second must not rise
    // before that time has passed.
    EXPECT_GE(numbers[1] - numbers[0], colours * SpellVisuals::FrameSeconds);
}

TEST(WhatIsSeenOfAFight, OnlyWhoeverIsStruckDownFallsInTheLogAndOnlyOnce)
{
    for (const bool getsAway : {false, true}) {
        Audience a;
        GameOptions::Enhanced.Set(true); // or nobody reads it
        Combatant& walker = a.Newt(0);
        // With no stamina, two traps of 5 use up a health of 10 exactly, while 100 leaves him
        // alive. Both cases walk the same way and must differ only in the last line of the log.
        walker.Health = getsAway ? 100 : 10;
        walker.Stamina = 0;
        a.SetTraps({walker.Cell + BoardStep{0, 1}, walker.Cell + BoardStep{0, 2}}); // the second one kills
        a.Flee(walker);
        a.Watch(1.0 / 60);
        const FightLog& log = a.Fight().State.Log;
        const std::string name = a.Fight().Fighters.NameOf(walker);
        std::vector<std::string> told{name + ": 5 damage", name + ": 5 damage"};
        if (!getsAway)
            told.push_back(a.Fight().Fighters.FullNameOf(walker) + " falls");
        // As many lines are read from the end as are expected. A second "falls" would push the
        // first damage out of that window, and a "falls" for the one who gets away would push out
        // one of his.
        EXPECT_EQ(log.Last(told.size(), log.Count()), told);
    }
}

TEST(WhatIsSeenOfAFight, ALastingSpellEndsWhenItsFighterIsSeenToBeStruckDown)
{
    Audience a;
    // There must be one to begin with, or the wait below would be over at once.
    ASSERT_EQ(Enchant(a, a.Newt(0)).size(), 1u);
    a.newts.Weaken();
    a.Roll(0);
    a.Fight().Blows.Strike(a.Member(0), a.Newt(0), MeleeAttack::Swing);
    a.newts.arena.Redraw();
    // By the rules the newt is dead as soon as Strike returns, but the spell may only go when the
    // blow is seen to land. The wait ends in the frame in which it has gone, and by then the sound
    // must have been told.
    a.newts.game.PlayUntil([&] { return a.newts.world.Scene()->Root->FindAll<LingeringSpellVfx>().empty(); });
    EXPECT_EQ(std::ranges::count(a.told, "sound 65"), 1) << "the blow has landed";
}

TEST(WhatIsSeenOfAFight, WhatFliesHasADrawnShadowOnlyWhereNothingThrowsOne)
{
    for (const bool isEnhanced : {false, true}) {
        Audience a;
        GameOptions::Enhanced.Set(isEnhanced);
        a.Roll(0);
        a.Fight().Shots.Shoot(a.Shooter(), a.Newt(0), 0);
        a.newts.arena.Redraw();
        std::map<std::string, bool> throwsShadow;
        // The quarrel and its shadow exist only while it flies, so they are gathered frame by
        // frame instead of being looked up at the end.
        a.newts.game.PlayUntil([&] {
            for (const auto& thing : a.newts.world.Scene()->Root->FindAll<BoardFlights>().front()->Object().Children())
                if (thing->name.starts_with("Effect "))
                    throwsShadow[thing->name] = thing->Find<MeshRenderer>()->castsShadow;
            return !a.newts.arena.IsBusy();
        });
        EXPECT_EQ(throwsShadow.contains("Effect shadow of a quarrel"), !isEnhanced);
        EXPECT_EQ(throwsShadow.at("Effect quarrel in the air"), isEnhanced);
    }
}

TEST(WhatIsSeenOfAFight, ABodyIsColouredNoMore)
{
    Audience a;
    a.newts.Weaken();
    a.Roll(0);
    a.Fight().Blows.Strike(a.Member(0), a.Newt(0), MeleeAttack::Swing);
    EXPECT_EQ(a.Watch(1.0 / 60).back(), "newt 0 lies");
    const CreatureFigure& body = *a.newts.world.Scene()->Root->FindAll<BoardFigures>().front()->FigureOf(a.Newt(0));
    // A redraw could start the colour of the last hit again, so the body is watched for 60 frames
    // after it.
    a.newts.arena.Redraw(); // somebody else's turn begins
    for (int frame = 0; frame < 60; frame++) {
        ASSERT_EQ(body.HitRung(), 0) << frame;
        a.newts.game.Frames(1);
    }
}

TEST(WhatIsSeenOfAFight, WhoStepsOverABodyIsNotHiddenByIt)
{
    Audience a;
    a.newts.Weaken();
    a.Roll(0);
    a.Fight().Blows.Strike(a.Member(0), a.Newt(0), MeleeAttack::Swing);
    EXPECT_EQ(a.Watch(1.0 / 60).back(), "newt 0 lies");
    const auto layerOf = [&](const Combatant& who) {
        const auto* const figures = a.newts.world.Scene()->Root->FindAll<BoardFigures>().front();
        return figures->FigureOf(who)->Object().Find<MeshRenderer>()->paintLayer;
    };
    // Who is painted over whom follows from paintLayer, so the body must have the lower one.
    EXPECT_LT(layerOf(a.Newt(0)), layerOf(a.Member(0)));
}

TEST(WhatIsSeenOfAFight, ReadsTheSameInTheNewPicturesOfAMod)
{
    const TestFolder mods;
    Sample::MakeGame(Sample::SampleSources()).WriteModsTo(mods);
    // The mod has to be active before the fight is built, because that is when the creatures get
    // their looks.
    ModLayers::Current().Mods.Active.push_back({.Folder = mods / "same-newts"});
    Audience a;
    const auto& board = *a.newts.world.Scene()->Root->FindAll<BoardFigures>().front();
    // Makes sure that the mod's pictures are in use; otherwise the lines below would only repeat
    // what the usual ones do.
    EXPECT_TRUE(std::dynamic_pointer_cast<PackageCreatureLook>(board.FigureOf(a.Newt(0))->Look));
    a.newts.Weaken();
    a.Roll(0);
    a.Fight().Blows.Strike(a.Newt(0), a.Member(0), MeleeAttack::Thrust);
    a.Fight().Blows.Strike(a.Member(0), a.Newt(1), MeleeAttack::Swing);
    auto seen = a.Watch(1.0 / 60);
    // Both animations are found in the same look, where the order depends on the addresses of the
    // fighters. Sorting the first two lines makes it the same in each run; the rest has a fixed
    // order.
    std::sort(seen.begin(), seen.begin() + 2); // both strike at once
    EXPECT_EQ(seen, (std::vector<std::string>{"member 0 swing", "newt 0 thrust", "sound 65", "sound 65", "\"1\"",
                                              "\"30\"", "newt 1 death", "newt 1 lies"}));
}

TEST(WhatIsSeenOfAFight, ShowsACreatureThatOnlyAModHasPicturesOf)
{
    constexpr int newt = 25, unheardOf = 999;
    const auto game = ResourceProviderFactory::CreateResourceProvider(SampleGame());
    // Borrows the pictures of the newt and files them under the new number. The folder, the sheet
    // and the image all bear that number, next to creature.json.
    const auto pictures = CreatureExporter::Take(*game, newt, CreatureExporter::Pixels::Indexed);
    const TestFolder mod;
    const Path folder = mod / "Creatures/999";
    std::filesystem::create_directories(folder);
    WriteFile(folder / "creature.json", pictures.Creature);
    WriteFile(folder / "999.json", pictures.Sheet);
    WriteFile(folder / "999.png", pictures.Png);
    ModLayers::Current().Mods.Active.push_back({.Folder = mod});
    Audience a;
    a.Newt(0).Creature = unheardOf;
    // Shown again so that a figure is made for the changed creature. In the tales above the same
    // number gives no figure, as no mod has pictures for it there.
    a.newts.game.Finish(a.newts.arena.ShowArenaAsync(a.newts.fights.Current->Board));
    EXPECT_TRUE(a.newts.world.Scene()->Root->FindAll<BoardFigures>().front()->FigureOf(a.Newt(0)));
}

TEST(WhatIsSeenOfAFight, WhoRisesAsSomethingElseLooksLikeIt)
{
    Audience a;
    const auto& board = *a.newts.world.Scene()->Root->FindAll<BoardFigures>().front();
    a.Fight().Harm.Kill(a.Newt(0), CombatEncounter::Fall::Shown);
    // The body has to lie there first, so that the same figure is seen to rise and to change.
    a.Watch(1.0 / 60);
    a.Newt(0).Creature = a.Member(0).Creature;
    a.Newt(0).Clear(CombatantFlags::Dead);
    a.Watch(1.0 / 60);
    ASSERT_TRUE(board.FigureOf(a.Newt(0)));
    // Compares the pointers: fighters of the same creature share one look, so he must have been
    // given that of member 0 and not merely a similar one.
    EXPECT_EQ(board.FigureOf(a.Newt(0))->Look, board.FigureOf(a.Member(0))->Look);
    EXPECT_FALSE(board.FigureOf(a.Newt(0))->IsDown);
}

TEST(WhatIsSeenOfAFight, WhoRisesAgainStandsAndIsHeardBeforeHeWalks)
{
    for (const bool isEnhanced : {false, true}) {
        GameOptions::Enhanced.Set(isEnhanced);
        Audience a;
        Combatant& risen = a.Newt(0);
        risen.Creature = CreatureIds::Gravewalker;
        a.Fight().Harm.Kill(risen, CombatEncounter::Fall::Shown);
        a.Watch(1.0 / 60);
        risen.RevivalCountdown = 0;
        (*risen.Stats)[ActorAttribute::Speed] = {.Base = 20, .Max = 20}; // so he begins the next round
        // Only the current fighter stays ready, so when his turn is over a new round begins and
        // nobody acts in between.
        for (Combatant* const who : a.Fight().State.Encounter.AllCombatants())
            if (who != a.Fight().State.Encounter.Current)
                who->Clear(CombatantFlags::Ready);
        const CreatureFigure& figure = *a.newts.world.Scene()->Root->FindAll<BoardFigures>().front()->FigureOf(risen);
        const Vec3 start = figure.Place();
        a.newts.game.Tap("<Keyboard>/d");
        // Stops when he is heard. By then he must be upright and still where he fell; the last
        // wait then sees him walk off.
        a.newts.game.PlayUntil([&] { return std::ranges::count(a.told, "sound 71") > 0; });
        EXPECT_FALSE(figure.IsDown);
        EXPECT_LT(Length(figure.Place() - start), 1);
        a.newts.game.PlayUntil([&] { return Length(figure.Place() - start) > 1; });
    }
}

TEST(WhatIsSeenOfAFight, NobodyWaitsForLongUntilAFoeHasRunAway)
{
    constexpr double slow = 0.5; // seconds a frame: figures move by less than that
    Audience a;
    a.Fight().Harm.Kill(a.Newt(0), CombatEncounter::Fall::Unseen);
    a.Newt(0).Staging.RunOffPending = true;
    // Watch comes back while he is still running, since his flight doesn't keep the arena busy.
    // Frames of half a second make the difference plain.
    EXPECT_EQ(a.Watch(slow), (std::vector<std::string>{"newt 0 runs away"}));
    const double begun = FrameLoop::Current().Now().realSeconds;
    a.newts.game.PlayUntil([&] {
        a.Look();
        // Told still holds the line from Watch, so there is a last one to read from the first
        // frame on.
        return a.told.back() == "newt 0 is gone";
    });
    EXPECT_GT(FrameLoop::Current().Now().realSeconds, begun + 1) << "he still runs";
}

TEST(WhatIsSeenOfAFight, NobodyRunsAwayStraight)
{
    const auto rolls = [](std::vector<int> numbers) {
        // Hands out the given numbers in turn, whatever the size of the die. A roll too many
        // throws, so Deflection is also held to two of them.
        return [numbers, next = std::size_t{}](int) mutable { return numbers.at(next++); };
    };
    // The results fit 1024 plus the first roll, with the second roll choosing the side: 0 and 0
    // give -1024, while 767 and 1 give 1024 + 767 = 1791. Neither is near 0, which would be
    // straight ahead.
    EXPECT_EQ(BoardDeeds::Deflection(rolls({0, 0})), -1024);
    EXPECT_EQ(BoardDeeds::Deflection(rolls({767, 1})), 1791);
}

/// Blows, flights, falls and an escape at once.
static void RageAll(Audience& a)
{
    a.newts.Weaken();
    a.Roll(0);
    a.Fight().Blows.Strike(a.Member(0), a.Newt(0), MeleeAttack::Swing);
    a.Fight().Shots.Shoot(a.Shooter(), a.Newt(1), 0);
    a.Fight().Shots.Shoot(a.Newt(1), a.Member(2), Quarrels::ThrownRockKind);
    a.Member(2).Staging.RunOffPending = true;
    // Starts it all without playing a frame, so the caller decides how far it gets.
    a.newts.arena.Redraw();
}

TEST(WhatIsSeenOfAFight, EndsWithTheZoneAndWithTheFight)
{
    std::unique_ptr<Audience> audience;
    for (const bool endsZone : {true, false}) {
        LeaveAtEachWait(
            [&] {
                // The old fight has to go before the new one is built; the assignment alone would
                // build the new one while the old one still lives.
                audience.reset();
                audience = std::make_unique<Audience>();
                RageAll(*audience);
                NewtsAtTheQuarry& newts = audience->newts;
                // Says what is waited for and how to leave: by tearing down the zone, or by
                // showing no board at all. Either may come in the middle of a swing, a flight or a
                // fall.
                return Scenario{Until([&] { return !newts.arena.IsBusy(); }), [&newts, endsZone] {
                                    if (endsZone)
                                        newts.world.Teardown();
                                    else
                                        newts.arena.ShowArenaAsync(nullptr).Result();
                                }};
            },
            [&] {
                EXPECT_FALSE(audience->newts.arena.IsBusy());
                // After leaving, a second more is played. A deed that still ran on would add a
                // line in that time.
                const auto told = audience->told.size();
                audience->newts.game.Play(1);
                EXPECT_EQ(audience->told.size(), told) << "nothing comes later";
            });
    }
}

TEST(WhatIsSeenOfAFight, LeavesNothingInMemory)
{
    Audience audience;
    IArena& arena = audience.newts.arena;
    const auto board = audience.newts.fights.Current->Board;
    // Shows the board, a blow and a spell as often as asked, each time to the end so that nothing
    // is under way, and then returns how many bytes of the heap are in use. Told is emptied each
    // time, or its own growth would be counted.
    const auto after = [&](int boards) {
        for (int i = 0; i < boards; i++) {
            audience.newts.game.Finish(arena.ShowArenaAsync(board));
            audience.Fight().Blows.Strike(audience.Member(0), audience.Newt(0), MeleeAttack::Swing);
            arena.PlaySpellVisual({.Kind = SpellVisualKind::SparkBurst, .Spread = 10}, nullptr,
                                  audience.Newt(0).shared_from_this());
            arena.Redraw();
            audience.newts.game.PlayUntil([&] { return !arena.IsBusy(); });
            audience.told.clear();
        }
        return static_cast<double>(mallinfo2().uordblks);
    };
    // The first three boards fill whatever is loaded once and kept. After that 97 more may add no
    // more than 2 percent: with 50 MB in use, 1 MB for all of them together, so even a small loss
    // for each board adds up and shows.
    const double first = after(3);
    EXPECT_LE(after(97), first * 1.02);
}

} // namespace Quillmere
