/*
 * Follows a translation from its catalogue file to the loaded game. The first tests check the
 * parts alone: reading a catalogue, adding letters to a font, writing words into books and
 * dialogue, and writing the template that translators fill in. The tests on the Languages fixture
 * put them together on the sample game. They set the game path, the language and the mod layers,
 * which are shared by the whole process, then call LanguagePacks::Reload and only then set up the
 * assets, since the loaded screens and fonts are expected to reflect those settings.
 */
#include "engine/assets/Assets.hpp"
#include "engine/base/Errors.hpp"
#include "engine/base/Files.hpp"
#include "engine/base/Json.hpp"
#include "engine/base/Text.hpp"
#include "game/assets/OrvResourceSettings.hpp"
#include "game/assets/ResourceManagementInitializer.hpp"
#include "game/content/mods/ModLayers.hpp"
#include "game/records/FontResource.hpp"
#include "game/records/books/BookResource.hpp"
#include "game/records/dialogue/CipherPuzzle.hpp"
#include "game/records/dialogue/Dialog.hpp"
#include "game/records/screens/UserInterface.hpp"
#include "game/records/spells/Spells.hpp"
#include "game/resources/ResourceProviderFactory.hpp"
#include "game/text/BdfFont.hpp"
#include "game/text/LanguagePacks.hpp"
#include "game/text/PoLanguagePack.hpp"
#include "game/text/PotTemplate.hpp"
#include "game/text/TextSlots.hpp"
#include "sample/writer/GameFiles.hpp"
#include "tests/support/LogLines.hpp"
#include "tests/support/SampleGame.hpp"
#include "tests/support/TestFolder.hpp"
#include "tests/support/TestLoop.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

TEST(PoLanguagePack, TakesWhatIsTranslated)
{
    // Only a, c and e count as translated. The entry b is marked fuzzy, "nowhere" has no msgctxt
    // and so no key, and d has an empty msgstr. Of a plural entry, msgstr[0] is the text that is
    // kept. The string is raw, so the reader itself has to turn \n, \" and the octal bytes
    // \303\266 (an ö in UTF-8) into characters.
    constexpr std::string_view catalogue = R"(msgid ""
msgstr ""
"Language: xx\n"
"X-Status: Beta\n"
"X-Drop-Caps: A=3,B = 4, CD=5, E=x\n"

# A word
msgctxt "a"
msgid "Amount: %d"
msgstr "Anzahl: %d"

#, fuzzy, c-format
msgctxt "b"
msgid "unsure"
msgstr "vague"

msgid "nowhere"
msgstr "nulle part"

msgctxt "c"
msgid "one"
msgid_plural "many"
msgstr[0] ""
"first\n"
"\"second\""
msgstr[1] "others"

# Each byte by its number, as some tools write them
msgctxt "e"
msgid "Bread"
msgstr "Br\303\266t"

msgctxt "d"
msgid "left"
msgstr ""
)";
    const auto pack = PoLanguagePack::Read(catalogue, "xx");
    EXPECT_EQ(pack->Count(), 3u);
    EXPECT_EQ(*pack->TryGet("a"), "Anzahl: %d");
    EXPECT_EQ(*pack->TryGet("e"), "Bröt");
    EXPECT_EQ(*pack->TryGet("c"), "first\n\"second\"");
    // Both z and h occur in "Anzahl" but in no English text of the entries taken, while n is
    // already in "Amount".
    EXPECT_TRUE(pack->Adds(U'z') && pack->Adds(U'h') && !pack->Adds(U'n'));
    // Header names are matched without regard to case, and a comment ahead of the header entry
    // doesn't hide it.
    EXPECT_EQ(PoLanguagePack::HeaderField(catalogue, "x-status"), "Beta");
    EXPECT_EQ(PoLanguagePack::HeaderField(fmt::format("# By a friend\n\n{}", catalogue), "X-Status"), "Beta");
    EXPECT_EQ(PoLanguagePack::HeaderField(catalogue, "X-None"), std::nullopt);
    // In turn: a string without its end, an unknown escape, a string that follows no keyword, and
    // an unknown keyword.
    for (const char* broken : {"msgid \"a", "msgid \"a\\q\"", "\"a\"", "word \"a\""})
        EXPECT_THROW(PoLanguagePack::Read(broken, "xx"), Errors::InvalidData) << broken;
}

TEST(BdfFont, DrawsLettersInTheirCells)
{
    // The byte 64 sets the second pixel from the left, so this A stands in rows 1 and 2 of a cell
    // of four. Its foot gives the baseline, which leaves one row below it for descenders.
    FontResource font{.Id = "T.FNT", .Height = 4, .FirstCharacter = 'A'};
    font.Glyphs.push_back(
        {.Width = 2, .BytesPerRow = 1, .Rows = {{std::byte{}}, {std::byte{64}}, {std::byte{64}}, {std::byte{}}}});
    // BBX holds width, height, left offset and the offset of the bottom from the baseline. Letter
    // 331 is 3 high and starts 1 below the baseline, so it fills rows 1 to 3, moved right by 1.
    // Letter 332 is 2 high and starts 2 below, so it would need rows 3 and 4, and the cell ends at
    // row 3. Its code is the one that MergeInto returns.
    constexpr std::string_view bdf =
        "STARTFONT 2.1\nSTARTCHAR a\nENCODING 331\nDWIDTH 3 0\nBBX 2 3 1 -1\nBITMAP\n80\nC0\n40\nENDCHAR\n"
        "STARTCHAR b\nENCODING 332\nBBX 2 2 0 -2\nBITMAP\nC0\nC0\nENDCHAR\n";
    EXPECT_EQ(BdfFont::MergeInto(font, bdf), std::vector{332});
    std::string drawn;
    // Joins the rows from top to bottom, three pixels each: "...", ".#.", ".##" and "..#".
    for (int y = 0; y < 4; y++)
        for (int x = 0; x < 3; x++)
            drawn += font.GlyphFor(331)->IsSet(x, y) ? '#' : '.';
    EXPECT_EQ(drawn, "....#..##..#");
    const std::size_t before = font.ExtraGlyphs.size();
    // A row that isn't hexadecimal, an absurd width, a missing code and a file without letters are
    // all refused.
    for (const char* broken : {"STARTCHAR c\nENCODING 333\nBBX 1 1 0 0\nBITMAP\nx\n", "BBX 9999999 1 0 0\n",
                               "ENCODING\n", "STARTFONT 2.1\n"})
        EXPECT_THROW(BdfFont::MergeInto(font, broken), Error) << broken;
    // A refused file must leave the font without any extra glyph from it.
    EXPECT_EQ(font.ExtraGlyphs.size(), before);
}

TEST(TextSlots, BooksKeepTheirCapitalsAndItalics)
{
    const auto book = std::make_shared<BookResource>();
    // The paragraph's common look. The lambda below copies it, so that segments differ in nothing
    // but words and style.
    const TextSegment plain{.Font = 1, .FontStyle = FontStyle::Normal, .Color = 7};
    const auto text = [&plain](std::string words, FontStyle style = FontStyle::Normal) {
        TextSegment segment = plain;
        segment.Text = std::move(words);
        segment.FontStyle = style;
        return segment;
    };
    const auto page = [&] {
        // The initial A of the paragraph is a picture inside the first reserved area, and the text
        // starts with the "n" after it. The second area has no picture and must survive whatever
        // happens to the first.
        return Page{.ReservedAreas = {{0, 0, 50, 50}, {200, 0, 250, 50}},
                    .Images = {{.X = 10, .Y = 10, .ImageNumber = 5}}, // A
                    .Paragraphs = {{.TextSegments = {text("n"), text(" old", FontStyle::Italic), text(" boat")}}}};
    };
    // Writes the words into a fresh page and returns the picture's number (0 for none), the count
    // of reserved areas and the segments, with "i:" before italic ones. The page has to be built
    // anew on each call, because slot.Write changes the book itself.
    const auto translated = [&](const std::string& words, const TextSlots::Capitals& capitals = {}) {
        book->Pages = {page()};
        std::string key, english;
        TextSlots::ForEach(Asset(book), "c11.bok", capitals, [&](const TextSlot& slot) {
            key = slot.Key;
            english = slot.Text;
            slot.Write(words);
        });
        // The English offered to translators has the pictured A put back in front and italics as
        // tags. The key is made of the file name in capitals, then page 0 and paragraph 0.
        EXPECT_EQ(key + " " + english, "base:bok:C11:0.0 An<i> old</i> boat");
        std::string result;
        for (const TextSegment& segment : book->Pages[0].Paragraphs[0].TextSegments)
            result += fmt::format("[{}{}]", segment.FontStyle == FontStyle::Normal ? "" : "i:", segment.Text);
        return fmt::format("{} {} {}", book->Pages[0].Images.empty() ? 0 : book->Pages[0].Images[0].ImageNumber,
                           book->Pages[0].ReservedAreas.size(), result);
    };
    // The translation starts with A too, so picture 5 and both areas stay, and the blanks after
    // the letter go.
    EXPECT_EQ(translated("A  <i>boat</i>"), "5 2 [i:boat]");
    EXPECT_EQ(translated("Äb"), "0 1 [Äb]") << "without a picture the letter is written";
    // Here the pack has picture 40 for Ä. It takes the place of picture 5, the area stays, and
    // only "b" is left as text.
    EXPECT_EQ(translated("Äb", {{U'Ä', 40}}), "40 2 [b]");
}

TEST(TextSlots, EachLineOfASpellsPageHasAKeyOfItsOwn)
{
    // Each field has a different letter, so a mixed-up pair of key and field would show in the
    // result. Two suffixes are not simply the field's name: Name goes under doc_name and
    // EffectLine2 under effect2.
    const auto pages = std::make_shared<SpellDescriptions>();
    pages->Spells = {{.SpellKey = "base:spell:4",
                      .Name = "a",
                      .Cost = "b",
                      .Damage = "c",
                      .LineOfSight = "d",
                      .Effect = "e",
                      .EffectLine2 = "f"}};
    std::string lines;
    TextSlots::ForEach(Asset(pages), "SPELLDOC.DAT", {},
                       [&lines](const TextSlot& slot) { lines += fmt::format("{} {}\n", slot.Key, slot.Text); });
    EXPECT_EQ(lines, "base:spell:4:doc_name a\nbase:spell:4:cost b\nbase:spell:4:damage c\n"
                     "base:spell:4:line_of_sight d\nbase:spell:4:effect e\nbase:spell:4:effect2 f\n");
}

TEST(CipherPuzzle, StaysSolvable)
{
    // A table is the answer, "#", the dial rows, "#" and the riddle. Each row must be as wide as
    // the answer, and each column must offer the answer's letter. Widths and columns count
    // letters, not bytes: "SÄLZ" is 4 wide although Ä takes two bytes, and column 2 of BREW and
    // SALZ offers only R and A. Columns are numbered from 1.
    const std::pair<const char*, const char*> cases[] = {
        {"SALT\n#\nBREW\nSALT\n#\nWhat?", ""},
        {"SALT", "not a puzzle table (answer, '#', dial rows, '#', riddle)"},
        {"SALZ\n#\nBREW\nSAL\n#\nWas?", "dial row 2 is 3 wide, the answer 4"},
        {"SÄLZ\n#\nBREW\nSALZ\n#\nWas?", "no dial row has 'Ä' in column 2"},
    };
    for (const auto& [table, problem] : cases)
        EXPECT_EQ(CipherPuzzle::ProblemWith(table), problem) << table;

    const auto dialog = std::make_shared<Dialog>();
    dialog->Entries = {{.Key = "a", .Text = cases[0].first}};
    // The first table has a row that is too short, so Write must drop it. The second is sound and
    // replaces the English one.
    for (const char* other : {cases[2].first, "BIER\n#\nBIER\n#\nWas?"})
        TextSlots::ForEach(Asset(dialog), "", {}, [other](const TextSlot& slot) { slot.Write(other); });
    EXPECT_EQ(dialog->Entries[0].Text, "BIER\n#\nBIER\n#\nWas?") << "a broken one left it alone";
}

namespace {
struct Languages : testing::Test, TestLoop {};
} // namespace

TEST_F(Languages, OnePlaysInPotlish)
{
    // Has to exist before the game is set up, so that the messages of the whole start are caught.
    const LogLines log;
    OrvResourceSettings::SetGamePath(SampleGame().string());
    const TestFolder mods;
    Sample::MakeGame(Sample::SampleSources()).WriteModsTo(mods);
    ModLayers::Initialize(mods, ModMode::Enhanced, {});
    EXPECT_EQ(LanguagePacks::Installed(), std::vector<std::string>{"xx"}) << log.Text();
    // The link points to itself, so no path through it can be resolved. As the override folder it
    // checks that the search for languages gets past a file system error and still finds the pack
    // among the mods.
    std::filesystem::create_symlink("ring", mods / "ring");
    OrvResourceSettings::SetOverridePath((mods / "ring").string()); // no language lies there
    OrvResourceSettings::SetLanguage("xx");
    LanguagePacks::Reload();
    Assets assets;
    ResourceManagementInitializer::InitializeResourceManagement(assets);
    const auto title = assets.Load<const UserInterface>("REQ_OPT1.DAT").Result();
    EXPECT_EQ(title->MenuEntries[0].Label, "Noŋa");
    for (const char* name : {"GAME.FNT", "BOOK.FNT", "PUZZLE.FNT", "ALIEN.FNT"}) {
        const auto font = assets.Load<const FontResource>(name).Result();
        // The letters the language uses must be in each of the four fonts. Blanks and control
        // characters are passed over, since they need no glyph.
        for (const char32_t letter : LanguagePacks::Current()->Characters()) {
            if (letter > U' ')
                EXPECT_TRUE(font->GlyphFor(static_cast<int>(letter))) << name << Utf8({&letter, 1});
        }
    }
    EXPECT_EQ(log.Text().find("cannot draw"), std::string::npos) << log.Text();

    // A language code is not a path: one that climbs out of its folder gives English, even though
    // "xx" itself is installed.
    OrvResourceSettings::SetLanguage("../xx");
    LanguagePacks::Reload();
    EXPECT_EQ(LanguagePacks::Current(), LanguagePack::English());
}

TEST_F(Languages, ACatalogueThatIsNoUtf8IsCalledSo)
{
    const TestFolder mod;
    std::filesystem::create_directories(mod / "Lang/de");
    // The byte FC is ü in Latin-1 and can't occur in UTF-8. The literal is split after it because
    // the "c" that follows would otherwise be read as another hexadecimal digit of the escape.
    WriteFile(mod / "Lang/de/de.po", "msgctxt \"base:req:REQ_OPT1:0\"\nmsgid \"Clear\"\nmsgstr \"Zur\xFC"
                                     "ck\"\n");
    OrvResourceSettings::SetGamePath(SampleGame().string());
    OrvResourceSettings::SetLanguage("de");
    // Puts the language into the current layers by hand, without a scan of a mods folder. The
    // folder given is the one that contains Lang/de/de.po.
    ModLayers::Current().Mods.Languages = {{.Folder = mod}};
    LanguagePacks::Reload();
    const LogLines log;
    Assets assets;
    ResourceManagementInitializer::InitializeResourceManagement(assets);
    // The broken catalogue costs the translation, not the game: the font must still load.
    EXPECT_TRUE(assets.Load<const FontResource>("GAME.FNT").Result());
    EXPECT_NE(log.Text().find("de.po isn't UTF-8"), std::string::npos) << log.Text();
    EXPECT_EQ(log.Text().find("cannot draw"), std::string::npos) << "no font can have such a letter";
}

/// A mod gives a button of the title another word. The language translates the old one.
TEST_F(Languages, WordsOfModsStay)
{
    const TestFolder folder;
    std::filesystem::create_directories(folder / "mod/DAT");
    std::filesystem::create_directories(folder / "german/Lang/de");
    WriteFile(folder / "german/Lang/de/de.po",
              "msgctxt \"base:req:REQ_OPT1:0\"\nmsgid \"New Game\"\nmsgstr \"Neues Spiel\"\n\n"
              "msgctxt \"base:req:REQ_OPT1:1\"\nmsgid \"Restore\"\nmsgstr \"Laden\"\n");
    // Reads the screen straight from the sample game, without mods or language, and copies it so
    // that it can be changed.
    UserInterface changed =
        *ResourceProviderFactory::CreateResourceProvider(SampleGame())->GetResource<UserInterface>("REQ_OPT1.DAT");
    changed.MenuEntries[0].Label = "Set Sail";
    // The file holds the whole screen, so the mod also supplies the second button, with its
    // English unchanged. A translation applies only where the text still equals its msgid:
    // "Restore" does and becomes "Laden", "Set Sail" is not "New Game" and stays.
    WriteFile(folder / "mod/DAT/REQ_OPT1.json", ToJson(changed).Write());

    OrvResourceSettings::SetGamePath(SampleGame().string());
    OrvResourceSettings::SetLanguage("de");
    ModLayers::Current().Mods = {.Active = {{.Folder = folder / "mod"}}, .Languages = {{.Folder = folder / "german"}}};
    LanguagePacks::Reload();
    Assets assets;
    ResourceManagementInitializer::InitializeResourceManagement(assets);
    const auto title = assets.Load<const UserInterface>("REQ_OPT1.DAT").Result();
    EXPECT_EQ(title->MenuEntries[0].Label, "Set Sail");
    EXPECT_EQ(title->MenuEntries[1].Label, "Laden") << "the mod left it alone";
}

TEST_F(Languages, ATemplateWithSomeLinesFilledInIsALanguage)
{
    const auto files = ResourceProviderFactory::CreateResourceProvider(SampleGame());
    auto entries = TextInventory::OfGame(*files);
    // Both lists are complete before the loop adds the first of them, so OfGrammar sees the game's
    // own texts and nothing from the interface.
    for (const auto& others : {TextInventory::OfGrammar(entries), TextInventory::OfInterface(*files)})
        entries.insert(entries.end(), others.begin(), others.end());
    std::string text = PotTemplate::Write(entries, [](const std::string&) { return 48; });
    EXPECT_EQ(PoLanguagePack::Read(text, "xx")->Count(), 0u);
    EXPECT_NE(text.find("#. One line, "), std::string::npos);
    // A sample from the different sources: screens, object names, grammar and hotkeys.
    const std::string keys[] = {"base:req:REQ_OPT1:0",  "base:req:REQ_INV2:title",        "base:req:SHEET:1",
                                "base:objinfo:82:name", "port:grammar:objinfo:82:gender", "port:grammar:mnames:15:dat",
                                "port:hotkey:E"};
    for (const std::string& key : keys) {
        constexpr std::string_view empty = "msgstr \"\"\n";
        // The search for an empty msgstr starts at the entry's own msgctxt, because the header and
        // other entries ahead of it have one as well.
        const std::size_t entry = text.find(fmt::format("msgctxt \"{}\"\n", key));
        ASSERT_NE(entry, std::string::npos) << key;
        text.replace(text.find(empty, entry), empty.size(), "msgstr \"x\"\n");
    }
    const auto pack = PoLanguagePack::Read(text, "xx");
    EXPECT_EQ(pack->Count(), std::size(keys));
    for (const std::string& key : keys)
        EXPECT_TRUE(pack->TryGet(key)) << key;
}

TEST(PotTemplate, IsWrittenAsTranslatorsNeedIt)
{
    // An entry is key, English, source and width in px. The hint agrees with 13 characters, CR and
    // LF counted, on 48 px: 60 * 13 / 48 = 16.25, so 16. A source with a blank is quoted, and an
    // empty one becomes "(unknown)". A port:template: key gets the ICU flag even though its text
    // looks like printf. "%2$s, %5d" gets c-format for its first code, while "%5d" alone gets no
    // flag.
    EXPECT_EQ(PotTemplate::Write({{"a", "one\r\ntwo \"x\\\"", "T 1.DDX", 60},
                                  {"port:template:x", "%d", "", {}},
                                  {"b", "%2$s, %5d", "B", {}},
                                  {"c", "%5d", "B", {}}},
                                 [](const std::string&) { return 48; }),
              R"(msgid ""
msgstr ""
"Language: \n"
"Content-Type: text/plain; charset=UTF-8\n"
"Content-Transfer-Encoding: 8bit\n"

#. One line, 60 px wide. The English takes 48 px: about 16 characters fit.
#: "T 1.DDX"
msgctxt "a"
msgid ""
"one\n"
"two \"x\\\""
msgstr ""

#: (unknown)
#, icu-message-format
msgctxt "port:template:x"
msgid "%d"
msgstr ""

#: B
#, c-format
msgctxt "b"
msgid "%2$s, %5d"
msgstr ""

#: B
msgctxt "c"
msgid "%5d"
msgstr ""
)");
    // A repeated key is refused even when the English is the same, since a translation is found by
    // its key.
    EXPECT_THROW(PotTemplate::Write({{"a", "b"}, {"a", "b"}}), Errors::Argument);
}
