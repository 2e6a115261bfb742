#pragma once

#include "engine/ui/widgets/Label.hpp"

namespace Quillmere {

class GameFonts;

/// Sets texts in the game's font. Sizes are in pixels of 1600 x 1200.
class GameFontText : public std::enable_shared_from_this<GameFontText> {
public:
    /// The gap between two lines of a dialogue, in pixels of 320 x 200.
    static constexpr int DialogLineGapVgaRows = 1;

    explicit GameFontText(std::shared_ptr<GameFonts> fonts) : _fonts(std::move(fonts)) {}

    /// The size of ordinary texts, in the font that is in use.
    float FontSizePx() const;
    /// The size at which each pixel of the old font is a pixel of 320 x 200.
    float GameFntSizePx() const;
    /// Turns a size that suits the old font into one for the font in use.
    float InDrawnFont(float gameFontSizePx) const;
    /// The distance from the top of a line to the top of the next one.
    float LinePitchPx(int lineGapExtraVgaRows) const;
    float LineHeightPx() const { return LinePitchPx(0); } // unused

    /// The old game's text for a page, with blanks in place of its tabs. See DialogTextFormatter.
    std::string PageText(std::string_view raw, bool isCentered = false) const;

    /// Gives a text the ordinary size. Its blanks and line feeds stay.
    void Apply(Ui::Element& element) const;
    /// Makes a text of ordinary size that ignores the pointer. The caller places it.
    std::shared_ptr<Ui::Label> Write(std::string text, std::string name = {}) const;

    /// Writes one line on a button or another box. All captions of a screen get smaller together until each fits,
    /// but one that is far too long gets smaller alone.
    std::shared_ptr<Ui::Label> Caption(Ui::Element& chrome, std::string text) const;

private:
    void FitScreen(const Ui::Element& screen) const;
    /// 1 for a caption that isn't displayed, or is empty.
    float FitScale(const Ui::Label& caption) const;

    const std::shared_ptr<GameFonts> _fonts;
};

} // namespace Quillmere
