/*
 * Turns a character's numbers into what the sheet shows: texts, the extents of the ability bars
 * and the shares of the portrait's ring.
 */
#include "game/rules/party/CharacterSheet.hpp"

#include "game/text/UiStrings.hpp"
#include "game/text/UiTemplates.hpp"

#include <fmt/format.h>

namespace Quillmere {

std::string CharacterSheetLayout::ConditionText(std::string_view name, int rank)
{
    return fmt::format("{} ({}%)", name, rank);
}

namespace CharacterSheetRow {

void MarkChanged(const WriteGlobal& writeFlag, int partySlot, ActorAttribute attribute,
                 const StatEngine::StatChange& change)
{
    if (writeFlag && partySlot > 0 && change.SignalsImprovement)
        writeFlag(ChangedFlagFor(partySlot - 1, static_cast<int>(attribute)), 1);
}

std::string ValueText(int maximum, int percentage)
{
    // A maximum of 0 means the ability was never learnt, so there is no percentage to show.
    if (maximum == 0)
        return UiStrings::Get(NotApplicableKey);
    return UiTemplates::Percent(fmt::format("{:3}", ClampPercentage(percentage)));
}

Extent BarFillClip(int attributeNumber, int percentage)
{
    // Each percent is 5 units long. At 40 percent a right bar runs from 800 to 1000, while a left
    // one grows leftwards from 735 to 535.
    const int length = 5 * ClampPercentage(percentage);
    return IsRightColumn(attributeNumber) ? Extent{800, 800 + length} : Extent{735 - length, 735};
}

} // namespace CharacterSheetRow

PortraitRing::Shares PortraitRing::Fractions(int stamina, int health, int poolMax)
{
    if (poolMax < 1)
        return {};
    const double staminaShare = std::clamp(static_cast<double>(stamina) / poolMax, 0.0, 1.0);
    // Stamina is served first and health gets at most the rest, so the two never exceed the whole
    // ring: stamina 30 and health 80 of 100 give 0.3 and 0.7.
    return {staminaShare, std::clamp(static_cast<double>(health) / poolMax, 0.0, 1.0 - staminaShare)};
}

} // namespace Quillmere
