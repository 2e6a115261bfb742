/*
 * Makes a hint from four pixel lengths; the fields not named keep their defaults, such as an
 * Absolute position.
 */
#include "game/records/LayoutHint.hpp"

namespace Quillmere {

template const TypeInfo& TypeOf<LayoutHint>();

LayoutHint LayoutHint::PxRect(float left, float top, float width, float height)
{
    return {
        .Width = LayoutLength::Px(width),
        .Height = LayoutLength::Px(height),
        .Left = LayoutLength::Px(left),
        .Top = LayoutLength::Px(top),
    };
}

} // namespace Quillmere
