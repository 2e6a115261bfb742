/*
 * Pairs the two cut-scene extractors with the file name patterns they are registered for.
 */
#include "game/resources/Records.hpp"
#include "game/resources/cutscenes/AnimationExtractors.hpp"

namespace Quillmere {

std::vector<RecordType> Records::OfCutscenes()
{
    return {
        Row<TtmExtractor::Extract>("*.TTM"),
        Row<AdsExtractor::Extract>("*.ADS"),
    };
}

} // namespace Quillmere
