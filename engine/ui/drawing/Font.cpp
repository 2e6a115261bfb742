/*
 * Opens TrueType files with FreeType, measures and rasterizes their letters, and splits tagged
 * text into runs of one look each. Load hands the opened library and face to a FontFace, whose
 * Find looks a letter up once and caches its index, advance and shift; Has, Advance, SetAdvance
 * and Rasterize work from that cache. Lengths are kept in ems and become pixels only in Rasterize.
 * RunsFromTags needs no face: it walks the text with an OpenTags state and cuts a run wherever a
 * valid tag follows some text.
 */
#include "engine/ui/drawing/Font.hpp"

#include "engine/base/Log.hpp"
#include "engine/base/Numbers.hpp"

#include <charconv>

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_ADVANCES_H
#include FT_OUTLINE_H

namespace Quillmere::Ui {

namespace {
constexpr float MissingAdvance = 0.5f;
constexpr float Emboldening = 1 / 24.f; // how much wider a bold letter's strokes are, in ems
constexpr float Lean = 0.2f;            // of an italic letter, to the right for each step up
constexpr int LargestBitmap = 2048;     // pixels a side: more is a broken font, not a letter

FT_Pos Fixed(float pixels)
{
    // FreeType's 26.6 fixed point has 64 steps to a pixel, so 1.5 pixels become 96.
    return RoundEven<int>(pixels * 64);
}
} // namespace

struct FontFace::Outlines {
    ~Outlines()
    {
        // The face goes before the library that owns it, and both before `file`, since members are
        // destroyed after this body. FreeType only returns an error for a null handle, so a load
        // that failed halfway ends here too.
        FT_Done_Face(face);
        FT_Done_FreeType(library);
    }

    std::vector<std::byte> file; // must live as long as the face
    FT_Library library = nullptr;
    FT_Face face = nullptr;
};

std::shared_ptr<FontFace> FontFace::Load(std::vector<std::byte> file, std::string name, float scale, int index)
{
    auto outlines = std::make_unique<Outlines>();
    // Moved in before its address is taken: FreeType reads from these bytes for as long as the
    // face is open and makes no copy.
    outlines->file = std::move(file);
    const auto* bytes = reinterpret_cast<const FT_Byte*>(outlines->file.data());
    const auto size = static_cast<FT_Long>(outlines->file.size());
    FT_Face& face = outlines->face;
    const bool opens = FT_Init_FreeType(&outlines->library) == 0 &&
                       FT_New_Memory_Face(outlines->library, bytes, size, index, &face) == 0;
    // The units per em must be above zero because every metric is divided by them. The constructor
    // is private, so make_shared could not call it.
    if (opens && FT_IS_SFNT(face) && FT_IS_SCALABLE(face) && face->units_per_EM > 0)
        return std::shared_ptr<FontFace>(new FontFace(std::move(outlines), std::move(name), scale));
    Log("").Write(LogLevel::Warning, fmt::format("\"{}\" is no TrueType font; its letters come from others", name));
    return nullptr;
}

// Dividing by the scale enlarges everything at once: 2048 units at scale 2 count as 1024, so each
// length in ems doubles.
FontFace::FontFace(std::unique_ptr<Outlines> outlines, std::string name, float scale)
    : _outlines(std::move(outlines)), _name(std::move(name)), _unitsPerEm(_outlines->face->units_per_EM / scale)
{
    const auto& face = *_outlines->face;
    const float em = _unitsPerEm;
    _ascent = face.ascender / em;
    _linePitch = face.height > 0 ? face.height / em : 1;
    // FreeType counts the underline's place upwards, so one below the baseline is negative and its
    // sign is turned. Other values get a usual place instead.
    _underlinePlace = face.underline_position < 0 ? -face.underline_position / em : 0.1f;
    _underlineWidth = face.underline_thickness > 0 ? face.underline_thickness / em : 0.05f;
}

// Defined here because the unique_ptr can destroy Outlines only where that type is complete.
FontFace::~FontFace() = default;

/// Prefers upright figures. In some fonts the plain ones are old-style and look like small letters: a zero is an "o".
static FT_UInt IndexOf(FT_Face face, char32_t c)
{
    constexpr const char* upright[] = {"zero.lf", "one.lf", "two.lf",   "three.lf", "four.lf",
                                       "five.lf", "six.lf", "seven.lf", "eight.lf", "nine.lf"};
    // A font without such a glyph name gives index 0 and falls through to the character map.
    if (c >= U'0' && c <= U'9' && FT_HAS_GLYPH_NAMES(face))
        if (const FT_UInt index = FT_Get_Name_Index(face, upright[c - U'0']))
            return index;
    return FT_Get_Char_Index(face, c);
}

const FontFace::Glyph& FontFace::Find(char32_t c) const
{
    // Missing letters are cached as well, with index 0. The returned reference outlives later
    // insertions, as an unordered_map does not move its elements. Though const, this writes to the
    // cache.
    const auto [place, isNew] = _glyphs.try_emplace(c);
    Glyph& glyph = place->second;
    if (isNew) {
        const FT_Face face = _outlines->face;
        glyph.index = IndexOf(face, c);
        FT_Fixed units = 0;
        // Unscaled advances come in font units: 1024 of 2048 units make 0.5 em. A glyph whose
        // advance can't be read gets the missing width but keeps its index, so Has still reports
        // it.
        const bool isThere = glyph.index != 0 && FT_Get_Advance(face, glyph.index, FT_LOAD_NO_SCALE, &units) == 0;
        glyph.advance = isThere ? static_cast<float>(units) / _unitsPerEm : MissingAdvance;
    }
    return glyph;
}

bool FontFace::Has(char32_t c) const
{
    return Find(c).index != 0;
}

float FontFace::Advance(char32_t c) const
{
    return Find(c).advance;
}

void FontFace::SetAdvance(char32_t c, float ems)
{
    // Fills the entry from the font first. Otherwise `_glyphs[c]` would create one with index 0,
    // and the letter would count as missing from then on.
    Find(c);
    Glyph& glyph = _glyphs[c];
    // Half the added room goes to the left of the shape: from 0.5 to 0.7 em it moves by 0.1.
    // Shifts add up, so going back to 0.5 returns it to 0. This needs the old advance, hence the
    // order.
    glyph.shift += (ems - glyph.advance) / 2;
    glyph.advance = ems;
}

void FontFace::LieLike(const FontFace& other)
{
    _ascent = other._ascent;
    _linePitch = other._linePitch;
}

FontFace::Bitmap FontFace::Rasterize(char32_t c, const Drawn& drawn) const
{
    const FT_Face face = _outlines->face;
    const auto [index, advance, shift] = Find(c);
    // Loaded unscaled, because the library would round the size of fonts that ask for it.
    if (index == 0 || FT_Load_Glyph(face, index, FT_LOAD_NO_SCALE) != 0 ||
        face->glyph->format != FT_GLYPH_FORMAT_OUTLINE)
        return {};
    FT_Outline& outline = face->glyph->outline;
    // A 16.16 factor from font units to 64ths of a pixel. At 32 pixels per em and 2048 units it is
    // 65536, which is 1: 2048 units become 2048 / 64 = 32 pixels.
    const auto scale = RoundEven<int>(drawn.pixelsPerEm * 64 * 65536 / _unitsPerEm);
    // The second number adds a fifth of a point's height to its x, so the baseline stays in place.
    const FT_Matrix matrix{scale, drawn.emphasis.italic ? RoundEven<int>(scale * Lean) : 0, 0, scale};
    FT_Outline_Transform(&outline, &matrix);
    if (drawn.emphasis.bold) {
        // Emboldening grows the outline to the right and up; moving it back by half spreads the
        // growth evenly. At 48 pixels per em it is 2 pixels, one to each side.
        const FT_Pos wider = Fixed(drawn.pixelsPerEm * Emboldening);
        FT_Outline_Embolden(&outline, wider);
        FT_Outline_Translate(&outline, -wider / 2, -wider / 2);
    }
    FT_Outline_Translate(&outline, Fixed(drawn.shift + shift * drawn.pixelsPerEm), 0);

    FT_BBox box;
    FT_Outline_Get_CBox(&outline, &box);
    // Rounds outwards to whole pixels; the double minus makes a ceiling. An outline from -10 to 70
    // gets left -1 and right 2, three pixels.
    const FT_Pos left = FloorDiv<FT_Pos>(box.xMin, 64), right = -FloorDiv<FT_Pos>(-box.xMax, 64);
    const FT_Pos bottom = FloorDiv<FT_Pos>(box.yMin, 64), top = -FloorDiv<FT_Pos>(-box.yMax, 64);
    if (right <= left || top <= bottom || right - left > LargestBitmap || top - bottom > LargestBitmap)
        return {};

    Bitmap bitmap{static_cast<int>(left),
                  static_cast<int>(top),
                  static_cast<int>(right - left),
                  static_cast<int>(top - bottom),
                  {}};
    // The new bytes are zero, which matters because FreeType writes only where the outline covers
    // something.
    bitmap.coverage.resize(static_cast<std::size_t>(bitmap.width) * bitmap.height);
    // FreeType draws from the bitmap's lower left corner as its origin, so the box is moved there.
    FT_Outline_Translate(&outline, -left * 64, -bottom * 64);
    FT_Bitmap into{};
    into.width = bitmap.width;
    into.rows = bitmap.height;
    // A positive pitch puts the top row first in memory.
    into.pitch = bitmap.width;
    into.buffer = bitmap.coverage.data();
    into.num_grays = 256;
    into.pixel_mode = FT_PIXEL_MODE_GRAY;
    if (FT_Outline_Get_Bitmap(_outlines->library, &outline, &into) != 0)
        return {};
    return bitmap;
}

namespace {
/// Reads "#rrggbb" as three numbers from 0 to 1, "#aa" as one.
template <std::size_t Count>
std::optional<std::array<float, Count>> Channels(std::string_view text)
{
    std::array<float, Count> channels;
    if (text.size() != 1 + 2 * Count || text[0] != '#')
        return {};
    for (std::size_t i = 0; i < Count; i++) {
        const char* digits = text.data() + 1 + 2 * i;
        unsigned value = 0;
        // Both characters must be digits: "4g" stops after one and is refused.
        if (std::from_chars(digits, digits + 2, value, 16).ptr != digits + 2)
            return {};
        channels[i] = static_cast<float>(value) / 255;
    }
    return channels;
}

/// The tags that are open at some place of a text.
class OpenTags {
public:
    /// Opens or closes a tag. False for an unknown one, and for one that closes nothing.
    bool Read(std::string_view tag)
    {
        const bool closes = tag.starts_with('/');
        // "color=#ff0000" gives the name "color" and the value "=#ff0000"; "/b" gives "b" and an
        // empty value.
        const std::string_view name = tag.substr(closes, tag.find('=') - closes);
        const std::string_view value = tag.substr(std::min(tag.size(), closes + name.size()));
        if (name == "color")
            return closes ? Close(_colors, value) : OpenColor(value);
        if (name == "alpha")
            return closes ? Close(_alphas, value) : OpenAlpha(value);
        int* count = name == "b" ? &_bold : name == "i" ? &_italic : name == "u" ? &_underline : nullptr;
        // These tags are counted, so after two <b> and one </b> the text is still bold. Kinds are
        // independent and may overlap.
        if (!count || !value.empty() || (closes && *count == 0))
            return false;
        *count += closes ? -1 : 1;
        return true;
    }

    TextRun Run(std::string_view text) const
    {
        // The innermost colour and alpha win; nested alphas are not multiplied.
        TextRun run{std::string(text), {}, _bold > 0, _italic > 0, _underline > 0};
        if (!_colors.empty())
            run.color = _colors.back();
        if (!_alphas.empty())
            run.alpha = _alphas.back();
        return run;
    }

private:
    template <class T>
    static bool Close(std::vector<T>& open, std::string_view value)
    {
        if (open.empty() || !value.empty())
            return false;
        open.pop_back();
        return true;
    }
    bool OpenColor(std::string_view value)
    {
        const auto rgb = value.starts_with('=') ? Channels<3>(value.substr(1)) : std::nullopt;
        if (rgb)
            _colors.push_back({(*rgb)[0], (*rgb)[1], (*rgb)[2], 1});
        return rgb.has_value();
    }
    bool OpenAlpha(std::string_view value)
    {
        const auto alpha = value.starts_with('=') ? Channels<1>(value.substr(1)) : std::nullopt;
        if (alpha)
            _alphas.push_back((*alpha)[0]);
        return alpha.has_value();
    }

    std::vector<Rgba> _colors;
    std::vector<float> _alphas;
    int _bold = 0, _italic = 0, _underline = 0;
};
} // namespace

std::vector<TextRun> RunsFromTags(std::string_view text)
{
    // Also bounds the search for ">" to 15 characters after each "<".
    constexpr std::size_t longestTag = std::string_view("<color=#rrggbb>").size();
    std::vector<TextRun> runs;
    OpenTags open;
    const auto add = [&](std::string_view part) {
        if (!part.empty())
            runs.push_back(open.Run(part));
    };

    std::size_t start = 0; // of the text that is in no run yet
    for (std::size_t at = text.find('<'); at != text.npos; at = text.find('<', at + 1)) {
        const std::string_view tag = text.substr(at, longestTag);
        const std::size_t end = tag.find('>');
        // The tag is read into a copy, because the text before it must still be added with the old
        // state. In "a<b>c" the run "a" is plain, `start` becomes 1 + 2 + 1 = 4, and "c" is bold.
        OpenTags after = open;
        if (end == tag.npos || !after.Read(tag.substr(1, end - 1)))
            continue;
        add(text.substr(start, at - start));
        open = std::move(after);
        start = at + end + 1;
    }
    add(text.substr(start));
    return runs;
}

} // namespace Quillmere::Ui
