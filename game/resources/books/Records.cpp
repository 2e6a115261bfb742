/*
 * Ties the files matching `*.BOK` to the function that extracts books.
 */
#include "game/resources/Records.hpp"
#include "game/resources/books/BokExtractor.hpp"

namespace Quillmere {

std::vector<RecordType> Records::OfBooks()
{
    return {
        Row<BokExtractor::Extract>("*.BOK"),
    };
}

} // namespace Quillmere
