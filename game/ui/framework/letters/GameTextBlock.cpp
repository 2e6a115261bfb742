/*
 * Breaks a text into lines and shows those of the current page as one label each. Changes of text,
 * page or box go through FlowAgain, which forces a new layout, while changes of geometry call
 * Reflow, which does nothing if width, page size and first line are as before. Reflow also sets
 * the counts that AdvancePage needs for its next step. Widths come from the font in use, but the
 * old font is wrapped as well to tell whether the last page begins earlier than it would there.
 */
#include "game/ui/framework/letters/GameTextBlock.hpp"

#include "engine/base/Text.hpp"
#include "engine/ui/Inert.hpp"
#include "engine/ui/Panel.hpp"
#include "game/records/FontResource.hpp"
#include "game/records/dialogue/DialogTextRuns.hpp"
#include "game/ui/framework/TextOverflowReport.hpp"
#include "game/ui/framework/letters/DialogTextFormatter.hpp"
#include "game/ui/framework/letters/GameFonts.hpp"

namespace Quillmere {

namespace {

constexpr int Unlimited = std::numeric_limits<int>::max();
constexpr float LiftedTop = 60; // the space above a long text that has answers below

bool IsBlank(std::u32string_view text, const GameTextWrapper::Line& line)
{
    return text.substr(line.Start, line.End - line.Start).find_first_not_of(' ') == text.npos;
}

/// The line after the last one of a page. No later page is left with a single line of words.
int PageEnd(std::u32string_view text, const std::vector<GameTextWrapper::Line>& lines, int first, int linesInPage)
{
    int count = static_cast<int>(lines.size());
    // Compared by subtraction, since first + Unlimited would overflow.
    const int end = linesInPage < count - first ? first + linesInPage : count;
    // Blank lines at the very end don't count as a remainder that needs a page.
    while (count > end && IsBlank(text, lines[count - 1]))
        count--;
    // With 11 lines and 10 in a page, one would be left over, so this page ends after 9 and the
    // next has 2. A page of one line isn't shortened, as it would be empty and reading would never
    // go on.
    return count - end == 1 && end - first > 1 ? end - 1 : end;
}

/// Where the next page begins. The blank lines between two paragraphs are of use only within a page.
int NextPage(std::u32string_view text, const std::vector<GameTextWrapper::Line>& lines, int first, int linesInPage)
{
    const int count = static_cast<int>(lines.size());
    int next = PageEnd(text, lines, first, linesInPage);
    while (next < count && IsBlank(text, lines[next]))
        next++;
    return next;
}

// Walks through the pages by the same rules as the display. Needs at least one line.
int StartOfLastPage(std::u32string_view text, const std::vector<GameTextWrapper::Line>& lines, int linesInPage)
{
    int first = 0;
    for (int next = 0; next < static_cast<int>(lines.size()); next = NextPage(text, lines, first, linesInPage))
        first = next;
    return lines[first].Start;
}

} // namespace

GameTextBlock::GameTextBlock(std::shared_ptr<GameFonts> fonts, std::shared_ptr<GameFontText> letters, std::string name)
    : Element(std::move(name)), _fonts(std::move(fonts)), _letters(std::move(letters))
{
    SetPicking(Ui::Picking::Ignore);
    On<Ui::GeometryChanged>([this](Ui::GeometryChanged&) { Reflow(); });
}

void GameTextBlock::SetContent(std::string_view text, std::vector<Rgba> pens, int bodyPen, Ui::TextAnchor::Across align,
                               int lineGapVgaRows)
{
    _text = CodePoints(text);
    _pens = std::move(pens);
    _bodyPen = bodyPen;
    _align = align;
    _lineGap = lineGapVgaRows;
    // A new text begins at its first page, whatever page the last one was on.
    _firstLine = 0;
    FlowAgain();
}

void GameTextBlock::SetPageBox(PageBox box)
{
    _box = box;
    FlowAgain();
}

void GameTextBlock::SetPaginate(bool paginates)
{
    if (std::exchange(_paginates, paginates) != paginates)
        FlowAgain();
}

bool GameTextBlock::AdvancePage()
{
    if (_remaining == 0)
        return false;
    // _shown includes the blank lines skipped after the page, so this lands on the first line with
    // words.
    _firstLine += _shown;
    FlowAgain();
    return _remaining > 0;
}

std::string GameTextBlock::PageText() const
{
    std::string text;
    for (const Ui::ElementPtr& line : Children())
        text += (text.empty() ? "" : "\n") + line->Text();
    return text;
}

void GameTextBlock::FlowAgain()
{
    // Text, pens, alignment and gap aren't part of Flow, so a change in them would go unnoticed if
    // the old value stayed.
    _flowed.reset();
    Reflow();
}

void GameTextBlock::Reflow()
{
    const FontResource& font = _fonts->GameFont();
    const float width = Layout().box.width;
    const float oldPixels = std::floor(width / static_cast<float>(font.PixelWidth));
    const float height = AvailableHeight();
    // _flowed stays empty here, so the next change of geometry tries again. The negated
    // comparisons also catch NaN.
    if (!(oldPixels >= 1) || (_paginates && !(height > 0)))
        return; // not laid out yet
    const float pitch = _letters->LinePitchPx(_lineGap), gap = static_cast<float>(_lineGap * font.PixelHeight);
    // The last line needs no gap below it, so one gap is added to the height. With a pitch of 48,
    // a gap of 6 and a height of 138, 144 / 48 gives 3 lines; without the gap it would be 2.
    const int room = std::max(0, static_cast<int>(std::floor((height + gap) / pitch)));
    // A page holds at least one line even in a box that is too low, or else paging would stand
    // still.
    const Flow flow{static_cast<int>(oldPixels), _paginates ? std::max(1, room) : Unlimited, _firstLine};
    // Adding lines and padding can change the geometry and call this again; an equal flow ends
    // that.
    if (_flowed == flow)
        return;
    _flowed = flow;

    Clear();
    _shown = _remaining = _startsAt = 0;
    const Lines lines = Wrap(width, false);
    const int count = static_cast<int>(lines.size());
    // A wider box may make fewer lines than there were when the page was chosen.
    const int first = std::clamp(_firstLine, 0, std::max(0, count - 1));
    const int end = PageEnd(_text, lines, first, flow.linesInPage);
    for (int i = first; i < end; i++)
        AddLine(lines[i]);
    const int next = NextPage(_text, lines, first, flow.linesInPage);
    _shown = next - first;
    _remaining = count - next;
    if (count > 0)
        _startsAt = lines[first].Start;
    // The old font's last page beginning farther on in the text means that the words in between
    // stood on an earlier page there. Both wraps use the same number of lines in a page.
    _carriesEarlierText = _fonts->IsBookFont() && _paginates && _remaining == 0 && first > 0 &&
                          StartOfLastPage(_text, Wrap(oldPixels, true), flow.linesInPage) > _startsAt;

    // Counts all lines from this page on, so a text is lifted while more pages follow.
    const bool isLifted = _box.HasAnswers && _paginates && height < pitch * static_cast<float>(count - first);
    Style().PaddingTop(Ui::Px(isLifted ? LiftedTop : 0));
    if (height > 0 && Overflow() > 0)
        ReportOverflow(count, room);
}

float GameTextBlock::Overflow() const
{
    constexpr float least = 0.5f;
    const float pitch = _letters->LinePitchPx(_lineGap), room = AvailableHeight();
    // Pages take care of long texts, so only a box without any room counts as too small.
    if (_paginates)
        return room > 0 || _text.empty() ? 0 : pitch - room;
    const float gap = static_cast<float>(_lineGap * _fonts->GameFont().PixelHeight);
    const float missing = pitch * static_cast<float>(Children().size()) - gap - room;
    return missing > least ? missing : 0;
}

float GameTextBlock::AvailableHeight() const
{
    const Ui::Geometry& own = Layout();
    if (!Parent())
        return own.box.height;
    // The larger of the element's own top and the box's top counts, not both. In a parent 600 high
    // with tops of 20 and 40, a bottom of 30 and answers, 600 - 40 - 30 - 120 leaves 410.
    return Parent()->Layout().box.height - std::max(own.box.y, _box.Top) - _box.Bottom -
           (_box.HasAnswers ? RoomForAnswers : 0);
}

// The unit of `width` depends on the letters: pixels of the old font if `inOldLetters`, else those
// of the layout, which are converted here when the old font is in use.
auto GameTextBlock::Wrap(float width, bool inOldLetters) const -> Lines
{
    if (_fonts->IsBookFont() && !inOldLetters)
        return GameTextWrapper::Wrap(_text, width, _fonts->BookAdvances(_text, _letters->FontSizePx()));
    const FontResource& font = _fonts->GameFont();
    std::vector<float> advances;
    for (const char32_t letter : _text)
        advances.push_back(_fonts->OldWidth(font, letter));
    const float oldPixels = inOldLetters ? width : std::floor(width / static_cast<float>(font.PixelWidth));
    return GameTextWrapper::Wrap(_text, oldPixels, advances);
}

void GameTextBlock::AddLine(const GameTextWrapper::Line& line)
{
    const auto label = Ui::Inert<Ui::Label>("GameTextLine");
    // Each line is formatted by itself, so codes still in force from earlier lines must be put in
    // front of it.
    const std::u32string text =
        DialogTextRuns::OpenAt(_text, line.Start) +
        _text.substr(static_cast<std::size_t>(line.Start), static_cast<std::size_t>(line.End - line.Start));
    label->SetRuns(DialogTextFormatter::Format(Utf8(text), _pens, _bodyPen));
    // A fixed height that can't shrink keeps the lines at the pitch by which Reflow counted them,
    // even if they don't fit. Pre is set before Apply, which would otherwise let a line wrap a
    // second time.
    label->Style()
        .Height(Ui::Px(_letters->LinePitchPx(_lineGap)))
        .FlexShrink(0)
        .WhiteSpace(Ui::WhiteSpace::Pre)
        .TextAnchor(Ui::TextAnchor{.across = _align});
    _letters->Apply(*label);
    Add(label);
}

void GameTextBlock::ReportOverflow(int lines, int room)
{
    using namespace std::chrono_literals;
    // Looks again after half a second and reports only if the same text still doesn't fit. The
    // numbers are those of the first look.
    After(500ms, [this, text = _text, detail = fmt::format("{} lines, the box holds {}", lines, room)] {
        if (Overflow() > 0 && _text == text) // the element around it may have grown
            TextOverflowReport::Report(TextOverflowReport::Box, Utf8(text), detail);
    });
}

} // namespace Quillmere
