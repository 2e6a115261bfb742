/*
 * Turns a percentage, held to 0 to 100, into the value text and the visible span of a bar.
 */
#include "game/ui/party/CharacterSheet.hpp"

#include "game/text/UiStrings.hpp"
#include "game/text/UiTemplates.hpp"

#include <fmt/format.h>

namespace Quillmere {

std::string CharacterSheetLayout::ConditionText(std::string_view name, int rank)
{
    return fmt::format("{} ({}%)", name, rank);
}

namespace CharacterSheetRow {

std::string ValueText(int maximum, int percentage)
{
    if (maximum == 0)
        return UiStrings::Get(NotApplicableKey);
    return UiTemplates::Percent(fmt::format("{:3}", ClampPercentage(percentage)));
}

Extent BarFillClip(int attributeNumber, int percentage)
{
    // A full bar is 500 pixels long. 40% gives 200: from 800 to 1000 on the right, from 535 to 735
    // on the left.
    const int length = 5 * ClampPercentage(percentage);
    return IsRightColumn(attributeNumber) ? Extent{800, 800 + length} : Extent{735 - length, 735};
}

} // namespace CharacterSheetRow

} // namespace Quillmere
