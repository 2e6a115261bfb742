/*
 * Lays out a caption and its value as a row at a given place.
 */
#include "game/locations/CaptionedLine.hpp"

#include "engine/ui/Inert.hpp"
#include "engine/ui/PlaceAt.hpp"

namespace Quillmere {

Ui::ElementPtr CaptionedLine(Vec2 place, float valueX, const Ui::ElementPtr& caption, const Ui::ElementPtr& value)
{
    constexpr float gap = 10;
    const Ui::ElementPtr line = Ui::Inert();
    PlaceAt(*line, place.x, place.y).FlexDirection(Ui::FlexDirection::Row);
    // Minimum width and margin together reach valueX: with place.x 100 and valueX 300 they are 190
    // and 10.
    caption->Style().MinWidth(Ui::Px(valueX - gap - place.x)).MarginRight(Ui::Px(gap));
    line->Add(caption);
    line->Add(value);
    return line;
}

} // namespace Quillmere
