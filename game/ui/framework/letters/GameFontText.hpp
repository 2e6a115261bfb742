#pragma once

#include "engine/ui/widgets/Label.hpp"

namespace Quillmere {

class GameFonts;

/// The sizes at which the game's letters are set, in canonical units, and captions.
class GameFontText : public std::enable_shared_from_this<GameFontText> {
public:
    /// Empty rows of the old screen between two lines of a dialogue.
    static constexpr int DialogLineGapVgaRows = 1;

    explicit GameFontText(std::shared_ptr<GameFonts> fonts) : _fonts(std::move(fonts)) {}

    /// The size of texts on the screen.
    float FontSizePx() const;
    /// The size of the old letters: each of their pixels is one of the old screen.
    float GameFntSizePx() const;
    /// Turns a size that was meant for the old letters into one for the letters that are drawn now.
    float InDrawnFont(float gameFontSizePx) const;
    /// From the top of a line to the top of the next one.
    float LinePitchPx(int lineGapExtraVgaRows) const;
    float LineHeightPx() const { return LinePitchPx(0); }

    /// Sets a text in the screen's size. It keeps its blanks and line feeds, unless its style says otherwise.
    void Apply(Ui::Element& element) const;
    /// Makes such a text, to be placed by the caller. Pointers don't see it.
    std::shared_ptr<Ui::Label> Write(std::string text, std::string name = {}) const;

    /// Writes one line on a button or another box. All captions of a screen get smaller together until each fits.
    std::shared_ptr<Ui::Label> Caption(Ui::Element& chrome, std::string text) const;

private:
    void FitScreen(const Ui::Element& screen) const;
    /// By how much a caption has to get smaller. None when it doesn't count.
    std::optional<float> FitScale(const Ui::Label& caption) const;

    const std::shared_ptr<GameFonts> _fonts;
};

} // namespace Quillmere
