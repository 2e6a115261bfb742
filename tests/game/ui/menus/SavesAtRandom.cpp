// Somebody saves, types, chooses, removes, restores, sets bookmarks and begins anew as it comes. Now and then he copies
// and renames his folders, and another computer plays on in his games. A simple book beside him knows which file each
// step may touch.
#include "engine/base/Files.hpp"
#include "engine/base/Random.hpp"
#include "engine/base/Text.hpp"
#include "game/core/IGameFlow.hpp"
#include "game/core/saves/BookmarkSave.hpp"
#include "game/core/saves/IGameStateLoader.hpp"
#include "game/core/saves/ISaveGameDirectoryService.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/StoryProgress.hpp"
#include "game/records/saves/SaveGameOffsets.hpp"
#include "game/ui/framework/IScreenNavigator.hpp"
#include "game/ui/menus/LoadGameMenu.hpp"
#include "game/ui/menus/MainMenu.hpp"
#include "game/ui/menus/SaveGameMenu.hpp"
#include "game/ui/travel/BookmarkFlow.hpp"
#include "tests/support/HeadlessGame.hpp"
#include "tests/support/ScriptedDialogs.hpp"

#include <gtest/gtest.h>

namespace Quillmere {

namespace {

// Places of the old templates
constexpr int FolderList = 197, GameList = 196, Restore = 193, Save = 193, RemoveGame = 194, RemoveFolder = 195;
constexpr int AsksToRemove = 113; // or to save over it

/// Restores a game without its world.
struct OnlyLoads final : IGameFlow, OwnsFlows {
    explicit OnlyLoads(Services& services) : services(services) {}

    bool Busy() const override { return false; }
    Task<> Boot() override { return {}; }
    Task<> ShowMainMenu() override { return {}; }
    Task<> StartNewGame(bool) override { return {}; }
    Task<bool> LoadSave(std::string path) override
    {
        return services.Get<IGameStateLoader>().LoadFromFileAsync(std::move(path));
    }
    Task<> GoToChapter(int) override { return {}; }
    Task<> EnterWorld() override { return {}; }
    Task<ZoneTransitionKind> TransitionTo(Location, bool) override { co_return ZoneTransitionKind::None; }
    bool PumpWorldLoop() override { return true; }
    Task<> PlayChapterScenesAsync(int, ChapterScenesMode) override { return {}; }

    Services& services;
};

/// Every save has a sum of money of its own, by which its file is known.
using Book = std::map<Path, int>;

struct Known {
    Path File;
    int Money = 0;

    bool operator==(const Known&) const = default;
};

class Player {
public:
    explicit Player(std::uint64_t seed) : _dice(seed) { BeginAnew(); }

    void TakeStep()
    {
        const Book before = Read();
        switch (Roll(10)) {
        case 0:
            BeginAnew();
            return Expect(before, {}, "begins anew");
        case 1:
            _session.Progress.Chapter = 1 + Roll(9);
            return;
        case 2:
            return RestoreOne(before);
        case 3:
            return SetBookmark(before);
        case 4:
            return LetOthersWork();
        default:
            return SaveOne();
        }
    }

private:
    int Roll(int sides) { return _dice.Next(sides); }
    template <class T>
    const T& One(const std::vector<T>& of)
    {
        return of[Roll(static_cast<int>(of.size()))];
    }

    Book Read()
    {
        Book book;
        for (const SaveDirectoryInfo& folder : _saves.ListDirectories()) {
            for (const SaveSlotInfo& game : _saves.ListSlots(folder.Name)) {
                Stream file = Stream::Open(game.FullPath);
                std::array<std::byte, 4> money{};
                file.Seek(SaveGameOffsets::HeaderSize + SaveGameOffsets::PartyGold);
                file.ReadExactly(money);
                book[game.FullPath] = std::bit_cast<int>(money);
            }
        }
        return book;
    }
    /// All is as before, but for one file.
    void Expect(Book before, const Path& touched, const std::string& what)
    {
        Book after = Read();
        before.erase(touched);
        after.erase(touched);
        EXPECT_EQ(after, before) << what << ", which touches " << touched;
    }

    void BeginAnew()
    {
        _game.Finish(_game.services.Get<IGameStateLoader>().LoadNewGameAsync());
        _own = {};
    }

    template <class Screen>
    Screen& Open()
    {
        auto& navigator = _game.services.Get<IScreenNavigator>();
        _game.Finish(navigator.ResetTo(_game.services.Share<MainMenu>()));
        _game.Finish(navigator.ResetTo(_game.services.Share<Screen>()));
        return _game.services.Get<Screen>();
    }
    /// Picks a row. None when the list is empty.
    bool Pick(SaveLoadMenuBase& screen, int list)
    {
        const int count = screen.GetItemCount(list);
        if (count > 0)
            screen.OnItemSelected(list, Roll(count));
        return count > 0;
    }
    /// Until it is done, or he is asked or told something.
    void Press(SaveLoadMenuBase& screen, int button, const std::function<bool()>& isDone)
    {
        _dialogs->Shown.clear();
        screen.PrimaryAction(button);
        _game.PlayUntil([&] { return isDone() || !_dialogs->Shown.empty(); });
    }
    SaveSlotInfo Marked(SaveLoadMenuBase& screen)
    {
        const int folder = screen.GetSelectedIndex(FolderList), game = screen.GetSelectedIndex(GameList);
        if (folder < 0 || game < 0)
            return {};
        return _saves.ListSlots(_saves.ListDirectories().at(static_cast<std::size_t>(folder)).Name)
            .at(static_cast<std::size_t>(game));
    }

    static std::u32string FolderOf(SaveLoadMenuBase& screen)
    {
        return CodePoints(screen.GetItemLabel(FolderList, screen.GetSelectedIndex(FolderList)));
    }

    void SaveOne()
    {
        auto& screen = Open<SaveGameMenu>();
        std::string typed;
        Known chosen;
        bool isOtherFolder = false; // by its typed name
        for (int acts = Roll(4); acts > 0; acts--) {
            const Book before = Read();
            switch (Roll(6)) {
            case 0:
                isOtherFolder &= !Pick(screen, FolderList);
                chosen = {};
                break;
            case 1:
            case 2:
                if (Pick(screen, GameList))
                    chosen = {Marked(screen).FullPath, before.at(Marked(screen).FullPath)};
                break;
            case 3:
                for (int i = 0; i < 89; i++)
                    screen.OnEdit(EditKey::Backspace);
                typed = One(Names);
                for (const char32_t letter : CodePoints(typed))
                    screen.OnText(letter);
                EXPECT_TRUE(Marked(screen).DisplayName.empty() || Marked(screen).DisplayName == typed);
                chosen = {};
                break;
            case 4: {
                const Path marked = Marked(screen).FullPath;
                Press(screen, RemoveGame, [] { return false; });
                Expect(before, isOtherFolder ? Path() : marked, "removes a game");
                chosen = {};
                break;
            }
            case 5:
                if (Roll(8) == 0)
                    return RemoveOne(screen, before, isOtherFolder);
                screen.OnTab(false);
                screen.OnEdit(EditKey::End);
                screen.OnText(U'X');
                isOtherFolder |= FolderOf(screen).size() < 8; // it takes no more letters
                screen.OnTab(false);
                break;
            }
        }

        const Book before = Read();
        _session.Progress.PartyGold = ++_money;
        bool isSaved = false, wasAsked = false;
        const Connection saved = screen.Saved.Connect([&] { isSaved = true; });
        Press(screen, Save, [&] {
            wasAsked |= std::erase(_dialogs->Shown, AsksToRemove) > 0;
            return isSaved;
        });
        if (!_dialogs->Shown.empty())
            return Expect(before, {}, "is refused");
        const GameSession::SaveLocation at = _session.SavedAt().value();
        const Path written = _saves.SlotFullPath(at.Directory, at.Slot).value();
        Expect(before, written, "saves");
        EXPECT_EQ(Read()[written], _money);
        EXPECT_NE(at.Slot, BookmarkSave::Slot);
        if (before.contains(written)) {
            const Known old{written, before.at(written)};
            EXPECT_TRUE(old == chosen || old == _own || NameOf(at) == typed) << "nobody has meant " << written;
            EXPECT_EQ(wasAsked, old != _own) << written;
        }
        _own = {written, _money};
    }

    std::string NameOf(const GameSession::SaveLocation& at)
    {
        const auto games = _saves.ListSlots(at.Directory);
        return std::ranges::find(games, at.Slot, &SaveSlotInfo::SlotIndex)->DisplayName;
    }

    void RemoveOne(SaveGameMenu& folders, const Book& before, bool isOtherFolder)
    {
        const int marked = folders.GetSelectedIndex(FolderList);
        const Path folder = _saves.ListDirectories().at(static_cast<std::size_t>(marked)).FullPath;
        Press(folders, RemoveFolder, [] { return false; });
        if (isOtherFolder)
            return Expect(before, {}, "means no folder of the list");
        const Book after = Read();
        for (const auto& [file, money] : before)
            EXPECT_EQ(after.contains(file), file.parent_path() != folder) << "removes " << folder;
    }

    void RestoreOne(const Book& before)
    {
        auto& screen = Open<LoadGameMenu>();
        Pick(screen, FolderList);
        if (!Pick(screen, GameList))
            return;
        const SaveSlotInfo game = Marked(screen);
        bool isLoaded = false;
        const Connection loaded = _session.Loaded.Connect([&] { isLoaded = true; });
        Press(screen, Restore, [&] { return isLoaded && _session.SavedAt(); });
        EXPECT_EQ(_session.Progress.PartyGold, before.at(game.FullPath));
        Expect(before, {}, "restores");
        _own = {game.FullPath, before.at(game.FullPath)};
    }

    void SetBookmark(const Book& before)
    {
        _session.Progress.PartyGold = ++_money;
        _dialogs->Shown.clear();
        _game.Finish(_game.services.Get<BookmarkFlow>().RunAsync());
        if (_dialogs->Shown == std::vector<int>{BookmarkSave::NoSlotDialog})
            return Expect(before, {}, "has no place for a bookmark");
        const Path bookmark = _own.File.parent_path() / BookmarkSave::FileNameForSlot(BookmarkSave::Slot);
        Expect(before, bookmark, "sets a bookmark");
        EXPECT_EQ(Read()[bookmark], _money);
    }

    void LetOthersWork()
    {
        const auto folders = _saves.ListDirectories();
        if (folders.empty())
            return;
        const SaveDirectoryInfo& folder = One(folders);
        const Path other = _saves.SaveRoot() / fmt::format("{}.G{:02}", One(Names).substr(0, 3), 1 + Roll(20));
        std::error_code isTaken;
        switch (Roll(4)) {
        case 0:
            std::filesystem::copy(folder.FullPath, other, isTaken);
            break;
        case 1:
            std::filesystem::rename(folder.FullPath, other, isTaken);
            break;
        case 2:
            std::filesystem::rename(folder.FullPath, _saves.SaveRoot() / Lower(folder.Name), isTaken);
            break;
        case 3:
            if (const auto games = _saves.ListSlots(folder.Name); !games.empty() && games.back().SlotIndex > 0)
                PlayOnIn(games.back().FullPath);
            break;
        }
    }

    void PlayOnIn(const Path& game)
    {
        constexpr std::uint64_t largest = 1 << 20;
        Data bytes = ReadFile(game, largest);
        const auto money = std::bit_cast<std::array<std::byte, 4>>(++_money);
        std::ranges::copy(money, bytes.begin() + SaveGameOffsets::HeaderSize + SaveGameOffsets::PartyGold);
        WriteFile(game, bytes);
        std::filesystem::last_write_time(game,
                                         std::filesystem::file_time_type::clock::now() + std::chrono::hours(_money));
    }

    inline static const std::vector<std::string> Names{"Soup", "Bread", "Sad", "Sąd", "Bookmark", "Chapter 1", "Most"};

    Random _dice;
    const std::shared_ptr<ScriptedDialogs> _dialogs = std::make_shared<ScriptedDialogs>(); // he says yes to all
    HeadlessGame _game{[this](Services& s) {
                           s.Put<IDialogManager>(_dialogs);
                           s.Put<IGameFlow>(std::make_shared<OnlyLoads>(s));
                       },
                       160, 120};
    ISaveGameDirectoryService& _saves = _game.services.Get<ISaveGameDirectoryService>();
    GameSession& _session = _game.services.Get<GameSession>();
    Known _own; // where the running game was saved last, or restored from
    int _money = 1000;
};

} // namespace

TEST(SavesAtRandom, EachStepTouchesOnlyWhatIsMeant)
{
    for (int seed = 1; seed <= 2 && !testing::Test::HasFailure(); seed++) {
        SCOPED_TRACE(fmt::format("player {}", seed));
        Player player(static_cast<std::uint64_t>(seed));
        for (int step = 0; step < 70 && !testing::Test::HasFailure(); step++) {
            SCOPED_TRACE(fmt::format("step {}", step));
            player.TakeStep();
        }
    }
}

} // namespace Quillmere
