/*
 * Cuts a rectangle out of a full-screen picture by shifting the picture inside a smaller element.
 */
#include "game/ui/spells/ScreenPart.hpp"

#include "engine/ui/Element.hpp"
#include "engine/ui/Inert.hpp"
#include "game/ui/framework/SpriteBackground.hpp"

namespace Quillmere {

void ScreenPart::Lay(Ui::Element& stage, const Sprite& screen, const Rect& part)
{
    const auto piece = Ui::Inert("cast_chrome");
    PlaceAt(*piece, part);
    // For a part at x = 100, the picture moves 100 pixels to the left.
    SpriteBackground::SetNativeSize(*piece, screen, Ui::Px(-part.x), Ui::Px(-part.y));
    stage.Insert(0, piece);
}

} // namespace Quillmere
