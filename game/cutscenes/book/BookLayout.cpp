#include "game/cutscenes/book/BookLayout.hpp"

#include "engine/base/LineBreaks.hpp"
#include "engine/base/Numbers.hpp"
#include "engine/base/Text.hpp"
#include "game/records/FontResource.hpp"

namespace Quillmere {

namespace {
class Letters {
public:
    Letters(const Paragraph& paragraph, const FontResource& font, const BookLayout::Measure& measure)
        : _segments(paragraph.TextSegments), _font(font), _measure(measure)
    {
        for (std::size_t i = 0; i < _segments.size(); i++) {
            _text += CodePoints(_segments[i].Text);
            _segmentOf.resize(_text.size(), i);
        }
    }

    int Count() const { return static_cast<int>(_text.size()); }
    float WidthOf(int letter) const
    {
        return static_cast<float>(RoundEven(_measure(_font, At(letter)) * _font.PixelWidth));
    }
    int SkipBlanks(int letter) const
    {
        while (letter < Count() && At(letter) == U' ')
            letter++;
        return letter;
    }

    struct Line {
        int End;
        int Next; // behind the blanks at the break
    };
    Line Cut(int start, float width) const
    {
        int lastBreak = -1;
        float used = 0;
        for (int i = start; i < Count(); i++) {
            if (At(i) == U'\n')
                return {i, i + 1};
            used += WidthOf(i);
            if (used > width) {
                const int end = lastBreak >= 0 ? lastBreak + 1 : std::max(i, start + 1);
                return {end, SkipBlanks(end)};
            }
            if (BreaksAfter(i))
                lastBreak = i;
        }
        return {Count(), Count()};
    }

    std::vector<TextSegment> Styled(int start, int end) const
    {
        std::vector<TextSegment> styled;
        for (int i = start; i < end;) {
            const std::size_t segment = _segmentOf[Index(i)];
            const int from = i;
            while (i < end && _segmentOf[Index(i)] == segment)
                i++;
            styled.push_back(_segments[segment]);
            styled.back().Text = Utf8(std::u32string_view(_text).substr(Index(from), Index(i - from)));
        }
        return styled;
    }

private:
    static std::size_t Index(int letter) { return static_cast<std::size_t>(letter); }
    char32_t At(int letter) const { return _text[Index(letter)]; }
    bool BreaksAfter(int letter) const
    {
        const auto isJoint = [](char32_t c) { return c == U'\r' || c == U'-' || c == U'.'; };
        if (letter + 1 >= Count())
            return false;
        const char32_t now = At(letter), next = At(letter + 1);
        return (now != U' ' && next == U' ') || (isJoint(now) && !isJoint(next)) || BreaksWithoutBlank(now, next);
    }

    const std::vector<TextSegment>& _segments;
    const FontResource& _font;
    const BookLayout::Measure& _measure;
    std::u32string _text;
    std::vector<std::size_t> _segmentOf;
};

/// Where a page's text goes. Pages of mods may lack a size.
Rect TextArea(const Page& page)
{
    if (page.Width > 0 && page.Height > 0)
        return Rect(page.XOffset, page.YOffset, page.Width, page.Height);
    constexpr float margin = 120;
    return {margin, margin, BookLayout::CanvasWidth - 2 * margin, BookLayout::CanvasHeight - 2 * margin};
}

class Composer {
public:
    Composer(const Page& page, BookLayout& layout, const BookLayout::Measure& measure)
        : _page(page), _area(TextArea(page)), _layout(layout), _measure(measure)
    {
        layout.Area = _area;
    }

    /// Returns the first letter that doesn't fit on the page. None when all do.
    std::optional<int> Add(const Paragraph& paragraph, int start, const FontResource& font)
    {
        const Letters letters(paragraph, font, _measure);
        const bool isFresh = start < 1;
        const float pitch = paragraph.LineSpacing > 0 ? static_cast<float>(paragraph.LineSpacing)
                                                      : static_cast<float>(font.Height * font.PixelHeight);
        if (isFresh) {
            const float above =
                static_cast<float>(paragraph.InterParagraphSpacing) + static_cast<float>(paragraph.YOffset);
            _top = std::max<float>(-BookLayout::CanvasHeight, _top + above);
        } else {
            start = letters.SkipBlanks(start);
        }

        for (int indent = isFresh ? paragraph.StartIndent : 0;; indent = 0) {
            const float wanted = letters.Count() > start ? letters.WidthOf(start) : 0;
            const float margin = _area.x + static_cast<float>(paragraph.XOffset);
            const float left = margin + static_cast<float>(indent);
            float top = _top;
            Rect place = PlaceAt(top, paragraph, pitch, indent);
            while (place.width < wanted && place.x > left && Fits(top, pitch)) // a picture takes the whole line
                place = PlaceAt(top += pitch, paragraph, pitch, indent);
            if ((_isBegun || top > _top) && !Fits(top, pitch))
                return start;
            const auto [end, next] = letters.Cut(start, place.width);
            const Rect whole = PlaceAt(top, paragraph, pitch, 0);
            const bool isIndented = indent > 0 && whole.x <= margin; // not when a picture has pushed it
            AddLine(isIndented ? place : whole, paragraph, letters, start, end);
            _top = top + pitch;
            _isBegun = true;
            start = next;
            if (start >= letters.Count())
                return {};
        }
    }

private:
    bool Fits(float top, float pitch) const
    {
        constexpr float slack = 5.4857144f; // an old pixel or two at the bottom stay free
        return top + pitch + slack <= _area.height;
    }

    /// Pictures push lines to the right.
    Rect PlaceAt(float top, const Paragraph& paragraph, float pitch, int indent) const
    {
        float left = static_cast<float>(paragraph.XOffset), right = static_cast<float>(paragraph.Width);
        if (left + right >= _area.width)
            left = right = 0;
        left += static_cast<float>(indent);
        const float y = _area.y + top;
        for (const ReservedArea& area : _page.ReservedAreas) {
            if (y < static_cast<float>(area.Y2) && y + pitch > static_cast<float>(area.Y))
                left = std::max(left, static_cast<float>(area.X2) - _area.x + 1);
        }
        return {_area.x + left, y, std::max(0.f, _area.width - left - right), pitch};
    }

    void AddLine(const Rect& place, const Paragraph& paragraph, const Letters& letters, int start, int end)
    {
        if (end <= start)
            return;
        const bool isLast = end >= letters.Count();
        const TextAlignment alignment =
            paragraph.Alignment == TextAlignment::Justify && isLast ? TextAlignment::Left : paragraph.Alignment;
        _layout.Lines.push_back({place, alignment, letters.Styled(start, end)});
    }

    const Page& _page;
    const Rect _area;
    BookLayout& _layout;
    const BookLayout::Measure& _measure;
    float _top = 0; // where the next line begins
    bool _isBegun = false;
};
} // namespace

BookLayout BookLayout::Of(const Page& page, std::span<const Paragraph> paragraphs, BookPlace from,
                          const FontResource& book, const FontResource& game, const Measure& measure)
{
    BookLayout layout{.LetterSize = static_cast<float>(book.PixelWidth * (book.Height + 1))};
    Composer composer(page, layout, measure);
    const int count = static_cast<int>(paragraphs.size());
    for (int i = from.Paragraph; i < count; i++) {
        const Paragraph& paragraph = paragraphs[i];
        const bool isBook = paragraph.TextSegments.empty() || paragraph.TextSegments[0].Font == 0;
        const auto next = composer.Add(paragraph, i == from.Paragraph ? from.Letter : 0, isBook ? book : game);
        if (next) {
            layout.Next = {i, *next};
            return layout;
        }
    }
    layout.Next = {count, 0};
    return layout;
}

} // namespace Quillmere
