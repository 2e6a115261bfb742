/*
 * Sets the default places of the credits' parts and aligns the dots between role and name.
 */
#include "game/records/cutscenes/CreditsData.hpp"

#include <cmath>

namespace Quillmere {

CreditsLayout::CreditsLayout()
    : Title{.Anchor = LayoutAnchor::TopCenter, .Top = LayoutLength::Px(246)},
      Window{.Height = LayoutLength::Px(624), .Top = LayoutLength::Px(324)},
      Row{
          .Height = LayoutLength::Px(66),
          .Left = LayoutLength::Px(210),
          .Right = LayoutLength::Px(215),
          .Flow = LayoutFlow{.Wrap = false, .Justify = LayoutFlowJustify::SpaceBetween},
      }
{
}

float CreditsLayout::FirstDotOffset(float originInRow, float bandStart, float pitch)
{
    if (pitch <= 0)
        return bandStart;
    // Rounds up to a multiple of the pitch counted from outside the row: origin 7, band 10 and
    // pitch 20 give 20 - 7 = 13.
    return std::ceil((originInRow + bandStart) / pitch) * pitch - originInRow;
}

template const TypeInfo& TypeOf<CreditsData>();

} // namespace Quillmere
