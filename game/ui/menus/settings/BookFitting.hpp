#pragma once

#include "game/ui/menus/settings/SettingTexts.hpp"

namespace Quillmere {

class GameFontText;

namespace Ui {
class Element;
class Label;
} // namespace Ui

/// Makes letters smaller until the longest text of its kind fits, so that all pages have letters of one size.
class BookFitting {
public:
    BookFitting(std::shared_ptr<GameFontText> letters, std::vector<SettingTexts::BookText> texts)
        : _letters(std::move(letters)), _texts(std::move(texts))
    {
    }

    /// Fits rows and headings. `probe` is an empty row of the page, as wide as all.
    void FitPage(const Ui::Element& page, const Ui::Element& probe) const;
    void FitButtons(const Ui::Element& book) const;
    void FitBookmarks(const Ui::Element& bookmarks) const;

private:
    struct Line {
        std::string Text;
        float Room;
    };
    /// None before the first layout.
    std::optional<float> SizeFor(const Ui::Label& sample, const std::vector<Line>& lines) const;

    const std::shared_ptr<GameFontText> _letters;
    const std::vector<SettingTexts::BookText> _texts;
};

} // namespace Quillmere
