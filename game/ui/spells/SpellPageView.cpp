/*
 * Fills one page element with either a column of spell names or the description of a single spell.
 * Both ways of showing clear the page first, so the latest call decides what stands there. The
 * heights come from SpellInfoPanel, which needs the number of rows before the first line is
 * placed.
 */
#include "game/ui/spells/SpellPageView.hpp"

#include "engine/ui/PlaceAt.hpp"
#include "game/ui/framework/TextOverflowReport.hpp"
#include "game/ui/framework/letters/FitLine.hpp"
#include "game/ui/framework/letters/GameFontText.hpp"
#include "game/ui/spells/SpellInfoPanel.hpp"

namespace Quillmere {

using namespace SpellInfoPanel;

SpellPageView::SpellPageView(Ui::Element& ground, std::shared_ptr<GameFontText> letters, std::string look)
    : _letters(std::move(letters)), _look(std::move(look)), _page(std::make_shared<Ui::Element>("cast_page"))
{
    // The page covers its whole parent, so it must let presses through to what lies beneath.
    _page->SetPicking(Ui::Picking::Ignore);
    _page->Style().Position(Ui::Position::Absolute).Inset(Ui::Px(0));
    ground.Add(_page);
}

std::shared_ptr<Ui::Label> SpellPageView::MakeLine(const std::string& text, int left, int top) const
{
    const auto label = _letters->Write(text);
    label->SetClass("cast-info-line");
    if (!_look.empty())
        label->SetClass(_look);
    PlaceAt(*label, static_cast<float>(left), static_cast<float>(top));
    return label;
}

Ui::ElementPtr SpellPageView::AddTitle(const std::string& text, int top)
{
    constexpr int width = 900;
    // A line is placed by its left edge, so half the width is taken off: 1085 - 450 = 635.
    const auto title = MakeLine(text, TitleCentreX - width / 2, top);
    title->SetClass("cast-info-title");
    title->Style().Width(Ui::Px(width));
    _page->Add(title);
    return title;
}

void SpellPageView::AddLine(const std::string& text, int top)
{
    const auto line = MakeLine(text, BodyX, top);
    line->SetClass("cast-info-body");
    FitLine(*line, BodyRight - BodyX);
    _page->Add(line);
}

void SpellPageView::ShowNames(const std::vector<std::string>& names, const std::vector<std::string>& dull)
{
    _page->Clear();
    // Both lists share one count, so the dull names go on below the others at the same spacing.
    // Twelve names in all end at 156 + min(660, 420) = 576.
    const int rows = static_cast<int>(names.size() + dull.size());
    int row = 0;
    for (const std::string& name : names)
        AddTitle(name, NameListY(row++, rows));
    for (const std::string& name : dull)
        AddTitle(name, NameListY(row++, rows))->SetClass("enhanced-cast__holo--dull");
}

void SpellPageView::ShowSpell(const Words& words)
{
    _page->Clear();
    AddTitle(words.Title, TitleY);
    const int lines = static_cast<int>(words.Lines.size() - std::ranges::count(words.Lines, ""));
    // Health keeps to row 5 under a short description and moves down under a long one. Four lines
    // give 6 rows with health at 234 + 330 = 564; seven lines give 8 rows with health at 576.
    const int healthRow = std::max(lines, HealthStaminaRow), rows = words.Health.empty() ? lines : healthRow + 1;
    int row = 0;
    for (const std::string& line : words.Lines) {
        if (!line.empty())
            AddLine(line, BodyY(row++, rows));
    }
    if (!words.Health.empty())
        AddLine(words.Health, BodyY(healthRow, rows));
    TextOverflowReport::CheckRightEdge(_page, BodyRight, "cast-info-body");
}

} // namespace Quillmere
