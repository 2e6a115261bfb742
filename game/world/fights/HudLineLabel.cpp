/*
 * Builds one text label of a fight's panel, anchored by its alignment and narrowed to its room
 * where needed.
 */
#include "game/world/fights/HudLineLabel.hpp"

#include "engine/ui/Inert.hpp"
#include "game/text/UiStrings.hpp"
#include "game/text/UiTemplates.hpp"
#include "game/ui/framework/letters/FitLine.hpp"
#include "game/ui/framework/letters/GameFontText.hpp"

namespace Quillmere {

std::shared_ptr<Ui::Label> HudLineLabel(const HudPanelLine& line, Vec2 place, const GameFontText& letters)
{
    const auto label = Ui::Inert<Ui::Label>();
    letters.Apply(*label);
    // The share of its own width by which the label moves left. A centred label 200 wide at x 800
    // thus begins at 700, a right-aligned one at 600.
    const float toTheLeft = line.Align == HudPanelAlign::Left ? 0 : line.Align == HudPanelAlign::Centre ? 50 : 100;
    PlaceAt(*label, place.x, place.y).Translate(Ui::Percent(-toTheLeft), Ui::Px(0)).Color(Black);
    label->SetText(line.Text);
    // A room of 0 sets no limit. The text must be set before it can be fitted.
    if (line.Room > 0 && !UiTemplates::IsEnglish(*UiStrings::Catalog())) // English looks as in the old game
        FitLine(*label, static_cast<float>(line.Room));
    return label;
}

} // namespace Quillmere
