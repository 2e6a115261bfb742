/*
 * Keeps the story of the current round in a file and tallies over all rounds. Deeds told through
 * Did and lines from the log go into the same file in the order they come, so that Fault can print
 * what led up to a failure. Counts, frame times and known faults outlast a round, and Text sums
 * them up and sets them against what a player should have reached.
 */
#include "tools/roam/Record.hpp"

#include "engine/base/Files.hpp"
#include "engine/base/Log.hpp"

namespace Quillmere::Roam {

/// The kind of a log line: "Quillmere.Core.SaveGameService" and "Saved 'Supper' -> ..." give "SaveGameService: Saved".
static std::string KindOf(std::string_view category, std::string_view message)
{
    // Without a dot, rfind gives npos, and npos + 1 is 0, so the whole category is kept.
    const std::string_view owner = category.substr(category.rfind('.') + 1);
    std::size_t end = 0;
    while (end < message.size() && (std::isalpha(static_cast<unsigned char>(message[end])) || message[end] == ' ' ||
                                    message[end] == ':' || message[end] == '"'))
        end++;
    return fmt::format("{}: {}", owner, message.substr(0, end));
}

Record::Record(Path file) : _path(std::move(file))
{
    // The sink holds this, so the record must stay where it is while the sink is set; the
    // destructor takes it out again.
    SetLogSink([this](LogLevel level, std::string_view category, std::string_view message, const std::exception_ptr&) {
        if (level < LogLevel::Information)
            return;
        const std::scoped_lock lock(_lock);
        // std::endl flushes each line, which Fault needs, since it reads the file back by its path
        // while the stream is still open.
        _file << "    " << category << ": " << message << std::endl;
        if (level >= LogLevel::Error)
            _errors.push_back(fmt::format("{}: {}", category, message));
        else if (_reached[KindOf(category, message)]++ == 0 && level == LogLevel::Warning)
            fmt::print("A warning in round {}: {}: {}\n", _seed, category, message);
    });
}

Record::~Record()
{
    SetLogSink({});
}

void Record::BeginRound(int seed)
{
    const std::scoped_lock lock(_lock);
    _seed = seed;
    hasEnough = false;
    // Opening the file anew empties it, so it holds one round only.
    _file = std::ofstream(_path);
}

void Record::Did(std::string_view deed)
{
    const std::scoped_lock lock(_lock);
    // Cuts the deed at the first digit or '>', so that places and numbers don't split the tally:
    // "clicks at 120 45: Save" counts as "does: clicks at ", and "<Keyboard>/w" as "does:
    // <Keyboard".
    _reached[fmt::format("does: {}", deed.substr(0, deed.find_first_of("0123456789>")))]++;
    if (!hasEnough)
        _file << deed << std::endl;
}

void Record::Reached(const std::string& what)
{
    const std::scoped_lock lock(_lock);
    _reached[what]++;
}

void Record::Took(const std::string& what, double milliseconds)
{
    Frames& frames = _frames[what];
    frames.count++;
    // Only a new longest frame changes the time and the round, and the count just raised is
    // carried over.
    if (milliseconds > frames.longest)
        frames = {frames.count, milliseconds, _seed};
}

void Record::Fault(const std::string& what)
{
    constexpr std::size_t most = 100, largest = 100 << 20;
    std::string kind = what.substr(0, 200);
    // Without digits, "a purse of -3 groats" and "a purse of -17 groats" are one kind, which is
    // printed once for as long as the record lives.
    std::erase_if(kind, [](char letter) { return std::isdigit(static_cast<unsigned char>(letter)); });
    if (!_faults.insert(kind).second)
        return;
    fmt::print("\n**** Round {}: {}\nWhat he did before, and what the log told:\n", _seed, what);
    const std::string all = ReadText(_path, largest);
    std::size_t start = all.size();
    // Steps back from one line break to the one before. The first step finds the break that ends
    // the file, so 101 steps give the last 100 lines.
    for (std::size_t lines = 0; start > 0 && lines <= most; lines++)
        start = all.rfind('\n', start - 1) == all.npos ? 0 : all.rfind('\n', start - 1);
    fmt::print("{}\n", all.substr(start));
    std::fflush(stdout);
}

std::vector<std::string> Record::TakeErrors()
{
    const std::scoped_lock lock(_lock);
    // Hands the errors over and leaves the list empty, so that each is taken once.
    return std::exchange(_errors, {});
}

/// What a player should reach within an hour, and the part of a record's line that tells it.
constexpr std::pair<std::string_view, std::string_view> Hopes[] = {
    {"keys", "does: <Keyboard"},
    {"clicks", "does: clicks"},
    {"touches", "does: taps"},
    {"presses on the pad", "does: <Gamepad"},
    {"other sizes of the window", "does: makes the window"},
    {"looks at another window", "does: looks at another window"},
    {"views of the travel screen", "sees InGameScreen"},
    {"maps from above", "sees OverheadMapScreen"},
    {"maps of the country", "sees FullMapView"},
    {"looks from high up", "sees from high up"},
    {"looks through a spyglass", "looks through a spyglass"},
    {"spells on the way", "FieldSpellCaster: Character"},
    {"maps that a spell draws", "sees LocatorMapScreen"},
    {"camps", "sees CampMenu"},
    {"rests in a camp", "has rested (CampMenu)"},
    {"packs", "sees InventoryMenu"},
    {"character sheets", "sees CharacterSheetScreen"},
    {"riddles at a lock", "sees PuzzleScreen"},
    {"rooms of towns", "sees LocationScreen"},
    {"nights at an inn", "InnService: Stayed"},
    {"songs played for money", "gets money (LocationScreen)"},
    {"goods bought", "buys something"},
    {"goods sold", "sells something"},
    {"haggling", "Trade: Haggled"},
    {"repairs", "pays for a repair"},
    {"cures in a temple", "pays (TempleHealScreen)"},
    {"blessings", "pays for a blessing"},
    {"flights between temples", "pays (TeleportScreen)"},
    {"fights in the classic look", "fights in the classic look"},
    {"fights in the enhanced look", "fights in the enhanced look"},
    {"fights won", "Fight: The party has won"},
    {"fights lost", "Fight: The party has lost"},
    {"fights fled from", "Fight: The party has fled"},
    {"spells in fights", "FightCasts: Cast"},
    {"books", "sees BookView"},
    {"contents of the story", "sees ContentsMenu"},
    {"preferences", "sees PreferencesMenu"},
    {"settings", "sees EnhancedSettingsScreen"},
    {"mods", "sees ModsScreen"},
    {"cheats on the way", "sees KnockKnockCheatScreen"},
    {"cheats on the map", "sees ChestCheatScreen"},
    {"saves", "saves"},
    {"own saves loaded", "does: loads his own"},
};

std::string Record::Text() const
{
    const std::scoped_lock lock(_lock);
    std::string text;
    for (const auto& [what, count] : _reached)
        text += fmt::format("{:7} {}\n", count, what);
    text += "\nOf what he should do:\n";
    for (const auto& [what, sign] : Hopes) {
        int times = 0;
        // Adds up every line that begins with the sign: "does: clicks at " and "does: clicks the
        // cell " both count as clicks. A hope that shows 0 was never reached.
        for (const auto& [reached, count] : _reached)
            times += reached.starts_with(sign) ? count : 0;
        text += fmt::format("{:7} {}\n", times, what);
    }
    for (const auto& [what, frames] : _frames)
        text += fmt::format("{:7} frames with {}, the longest of {:.1f} ms in round {}\n", frames.count, what,
                            frames.longest, frames.round);
    return text;
}

} // namespace Quillmere::Roam
