/*
 * Maps ids of one to five digits to AudioExtractor, which makes them sounds.
 */
#include "game/resources/Records.hpp"
#include "game/resources/sounds/AudioExtractor.hpp"

namespace Quillmere {

std::vector<RecordType> Records::OfSounds()
{
    return {
        Row<AudioExtractor::Extract>("# ## ### #### #####"),
    };
}

} // namespace Quillmere
