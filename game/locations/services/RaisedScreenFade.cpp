#include "game/locations/services/RaisedScreenFade.hpp"

#include "game/locations/rules/LocationTiming.hpp"

namespace Quillmere {

constexpr float FastSeconds = 0.05f;

Task<> RaisedScreenFade::FadeOutAsync(float seconds)
{
    return _cover->FadeOutAsync(seconds > 0 ? seconds : FastSeconds);
}

Task<> RaisedScreenFade::FadeInAsync(float seconds)
{
    const float usual = std::exchange(_hasShown, true) ? LocationTiming::FadeSeconds : FastSeconds;
    return _cover->FadeInAsync(seconds > 0 ? seconds : usual);
}

} // namespace Quillmere
