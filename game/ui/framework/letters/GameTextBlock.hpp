#pragma once

#include "engine/ui/Element.hpp"
#include "game/ui/framework/letters/GameFontText.hpp"
#include "game/ui/framework/letters/GameTextWrapper.hpp"

namespace Quillmere {

class GameFonts;

/// A long text, broken into lines as the old game does it. It can be read page by page. The element's style gives the
/// colour, the shadow and, by `justify-content`, the place of the lines.
class GameTextBlock final : public Ui::Element {
public:
    static constexpr float RoomForAnswers = 120;
    /// The least distance between the text and the edges of its parent.
    struct PageBox {
        float Top = 0;
        float Bottom = 0;
        bool HasAnswers = false; // answers need more room below the text
    };

    GameTextBlock(std::shared_ptr<GameFonts> fonts, std::shared_ptr<GameFontText> letters, std::string name = {});
    std::string_view Kind() const override { return "GameTextBlock"; }

    /// Shows the first page of a text. The gap between two lines is in pixels of 320 x 200.
    void SetContent(std::string_view text, std::vector<Rgba> pens, int bodyPen, Ui::TextAnchor::Across align = {},
                    int lineGapVgaRows = GameFontText::DialogLineGapVgaRows);
    void SetPageBox(PageBox box);
    /// Without pages, all lines are shown, and the log names texts that don't fit.
    void SetPaginate(bool);
    /// Shows the next page, if there is one. Returns whether more pages follow it.
    bool AdvancePage();

    // About the page that is shown
    int FirstLine() const { return _firstLine; }
    int LinesDrawn() const { return _shown; }         // unused
    int LinesRemaining() const { return _remaining; } // on later pages
    int PageStartChar() const { return _startsAt; }   // unused
    /// Whether this is the last page, and begins with words that the old font shows a page earlier.
    bool LastPageCarriesEarlierText() const { return _carriesEarlierText; }
    /// The height that is missing to show all lines. With pages it is 0, unless there is no room at all.
    float Overflow() const;
    std::string PageText() const;

private:
    /// What the lines depend on, besides the text.
    struct Flow {
        int width = 0; // in pixels of the old font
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
    std::optional<Flow> _flowed; // none: the lines must be made anew
};

} // namespace Quillmere
