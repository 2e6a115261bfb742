// A player uses the screens of saved games without a plan, as hands do: with mouse, finger, wheel, keys and pad, now
// and then too quickly, or the same again until it has gone. Another computer works in his folders meanwhile. Whatever
// is written over, restored or removed has to be what he saw when he pressed.
//
// SAVE_PLAYERS=1000 lets so many of them play, and --gtest_filter='*SavesAtRandom*/17' repeats one.
#include "engine/base/Files.hpp"
#include "engine/base/Random.hpp"
#include "engine/base/Text.hpp"
#include "engine/platform/HiddenWindow.hpp"
#include "engine/tasks/Wait.hpp"
#include "game/core/IGameFlow.hpp"
#include "game/core/saves/BookmarkSave.hpp"
#include "game/core/saves/IGameStateLoader.hpp"
#include "game/core/saves/SaveGameDirectoryService.hpp"
#include "game/core/saves/SaveGameService.hpp"
#include "game/core/saves/SaveGameWriter.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/StoryProgress.hpp"
#include "game/options/GameOptions.hpp"
#include "game/records/saves/SaveGameOffsets.hpp"
#include "game/ui/framework/ScreenNavigator.hpp"
#include "game/ui/travel/InGameScreen.hpp"
#include "game/world/play/IWorldRuntime.hpp"
#include "tests/support/DialogWords.hpp"
#include "tests/support/HeadlessGame.hpp"

#include <gtest/gtest.h>

#include <deque>

namespace Quillmere {

namespace {

/// Begins and restores games at once, in the world that is there.
struct OnlyLoads final : IGameFlow, OwnsFlows {
    explicit OnlyLoads(Services& services) : services(services) {}

    bool Busy() const override { return false; }
    Task<> Boot() override { return {}; }
    Task<> ShowMainMenu() override { return {}; }
    Task<> StartNewGame(bool) override
    {
        services.Get<IGameStateLoader>().LoadNewGame();
        co_await EnterWorld();
    }
    Task<bool> LoadSave(std::string path) override
    {
        const bool isLoaded = services.Get<IGameStateLoader>().LoadFromFile(path);
        EXPECT_EQ(isLoaded, std::filesystem::exists(path)) << path;
        if (isLoaded)
            co_await EnterWorld();
        co_return isLoaded;
    }
    Task<> GoToChapter(int) override { return {}; }
    Task<> EnterWorld() override
    {
        if (auto& world = services.Get<IWorldRuntime>(); !world.IsBuilt())
            co_await world.BuildAsync();
        co_await services.Get<ScreenNavigator>().ResetTo(services.Share<InGameScreen>());
    }
    Task<ZoneTransitionKind> TransitionTo(Location, bool) override { co_return ZoneTransitionKind::None; }
    bool PumpWorldLoop() override { return true; }
    Task<> PlayChapterScenesAsync(int, ChapterScenesMode) override { return {}; }

    Services& services;
};

/// A game in the lists. Each has a sum of money of its own, by which it is known.
struct Save {
    Path File;
    std::string Folder, Name;
    int Money = 0;

    std::string Place() const { return Folder + "/" + Name; }
    bool IsBookmark() const { return File.filename() == BookmarkSave::FileNameForSlot(BookmarkSave::Slot); }
};

/// What the player reads.
struct Picture {
    std::string Screen, Words; // the words of the page that lies over the screen
    std::string Folder, Game;  // that are marked

    std::string Marked() const { return Folder + "/" + Game; }
    bool operator==(const Picture&) const = default;
};

// In seconds
constexpr double Glance = 0.1;  // to see what has come
constexpr double Moment = 0.25; // until a key counts for it
constexpr double Again = 0.55;  // between two presses of which the second only repeats the first
constexpr double Notice = 1;    // to see what has come while pressing the same again

struct Press {
    std::string What;       // "click", "tap" or a key
    std::optional<Vec2> At; // where the pointer was led for it
    double Seconds = 0;     // when the hand pressed
    double Looked = 0;      // when the player last saw what is there
    double Heard = 0;       // when the game took it: a press may wait for its list
    double Begun = 0;       // when the first of those came that it repeats

    bool IsKey() const { return What != "click" && What != "tap"; }
    bool IsEnter() const { return What == "<Keyboard>/enter" || What == "<Gamepad>/buttonSouth"; }
    double SecondsToSee() const { return IsKey() ? Moment : Glance; }
};

/// What the player meant by a press, as the game hears it.
struct Meaning {
    std::string Text = "what wasn't seen yet";
    double Seconds = 0;
    double Listed = 0;   // when the games that he sees were read, or which bookmark would be replaced
    float Row = 0;       // where the one that is given up is marked
    std::string Marked;  // the folder and the game
    bool IsSure = false; // something has to come of it
};

constexpr int FolderList = 197, GameList = 196;                                // places of the old templates
constexpr std::string_view ListOfGames = "filepicker_196", Use = "button_193"; // which saves or restores
constexpr std::string_view Names[] = {"soup", "rye", "most", "supper"};        // which the player types

class Player {
public:
    explicit Player(int seed) : _dice(static_cast<std::uint64_t>(seed))
    {
        constexpr int rates[] = {10, 20, 30, 60, 60, 240};
        _step = 1.0 / rates[Roll(std::size(rates))];
        GameOptions::Enhanced.Set(Roll(2) == 0);
        _game.window.dotsPerInch = 9.6f; // as if the window were ten times as large
        _game.services.Get<IGameStateLoader>().LoadNewGame();
        const std::string own = _saves.EnsureDefaultDirectory();
        _game.Finish(_game.services.Get<SaveGameService>().SaveAsync(own, 1, "Soup"));
        const Path first = *_saves.SlotFullPath(own, 1);
        for (const char* folder : {"SAVES.G01", "SUPPER.G02", "LUNCH.G03", "PICNIC.G04"}) {
            std::filesystem::create_directories(_saves.SaveRoot() / folder);
            for (int slot = Roll(2); slot < 2 + Roll(6); slot++)
                PutGame(first, *_saves.SlotFullPath(folder, slot));
        }
        _game.Finish(_game.services.Get<IGameFlow>().LoadSave(first.string()));
        _listedGames = Read();
        _own = _session.Progress.PartyGold;
        _session.Progress.PartyGold = ++_money;
        _isLoaded = _isSaving = false;
        _savedAt = {_session.SavedAt(), _session.Bookmark};
        _start = _seconds = Now();
    }

    void Play(int acts)
    {
        while (acts-- > 0 && !testing::Test::HasFailure())
            Act();
        Wait(2);
        Compare();
    }

private:
    int Roll(int sides) { return _dice.Next(sides); }
    const auto& One(const auto& of) { return of[Roll(static_cast<int>(std::size(of)))]; }
    static double Now() { return FrameLoop::Current().Now().handSeconds; }

    // ---- Files

    std::vector<Save> Read()
    {
        std::vector<Save> games;
        for (const SaveDirectoryInfo& folder : _saves.ListDirectories()) {
            for (const SaveSlotInfo& game : _saves.ListSlots(folder.Name)) {
                Stream file = Stream::Open(game.FullPath);
                std::array<std::byte, 4> money{};
                file.Seek(SaveGameOffsets::HeaderSize + SaveGameOffsets::PartyGold);
                file.ReadExactly(money);
                games.push_back({game.FullPath, folder.DisplayName, game.DisplayName, std::bit_cast<int>(money)});
            }
        }
        return games;
    }

    void PutGame(const Path& like, const Path& to)
    {
        constexpr std::uint64_t largest = 1 << 20;
        Data bytes = ReadFile(like, largest);
        const auto money = std::bit_cast<std::array<std::byte, 4>>(++_money);
        std::ranges::copy(money, bytes.begin() + SaveGameOffsets::HeaderSize + SaveGameOffsets::PartyGold);
        if (const std::string name = fmt::format("Game {}", _money); like != to)
            std::memcpy(bytes.data(), name.c_str(), name.size() + 1);
        WriteFile(to, bytes);
        std::filesystem::last_write_time(to,
                                         std::filesystem::file_time_type::clock::now() + std::chrono::hours(_money));
        _putAt[_money] = Now();
    }

    /// Another computer, with which the folders are kept the same, plays on or saves a new game; or a folder is
    /// renamed. On the road another bookmark comes: nothing else can be lost there.
    void LetOthersWork()
    {
        const bool isRoad = _seen.Screen == "InGameScreen";
        if (!isRoad)
            Wait(Again); // nothing can save a file whose folder is renamed at that moment
        while (_isSaving && !testing::Test::HasFailure())
            Wait(_step);
        Compare();
        const auto folders = _saves.ListDirectories();
        const std::string own = _session.SavedAt() ? _session.SavedAt()->Directory : "";
        const auto shown = std::ranges::find_if(folders, [&](const SaveDirectoryInfo& folder) {
            return isRoad ? folder.Name == own : folder.DisplayName == _seen.Folder;
        });
        const SaveDirectoryInfo& folder = shown != folders.end() && Roll(4) > 0 ? *shown : One(folders);
        const auto games = _saves.ListSlots(folder.Name);
        const int free = _saves.LowestFreeSlotIndex(folder.Name);
        const auto marked = std::ranges::find(games, _seen.Game, &SaveSlotInfo::DisplayName);
        enum { Rename, PlayOn, SaveAnew };
        if (const int what = isRoad ? SaveAnew : Roll(3); what == Rename || games.empty() || free < 0)
            std::filesystem::rename(folder.FullPath,
                                    _saves.SaveRoot() / fmt::format("R{}.G{:02}", ++_money, folder.Number));
        else if (const Path& game = (marked != games.end() && Roll(2) ? *marked : One(games)).FullPath; what == PlayOn)
            PutGame(game, game);
        else
            PutGame(game, *_saves.SlotFullPath(folder.Name, isRoad ? BookmarkSave::Slot : free));
        _story.push_back(fmt::format("{:7.2f} others work in {}", _seconds - _start, folder.Name));
        _listedGames = Read();
    }

    // ---- Eyes

    Ui::ElementPtr Find(std::string_view name) const { return _game.panel.Root().Find(name); }
    static std::string LabelOf(const Ui::Element& element)
    {
        const auto caption = element.Find("caption");
        return caption ? caption->Text() : element.Text();
    }
    /// The marked row. Null for none.
    Ui::ElementPtr Marked(int list) const
    {
        const auto rows = Find(fmt::format("filepicker_{}_rows", list));
        const auto marked =
            rows ? rows->FindAll([](const Ui::Element& row) { return row.HasClass("file-picker-row--selected"); })
                 : std::vector<Ui::ElementPtr>();
        return marked.empty() ? nullptr : marked.front();
    }
    std::string Field(int field) const
    {
        const auto box = Find(fmt::format("in-field-{}", field));
        return box ? box->Children()[1]->Text() : "";
    }

    void Look()
    {
        Picture now{.Words = DialogWords(_game.panel)};
        for (const char* const name : {"InventoryMenu", "InGameMenu", "SaveGameMenu", "LoadGameMenu", "InGameScreen"}) {
            if (const auto screen = Find(name); screen && screen->Resolved().opacity == 1) // else it comes or goes
                now.Screen = name;
        }
        if (const auto folder = Marked(FolderList))
            now.Folder = folder->Text();
        if (const auto game = Marked(GameList))
            now.Game = game->Text();
        if (now == _seen)
            return;
        const bool isAnswered = now.Words.empty() && !_seen.Words.empty();
        const bool isAsked = now.Words != _seen.Words && !now.Words.empty();
        if (now.Screen != _seen.Screen) {
            _screenSince = Now();
            _ledOver.reset();
        }
        if (now.Words != _seen.Words) {
            _wordsSince = Now();
            _hasPointed = false;
        }
        if (now.Screen != _seen.Screen || now.Folder != _seen.Folder || isAnswered)
            _listed = Now();
        if (!_seen.Screen.empty()) // else only the screen has come, whatever was pressed
            _hopesUntil.reset();
        if (isAsked && _ledOver == now.Words) // the same question anew
            _ledOver.reset();
        _seen = now;
        if (isAsked)
            JudgeQuestion();
        if (now.Words.ends_with("could not be written."))
            Fail("there is room for it, but it isn't saved");
    }

    // ---- Frames

    void Wait(double seconds)
    {
        _seconds += seconds;
        while (Now() + _step <= _seconds && !testing::Test::HasFailure())
            Frame(_step);
    }

    /// A disk wakes up, and the game stands still. What he presses meanwhile, he presses blindly.
    void StandStill()
    {
        const auto press = [&] {
            if (Roll(2))
                PressOnce(Roll(2) || _hasPad ? "tap" : "<Keyboard>/enter", SomePlace(), 0);
        };
        while (!_coming.empty() && !testing::Test::HasFailure())
            Wait(_step);
        Wait(2 * _step); // until the end of his latest press is heard, too
        press();
        Frame(0.3 + _dice.NextReal());
        press();
        _seconds = Now();
        Wait(2 * _step); // until he sees what is there
    }

    void Frame(double seconds)
    {
        const Meaning next = _coming.empty() ? Meaning() : MeaningOf(_coming.front());
        const std::uint64_t looks = _game.panel.Looks();
        if (_isSaving) // the disk takes real time, and so does the frame
            FrameLoop::Current().Finish<void>(NextUpdate());
        else
            _game.Frames(1, seconds);
        const auto hears = [&](PointerInput::Kind kind, bool byFinger = false) {
            return std::ranges::count_if(_devices.Pointers(), [=](const PointerInput& input) {
                return input.kind == kind && (input.touch || !byFinger);
            });
        };
        const auto presses = std::ssize(_devices.AllWentDown()) + hears(PointerInput::Down, true);
        for (std::ptrdiff_t i = 0; i < std::min(presses, std::ssize(_coming)); i++) // each needs a picture of its own
            Note(i == 0 ? next : Meaning{.Seconds = Now()});
        if (hears(PointerInput::Up))
            _last[0].Heard = Now();
        if (hears(PointerInput::Wheel))
            _meant.push_back({.Text = "steps on", .Seconds = Now()});
        if (looks != _game.panel.Looks())
            Look();
        Judge();
        if (_hopesUntil && Now() > *_hopesUntil && !_isSaving)
            Fail("nothing has come of it");
        if (!_coming.empty() && Now() - _coming.front().Seconds > 2)
            Fail("a press was never heard");
    }

    // ---- What a press means

    /// By the picture that the player sees before the game hears it.
    Meaning MeaningOf(const Press& press) const
    {
        const bool isAsked = !_seen.Words.empty(), isMark = _seen.Words.starts_with("Mark this place?");
        Meaning meaning{.Seconds = Now(), .Listed = isMark ? _wordsSince : _listed, .Marked = _seen.Marked()};
        const Ui::ElementPtr hit = HitBy(press);
        const bool isRow = hit && hit->HasClass("file-picker-row");
        const bool isNamed = !isAsked && _seen.Screen == "SaveGameMenu";
        std::string game = isNamed ? SaveGameWriter::NameInLists(Field(1)) : _seen.Game;
        std::string label = hit ? LabelOf(*hit) : press.What;
        if (isRow && (IsAgain(press) || press.IsKey()) && hit->HasClass("file-picker-row--selected") &&
            hit->Parent()->Name() == "filepicker_196_rows") { // a double click
            label = LabelOf(*Find(Use));
        }
        if (isMark && (!press.IsKey() || press.IsEnter()))
            label = "Yes"; // wherever one clicks
        const double seenAt = (isAsked ? _wordsSince : _screenSince) + press.SecondsToSee();
        if (!_seen.Screen.empty() && (seenAt <= press.Looked + _step || IsByHeart(press)))
            meaning.Text = TextOf(label, game);
        if (const auto row = Marked(_seen.Words == "Remove this game?" ? GameList : FolderList))
            meaning.Row = row->Bound().y;
        meaning.IsSure = MustShow(press, hit.get());
        return meaning;
    }

    /// Whether something has to come of the press.
    bool MustShow(const Press& press, const Ui::Element* hit) const
    {
        const bool isAsked = !_seen.Words.empty();
        const double askedAnew = isAsked && !_meant.empty() ? _meant.back().Seconds : 0; // maybe, in the same words
        const double seenAt = std::max({_screenSince, _wordsSince, askedAnew}) + 2 * _step +
                              (isAsked ? Again : press.SecondsToSee()); // questions take their time to appear
        if (press.What == "<Keyboard>/escape")
            return !_seen.Screen.empty() && seenAt < press.Seconds; // however often he presses it
        // Many know where their game stands, and don't wait for the list.
        const bool isComing = !_meant.empty() && (_meant.back().Text == "Save" || _meant.back().Text == "Restore");
        const bool isNew = !IsAgain(press) || _last[press.IsKey()].Begun >= seenAt;
        const bool isSeen = !_seen.Screen.empty() && (seenAt < press.Looked || IsByHeart(press));
        return hit && isNew && (isSeen || (isComing && hit->HasClass("file-picker-row"))) && ShowsMore(*hit);
    }

    /// Whether the player goes on with his last press.
    bool IsAgain(const Press& press) const
    {
        const Press& last = _last[press.IsKey()];
        return press.Seconds - last.Heard <= Again + 3 * _step &&
               (press.IsKey() || Length(*press.At - last.At.value_or(Vec2())) < 60);
    }

    /// Whether Enter follows another key and only saves, which asks before another game is lost.
    bool IsByHeart(const Press& press) const
    {
        const bool isSave = _seen.Screen == "SaveGameMenu" && _seen.Words.empty();
        const bool isOwnMark = TextOf("Yes", "") == "sets a bookmark";
        return press.IsEnter() && (isSave || isOwnMark) && _last[1].What != press.What &&
               _last[1].Heard > _last[0].Heard;
    }

    /// What lies under the pointer, or what Enter takes. Null for other keys.
    Ui::ElementPtr HitBy(const Press& press) const
    {
        const bool isLed = _ledOver == _seen.Words && press.IsEnter();
        const auto at = press.What == "tap"  ? _game.panel.AimOfFinger(*press.At)
                        : isLed && !press.At ? _game.panel.FromScreen(_devices.position)
                                             : press.At;
        const auto pointed = at ? _game.panel.Pick(*at) : nullptr;
        if (!press.IsKey())
            return pointed;
        if (!press.IsEnter())
            return nullptr;
        if (const auto does = Find(Use); does && _seen.Words.empty() && !isLed) // "Save" or "Restore"
            return does;
        if (pointed && (pointed->HasClass("text-button") || (isLed && _seen.Words.empty())))
            return pointed;
        return _seen.Words.empty() ? nullptr : _game.panel.Focused();
    }

    /// Whether the picture changes when it is clicked.
    bool ShowsMore(const Ui::Element& thing) const
    {
        if (!thing.HasClass("file-picker-arrow"))
            return thing.HasClass("text-button") ||
                   (thing.HasClass("file-picker-row") && !thing.HasClass("file-picker-row--selected"));
        const auto rows = thing.Parent()->Parent()->FindAll(
            [](const Ui::Element& element) { return element.HasClass("file-picker-row"); });
        const bool isChanged = _wordsSince > _screenSince; // maybe, by an answer: a step may lead to the marked row
        return !rows.empty() && !isChanged &&
               !(thing.HasClass("file-picker-arrow--up") ? rows.front() : rows.back())
                    ->HasClass("file-picker-row--selected");
    }

    std::string TextOf(const std::string& label, const std::string& game) const
    {
        const std::string into = Upper(Field(0));
        if (label == "Save" && _seen.Screen == "SaveGameMenu")
            return fmt::format("saves {}/{}", into, game);
        if (label == "Restore" && _seen.Screen == "LoadGameMenu")
            return fmt::format("restores {}/{}", _seen.Folder, game);
        if (_seen.Words.empty() || (label != "Yes" && label != "<Keyboard>/y"))
            return label;
        if (_seen.Words == "Remove this game?")
            return fmt::format("gives up {}/{}", _seen.Folder, game);
        if (_seen.Words == "Remove this folder and all its games?")
            return "gives up " + _seen.Folder;
        if (_seen.Words.starts_with("Mark this place?"))
            return _seen.Words.find("This replaces") != std::string::npos ? "replaces a bookmark" : "sets a bookmark";
        return _seen.Words + " " + into;
    }

    void Note(const Meaning& meaning)
    {
        Press press = _coming.front();
        press.Begun = IsAgain(press) ? _last[press.IsKey()].Begun : press.Seconds;
        press.Heard = Now();
        _coming.pop_front();
        _story.push_back(fmt::format("{:7.2f} {} on {} \"{}\": {}", press.Seconds - _start, press.What, _seen.Screen,
                                     _seen.Words, meaning.Text));
        _last[press.IsKey()] = press;
        _hasPointed |= press.At.has_value();
        if (!press.IsEnter() && press.What != "<Keyboard>/escape")
            _ledOver.reset();
        _meant.push_back(meaning);
        if (meaning.Text == _seen.Folder) // the marked one, whose games are read anew
            _listed = Now();
        _hopesUntil = meaning.IsSure ? std::optional(Now() + 0.3 + 6 * _step) : std::nullopt;
    }

    // ---- What has come of it

    void Judge()
    {
        const auto savedAt = std::pair(_session.SavedAt(), _session.Bookmark);
        const bool isSaved = std::exchange(_savedAt, savedAt) != savedAt;
        _isSaving = _isSaving && !isSaved;
        const auto isGone = [](const Save& save) { return !std::filesystem::exists(save.File); };
        if (isSaved || _isLoaded || std::ranges::any_of(_listedGames, isGone))
            Compare(isSaved);
    }

    /// Whatever was saved, restored or removed since the last time must have been meant.
    void Compare(bool isSaved = false)
    {
        const auto before = std::exchange(_listedGames, Read());
        const int gold = _session.Progress.PartyGold;
        const bool isRestored = std::exchange(_isLoaded, false);
        if (isRestored) {
            const auto restored = std::ranges::find(before, gold, &Save::Money);
            Expect({restored == before.end() ? "Begin again at the lake? " : "restores " + restored->Place()});
            _own = gold;
            _ownBookmark = restored != before.end() && restored->IsBookmark() ? gold : 0;
        }
        for (const Save& old : before) {
            const auto now = std::ranges::find(_listedGames, old.File, &Save::File);
            if (now == _listedGames.end())
                Expect({"gives up " + old.Place(), "gives up " + old.Folder}, old.Money);
            else if (now->Money != old.Money && old.IsBookmark())
                Expect({"replaces a bookmark", old.Money == _ownBookmark ? "sets a bookmark" : "a yes"}, old.Money);
            else if (now->Money != old.Money)
                Expect({old.Money == _own ? "saves " + old.Place() : "a yes",
                        fmt::format("Save over \"{}\"? {}", old.Name, old.Folder)},
                       old.Money);
        }
        if (const auto saved = std::ranges::find(_listedGames, gold, &Save::Money); saved != _listedGames.end()) {
            const std::string place = "saves " + saved->Place(), name = place.substr(0, place.rfind(" ("));
            std::vector<std::string> texts{saved->IsBookmark() ? "sets a bookmark" : name};
            for (int number = 2; number < 10; number++) // "Soup (2)", or (3) if that one has come meanwhile
                texts.push_back(fmt::format("{} ({})", name, number));
            if (std::ranges::find(before, saved->File, &Save::File) == before.end())
                Expect(texts);
            (saved->IsBookmark() ? _ownBookmark : _own) = gold;
        } else if (isSaved && !isRestored) {
            Fail("what was saved is in no list");
        }
        _session.Progress.PartyGold = ++_money;
    }

    /// The page has to ask about what he chose, and as he saw it.
    void JudgeQuestion()
    {
        const bool isChosen = !HasJustRemoved(1) && !_meant.empty() && _meant.back().Marked == _seen.Marked();
        if (_seen.Words.starts_with("Remove this") && !isChosen) // after a removal nothing is
            Fail("asks to remove what he didn't choose");
        if (_seen.Words == "Remove this game?" && _seen.Game.empty())
            Fail("asks to remove no game");
        for (const Save& game : _listedGames) {
            const bool isTyped = std::ranges::find(Names, game.Name) != std::end(Names); // and may have come since
            if (_seen.Words == fmt::format("Save over \"{}\"?", game.Name) && game.Folder == Upper(Field(0)) &&
                !isTyped)
                Expect({"saves " + game.Place()}, game.Money);
        }
    }

    /// Whether his latest press, or one before it, took something away.
    bool HasJustRemoved(std::size_t before = 0) const
    {
        return _meant.size() > before && _meant[_meant.size() - 1 - before].Text.starts_with("gives up");
    }

    /// One of the latest presses has to mean one of `texts`, and what is given up has to be what was listed then.
    void Expect(const std::vector<std::string>& texts, int money = 0)
    {
        constexpr double latest = 3;
        const bool isMeant = std::ranges::any_of(_meant, [&](const Meaning& meaning) {
            return meaning.Seconds > Now() - latest && _putAt[money] <= meaning.Listed &&
                   std::ranges::find(texts, meaning.Text) != texts.end();
        });
        if (!isMeant)
            Fail(texts.front() + ", and no press has meant that");
    }

    void Fail(const std::string& what)
    {
        constexpr std::ptrdiff_t enough = 12;
        const auto last = _story.end() - std::min(enough, std::ssize(_story));
        if (!testing::Test::HasFailure()) // what follows from the first one says little
            ADD_FAILURE() << what << ":\n" << fmt::format("{}", fmt::join(last, _story.end(), "\n"));
    }

    // ---- Hands

    void Feed(DeviceEvent::Kind kind, Vec2 value) { _devices.Feed({.kind = kind, .value = value}); }

    void PressOnce(const std::string& what, std::optional<Vec2> at, double looked)
    {
        _coming.push_back({what, at, _seconds, looked});
        _hasPointed |= at.has_value();
        const Control control = _coming.back().IsKey() ? *_devices.Find(what) : Control();
        const Vec2 place = at ? _game.panel.ToScreen(*at) : Vec2();
        if (at && what != "tap")
            Feed(DeviceEvent::Move, place);
        const DeviceEvent::Kind kind = what == "click"                      ? DeviceEvent::Button
                                       : what == "tap"                      ? DeviceEvent::Touch
                                       : control.device == Device::Keyboard ? DeviceEvent::Key
                                                                            : DeviceEvent::Pad;
        const auto list = _coming.back().IsEnter() && !at && !_hasPad ? Find(ListOfGames) : nullptr;
        const bool turns = list && Roll(6) == 0; // with the other hand
        if (turns)
            Feed(DeviceEvent::Move, _game.panel.ToScreen(list->Bound().Centre()));
        _devices.Feed({.kind = kind, .index = control.index, .down = true, .value = place});
        if (turns)
            Feed(DeviceEvent::Wheel, {0, Roll(2) ? 1.f : -1.f});
        if (const char letter = what.back(); _game.window.takesText && what[what.size() - 2] == '/')
            _devices.Feed({.kind = DeviceEvent::Text, .text = {letter}});
        if (what == "click" && _coming.size() == 1 && Roll(6) == 0)
            Wait(Pause() / 3); // a slow finger
        _devices.Feed({.kind = kind, .index = control.index, .value = place});
    }

    double Pause() { return 0.03 + _dice.NextReal() * 0.67; }

    void Act()
    {
        if (_coming.size() > 3) // the computer is too slow for him
            return Wait(Again);
        const bool isAsked = !_seen.Words.empty();
        if (HasJustRemoved() && !isAsked)
            StepOn();
        else if (Roll(isAsked ? 4 : 20) == 0)
            LetOthersWork();
        else if (Roll(20) == 0 && !_isSaving)
            StandStill();
        else if (const auto list = Find(fmt::format("filepicker_{}", One(std::array{FolderList, GameList, GameList})));
                 list && Roll(8) == 0)
            Turn(*list);
        else if (_seen.Screen == "SaveGameMenu" && Roll(20) == 0)
            Type(One(Names));
        else if (_seen.Screen == "InGameMenu" && !isAsked && !_hasPad && Roll(6) == 0)
            SaveByHeart("<Keyboard>/s");
        else if (_seen.Screen == "InGameScreen" && !isAsked && !_hasPad && Roll(6) == 0)
            SaveByHeart("<Keyboard>/b");
        else
            PressSomething(Roll(5) == 0 ? 2 + Roll(4) : 1);
        if (Roll(3) > 0) // else the other hand presses at the same time
            Wait(Pause());
    }

    void SaveByHeart(const char* key)
    {
        PressOnce(key, {}, _seconds);
        Wait(Pause());
        PressOnce("<Keyboard>/enter", {}, _seconds);
    }

    void PressSomething(int times)
    {
        const char* const enter = _hasPad ? "<Gamepad>/buttonSouth" : "<Keyboard>/enter";
        const char* const ways[] = {"click", "click", "tap", enter, enter};
        constexpr const char* others[] = {"<Keyboard>/escape", "<Keyboard>/downArrow", "<Keyboard>/upArrow",
                                          "<Gamepad>/dpad/right"};
        const bool takesKeys = !_seen.Words.empty() || Find(Use);
        const bool isMenu = !takesKeys && _seen.Screen == "InGameMenu";
        std::string what = takesKeys && Roll(4) == 0 ? One(others) : ways[Roll(takesKeys || isMenu ? 5 : 3)];
        std::optional<Vec2> at = SomePlace();
        const bool isKey = Press{what}.IsKey(), isEnter = Press{what}.IsEnter();
        if (isKey && !isMenu && (!isEnter || (!_hasPointed && Roll(2)))) // else Enter takes what the pointer lies on
            at.reset();
        if (at && isEnter && _hasPad) {
            Lead(Beside(*at));
            at.reset();
        }
        double looked = _seconds;
        const auto withoutLooking = [&] { return std::max(looked, _seconds - Notice + Press{what}.SecondsToSee()); };
        const bool isPack = _seen.Screen == "InventoryMenu";
        for (int i = 0; i < times; i++) {
            if (i > 0) {
                Wait(Pause());
                const bool isSame = !_coming.empty() || Now() - _last[isKey].Heard <= Again;
                looked = isSame ? withoutLooking() : _seconds;
                if (const auto list = Find(ListOfGames); list && Roll(8) == 0)
                    Turn(*list);
            }
            if (what == "tap" && i > 0) // no finger is quite still
                at->x += (static_cast<float>(_dice.NextReal()) - 0.5f) * 6 * _game.panel.FingerSlack();
            PressOnce(what, at && isKey ? Beside(*at) : at, looked);
        }
        if (isEnter && _hasPad)
            Wait(Again);           // both hands are on it
        if (isPack && times > 1) { // and on along the road
            Wait(Pause());
            PressOnce("click", _game.panel.Root().Bound().Centre(), withoutLooking());
        }
    }

    /// With the pad's stick, when all is there. Its lower button takes what lies there, also from a list.
    void Lead(Vec2 to)
    {
        Wait(Notice);
        Feed(DeviceEvent::Move, _game.panel.ToScreen(to));
        for (const float tilt : {0.3f, 0.f}) {
            _devices.Feed({.kind = DeviceEvent::Stick, .index = 1, .value = {tilt, 0}});
            Wait(2 * _step);
        }
        _ledOver = _seen.Words;
    }

    /// Each time another place: a key takes only what the pointer has moved to, not what it lay on before.
    Vec2 Beside(Vec2 middle)
    {
        _leads++;
        return middle + Vec2(static_cast<float>(_leads % 5 * 15 - 30), _leads % 2 ? 10 : -10);
    }

    /// Of a row, a button or an answer. Without one a page shows, which a click turns anywhere.
    Vec2 SomePlace()
    {
        const std::string_view wanted[] = {"imagebutton_1", "imagebutton_24", // out of the pack, and to the menu
                                           One(std::array{"hotspot_2", "imagebutton_48", "imagebutton_24"})};
        // To other menus; and seldom a new game, or back
        const std::string_view elsewhere[] = {"button_25", "button_32", "button_46", Roll(4) ? "button_49" : "",
                                              Roll(4) ? "button_18" : ""};
        const auto things = _game.panel.Root().FindAll([&](const Ui::Element& element) {
            return (element.HasClass("file-picker-row") || element.HasClass("file-picker-arrow") ||
                    element.HasClass("text-button") || std::ranges::find(wanted, element.Name()) != std::end(wanted)) &&
                   (element.Name().empty() || std::ranges::find(elsewhere, element.Name()) == std::end(elsewhere)) &&
                   _game.panel.WhyNoClick(element).empty();
        });
        return things.empty() ? _game.panel.Root().Bound().Centre() : One(things)->Bound().Centre();
    }

    void Turn(const Ui::Element& list)
    {
        Feed(DeviceEvent::Move, _game.panel.ToScreen(list.Bound().Centre()));
        Feed(DeviceEvent::Wheel, {0, Roll(2) ? 1.f : -1.f});
    }

    /// Into one of the fields.
    void Type(std::string_view name)
    {
        for (int tabs = 1 + Roll(2); tabs > 0; tabs--)
            PressOnce("<Keyboard>/tab", {}, _seconds);
        for (const char letter : name) {
            PressOnce(fmt::format("<Keyboard>/{}", letter), {}, _seconds);
            Wait(0.03 + _dice.NextReal() * 0.2);
            if (_seen.Screen != "SaveGameMenu") // the other hand has left it
                return;
        }
    }

    /// Whoever removes several games or folders goes on where the last one was.
    void StepOn()
    {
        const Meaning removed = _meant.back();
        const int in = removed.Text.find('/') != std::string::npos ? GameList : FolderList;
        Wait(Notice);
        const auto list = Find(fmt::format("filepicker_{}", in));
        const bool isThere = in == FolderList || removed.Text.starts_with(fmt::format("gives up {}/", _seen.Folder));
        if (!list || !isThere || !_seen.Words.empty() || !HasJustRemoved())
            return PressSomething(1);
        const int way = Roll(4);
        if (way == 3)
            return PressOnce("click", Find(in == GameList ? "button_194" : "button_195")->Bound().Centre(), _seconds);
        if (way == 0)
            Turn(*list);
        else if (way == 1 && in == GameList)
            PressOnce(One(std::array{"<Keyboard>/upArrow", "<Keyboard>/downArrow"}), {}, _seconds);
        else
            PressOnce(
                "click",
                One(list->FindAll([](const Ui::Element& element) { return element.HasClass("file-picker-arrow"); }))
                    ->Bound()
                    .Centre(),
                _seconds);
        Wait(Again);
        const auto row = Marked(in);
        if (row && std::abs(row->Bound().y - removed.Row) > 1.5f * row->Bound().height)
            Fail(fmt::format("{}, and a step leads to \"{}\"", removed.Text, row->Text()));
    }

    Random _dice;
    HeadlessGame _game{[](Services& s) { s.Put<IGameFlow>(std::make_shared<OnlyLoads>(s)); }, 160, 120};
    Devices& _devices = _game.services.Get<Devices>();
    SaveGameDirectoryService& _saves = _game.services.Get<SaveGameDirectoryService>();
    GameSession& _session = _game.services.Get<GameSession>();
    bool _isLoaded = false, _isSaving = false;
    const Connection _loads = _session.Loaded.Connect([this] { _isLoaded = true; });
    const Connection _writes = _session.SnapshotEncounterActors.Connect([this] { _isSaving = true; });

    double _step = 0; // of a frame
    double _start = 0, _seconds = 0;
    std::deque<Press> _coming; // not heard yet
    Press _last[2];            // with the pointer, and with keys or pad
    std::vector<Meaning> _meant;
    std::vector<std::string> _story;
    Picture _seen;
    double _screenSince = 0, _wordsSince = 0, _listed = 0;
    bool _hasPointed = false;            // since the latest words came
    std::optional<std::string> _ledOver; // the words over which a pad's stick has led the pointer, or "" over a screen
    const bool _hasPad = Roll(3) == 0;
    int _leads = 0;                    // of the pointer to what a key should take
    std::optional<double> _hopesUntil; // that something will look different

    std::vector<Save> _listedGames;
    std::map<int, double> _putAt; // when another computer wrote the game with this money
    std::pair<std::optional<GameSession::SaveLocation>, std::optional<GameSession::SaveLocation>> _savedAt;
    // The money of the game, and of the bookmark, that the running one was saved as or restored from
    int _own = 0, _ownBookmark = 0;
    int _money = 1000;
};

int Players()
{
    const char* const wanted = std::getenv("SAVE_PLAYERS");
    return wanted ? std::atoi(wanted) : 30;
}

} // namespace

class SavesAtRandom : public testing::TestWithParam<int> {};
INSTANTIATE_TEST_SUITE_P(Players, SavesAtRandom, testing::Range(0, Players()));

TEST_P(SavesAtRandom, OnlyWhatWasSeenIsGivenUp)
{
    Player(GetParam()).Play(60);
}

} // namespace Quillmere
