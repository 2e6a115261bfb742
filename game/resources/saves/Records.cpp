/*
 * Ties the file name patterns of the saves and of the fixed objects to the extractors that decode
 * them.
 */
#include "game/resources/Records.hpp"
#include "game/records/saves/SaveGame.hpp"
#include "game/resources/saves/ObjFixedExtractor.hpp"
#include "game/resources/saves/SaveGameExtractor.hpp"

namespace Quillmere {

std::vector<RecordType> Records::OfSaves()
{
    return {
        Row<ObjFixedExtractor::Extract>("OBJFIXED.DAT"),
        Row<SaveGameExtractor::Extract>("*.GAM"),
    };
}

} // namespace Quillmere
