/*
 * Turns each language block of the sources into a catalogue in PO form and BDF fonts for the
 * glyphs that the language draws itself. The maker at the end collects those fonts first, since
 * Catalogue needs them to check that every letter of a translation can be drawn. For each line,
 * Translated finds the key and the English text, either in the sources or by decoding a file of
 * the game through Decoded. The output files are given as callbacks, which get the game's files
 * when they are called.
 */
#include "engine/base/Text.hpp"
#include "game/records/books/BookDropCaps.hpp"
#include "game/resources/books/BokExtractor.hpp"
#include "game/resources/dialogue/DdxExtractor.hpp"
#include "game/resources/screens/ScreenTextExtractors.hpp"
#include "sample/art/screens/Letters.hpp"
#include "sample/writer/GameFiles.hpp"

using namespace Quillmere;
using namespace Quillmere::Sample;

// Makes language packs: catalogues of translated texts, and letters that the old fonts lack.

namespace {

/// Kinds of things whose names can be translated, and the keys for them.
constexpr std::pair<std::string_view, std::string_view> Keys[] = {
    {"creature", "base:mnames:{}"},
    {"item", "base:objinfo:{}:name"},
    {"maptown", "base:fmap:{}"},
    {"spell", "base:spell:{}:name"},
};

// One text to translate: key becomes the msgctxt of its catalogue entry and english the msgid.
struct Message {
    std::string key;
    std::string english;
};

// The type of the record follows from the extractor that is passed, so callers never name it. The
// file's name goes to the extractor as well.
template <class Record>
Record Decoded(const GameFiles& files, const std::string& name, Record (*extract)(std::string_view, Stream&))
{
    Stream stream = Stream::Over(files.Archived(name));
    return extract(name, stream);
}

/// The n-th text of a dialogue.
Message Said(const GameFiles& files, int number, int n)
{
    // The digits above the last five choose the file: 100010 is in DIAL_Z01.DDX.
    const Dialog dialog = Decoded(files, fmt::format("DIAL_Z{:02}.DDX", number / 100000), DdxExtractor::Extract);
    auto entry = std::ranges::find(dialog.Entries, static_cast<std::uint32_t>(number), &DialogEntry::Id);
    // Empty texts are passed over before n is touched, so they don't count. With n = 1 the first
    // text that isn't empty lowers n to 0 and the next one is taken. Only the start is matched by
    // number; from there the walk follows the order of the entries. An unknown number starts at
    // the end and meets the same error as too large an n.
    while (entry != dialog.Entries.end() && (entry->Text.empty() || n-- > 0))
        ++entry;
    if (entry == dialog.Entries.end())
        throw Errors::NotFound(fmt::format("dialogue {} has no such text", number));
    return {entry->Key, entry->Text};
}

/// The text of a book's paragraph, with its capital. Pages and paragraphs count from 0.
Message Written(const GameFiles& files, const std::string& name, std::size_t page, std::size_t paragraph)
{
    const BookResource book = Decoded(files, name + ".BOK", BokExtractor::Extract);
    std::string text;
    for (const TextSegment& segment : book.Pages.at(page).Paragraphs.at(paragraph).TextSegments)
        text += segment.FontStyle == FontStyle::Italic ? "<i>" + segment.Text + "</i>" : segment.Text;
    // A capital that is drawn as an image is missing from the segments, so it is joined on here,
    // for the first paragraph of the page only. The page needs no second check, as at() above has
    // thrown if it is out of range.
    for (const BookImage& image : book.Pages[page].Images)
        if (const auto capital = BookDropCaps::LetterOf(image.ImageNumber); capital && paragraph == 0)
            text = BookDropCaps::Join(name, *capital, text);
    return {fmt::format("base:bok:{}:{}.{}", name, page, paragraph), std::move(text)};
}

/// Takes `item 84`, `button REQ_OPT0 0` for the first one of a screen, `said 100010 1` for a dialogue's second text,
/// `page C11 0 0`, `topic 1` and `key C`.
Message Translated(const GameFiles& files, const Sources& sources, const Field& line)
{
    // These four kinds are handled before the search in the sources, because their texts come from
    // the game's files or, for a key, from the line itself.
    if (line.name == "said")
        return Said(files, line.Number(0), line.words.size() > 1 ? line.Number(1) : 0);
    if (line.name == "page")
        return Written(files, line.Word(0), static_cast<std::size_t>(line.Number(1)),
                       static_cast<std::size_t>(line.Number(2)));
    if (line.name == "key")
        return {"port:hotkey:" + line.Word(0), line.Word(0)};
    if (line.name == "topic") {
        // Topics count from 1 in the sources and from 0 in the file and the key, so topic 1
        // becomes base:keyword:0.
        const int number = line.Number(0) - 1;
        const auto keywords = Decoded(files, "KEYWORD.DAT", KeywordExtractor::Extract);
        return {fmt::format("base:keyword:{}", number), keywords.Keywords.at(number)};
    }
    const bool isButton = line.name == "button";
    // A button has no block of its own: its screen is looked up instead, and the line's second
    // number picks a field of it, counted from 0.
    const Block* const thing = sources.Find(isButton ? "screen" : line.name, line.Word(0));
    if (!thing)
        throw Errors::InvalidData(fmt::format("{}: there is no {} {}", line.place, line.name, line.Word(0)));
    if (isButton)
        return {fmt::format("base:req:{}:{}", line.Word(0), line.Number(1)),
                thing->fields.at(static_cast<std::size_t>(line.Number(1))).text};
    // Reached only when a block was found, so this error means a kind of block whose title has no
    // key pattern, not a missing block.
    const auto* const key = std::ranges::find(Keys, line.name, [](const auto& named) { return named.first; });
    if (key == std::end(Keys))
        throw line.Unknown();
    // The pattern comes from a table at run time, so fmt can't check it while compiling and needs
    // runtime(). The line item 84 gives base:objinfo:84:name.
    return {fmt::format(fmt::runtime(key->second), line.Word(0)), thing->title};
}

// Makes a PO string: a line break becomes a backslash and an n, and quotes and backslashes get a
// backslash before them. Other bytes pass unchanged, so UTF-8 stays whole.
std::string Quoted(std::string_view text)
{
    std::string quoted = "\"";
    for (const char letter : text) {
        if (letter == '\n')
            quoted += "\\n";
        else if (letter == '"' || letter == '\\')
            quoted += {'\\', letter};
        else
            quoted += letter;
    }
    return quoted + '"';
}

/// The letters that a language adds to each old font.
using Drawn = std::map<std::string, FontResource>;

std::string Catalogue(const GameFiles& files, const Sources& sources, const Block& language, const Drawn& drawn)
{
    // The entry with an empty msgid is the header of a PO file. Its charset tells readers how to
    // decode the texts below.
    std::string text = fmt::format("msgid \"\"\nmsgstr \"\"\n\"Language: {}\\n\"\n"
                                   "\"Content-Type: text/plain; charset=UTF-8\\n\"\n",
                                   language.number);
    // The loop header has no step, because the body moves line itself: once past the named line
    // and then past each unnamed line that continues it.
    for (auto line = language.fields.begin(); line != language.fields.end();) {
        const Field& first = *line;
        std::string said = line++->text;
        for (; line != language.fields.end() && line->name.empty(); ++line) // the lines below it draw the letters
            said += '\n' + line->text;
        const std::string name = first.name == "page" ? "BOOK" : "GAME";
        const auto own = drawn.find(name);
        // A letter passes if either the built-in font or the language's own glyphs have it. This
        // stops the build at the line in question, where a missing glyph would otherwise show only
        // in the game. Line breaks need no glyph.
        for (const char32_t letter : CodePoints(said))
            if (letter != '\n' && !Letters(name).GlyphFor(static_cast<int>(letter)) &&
                (own == drawn.end() || !own->second.GlyphFor(static_cast<int>(letter))))
                throw Errors::InvalidData(
                    fmt::format("{}: no font draws '{}'", first.place, Utf8(std::u32string(1, letter))));
        const auto [key, english] = Translated(files, sources, first);
        text += fmt::format("\nmsgctxt {}\nmsgid {}\nmsgstr {}\n", Quoted(key), Quoted(english), Quoted(said));
    }
    return text;
}

/// Writes a BDF font, in which each letter fills its cell.
std::string Font(const FontResource& font, const std::string& name)
{
    // The rows under the baseline. BDF wants the lower edge of a glyph relative to the baseline,
    // so a height of 10 with its baseline at 8 gives -2.
    const int below = font.Height - font.Baseline;
    std::string text = fmt::format("STARTFONT 2.1\nFONT {}\nSIZE {} 75 75\nFONTBOUNDINGBOX {} {} 0 {}\nCHARS {}\n",
                                   name, font.Height, font.Height, font.Height, -below, font.Glyphs.size());
    for (std::size_t i = 0; i < font.Glyphs.size(); i++) {
        const FontGlyph& glyph = font.Glyphs[i];
        // Codes follow from the position in Glyphs, so the glyphs must be in unbroken order from
        // FirstCharacter. The code is written twice, in hex for the name and in decimal for the
        // encoding.
        text += fmt::format("STARTCHAR U+{0:04X}\nENCODING {0}\nDWIDTH {1} 0\nBBX {1} {2} 0 {3}\nBITMAP\n",
                            font.FirstCharacter + static_cast<int>(i), glyph.Width, font.Height, -below);
        // Rows are written as they are stored, two hex digits a byte. BDF needs each padded to
        // whole bytes with the leftmost pixel in the highest bit, and as many rows as the height
        // given above.
        for (const Data& row : glyph.Rows) {
            for (const std::byte pixels : row)
                text += fmt::format("{:02X}", std::to_integer<int>(pixels));
            text += '\n';
        }
        text += "ENDCHAR\n";
    }
    return text + "ENDFONT\n";
}

// Copies the bytes, so the result stays valid when the caller's temporary string is gone.
Data BytesOf(std::string_view text)
{
    const auto bytes = std::as_bytes(std::span(text));
    return {bytes.begin(), bytes.end()};
}

} // namespace

MAKES(Languages, "language", "glyphs")
{
    for (const Block* language : sources.Of("language")) {
        const std::string& code = language->number;
        const std::string folder = fmt::format("{}/Lang/{}/", Lower(language->title), code);
        Drawn drawn;
        // A language may draw only some of these fonts; those without a glyphs block, named like
        // code/GAME, are left out of the map.
        for (const std::string name : {"GAME", "BOOK", "PUZZLE"}) {
            if (const Block* const glyphs = sources.Find("glyphs", code + "/" + name))
                drawn[name] = ReadFont(*glyphs);
        }
        // This font is derived from the puzzle letters, so it exists only with them. It must be
        // added before the loop below, which writes a file for each font in the map.
        if (const auto riddles = drawn.find("PUZZLE"); riddles != drawn.end())
            drawn["ALIEN"] = Unreadable(riddles->second);
        for (const auto& [name, letters] : drawn)
            files.Mod(fmt::format("{}fonts/{}.bdf", folder, name),
                      [=](const GameFiles&) { return BytesOf(Font(letters, name)); });
        // The callback holds its own copy of the drawn fonts, but sources by reference and
        // language as a pointer, so both must still exist when it is called.
        files.Mod(folder + code + ".po",
                  [=, &sources](const GameFiles& game) { return BytesOf(Catalogue(game, sources, *language, drawn)); });
    }
}
