/*
 * Plays each recorded fight twice, once through the terminal tools and once through the zone's
 * buttons and clicks, and compares how both ended. Recorded turns a file into an encounter, a seed
 * and a list of commands that both ways share. The zone's way finds a place that has the
 * encounter, starts it, sets the seed and translates the commands one turn at a time. Describe
 * turns either fight into text, so that a difference shows up as a readable line.
 */
#include "engine/base/Files.hpp"
#include "game/assets/IResourceProviderService.hpp"
#include "game/core/session/PartyMembers.hpp"
#include "game/core/session/SessionPlace.hpp"
#include "game/core/session/StoryProgress.hpp"
#include "game/world/fights/IEncounters.hpp"
#include "game/world/model/scene/ZoneScene.hpp"
#include "game/world/triggers/ZoneTriggers.hpp"
#include "tests/game/world/fights/FightInZone.hpp"
#include "tests/support/TestFile.hpp"
#include "tools/dev/FightGround.hpp"
#include "tools/dev/FightTeller.hpp"

// The fights that were recorded in the terminal, played again by stones and clicks in the zone.

namespace Quillmere {

namespace {

// The first line gives the encounter and the seed, and both stay 0 if it doesn't match. Of the
// rest only lines with a prompt count: "> cast 3 2 4,5" is kept as "cast 3 2 4,5", while "> ask"
// lines are left out.
struct Recorded {
    int encounter = 0, seed = 0;
    std::vector<std::string> commands;

    explicit Recorded(const Path& file)
    {
        std::istringstream lines(ReadText(file, 1 << 20));
        std::string line;
        std::getline(lines, line);
        std::sscanf(line.c_str(), "Encounter %d, seed %d", &encounter, &seed);
        while (std::getline(lines, line)) {
            if (line.starts_with("> ") && !line.starts_with("> ask"))
                commands.push_back(line.substr(2));
        }
    }
};

/// Where everybody is in the end, and how.
std::string Describe(const CombatRuntime& fight)
{
    // One line for each fighter, such as "P0 at 3,4: 20 and 15", with P for the party and E for
    // enemies. The round at the end also tells apart fights that reach the same state at a
    // different pace.
    std::string all;
    for (const Combatant* who : fight.State.Encounter.AllCombatants()) {
        const auto [slot, isParty] = fight.Fighters.IdentityOf(*who);
        all += fmt::format("{}{} at {},{}: {} and {}{}\n", isParty ? "P" : "E", slot, who->Cell.Column, who->Cell.Row,
                           who->Health, who->Stamina, who->IsDead() ? ", dead" : "");
    }
    return all + fmt::format("in round {}", fight.State.Log.Round);
}

std::string PlayInTerminal(const Recorded& recorded)
{
    Tools::FightGround ground(SampleGame(), SampleSave());
    const auto fight = ground.Open(recorded.encounter, static_cast<std::uint64_t>(recorded.seed));
    Tools::FightTeller teller(fight, [](const std::string&) {});
    // The iterator lives in the closure and moves on with each call, hence mutable; an empty
    // optional tells the teller that the commands are used up.
    teller.Play([next = recorded.commands.begin(), &recorded]() mutable {
        return next == recorded.commands.end() ? std::nullopt : std::optional(*next++);
    });
    ground.Close(*fight);
    return Describe(*fight);
}

struct RecordedFights : testing::Test {
    // Gives the first trigger in the zone whose encounter has this number, or nothing. The
    // session's chapter goes into the loading, so it has to be set before.
    static std::optional<PlacedTrigger> Find(FightInZone& zone, int encounter)
    {
        const auto triggers =
            ZoneTriggers::Load(zone.game.services.Get<IResourceProviderService>(), zone.session.Place.CurrentZone,
                               zone.world.Scene()->Tiles, zone.session.Progress.Chapter);
        for (const auto& [place, tile] : triggers->Tiles()) {
            for (int i = 0; i < std::ssize(*tile->All); i++) {
                const auto found = triggers->EncounterOf((*tile->All)[i]);
                if (found && found->Number == encounter)
                    return PlacedTrigger{tile, i};
            }
        }
        return {};
    }

    /// On open ground, wherever its monsters are at home.
    static void Begin(FightInZone& zone, const Recorded& recorded)
    {
        constexpr auto meadow = "1/10,14:20,20", pit = "2/21,20:10,20";
        // Tries the meadow in chapter 1, the pit, then the meadow in chapter 8. The chapter is set
        // before entering and searching, and goes back to 1 before the fight starts, whichever
        // place has it. If none does, no fight begins and PlayInZone reports that.
        for (const auto& [place, chapter] : {std::pair(meadow, 1), {pit, 1}, {meadow, 8}}) {
            zone.session.Progress.Chapter = chapter;
            zone.Enter(place);
            const auto trigger = Find(zone, recorded.encounter);
            zone.session.Progress.Chapter = 1;
            if (!trigger)
                continue;
            zone.game.services.Get<IEncounters>().StartCombat(*trigger);
            return;
        }
    }

    // Carries out one command: "cast 3 2 4,5" picks spell 3 at power 2, presses the button for
    // casting and clicks the cell 4,5. A verb without a button, such as "swing", goes straight to
    // its targets.
    static void Obey(FightInZone& zone, const std::string& command)
    {
        std::istringstream line(command);
        std::string verb, word;
        line >> verb;
        int number = 0, power = 0;
        if (verb == "cast" || verb == "use")
            line >> number;
        if (verb == "cast")
            line >> power;
        const std::map<std::string, CombatCommand> stones{
            {"rest", CombatCommand::Rest},          {"defend", CombatCommand::Defend},
            {"flee", CombatCommand::BackOrRetreat}, {"shoot", CombatCommand::Shoot},
            {"cast", CombatCommand::Cast},          {"use", CombatCommand::CharacterScreen}};
        // The choices have to be in place before the button is pressed, since the scripted picker
        // answers with them.
        zone.pick->thing = number;
        zone.pick->spell = CastChoice{number, power};
        // Read before any button is pressed; while helpers are being placed, the words are only
        // cells to click.
        const bool isPlacing = zone.menu->isBlank; // helpers who were called already
        if (const auto stone = stones.find(verb); stone != stones.end() && !isPlacing)
            zone.Command(stone->second);
        // Targets are clicked only as long as the fight asks for one, so words left over are
        // ignored.
        while (line >> word && zone.IsAsked()) {
            BoardCell cell;
            if (std::sscanf(word.c_str(), "%d,%d", &cell.Column, &cell.Row) == 2) {
                zone.fights.ClickGround(zone.fights.Current->Board->PlaceOf(cell));
            } else {
                // Digits sort before letters: "2" is the party's slot 2, "C" is the enemies' slot
                // 2.
                const bool isMember = word[0] <= '9';
                const RosterIdentity who{isMember ? word[0] - '0' : word[0] - 'A', isMember};
                zone.fights.ClickCombatant(who, verb != "swing");
            }
            // Lets the click take effect before the loop asks again whether a target is wanted.
            zone.game.Frames(2);
        }
        if (zone.IsAsked() && zone.quarrels->isOpen) { // that one can't be shot at
            zone.quarrels->Cancelled.Raise();
            zone.game.Frames(1);
        }
    }

    static std::string PlayInZone(const Recorded& recorded)
    {
        FightInZone zone;
        Begin(zone, recorded);
        if (!zone.fights.Current)
            return "no fight";
        const auto running = zone.fights.Current;
        // From here on the rolls come from the recorded seed, the same one that the terminal's
        // fight is opened with; what was drawn before no longer matters.
        running->Runtime->State.Rolls = Random(static_cast<std::uint64_t>(recorded.seed));
        for (const std::string& command : recorded.commands) {
            zone.PlayToNextTurn();
            if (!zone.fights.Current)
                break;
            Obey(zone, command);
        }
        zone.PlayToNextTurn();
        // A fight that outlasts its commands is resolved automatically, and the limit of 600
        // seconds keeps one that doesn't end from hanging the test. The local pointer still
        // reaches the fight once Current is empty.
        if (zone.fights.Current)
            zone.Command(CombatCommand::AutoResolve);
        for (int seconds = 0; zone.fights.Current && seconds < 600; seconds++)
            zone.game.Play(1);
        return Describe(*running->Runtime);
    }
};

} // namespace

TEST_F(RecordedFights, GoTheSameWayInTheZone)
{
    for (const auto& file : std::filesystem::directory_iterator(TestFile("tools/fights"))) {
        SCOPED_TRACE(file.path().filename().string());
        const Recorded recorded(file.path());
        // Both sides start afresh for each file, so the order of the directory doesn't matter, and
        // a mismatch doesn't keep the other recordings from being compared.
        EXPECT_EQ(PlayInZone(recorded), PlayInTerminal(recorded));
    }
}

} // namespace Quillmere
