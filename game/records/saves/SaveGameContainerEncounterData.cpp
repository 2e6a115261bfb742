/*
 * Builds a scene's file name from its number and letter.
 */
#include "game/records/saves/SaveGameContainerEncounterData.hpp"

#include "engine/base/Text.hpp"

namespace Quillmere {

std::optional<std::string> SaveGameContainerEncounterData::GdsFilename() const
{
    if (GdsNumber == 0 || GdsLetter == 0)
        return {};
    // Letters count from 1: number 3 with letter 2 gives GDS3B.DAT.
    const char32_t letter = U'A' + GdsLetter - 1;
    return fmt::format("GDS{}{}.DAT", GdsNumber, Utf8({&letter, 1}));
}

} // namespace Quillmere
