#include "game/ui/menus/SaveTarget.hpp"

#include "engine/base/Files.hpp"
#include "game/core/saves/BookmarkSave.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/StoryProgress.hpp"
#include "tests/support/TestFolder.hpp"

#include <gtest/gtest.h>

namespace Quillmere {

namespace {

SaveSlotInfo Game(int slot, std::string name, int chapter = 1)
{
    return {.DisplayName = std::move(name), .ChapterNumber = chapter, .SlotIndex = slot};
}

using Games = std::vector<SaveSlotInfo>;

} // namespace

/// "Bread" runs in the second chapter, and lies in the folder "mine".
TEST(SaveTarget, OnlyWhatRunsIsChosenOrIsTypedIsWrittenOver)
{
    const TestFolder folder;
    const SaveSlotInfo bookmark = Game(0, "Bookmark"), soup = Game(1, "Soup");
    SaveSlotInfo bread = Game(2, "Bread");
    bread.FullPath = folder / "SAVE02.GAM";
    WriteFile(bread.FullPath, std::string_view("flour and water"));
    const auto nothing = [](SaveTarget&) {};
    const auto types = [](std::string name) { return [=](SaveTarget& target) { target.Type(name); }; };
    const auto chooses = [](SaveSlotInfo game) { return [=](SaveTarget& target) { target.Choose(game); }; };
    const struct {
        const char* what;
        std::string folder;
        Games listed;
        std::function<void(SaveTarget&)> player;
        Games later; // when he saves
        std::string written;
    } cases[] = {
        {"the running game", "mine", {bookmark, soup, bread}, nothing, {bookmark, soup, bread}, "2 Bread"},
        {"another folder", "hers", {bookmark, soup, bread}, nothing, {bookmark, soup, bread}, "-1 Chapter 2"},
        {"a name that is taken", "hers", {Game(1, "Chapter 2")}, nothing, {Game(1, "Chapter 2")}, "-1 Chapter 2 (2)"},
        {"a name that was free", "hers", {}, nothing, {Game(1, "Chapter 2")}, "-1 Chapter 2 (2)"},
        {"somebody else's in its place", "mine", {Game(2, "Bread")}, nothing, {Game(2, "Bread")}, "-1 Chapter 2"},
        {"replaced just now", "mine", {bread}, nothing, {Game(2, "Cake")}, "-1 Bread"},

        {"a chosen game", "mine", {soup, bread}, chooses(soup), {soup, bread}, "1 Soup"},
        {"the second of two",
         "hers",
         {soup, Game(3, "Soup")},
         chooses(Game(3, "Soup")),
         {soup, Game(3, "Soup")},
         "3 Soup"},
        {"chosen, and replaced since", "mine", {soup}, chooses(soup), {Game(1, "Cake")}, "-1 Soup"},
        {"a bookmark is no game", "hers", {bookmark}, chooses(bookmark), {bookmark}, "-1 Chapter 2"},

        {"a new name", "mine", {soup, bread}, types("Cake"), {soup, bread}, "-1 Cake"},
        {"a known name", "mine", {soup, bread}, types("Soup"), {soup, bread}, "1 Soup"},
        {"a name that came since", "mine", {bread}, types("Soup"), {soup, bread}, "-1 Soup"},
        {"a game called Bookmark", "mine", {bookmark}, types("Bookmark"), {bookmark}, "-1 Bookmark"},
        {"a mark less", "hers", {Game(1, "Sad")}, types("Sąd"), {Game(1, "Sad")}, "-1 Sąd"},
        {"other letters", "hers", {Game(1, "Most")}, types("Мост"), {Game(1, "Most")}, "-1 Мост"},
        {"other letters for the running game", "mine", {soup, bread}, types("Брэад"), {soup, bread}, "2 Брэад"},
        {"a forest that sounds like a fox", "hers", {Game(1, "Lis")}, types("Ліс"), {Game(1, "Lis")}, "-1 Ліс"},
        {"a blank behind it", "hers", {soup}, types("Soup "), {soup}, "1 Soup "},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.what);
        GameSession running;
        running.Progress.Chapter = 2;
        running.SetSaveLocation("mine", 2, BookmarkSave::SignOf(bread.FullPath));
        SaveTarget target;
        target.List(c.folder, c.listed, running);
        c.player(target);
        const SaveTarget::Place place = target.In(c.folder, c.later);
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
    target.List("hers", {}, running);
    EXPECT_EQ(target.Name(), "Cake");
    target.Choose(games[0]);
    target.List("mine", games, running);
    EXPECT_NE(target.Name(), "Cake") << "he had thought of something else since";
}

/// Two players with pads, which type no names.
TEST(SaveTarget, EachChapterOfAGameHasItsOwnName)
{
    GameSession running;
    Games games{Game(1, "Chapter 1"), Game(2, "Chapter 2", 2)};
    const auto save = [&](int chapter) {
        running.Progress.Chapter = chapter;
        SaveTarget target;
        target.List("ours", games, running);
        SaveTarget::Place place = target.In("ours", games);
        if (place.Slot < 0) {
            place.Slot = static_cast<int>(games.size()) + 1;
            games.push_back(Game(place.Slot, place.Name, chapter));
        }
        running.SetSaveLocation("ours", place.Slot);
        return place.Name;
    };
    EXPECT_EQ(save(1), "Chapter 1 (2)");
    EXPECT_EQ(save(1), "Chapter 1 (2)");
    EXPECT_EQ(save(2), "Chapter 2 (2)");
    EXPECT_EQ(save(3), "Chapter 3 (2)");
    EXPECT_EQ(games.size(), 5u);
}

/// Its translation may have been removed, or says "Kap. 1" by now.
TEST(SaveTarget, TheGameOfAnEarlierChapterStaysWhateverWordsNameIt)
{
    GameSession running;
    running.Progress.Chapter = 2;
    running.SetSaveLocation("mine", 1);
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
        const SaveTarget::Place place = target.In("mine", games);
        EXPECT_EQ(fmt::format("{} {}", place.Slot, place.Name), written);
    }
}

} // namespace Quillmere
