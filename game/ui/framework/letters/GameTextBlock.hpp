#pragma once

#include "engine/ui/Element.hpp"
#include "game/ui/framework/letters/GameFontText.hpp"
#include "game/ui/framework/letters/GameTextWrapper.hpp"

namespace Quillmere {

class GameFonts;

/// A long text as the old game sets it: a label for each line, in the colours of its pens. It can be read page by page.
///
/// Letters and their shadow have the block's own colours. Where they stand in it, `justify-content` says.
class GameTextBlock final : public Ui::Element {
public:
    static constexpr float RoomForAnswers = 120;
    /// Between the text and the edges of what the block lies in, at least.
    struct PageBox {
        float Top = 0;
        float Bottom = 0;
        bool HasAnswers = false; // which need more room below
    };

    GameTextBlock(std::shared_ptr<GameFonts> fonts, std::shared_ptr<GameFontText> letters, std::string name = {});
    std::string_view Kind() const override { return "GameTextBlock"; }

    /// The text of a running game, from its first page on. The gap between two lines is in rows of the old screen.
    void SetContent(std::string_view text, std::vector<Rgba> pens, int bodyPen, Ui::TextAnchor::Across align = {},
                    int lineGapVgaRows = GameFontText::DialogLineGapVgaRows);
    void SetPageBox(PageBox box);
    /// Without pages all lines are shown, and those that don't fit are reported.
    void SetPaginate(bool);
    /// False on the last page.
    bool AdvancePage();

    // Of this page
    int FirstLine() const { return _firstLine; }
    int LinesDrawn() const { return _shown; }
    int LinesRemaining() const { return _remaining; } // after it
    int PageStartChar() const { return _startsAt; }   // in the text
    /// True when the drawn letters need fewer pages than the old ones: the last page has text that once had a page
    /// before.
    bool LastPageCarriesEarlierText() const { return _carriesEarlierText; }
    /// By how much all lines are higher than their room. A text with pages needs room for one line.
    float Overflow() const;
    /// The page's text without emphasis.
    std::string PageText() const;

private:
    /// All that the lines depend on, but for the text.
    struct Flow {
        int width = 0; // of the old letters' pixels
        int linesInPage = 0;
        int firstLine = 0;

        bool operator==(const Flow&) const = default;
    };
    using Lines = std::vector<GameTextWrapper::Line>;

    void FlowAgain();
    void Reflow();
    float AvailableHeight() const;
    Lines Wrap(float width, bool inOldLetters) const;
    void AddLine(const GameTextWrapper::Line&);
    void ReportOverflow(int lines, int room);

    const std::shared_ptr<GameFonts> _fonts;
    const std::shared_ptr<GameFontText> _letters;
    std::u32string _text;
    std::vector<Rgba> _pens;
    int _bodyPen = 0;
    Ui::TextAnchor::Across _align = {};
    int _lineGap = GameFontText::DialogLineGapVgaRows;
    PageBox _box;
    bool _paginates = false;

    int _firstLine = 0, _shown = 0, _remaining = 0, _startsAt = 0;
    bool _carriesEarlierText = false;
    std::optional<Flow> _flowed; // empty: to be laid out anew
};

} // namespace Quillmere
