#pragma once

#include "engine/ui/Inert.hpp"
#include "game/assets/Canonical.hpp"
#include "game/assets/SpriteDisplay.hpp"

namespace Quillmere::SpriteBackground {

inline void SetNativeSize(Ui::Element& element, const Sprite& sprite, Ui::Length x, Ui::Length y)
{
    const Vec2 size = SpriteDisplay::DisplaySize(sprite);
    element.Style()
        .BackgroundImage(Ui::Picture(sprite))
        .BackgroundSize(Ui::Px(size.x), Ui::Px(size.y))
        .BackgroundPosition(x, y);
}

inline void SetNativeSizeTopLeft(Ui::Element& element, const Sprite& sprite)
{
    SetNativeSize(element, sprite, Ui::Px(0), Ui::Px(0));
}

inline void SetNativeSizeCentered(Ui::Element& element, const Sprite& sprite)
{
    SetNativeSize(element, sprite, Ui::Percent(50), Ui::Percent(50));
}

/// Places the picture somewhat above the middle of its cell, so that a thing seems to lie there.
inline void SetNativeSizeRaised(Ui::Element& element, const Sprite& sprite, float cellHeight)
{
    const float spare = cellHeight - SpriteDisplay::DisplaySize(sprite).y;
    SetNativeSize(element, sprite, Ui::Percent(50), Ui::Px(std::max(0.f, spare * 0.25f)));
}

inline Ui::ElementPtr MakePicture(const Sprite& sprite)
{
    const auto element = Ui::Inert();
    const Vec2 size = SpriteDisplay::DisplaySize(sprite);
    element->Style().Width(Ui::Px(size.x)).Height(Ui::Px(size.y));
    SetNativeSizeTopLeft(*element, sprite);
    return element;
}

/// Shows the part of a full-screen picture that lies behind the element. `corner` is where the picture begins,
/// in pixels of 1600 x 1200 from the element's upper left corner.
inline void SetOldScreen(Ui::Element& element, const Sprite& sprite, Vec2 corner)
{
    element.Style()
        .BackgroundImage(Ui::Picture(sprite))
        .BackgroundSize(Ui::Px(Canonical::Width), Ui::Px(Canonical::Height))
        .BackgroundPosition(Ui::Px(corner.x), Ui::Px(corner.y));
}

} // namespace Quillmere::SpriteBackground
