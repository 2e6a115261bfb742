/*
 * Checks which slot and name a save would go to, without a disk or a screen. Each test fills a
 * GameSession and a list of games by hand, gives both to SaveTarget::List, may act as the player
 * through Type or Choose, and then asks In or Name for the answer. A slot of -1 from In means that
 * no listed game is written over and that the caller has to find a new slot.
 */
#include "game/ui/menus/SaveTarget.hpp"

#include "game/core/session/GameSession.hpp"
#include "game/core/session/StoryProgress.hpp"

#include <gtest/gtest.h>

namespace Quillmere {

namespace {

// WrittenAt keeps its default, so such a game matches a session whose save location was set with
// SaveSlotInfo().WrittenAt, but not one with a real time.
SaveSlotInfo Game(int slot, std::string name, int chapter = 1)
{
    return {.DisplayName = std::move(name), .ChapterNumber = chapter, .SlotIndex = slot};
}

using Games = std::vector<SaveSlotInfo>;

} // namespace

/// "Bread" runs in the second chapter, and lies in the folder "mine".
TEST(SaveTarget, OnlyWhatRunsIsChosenOrIsTypedIsWrittenOver)
{
    const SaveSlotInfo bookmark = Game(0, "Bookmark"), soup = Game(1, "Soup");
    SaveSlotInfo bread = Game(2, "Bread");
    // This time is all that tells the running Bread from the Game(2, "Bread") of "played on
    // elsewhere", which has the same slot and name but yields "-1 Chapter 2".
    bread.WrittenAt = std::filesystem::file_time_type::clock::now();
    const auto nothing = [](SaveTarget&) {};
    // The name is captured by value, because the returned function is called long after the
    // parameter is gone.
    const auto types = [](std::string name) { return [=](SaveTarget& target) { target.Type(name); }; };
    const auto chooses = [](SaveSlotInfo game) { return [=](SaveTarget& target) { target.Choose(game); }; };
    const struct {
        const char* what;
        std::string folder;
        Games games;
        std::function<void(SaveTarget&)> player;
        std::string written;
    } cases[] = {
        {"the running game", "mine", {bookmark, soup, bread}, nothing, "2 Bread"},
        {"another folder", "hers", {bookmark, soup, bread}, nothing, "-1 Chapter 2"},
        {"a name that is taken", "hers", {Game(1, "Chapter 2")}, nothing, "-1 Chapter 2 (2)"},
        {"played on elsewhere", "mine", {Game(2, "Bread")}, nothing, "-1 Chapter 2"},

        {"a chosen game", "mine", {soup, bread}, chooses(soup), "1 Soup"},
        {"the second of two", "hers", {soup, Game(3, "Soup")}, chooses(Game(3, "Soup")), "3 Soup"},
        {"a bookmark is no game", "hers", {bookmark}, chooses(bookmark), "-1 Chapter 2"},

        {"a new name", "mine", {soup, bread}, types("Cake"), "-1 Cake"},
        {"a known name", "mine", {soup, bread}, types("Soup"), "1 Soup"},
        {"a game called Bookmark", "mine", {bookmark}, types("Bookmark"), "-1 Bookmark"},
        {"a mark less", "hers", {Game(1, "Sad")}, types("Sąd"), "-1 Sąd"},
        {"other letters", "hers", {Game(1, "Most")}, types("Мост"), "-1 Мост"},
        {"a blank behind it", "hers", {soup}, types("Soup "), "1 Soup "},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.what);
        GameSession running;
        running.Progress.Chapter = 2;
        // Folder, slot and time count together: in "another folder" slot and time still agree with
        // Bread, yet it is not written over.
        running.SetSaveLocation("mine", 2, bread.WrittenAt);
        SaveTarget target;
        target.List(c.folder, c.games, running);
        c.player(target);
        const SaveTarget::Place place = target.In(c.games);
        EXPECT_EQ(fmt::format("{} {}", place.Slot, place.Name), c.written);
    }
}

TEST(SaveTarget, ATypedNameOutlivesTheList)
{
    const GameSession running;
    const Games games{Game(1, "Soup")};
    SaveTarget target;
    target.List("mine", games, running);
    target.Type("Cake");
    target.List("hers", games, running);
    EXPECT_EQ(target.Name(), "Cake");
    target.Choose(games[0]); // the folder is full, so he removes that one
    EXPECT_EQ(target.Name(), "Soup");
    // The chosen game is missing from its own folder now, so the typed name comes back.
    target.List("hers", {}, running);
    EXPECT_EQ(target.Name(), "Cake");
    target.Choose(games[0]);
    // Here the folder changes after the choice, and that drops the typed name for good.
    target.List("mine", games, running);
    EXPECT_NE(target.Name(), "Cake") << "he had thought of something else since";
}

/// Two players with pads, which type no names.
TEST(SaveTarget, EachChapterOfAGameHasItsOwnName)
{
    GameSession running;
    Games games{Game(1, "Chapter 1"), Game(2, "Chapter 2", 2)};
    // Saves once with a fresh SaveTarget, so that only the session and the list carry anything
    // from one save to the next.
    const auto save = [&](int chapter) {
        running.Progress.Chapter = chapter;
        SaveTarget target;
        target.List("ours", games, running);
        SaveTarget::Place place = target.In(games);
        if (place.Slot < 0) {
            place.Slot = static_cast<int>(games.size()) + 1;
            games.push_back(Game(place.Slot, place.Name, chapter));
        }
        running.SetSaveLocation("ours", place.Slot, SaveSlotInfo().WrittenAt);
        return place.Name;
    };
    // "Chapter 1" is another player's, hence the "(2)", which later chapters keep even where their
    // plain name is free, as with chapter 3. The repeated save goes over slot 3, so two games and
    // three new ones make five.
    EXPECT_EQ(save(1), "Chapter 1 (2)");
    EXPECT_EQ(save(1), "Chapter 1 (2)");
    EXPECT_EQ(save(2), "Chapter 2 (2)");
    EXPECT_EQ(save(3), "Chapter 3 (2)");
    EXPECT_EQ(games.size(), 5u);
}

/// The translation that named the game may have been removed, or says "Kap. 1" by now.
TEST(SaveTarget, TheGameOfAnEarlierChapterStaysWhateverWordsNameIt)
{
    GameSession running;
    running.Progress.Chapter = 2;
    running.SetSaveLocation("mine", 1, SaveSlotInfo().WrittenAt);
    // The listed game is of chapter 1 and chapter 2 is running. A name with the number 1 in it
    // counts as a chapter's name and gives way to a new one, which keeps a "(3)"; the 1 within
    // 1812 does not count.
    for (const auto& [name, written] : {
             std::pair("Kapitel 1", "-1 Chapter 2"),
             std::pair("?1?", "-1 Chapter 2"),
             std::pair("Kapitel 1 (3)", "-1 Chapter 2 (3)"),
             std::pair("Soup", "1 Soup"),
             std::pair("Soup of 1812", "1 Soup of 1812"),
         }) {
        const Games games{Game(1, name)};
        SaveTarget target;
        target.List("mine", games, running);
        const SaveTarget::Place place = target.In(games);
        EXPECT_EQ(fmt::format("{} {}", place.Slot, place.Name), written);
    }
}

} // namespace Quillmere
