/*
 * Steps a headless game frame by frame and checks it between steps. Play runs one frame, times it
 * and gathers flags, which a later Look takes up together with the log's errors, the visible
 * screens, the ledger of goods and new save files. An account of the game is taken the moment a
 * save is asked for. LookAtSaves later finds the file that belongs to it and keeps both side by
 * side, and CheckSaves reads such pairs back in a game of its own. What the watcher finds wrong
 * goes through Fault, which adds a picture and a description the first time.
 */
#include "tools/roam/Watcher.hpp"

#include "engine/base/Files.hpp"
#include "engine/platform/HiddenWindow.hpp"
#include "game/combat/staging/IArena.hpp"
#include "game/core/saves/SaveDiff.hpp"
#include "game/core/saves/SaveGameDirectoryService.hpp"
#include "game/core/saves/SaveGameWriter.hpp"
#include "game/core/session/GameState.hpp"
#include "game/core/session/PartyUpkeepService.hpp"
#include "game/core/session/SessionPlace.hpp"
#include "game/core/session/TalkState.hpp"
#include "game/locations/flights/TeleportScreen.hpp"
#include "game/options/GameOptions.hpp"
#include "game/records/saves/SaveGame.hpp"
#include "game/resources/saves/SaveGameExtractor.hpp"
#include "game/ui/framework/UiDiagnostics.hpp"
#include "game/ui/framework/input/InputLayerStack.hpp"
#include "game/ui/inventory/InventoryMenu.hpp"
#include "game/ui/menus/MainMenu.hpp"
#include "game/ui/party/TempleHealScreen.hpp"
#include "game/ui/travel/InGameScreen.hpp"
#include "tools/roam/Account.hpp"

namespace Quillmere::Roam {

// 1 << 20 is 1,048,576 bytes. The same limit goes to the reading of saves and of the accounts
// beside them.
constexpr std::uint64_t LargestSave = 1 << 20;

// The account is taken inside the signal, because the game plays on before the file is looked for.
// `_asked` is the last member, so it is built after `_session` and `_saving`, which its handler
// uses, and is destroyed before them.
Watcher::Watcher(HeadlessGame& game, Record& record)
    : _game(game), _record(record),
      _asked(_session.SnapshotEncounterActors.Connect([this] { _saving.push_back(AccountOf(_session)); }))
{
    std::filesystem::create_directories(_kept);
}

/// The processor time of this thread alone.
static double ProcessorMilliseconds()
{
    timespec used{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &used);
    // Seconds and nanoseconds both become milliseconds: 2 s and 500,000,000 ns give 2000 + 500 =
    // 2500.
    return static_cast<double>(used.tv_sec) * 1e3 + static_cast<double>(used.tv_nsec) / 1e6;
}

// Place, screen and time are read before the frame and compared after it. A frame is timed in the
// record only if the party crossed a tile border while travelling before and after, or else if the
// screen changed. A jump to another place through a loading screen therefore doesn't count as a
// border.
void Watcher::Play(double seconds)
{
    const SessionPlace& place = _session.Place;
    const bool travels = Travels();
    const int x = place.WorldX(), y = place.WorldY();
    const ScreenPtr screen = _navigator.Current();
    const double before = ProcessorMilliseconds();
    _game.Frames(1, seconds);
    const double passed = ProcessorMilliseconds() - before;
    if (travels && Travels() && (x != place.WorldX() || y != place.WorldY()))
        _record.Took("a tile border", passed);
    else if (screen != _navigator.Current())
        _record.Took("another screen", passed);
    // The exchange stores the new id in every frame, so a change counts once: from 2 to 5 adds one
    // turn, and staying at 5 adds none.
    if (const int acts = _fight.ActingHeadId(); acts != std::exchange(_acts, acts))
        _turns++;
    const bool looksUp = _session.State.CameraLiftRequested;
    // The exchange stands first so that it runs in every frame. Only the change from false to true
    // is recorded, not each frame spent up there.
    if (!std::exchange(_looksUp, looksUp) && looksUp)
        _record.Reached("sees from high up");
    const ScreenPtr now = _navigator.Current();
    // Once false, the flag stays false until LookAtGoods sets it again, so a single frame outside
    // these screens is enough to spoil the whole stretch. `_isSilent` below works the same way
    // with dialogues.
    _isAtGoods = _isAtGoods && !_fight.FightInProgress() &&
                 (now == _game.services.Share<InventoryMenu>() || now == _game.services.Share<TeleportScreen>() ||
                  now == _game.services.Share<TempleHealScreen>());
    _isSilent = _isSilent && _session.Talk.DialogsPlaying < 1;
}

bool Watcher::Travels()
{
    return _navigator.Current() == _game.services.Share<InGameScreen>() && !_flow.Busy() && _session.PartyIsFree() &&
           !_fight.FightInProgress();
}

bool Watcher::IsAtTheTitle()
{
    return !_flow.Busy() && _session.Talk.DialogsPlaying < 1 &&
           _navigator.Current() == _game.services.Share<MainMenu>();
}

void Watcher::LookBack()
{
    // 100 frames of 0.05 s are 5 seconds of game time.
    for (int i = 0; i < 100; i++) // lets screens fade out
        Play(0.05);
    Look();
    if (!Travels())
        return; // a talk or a fight has begun
    Services& services = _game.services;
    if (services.Get<IArena>().IsOnScreen())
        Fault("a board stays");
    if (services.Get<PartyUpkeepService>().RestQuality != 0)
        Fault("somebody still rests");
    constexpr int own = 2; // layers of keys that travelling itself has
    // Counts line ends in the description, so this relies on its giving each layer one line, and
    // `own` must change with the layers of travelling.
    if (const std::string keys = services.Get<InputLayerStack>().Describe(); std::ranges::count(keys, '\n') != own)
        Fault(fmt::format("others still take keys:\n{}", keys));
}

// ---- What is reached

void Watcher::Look()
{
    // The order matters: LookAtScreens sets `_place`, which LookAtGoods names in its deals. The
    // disk is searched only while an account waits, and LookAtSaves relies on there being at least
    // one.
    for (const std::string& error : _record.TakeErrors())
        Fault(error);
    LookAtScreens();
    LookAtGoods();
    if (!_saving.empty())
        LookAtSaves();
}

void Watcher::LookAtScreens()
{
    std::set<std::string> now;
    for (const Ui::ElementPtr& document : _game.panel.Root().Children()) {
        if (document->Resolved().display == Ui::Display::Flex && !document->Children().empty())
            now.insert("sees " + document->Name());
    }
    if (now.contains("sees LocatorMapScreen") && _navigator.Current() == _game.services.Share<InventoryMenu>())
        now.insert("looks through a spyglass");
    if (_fight.FightInProgress())
        now.insert(GameOptions::IsOn(EnhancedFeature::Combat) ? "fights in the enhanced look"
                                                              : "fights in the classic look");
    // Only what wasn't there at the last look is recorded, so a screen that stays open counts
    // once, and again after it was gone for a look.
    for (const std::string& thing : now) {
        if (!_seen.contains(thing))
            _record.Reached(thing);
    }
    // Must come before the search below, since Sees reads `_seen`.
    _seen = std::move(now);
    // The first name that shows wins, so the order is a ranking: with both InventoryMenu and
    // InGameScreen visible, the place is InventoryMenu.
    constexpr const char* places[] = {"InnScreen",      "TeleportScreen",        "TempleHealScreen",
                                      "CampMenu",       "KnockKnockCheatScreen", "InventoryMenu",
                                      "LocationScreen", "InGameScreen"};
    const auto place = std::ranges::find_if(places, [&](const char* name) { return Sees(name); });
    _place = place == std::end(places) ? "elsewhere" : *place;
}

void Watcher::LookAtGoods()
{
    // The ledger drops what it knew, as goods of two different games can't be compared. The flags
    // are left as they are.
    if (_flow.Busy()) // another game is being loaded, or a chapter begins
        return _ledger.Forget();
    // Takes the flags for the stretch that ends here and starts the next one with true, which Play
    // can only lower. The ledger is told the narrowest case that held throughout: outside the
    // goods screens anything may change, and within them a dialogue makes the difference between
    // Dealing and Packing.
    const bool isAtGoods = std::exchange(_isAtGoods, true), isSilent = std::exchange(_isSilent, true);
    const Ledger::Entry entry = _ledger.Look(!isAtGoods ? Ledger::Anything
                                             : isSilent ? Ledger::Packing
                                                        : Ledger::Dealing);
    for (const std::string& deal : entry.deals)
        _record.Reached(fmt::format("{} ({})", deal, _place));
    for (const std::string& fault : entry.faults)
        Fault(fault);
}

/// Checks that a loaded save is the game that was saved, and gives the same save again.
void Watcher::LookAtSaves()
{
    const auto bodyOf = [](const Data& file) { return std::span(file).subspan(SaveGameOffsets::HeaderSize); };
    const Path& root = _game.services.Get<SaveGameDirectoryService>().SaveRoot();
    std::error_code none;
    // With an error code, a folder that can't be opened gives an empty walk instead of an
    // exception, and the accounts wait for a later look. One call handles one new file at most.
    for (const auto& entry : std::filesystem::recursive_directory_iterator(root, none)) {
        if (!entry.is_regular_file() || entry.path().extension() != ".GAM" || entry.last_write_time() <= _latestSave)
            continue;
        _latestSave = entry.last_write_time();
        _record.Reached("saves");
        const Data file = ReadFile(entry.path(), LargestSave);
        Stream stream = Stream::Over(file);
        // A session of its own, so that reading the save back doesn't touch the game being played.
        GameSession again;
        again.Initialize(std::make_shared<const SaveGame>(SaveGameExtractor::Extract("", stream)),
                         GameSessionSource::LoadSave);
        const std::vector<std::string> loaded = AccountOf(again);
        // Several saves may have been asked for before one is found, so the file is matched by
        // content, oldest account first.
        auto account = std::ranges::find_if(
            _saving, [&](const std::vector<std::string>& asked) { return Differences(asked, loaded).empty(); });
        std::vector<std::string> lines;
        if (account == _saving.end()) {
            // No account fits, so the newest one serves for the report. The step back is valid
            // because `_saving` isn't empty here.
            account--;
            lines = Differences(*account, loaded);
            Fault(fmt::format("a save is another game than the one that was saved:\n{}", fmt::join(lines, "\n")));
        }
        // Writes the loaded game once more and compares only what follows the header.
        lines = SaveDiff::Compare(bodyOf(file), bodyOf(SaveGameWriter::Write(again, "").Bytes));
        if (!lines.empty())
            Fault(fmt::format("a loaded save is another one:\n{}", fmt::join(lines, "\n")));

        _saves.push_back(_kept / fmt::format("{}.GAM", _saves.size() + 1));
        WriteFile(_saves.back(), file);
        // Stores the account from the played game, not the one from the reloaded save, so that
        // CheckSaves measures against what was really played.
        WriteFile(Path(_saves.back()).replace_extension(".txt"), fmt::format("{}", fmt::join(*account, "\n")));
        // Drops the matched account and all older ones: if the second of three fits, only the
        // third still waits.
        _saving.erase(_saving.begin(), account + 1);
        return;
    }
}

int CheckSaves(const Path& folder)
{
    HeadlessGame game;
    IGameFlow& flow = game.services.Get<IGameFlow>();
    GameSession& session = game.services.Get<GameSession>();
    std::vector<std::string> loaded;
    // The account is taken when the session reports that it was loaded, because the frames played
    // below may already change the game.
    const Connection loads = session.Loaded.Connect([&] { loaded = AccountOf(session); });
    int count = 0, faults = 0;
    for (const auto& entry : std::filesystem::directory_iterator(folder)) {
        if (entry.path().extension() != ".GAM")
            continue;
        loaded.clear();
        const Task<bool> loading = flow.LoadSave(entry.path().string());
        // Gives up after 60 times 10 frames of 0.05 s, which is 30 seconds of game time.
        for (int pages = 0; pages < 60 && !loading.IsDone(); pages++) { // reads the story's dialogues
            game.Tap("<Keyboard>/space");
            game.Frames(10, 0.05);
        }
        // The result is asked for only once the task is done. A save that didn't load counts as a
        // fault even if no difference is found.
        const bool isLoaded = loading.IsDone() && loading.Result();
        std::vector<std::string> account;
        std::istringstream lines(ReadText(Path(entry.path()).replace_extension(".txt"), LargestSave));
        for (std::string line; std::getline(lines, line);)
            account.push_back(std::move(line));
        const auto differences = Differences(account, loaded);
        count++;
        if (isLoaded && differences.empty())
            continue;
        faults++;
        fmt::print("{}: {}\n{}\n", entry.path().string(), isLoaded ? "loaded" : "not loaded",
                   fmt::join(differences, "\n"));
    }
    fmt::print("{} saves loaded, {} of them another game than the one that was saved\n", count, faults);
    return faults;
}

void Watcher::Fault(const std::string& what)
{
    // The record keeps each fault once, so an unchanged count means a known one, and no picture is
    // taken.
    const int before = _record.Faults();
    _record.Fault(what);
    if (_record.Faults() == before)
        return;
    const std::string name = fmt::format("roam-fault-{}", _record.Seed());
    constexpr int width = 1600, height = 1200; // size of the renderer
    _game.window.Resize(width, height);
    // Lets the game draw at the new size before the picture is taken. These frames bypass Play, so
    // a new fault moves the game on by two frames that are neither timed nor watched.
    _game.Frames(2);
    WriteFile(name + ".png", EncodePng(_game.Picture()));
    const std::string layers = UiDiagnostics::Describe(_game.services.Get<InputLayerStack>(), _game.panel);
    WriteFile(name + ".txt",
              fmt::format("{}\n{}\n{}\n", FrameLoop::Current().Describe(), layers, _game.panel.Describe()));
    fmt::print("What is seen, who waits and who takes the keys: {}.png, {}.txt\n", name, name);
}

} // namespace Quillmere::Roam
