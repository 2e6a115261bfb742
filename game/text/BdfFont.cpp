/*
 * Reads the letters of a BDF font line by line and draws them into one-bit cells of the old font's
 * height. MergeInto collects the fields of a letter until its BITMAP line, then takes the rows
 * that follow and has Place draw them. Finished glyphs wait in a map of their own and reach the
 * font only after the whole text has been read, so an error midway leaves the font as it was.
 * Lines, words and rows are views into the text, which must outlive them.
 */
#include "game/text/BdfFont.hpp"

#include "engine/base/Errors.hpp"
#include "engine/base/Text.hpp"
#include "game/records/FontResource.hpp"

namespace Quillmere {

namespace {

constexpr int Largest = 256; // pixels that a letter may have in each direction

struct Box {
    int Width = 0, Height = 0, XOffset = 0, YOffset = 0;
};

struct Letter {
    int Code = -1;
    std::optional<int> Advance;
    Quillmere::Box Box;
};

// Cuts the text into lines, without the spaces around them or a carriage return at the end. Past
// the end, Next gives empty lines, so a bitmap that breaks off gets blank rows.
class Lines {
public:
    explicit Lines(std::string_view text) : _text(text) {}

    bool AtEnd() const { return _next >= _text.size(); }
    std::string_view Next()
    {
        const std::size_t end = std::min(_text.find('\n', _next), _text.size());
        // After a last line without a line feed, _next is one past the end, where substr would
        // throw; hence the minimum.
        std::string_view line = _text.substr(std::min(_next, _text.size()), end - std::min(_next, _text.size()));
        _next = end + 1;
        while (!line.empty() && (line.back() == '\r' || line.back() == ' '))
            line.remove_suffix(1);
        return line.substr(std::min(line.find_first_not_of(' '), line.size()));
    }

private:
    std::string_view _text;
    std::size_t _next = 0;
};

std::vector<std::string_view> Words(std::string_view line)
{
    std::vector<std::string_view> words;
    for (std::size_t from = line.find_first_not_of(' '); from < line.size();) {
        const std::size_t to = std::min(line.find(' ', from), line.size());
        words.push_back(line.substr(from, to - from));
        from = line.find_first_not_of(' ', to);
    }
    return words;
}

// Negative values pass because offsets may point left of the origin or below the baseline. The
// limit also keeps the sums and cells in Place small.
int Size(int size)
{
    if (size > Largest || size < -Largest)
        throw Errors::InvalidData(fmt::format("a letter of {} pixels", size));
    return size;
}

// Four pixels share a digit, the leftmost in its highest bit. For x = 5 in the row "A4", the digit
// is 4, binary 0100, and shifting it by 3 - 1 = 2 gives 1: ink. Pixels beyond a short row are
// blank.
bool IsInk(std::string_view row, int x)
{
    const auto at = static_cast<std::size_t>(x / 4);
    if (at >= row.size())
        return false;
    constexpr std::string_view digits = "0123456789ABCDEF";
    const std::size_t digit = digits.find(static_cast<char>(std::toupper(static_cast<unsigned char>(row[at]))));
    if (digit == digits.npos)
        throw Errors::InvalidData(fmt::format("\"{}\" is no hexadecimal digit", row[at]));
    return (digit >> (3 - x % 4) & 1) != 0;
}

/// Puts a letter into its cell, and tells whether all of it had room.
std::pair<FontGlyph, bool> Place(const Letter& letter, const std::vector<std::string_view>& rows,
                                 const FontResource& font, int baseline)
{
    const Box& box = letter.Box;
    // Without a DWIDTH, the letter is as wide as its box reaches.
    const int advance = std::max(letter.Advance.value_or(box.XOffset + box.Width), 0);
    // A row takes at least one byte, even at width 0; a width of 9 takes (9 + 7) / 8 = 2.
    FontGlyph glyph{.Width = advance, .BytesPerRow = std::max(1, (advance + 7) / 8)};
    glyph.Rows.assign(static_cast<std::size_t>(font.Height), Data(static_cast<std::size_t>(glyph.BytesPerRow)));
    bool isWhole = true;
    // BDF measures YOffset upwards from the baseline, while rows here count downwards. With
    // baseline 12, height 8 and offset -2, the top row is 6 and the last one 13.
    const int top = baseline - box.Height - box.YOffset;
    for (int row = 0; row < box.Height; row++) {
        for (int column = 0; column < box.Width; column++) {
            if (!IsInk(rows[row], column))
                continue;
            // Only ink outside the cell makes a letter incomplete; blank margins of the box may
            // stick out.
            const int x = box.XOffset + column, y = top + row;
            if (x < 0 || x >= advance || y < 0 || y >= font.Height)
                isWhole = false;
            else
                glyph.Rows[y][x / 8] |= std::byte(128 >> x % 8);
        }
    }
    return {std::move(glyph), isWhole};
}

} // namespace

std::vector<int> BdfFont::MergeInto(FontResource& font, std::string_view bdf)
{
    if (font.PixelFormat() != FontPixelFormat::Monochrome)
        throw Errors::Argument("font", fmt::format("{} is not a monochrome font.", font.Id));
    const int baseline = font.CapitalBaseline();
    std::map<int, FontGlyph> glyphs;
    std::vector<int> clipped;
    Letter letter;
    for (Lines lines(bdf); !lines.AtEnd();) {
        const auto words = Words(lines.Next());
        if (words.empty())
            continue;
        const auto number = [&words](std::size_t i) {
            if (i >= words.size())
                throw Errors::InvalidData(fmt::format("{} lacks a number", words[0]));
            return ParseInt(words[i]);
        };
        if (words[0] == "STARTCHAR") {
            // Nothing may carry over from the letter before, such as its advance.
            letter = {};
        } else if (words[0] == "ENCODING") {
            letter.Code = number(1);
        } else if (words[0] == "DWIDTH") {
            letter.Advance = Size(number(1));
        } else if (words[0] == "BBX") {
            letter.Box = {Size(number(1)), Size(number(2)), Size(number(3)), Size(number(4))};
        } else if (words[0] == "BITMAP") {
            // BBX must have come before, as its height tells how many lines to take. They are
            // taken even for a letter without a code, so that the loop doesn't read them as
            // keywords.
            std::vector<std::string_view> rows;
            for (int i = 0; i < letter.Box.Height; i++)
                rows.push_back(lines.Next());
            if (letter.Code >= 0) {
                auto [glyph, isWhole] = Place(letter, rows, font, baseline);
                glyphs[letter.Code] = std::move(glyph);
                if (!isWhole)
                    clipped.push_back(letter.Code);
            }
            letter.Code = -1;
        }
    }
    if (glyphs.empty())
        throw Errors::InvalidData("it has no letters");
    for (auto& [code, glyph] : glyphs)
        font.ExtraGlyphs[code] = std::move(glyph);
    return clipped;
}

} // namespace Quillmere
