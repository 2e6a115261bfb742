/*
 * Checks that screens find their templates, labels, forms and pictures in a game whose files may
 * be renamed, missing or altered. OtherCopy stands between the search and the sample game: it maps
 * the names it shows to the sample game's own and puts changed templates in place of the
 * originals. A test changes its copy first and searches afterwards, since a search sees the copy
 * as it is at that moment.
 */
#include "game/resources/screens/ScreenFiles.hpp"
#include "engine/base/Errors.hpp"
#include "game/records/screens/UserInterface.hpp"
#include "game/resources/ResourceProviderFactory.hpp"
#include "tests/support/SampleGame.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

namespace {

/// The made-up game, as another edition might be.
class OtherCopy final : public IResourceProvider {
public:
    // The initializer of _files has run before this body, so its dictionary can be read here.
    // Names lead to themselves until a test renames or removes them.
    OtherCopy()
    {
        for (const auto& [name, place] : _files->GetDictionary(Kind::General))
            _names[name] = name;
        _names["HEADS.DAT"] = "HEADS.BMX"; // no template, though its name doesn't say so
    }

    // The name must be there, as an empty node has no value to hand over. The own name moves
    // along, and an entry already under the new name is overwritten.
    void Rename(const std::string& name, const std::string& to) { _names[to] = _names.extract(name).mapped(); }
    void Remove(const std::string& name) { _names.erase(name); }
    // Takes the sample game's own name, not a new one. The template is loaded at the first call
    // and kept, so later calls add to earlier changes, and the reference stays valid because a map
    // doesn't move its elements.
    UserInterface& Template(const std::string& name)
    {
        const auto [changed, isNew] = _changed.try_emplace(name);
        if (isNew)
            changed->second = *_files->GetResource<UserInterface>(name);
        return changed->second;
    }

    Kind ResourceType() const override { return Kind::General; }
    bool CanProvideResource(std::string_view id) const override { return _names.contains(id); }
    Stream GetResourceStream(std::string_view id) const override { return _files->GetResourceStream(Own(id)); }
    // Only the names are filled in: the locations stay empty, and the kind asked for makes no
    // difference.
    std::map<std::string, ArchiveLocation> GetDictionary(std::optional<Kind>) const override
    {
        std::map<std::string, ArchiveLocation> names;
        for (const auto& [name, own] : _names)
            names[name];
        return names;
    }
    std::shared_ptr<void> GetResource(const TypeInfo& record, std::string_view id) const override
    {
        // A changed template goes before the original. The caller gets a copy of it and can't
        // alter what the next search sees.
        if (const auto changed = _changed.find(Own(id)); changed != _changed.end())
            return std::make_shared<UserInterface>(changed->second);
        return _files->GetResource(record, Own(id));
    }

private:
    // The name must be one that CanProvideResource accepts, as the entry is read without a check.
    const std::string& Own(std::string_view id) const { return _names.find(id)->second; }

    std::shared_ptr<IResourceProvider> _files = ResourceProviderFactory::CreateResourceProvider(SampleGame());
    // The transparent comparison lets a string_view be looked up without making a string of it.
    std::map<std::string, std::string, std::less<>> _names; // those of the made-up game by the new ones
    std::map<std::string, UserInterface, std::less<>> _changed;
};

void Lose(UserInterface& screen, std::initializer_list<int> buttons)
{
    std::erase_if(screen.MenuEntries, [&](const UiElement& button) {
        return std::ranges::find(buttons, button.ActionId) != buttons.end();
    });
}

} // namespace

TEST(ScreenFiles, AreFoundByWhatTheyHold)
{
    using enum Choice;
    const struct {
        const char* what;
        // Left empty where the copy stays as it is. Calling an empty function throws, hence the
        // check in the loop.
        std::function<void(OtherCopy&)> change;
        const char* screen;
        // Picks which of the screen's files is compared, so one table serves templates, labels,
        // forms and pictures.
        std::string ScreenFiles::* place;
        const char* file;
        Choice choice;
    } cases[] = {
        {"a template that is known", {}, "TeleportScreen", &ScreenFiles::Template, "REQ_TELE.DAT", Named},
        {"the title has the menu's buttons, and some are off",
         {},
         "MainMenu",
         &ScreenFiles::Template,
         "REQ_OPT1.DAT",
         Found},
        {"the game's menu has to save", {}, "InGameMenu", &ScreenFiles::Template, "REQ_SMP1.DAT", Found},
        {"any name will do", [](OtherCopy& copy) { copy.Rename("REQ_SMP8.DAT", "COMBAT.DAT"); }, "CombatMenu",
         &ScreenFiles::Template, "COMBAT.DAT", Found},
        {"one menu for both", [](OtherCopy& copy) { copy.Remove("REQ_OPT1.DAT"); }, "MainMenu", &ScreenFiles::Template,
         "REQ_SMP1.DAT", Found},
        {"others share nothing", [](OtherCopy& copy) { copy.Remove("REQ_SMP3.DAT"); }, "LoadGameMenu",
         &ScreenFiles::Template, "LoadGameMenu.PLAIN", StandIn},
        {"a table doesn't fit into a question", {}, "CampMenu", &ScreenFiles::Template, "REQ_SMP6.DAT", Found},
        {"nor when the table has no other template", [](OtherCopy& copy) { copy.Remove("REQ_SMP6.DAT"); }, "CampMenu",
         &ScreenFiles::Template, "CampMenu.PLAIN", StandIn},
        {"a missing button", [](OtherCopy& copy) { Lose(copy.Template("REQ_SMP4.DAT"), {195}); }, "SaveGameMenu",
         &ScreenFiles::Template, "REQ_SMP4.DAT", Found},
        {"too many missing buttons", [](OtherCopy& copy) { Lose(copy.Template("REQ_SMP4.DAT"), {194, 195}); },
         "SaveGameMenu", &ScreenFiles::Template, "SaveGameMenu.PLAIN", StandIn},
        {"the wrong missing button", [](OtherCopy& copy) { Lose(copy.Template("REQ_SMP4.DAT"), {193}); },
         "SaveGameMenu", &ScreenFiles::Template, "SaveGameMenu.PLAIN", StandIn},
        {"labels are called like their template", {}, "SaveGameMenu", &ScreenFiles::Labels, "LBL_SMP4.DAT", Found},
        {"or there is one for each switch", {}, "PreferencesMenu", &ScreenFiles::Labels, "LBL_PREF.DAT", Found},
        {"fields don't lie on lists", {}, "SaveGameMenu", &ScreenFiles::Form, "IN_SMP1.DAT", Found},
        {"unless their name tells", [](OtherCopy& copy) { copy.Rename("IN_ASK.DAT", "IN_SMP4.DAT"); }, "SaveGameMenu",
         &ScreenFiles::Form, "IN_SMP4.DAT", Found},
        {"a form may have any name", [](OtherCopy& copy) { copy.Rename("IN_SMP1.DAT", "NAMES.DAT"); }, "SaveGameMenu",
         &ScreenFiles::Form, "NAMES.DAT", Found},
        {"a picture that is known", {}, "ContentsMenu", &ScreenFiles::Background, "CONTENTS.SCX", Named},
        {"a missing picture", [](OtherCopy& copy) { copy.Remove("CONTENTS.SCX"); }, "ContentsMenu",
         &ScreenFiles::Background, "OPTIONS0.SCX", StandIn},
        {"a picture with the template's number", {}, "MainMenu", &ScreenFiles::Background, "OPTIONS1.SCX", Found},
        {"the next best picture", [](OtherCopy& copy) { copy.Remove("PUZZLE.SCX"); }, "PuzzleScreen",
         &ScreenFiles::Background, "DIALOG.SCX", Found},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.what);
        OtherCopy copy;
        if (c.change)
            c.change(copy);
        const ScreenFiles files = FindScreenFiles(copy).at(c.screen);
        EXPECT_EQ(files.*c.place, c.file);
        // Choices is looked up by the file's name, so a file without a recorded choice fails here
        // too.
        EXPECT_EQ(files.Choices.at(c.file), c.choice) << ToText(files);
    }
}

TEST(ScreenFiles, AreToldToWhoeverLooksForAFault)
{
    OtherCopy copy;
    // Searches anew at each call, so changes made to the copy later show in the next lines.
    const auto lines = [&] { return DescribeScreenFiles(FindScreenFiles(copy), copy); };
    ASSERT_EQ(lines().size(), 3u) << testing::PrintToString(lines());
    // The star is on REQ_SMP6.DAT, the template that CampMenu gets in the test above.
    EXPECT_NE(lines().back().find("CampMenu REQ_SMP2.DAT 21:1600x1200 REQ_SMP4.DAT 6:1600x1200 "
                                  "REQ_SMP6.DAT* 3:1470x606"),
              std::string::npos)
        << lines().back();
    Lose(copy.Template("REQ_SMP1.DAT"), {31});
    copy.Remove("REQ_OPT0.DAT");
    const std::vector<std::string> told = lines();
    for (const char* line : {"StandIn: InGameMenu InGameMenu.PLAIN", "No template fits InGameMenu, of these:",
                             "REQ_SMP1.DAT, TextButton 19 25 46 49 32 18", "REQ_FMAP.DAT, ImageButton 1"})
        EXPECT_EQ(std::ranges::count(told, line), 1) << line << testing::PrintToString(told);
}
