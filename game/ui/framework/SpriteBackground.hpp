#pragma once

#include "engine/ui/Element.hpp"
#include "game/assets/SpriteDisplay.hpp"

/// Old pictures as backgrounds of elements, at their own size.
namespace Quillmere::SpriteBackground {

inline void SetNativeSizeTopLeft(Ui::Element& element, const Sprite& sprite)
{
    const Vec2 size = SpriteDisplay::DisplaySize(sprite);
    element.Style()
        .BackgroundImage(Ui::Picture(sprite))
        .BackgroundSize(Ui::Px(size.x), Ui::Px(size.y))
        .BackgroundPosition(Ui::Px(0), Ui::Px(0));
}

} // namespace Quillmere::SpriteBackground
