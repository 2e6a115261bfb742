/*
 * Lists the dialogue record type: DdxExtractor reads the files matching *.DDX.
 */
#include "game/resources/Records.hpp"
#include "game/resources/dialogue/DdxExtractor.hpp"

namespace Quillmere {

std::vector<RecordType> Records::OfDialogue()
{
    return {
        Row<DdxExtractor::Extract>("*.DDX"),
    };
}

} // namespace Quillmere
