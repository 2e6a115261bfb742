#include "engine/base/Text.hpp"
#include "sample/art/Letters.hpp"
#include "sample/writer/GameFiles.hpp"

using namespace Quillmere;
using namespace Quillmere::Sample;

// Language packs: what translators write, as catalogues of texts and as letters that the old fonts lack.

namespace {

/// Things whose names can be translated, and by which key.
constexpr std::pair<std::string_view, std::string_view> Keys[] = {
    {"creature", "base:mnames:{}"},
    {"item", "base:objinfo:{}:name"},
    {"maptown", "base:fmap:{}"},
    {"spell", "base:spell:{}:name"},
};

struct Message {
    std::string key;
    std::string english;
};

/// Takes `item 84`, and `button REQ_OPT0 0` for the first one of a screen.
Message Translated(const Sources& sources, const Field& line)
{
    const bool isButton = line.name == "button";
    const Block* const thing = sources.Find(isButton ? "screen" : line.name, line.Word(0));
    if (!thing)
        throw Errors::InvalidData(fmt::format("{}: there is no {} {}", line.place, line.name, line.Word(0)));
    if (isButton)
        return {fmt::format("base:req:{}:{}", line.Word(0), line.Number(1)),
                thing->fields.at(static_cast<std::size_t>(line.Number(1))).text};
    const auto* const key = std::ranges::find(Keys, line.name, [](const auto& named) { return named.first; });
    if (key == std::end(Keys))
        throw line.Unknown();
    return {fmt::format(fmt::runtime(key->second), line.Word(0)), thing->title};
}

std::string Quoted(std::string_view text)
{
    std::string quoted = "\"";
    for (const char c : text) {
        if (c == '"' || c == '\\')
            quoted += '\\';
        quoted += c;
    }
    return quoted + '"';
}

std::string Catalogue(const Sources& sources, const Block& language, const FontResource& letters)
{
    std::string text = fmt::format("msgid \"\"\nmsgstr \"\"\n\"Language: {}\\n\"\n"
                                   "\"Content-Type: text/plain; charset=UTF-8\\n\"\n",
                                   language.number);
    for (const Field& line : language.fields) {
        for (const char32_t letter : CodePoints(line.text))
            if (!Letters("GAME").GlyphFor(static_cast<int>(letter)) && !letters.GlyphFor(static_cast<int>(letter)))
                throw Errors::InvalidData(
                    fmt::format("{}: no font draws '{}'", line.place, Utf8(std::u32string(1, letter))));
        const auto [key, english] = Translated(sources, line);
        text += fmt::format("\nmsgctxt {}\nmsgid {}\nmsgstr {}\n", Quoted(key), Quoted(english), Quoted(line.text));
    }
    return text;
}

/// As a BDF font: each letter fills its cell.
std::string Font(const FontResource& font, const std::string& name)
{
    const int below = font.Height - font.Baseline;
    std::string text = fmt::format("STARTFONT 2.1\nFONT {}\nSIZE {} 75 75\nFONTBOUNDINGBOX {} {} 0 {}\nCHARS {}\n",
                                   name, font.Height, font.Height, font.Height, -below, font.Glyphs.size());
    for (std::size_t i = 0; i < font.Glyphs.size(); i++) {
        const FontGlyph& glyph = font.Glyphs[i];
        text += fmt::format("STARTCHAR U+{0:04X}\nENCODING {0}\nDWIDTH {1} 0\nBBX {1} {2} 0 {3}\nBITMAP\n",
                            font.FirstCharacter + static_cast<int>(i), glyph.Width, font.Height, -below);
        for (const Data& row : glyph.Rows) {
            for (const std::byte pixels : row)
                text += fmt::format("{:02X}", std::to_integer<int>(pixels));
            text += '\n';
        }
        text += "ENDCHAR\n";
    }
    return text + "ENDFONT\n";
}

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
        const Block* const drawn = sources.Find("glyphs", code + "/GAME");
        const FontResource letters = drawn ? ReadFont(*drawn) : FontResource();
        files.Loose(fmt::format("Lang/{0}/{0}.po", code), BytesOf(Catalogue(sources, *language, letters)));
        if (drawn)
            files.Loose(fmt::format("Lang/{}/fonts/GAME.bdf", code), BytesOf(Font(letters, "GAME")));
    }
}
