/*
 * Places the facing page and the crease around a page, and compares two books to tell whether a
 * page can turn from one to the other.
 */
#include "game/cutscenes/book/OpenBook.hpp"

namespace Quillmere {

void OpenBook::Spread(float drop)
{
    const bool isLeft = Spine == SpineSide::Left;
    const float spine = isLeft ? Page.x : Page.Right();
    const float crease = Page.height * BookSpreadLayout().ShadeWidth;
    // With the spine on the left, a page at x 500 that is 400 wide has its facing page at 100.
    Facing = {isLeft ? Page.x - Page.width : Page.Right(), Page.y + Page.height * drop, Page.width, Page.height};
    Crease = {spine - crease / 2, Page.y, crease, Page.height};
}

bool OpenBook::LiesLike(const OpenBook& other) const
{
    // Smaller differences, such as those from rounding, don't prevent a turn.
    constexpr float pixel = 1;
    const auto isNear = [](float a, float b) { return std::abs(a - b) < pixel; };
    return Spine != SpineSide::NotAPage && Spine == other.Spine && isNear(Page.x, other.Page.x) &&
           isNear(Page.y, other.Page.y) && isNear(Page.width, other.Page.width) &&
           isNear(Page.height, other.Page.height);
}

} // namespace Quillmere
