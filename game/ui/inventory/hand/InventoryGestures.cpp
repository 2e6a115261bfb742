/*
 * Holds the arithmetic behind dragging, the flight of a dropped item and the choice of a quantity.
 * The functions for drag and flight depend only on their arguments and constants; the picker keeps
 * just its Value, which its steps hold between 0 and Max.
 */
#include "game/ui/inventory/hand/InventoryGestures.hpp"

#include "game/records/screens/InventoryLayout.hpp"
#include "game/resources/AspectCorrection.hpp"
#include "game/text/UiStrings.hpp"
#include "game/text/UiTemplates.hpp"

namespace Quillmere {

float InventoryDragGesture::DragThreshold(float authored)
{
    // An authored value this small counts as not set.
    constexpr float none = 0.0001f;
    return authored > none ? authored : InventoryLayout().DragThreshold;
}

bool InventoryDragGesture::StartsDragCanonical(Vec2 moved)
{
    // The distances along both axes are added up. A move of 15 right and 6 down is 3 + 1 = 4 old
    // pixels, which is not yet a drag.
    return std::abs(moved.x) / AspectCorrection::VgaScaleX + std::abs(moved.y) / AspectCorrection::VgaScaleY >
           ThresholdVga;
}

Vec2 ItemDropFlight::SizeAt(Vec2 fullSize, int step)
{
    return fullSize * static_cast<float>(step) / Steps;
}

Vec2 ItemDropFlight::CornerAt(Vec2 cursor, Vec2 portrait, Vec2 fullSize, int step)
{
    // The picture's centre moves on a straight line to the portrait, so half of the current size
    // is taken off. Step 0 lies on the portrait with no size left.
    return (cursor - portrait) * static_cast<float>(step) / Steps + portrait - SizeAt(fullSize, step) / 2;
}

void QuantityPickerModel::StepDown()
{
    Value = Value == 0 ? Max : Value - 1;
}

void QuantityPickerModel::StepUp()
{
    Value = Value >= Max ? 0 : Value + 1;
}

void QuantityPickerModel::StepDown5()
{
    // From 3 it goes to 0 first, and only the next step goes round to Max.
    Value = Value == 0 ? Max : std::max(Value - 5, 0);
}

void QuantityPickerModel::StepUp5()
{
    Value = Value >= Max ? 0 : std::min(Value + 5, Max);
}

std::string QuantityPickerModel::Label() const
{
    // Choosing none is the same as cancelling, so 0 has words of its own.
    if (Value == 0)
        return UiStrings::Get("base:uistring:quantity.none_cancel");
    return UiTemplates::Format(UiTemplates::QuantityGive, {{"n", Value}, {"max", Value == Max ? "yes" : "no"}});
}

} // namespace Quillmere
