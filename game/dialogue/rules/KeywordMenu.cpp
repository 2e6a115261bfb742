/*
 * Places topic buttons in a grid of four columns and keeps the last slot for the farewell. Sizes
 * are worked out in a space of 320 x 200 and multiplied by 5 and 6.
 */
#include "game/dialogue/rules/KeywordMenu.hpp"

#include "game/text/UiTemplates.hpp"

namespace Quillmere {

namespace {

// Old pixels.
constexpr int Columns = 4, ColumnWidth = 75;
constexpr int GridLeft = 12, GridTop = 125;
constexpr int EntryWidth = 70, EntryHeight = 13;
constexpr int FarewellX = 237;
constexpr int CanonicalScaleX = 5, CanonicalScaleY = 6;

/// Sixteen words and the farewell need a fifth row: all rows lie closer then. Of more words only fifteen show.
constexpr int TightLayoutCount = 16;

bool IsTight(int count)
{
    return count == TightLayoutCount;
}

} // namespace

std::string KeywordMenu::FarewellLabel()
{
    return UiTemplates::Format(UiTemplates::Farewell);
}

int KeywordMenu::SlotCount(int count)
{
    return IsTight(count) ? 17 : 16;
}

int KeywordMenu::FarewellSlot(int count)
{
    return SlotCount(count) - 1;
}

Area KeywordMenu::SlotRect(int slot, int count)
{
    // With 15 a fifth row would end at 125 + 5 + 60 + 13 = 203, past the 200 there are; with 14
    // and no inset it ends at 194.
    const int rowHeight = IsTight(count) ? 14 : 15;
    const int topInset = IsTight(count) ? 0 : 5;
    // By the sum alone slot 16 would fall in the first column; FarewellX keeps it in the last.
    const int x = slot == FarewellSlot(count) ? FarewellX : GridLeft + ColumnWidth * (slot % Columns);
    const int y = GridTop + topInset + rowHeight * (slot / Columns);
    return {CanonicalScaleX * x, CanonicalScaleY * y, CanonicalScaleX * EntryWidth, CanonicalScaleY * EntryHeight};
}

int KeywordMenu::AskedFlag(int globalKey)
{
    constexpr int askedFlagBase = 7500;
    return globalKey + askedFlagBase;
}

} // namespace Quillmere
