#pragma once

#include "game/ui/menus/settings/SettingTexts.hpp"

namespace Quillmere {

class GameFontText;

namespace Ui {
class Element;
class Label;
} // namespace Ui

/// Sizes the letters of the settings book so that the longest text fits.
class BookFitting {
public:
    BookFitting(std::shared_ptr<GameFontText> letters, std::vector<SettingTexts::BookText> texts)
        : _letters(std::move(letters)), _texts(std::move(texts))
    {
    }

    /// Fits rows and headings. `probe` is an empty row, by which the room is measured.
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
