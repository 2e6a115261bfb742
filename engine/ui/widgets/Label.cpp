/*
 * Shows runs of text in one element and measures them only when asked. New runs clear the measured
 * flag and report changed content; the next question about widths, height or drawing goes through
 * Measured, which lays the text out again if the flag is clear or the style has changed since. The
 * host supplies the font, so nothing is measured while the label is on no panel.
 */
#include "engine/ui/widgets/Label.hpp"

#include "engine/ui/Panel.hpp"
#include "engine/ui/drawing/DrawList.hpp"

namespace Quillmere::Ui {

void Label::SetText(std::string text)
{
    SetRuns({{std::move(text)}});
}

void Label::SetRuns(std::vector<TextRun> runs)
{
    if (runs == _runs)
        return;
    _runs = std::move(runs);
    _isMeasured = false;
    ContentChanged();
}

std::string Label::Text() const
{
    std::string text;
    for (const TextRun& run : _runs)
        text += run.text;
    return text;
}

// Needs a host, which both callers check first. Braces evaluate from left to right, so FindFont
// runs before LastFace.
TextStyle Label::Letters() const
{
    const ResolvedStyle& look = Resolved();
    const bool keepsBlanks = look.whiteSpace == WhiteSpace::Pre || look.whiteSpace == WhiteSpace::PreWrap;
    const bool wraps = look.whiteSpace == WhiteSpace::Normal || look.whiteSpace == WhiteSpace::PreWrap;
    return {Host()->FindFont(look.fontFamily),
            Host()->LastFace(),
            look.fontSize.value,
            look.lineHeight.value,
            look.fontWeight == FontWeight::Bold,
            look.fontStyle == FontStyle::Italic,
            keepsBlanks,
            wraps};
}

// Without a host the last layout is given, which may still be the empty one.
const TextLayout& Label::Measured() const
{
    if (Host()) {
        TextStyle style = Letters();
        if (!_isMeasured || style != _layout.Style())
            _layout = TextLayout(_runs, std::move(style));
        _isMeasured = true;
    }
    return _layout;
}

float Label::Width(std::string_view text) const
{
    if (!Host())
        return 0;
    TextStyle style = Letters();
    style.keepsBlanks = true;
    style.wraps = false;
    const TextRun run[] = {{std::string(text)}};
    return TextLayout(run, style).Widest();
}

Element::Widths Label::ContentWidths() const
{
    const TextLayout& layout = Measured();
    return {layout.Narrowest(), layout.Widest()};
}

float Label::ContentHeight(float width) const
{
    return Measured().Height(width);
}

void Label::Draw(DrawList& list) const
{
    if (_runs.empty())
        return;
    const Rect box = Content();
    const ResolvedStyle& look = Resolved();
    const TextLayout& layout = Measured();
    const auto& lines = layout.Lines(box.width);
    // Text is cut only if it stands on one line and is wider than the box by more than the slack;
    // several lines are never cut.
    const bool isTooWide = lines.size() == 1 && lines[0].width > box.width + TextLayout::Slack;
    if (isTooWide && look.textOverflow == TextOverflow::EllipsisStart && look.overflow == Overflow::Hidden)
        list.Text(layout.CutFront(box.width), _runs, box, look);
    else
        list.Text(layout, _runs, box, look);
}

} // namespace Quillmere::Ui
