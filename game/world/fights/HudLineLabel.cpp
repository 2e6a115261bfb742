#include "game/world/fights/HudLineLabel.hpp"

#include "game/ui/framework/letters/GameFontText.hpp"

namespace Quillmere {

std::shared_ptr<Ui::Label> HudLineLabel(const HudPanelLine& line, Vec2 place, const GameFontText& letters)
{
    const auto label = std::make_shared<Ui::Label>();
    label->SetPicking(Ui::Picking::Ignore);
    letters.Apply(*label);
    const float toTheLeft = line.Align == HudPanelAlign::Left ? 0 : line.Align == HudPanelAlign::Centre ? 50 : 100;
    label->Style()
        .Position(Ui::Position::Absolute)
        .Left(Ui::Px(place.x))
        .Top(Ui::Px(place.y))
        .Translate(Ui::Percent(-toTheLeft), Ui::Px(0))
        .Color(Black);
    label->SetText(line.Text);
    return label;
}

} // namespace Quillmere
