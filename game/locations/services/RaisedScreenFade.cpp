/*
 * Passes each fade on with times of its own: 0.05 twice at first, then 0.05 and the town's time.
 */
#include "game/locations/services/RaisedScreenFade.hpp"

#include "game/locations/rules/LocationTiming.hpp"

namespace Quillmere {

Task<DarknessPtr> RaisedScreenFade::FadeOutAsync(Seconds, Seconds)
{
    constexpr float fast = 0.05f;
    return _cover->FadeOutAsync(fast, std::exchange(_hasShown, true) ? LocationTiming::FadeSeconds : fast);
}

} // namespace Quillmere
