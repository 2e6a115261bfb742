/*
 * Finds the nearest enabled click box on a scene's list that a ray meets within a given distance
 * and that the caller's filter accepts.
 */
#include "engine/graphics/ClickBox.hpp"

namespace Quillmere {

ClickBox* FirstClickBox(const Scene& scene, const Ray& ray, float far,
                        const std::function<bool(const ClickBox&)>& counts)
{
    ClickBox* first = nullptr;
    for (ClickBox* clickBox : ClickBox::On(scene)) {
        const auto distance =
            clickBox->enabled ? HitBox(ray, clickBox->Object().World(), clickBox->box, far) : std::nullopt;
        // An accepted box shortens far for those after it; at equal distance the one found first
        // stays.
        if (distance && (!first || *distance < far) && (!counts || counts(*clickBox))) {
            first = clickBox;
            far = *distance;
        }
    }
    return first;
}

} // namespace Quillmere
