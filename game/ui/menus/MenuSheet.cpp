/*
 * Lays a sheet on the stage of a screen and draws a stone frame around it again at each change of
 * the sheet's geometry. `OneLine` stands apart and prepares texts for a single line.
 */
#include "game/ui/menus/MenuSheet.hpp"

#include "engine/base/Text.hpp"
#include "engine/ui/Inert.hpp"
#include "game/ui/framework/CanonicalStage.hpp"
#include "game/ui/framework/stone/EnhancedArt.hpp"

namespace Quillmere {

// `_frame` is built from `_stage` and `_sheet`, so those two must stay declared before it.
MenuSheet::MenuSheet(const Ui::ElementPtr& root, const std::shared_ptr<EnhancedArt>& art)
    : _stage(CanonicalStage::GetOrCreate(root)), _sheet(Ui::Box("enhanced-settings")), _frame(art, _stage, _sheet)
{
    root->SetClass("enhanced-backdrop");
    root->Style().BackgroundImage(art->Find("marble"));
    _sheet->Style().BackgroundImage(art->Find("parchment"));
    _sheet->On<Ui::GeometryChanged>([this](Ui::GeometryChanged&) { DrawFrame(); });
    _stage->Add(_sheet);
}

void MenuSheet::DrawFrame()
{
    constexpr float band = 24;
    const Rect sheet = _sheet->Bound();
    const Vec2 from = _stage->ToLocal({sheet.x, sheet.y}), to = _stage->ToLocal({sheet.Right(), sheet.Bottom()});
    // Widens the sheet by the band on all sides: from (100, 50) to (500, 350) gives a frame at
    // (76, 26), 448 wide and 348 high.
    const Rect outer{from.x - band, from.y - band, to.x - from.x + 2 * band, to.y - from.y + 2 * band};
    _frame.Draw(outer, band);
    std::vector<StoneFrame::Spot> spots;
    StoneFrame::AddSides(spots, outer, band, {});
    _frame.Strap(spots, band);
}

std::string OneLine(std::string_view text, std::size_t most)
{
    // Counts code points, so that a cut can't split a UTF-8 sequence. With `most` 5, "Parchment"
    // becomes "Parc…". `most` must be at least 1.
    std::u32string letters = CodePoints(text);
    std::ranges::replace_if(letters, [](char32_t letter) { return letter < U' ' || letter == 0x7F; }, U' ');
    if (letters.size() > most)
        letters.replace(most - 1, std::u32string::npos, U"…");
    return Utf8(letters);
}

} // namespace Quillmere
