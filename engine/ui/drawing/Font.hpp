#pragma once

#include "engine/base/Geometry.hpp"

#include <cstddef>
#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

namespace Quillmere::Ui {

/// Bold or italic letters made from a plain face: thicker strokes, and a lean. Neither makes them wider.
struct Emphasis {
    bool bold = false, italic = false;

    auto operator<=>(const Emphasis&) const = default;
};

/// The letters of a TrueType file, as outlines. All lengths are in ems.
class FontFace : public std::enable_shared_from_this<FontFace> {
public:
    /// Null, with one log line, when the file is no font that can be drawn. `scale` enlarges its letters at every size;
    /// `index` chooses from a file that holds several fonts.
    static std::shared_ptr<FontFace> Load(std::vector<std::byte> file, std::string name, float scale = 1,
                                          int index = 0);
    ~FontFace();

    const std::string& Name() const { return _name; }
    bool Has(char32_t) const;
    /// 0.5 for a missing glyph.
    float Advance(char32_t) const;
    /// Changes the letter's advance and centres its shape in it. Call this before labels use the face.
    void SetAdvance(char32_t, float ems);

    /// Takes over the other face's ascent and line pitch.
    void LieLike(const FontFace&);
    /// Ascent: from a line's top to its baseline. LinePitch: from a line's top to the next one's.
    float Ascent() const { return _ascent; }
    float LinePitch() const { return _linePitch; }
    /// How far below the baseline an underline has its middle, and how thick it is.
    float UnderlinePlace() const { return _underlinePlace; }
    float UnderlineWidth() const { return _underlineWidth; }

    /// A letter in pixels, the top row first.
    struct Bitmap {
        int left = 0, top = 0; // from the pen to the first pixel: to the right, and up from the baseline
        int width = 0, height = 0;
        std::vector<std::uint8_t> coverage;
    };
    struct Drawn {
        float pixelsPerEm = 0;
        float shift = 0; // how far right of a whole pixel the pen stands
        Emphasis emphasis;
    };
    /// Empty for a blank, for a missing glyph and for one that is larger than any letter should be.
    Bitmap Rasterize(char32_t, const Drawn&) const;

private:
    struct Outlines;
    struct Glyph {
        std::uint32_t index = 0; // 0: missing
        float advance = 0;
        float shift = 0; // how far the shape is moved to the right
    };

    FontFace(std::unique_ptr<Outlines>, std::string name, float scale);
    const Glyph& Find(char32_t) const;

    std::unique_ptr<Outlines> _outlines;
    std::string _name;
    float _unitsPerEm = 0;
    float _ascent = 0, _linePitch = 0, _underlinePlace = 0, _underlineWidth = 0;
    mutable std::unordered_map<char32_t, Glyph> _glyphs;
};

/// A font family. Only the regular face is needed. A letter comes from the first face that has it: that of its style,
/// the regular one, the fallbacks in order, Panel::LastFace, one of the system's fonts.
struct Font {
    std::shared_ptr<FontFace> regular, italic, bold;
    std::vector<std::shared_ptr<FontFace>> fallback;
};

/// A part of a text with a look of its own.
struct TextRun {
    std::string text;
    std::optional<Rgba> color; // unset: the label's
    bool bold = false, italic = false, underline = false;
    float alpha = 1; // multiplies the colour's alpha

    bool operator==(const TextRun&) const = default;
};

/// Reads the tags <color=#rrggbb>, <alpha=#aa>, <b>, <i>, <u> and their ends. Every other "<" is text, and a tag
/// without an end lasts to the end of the text.
std::vector<TextRun> RunsFromTags(std::string_view);

} // namespace Quillmere::Ui
