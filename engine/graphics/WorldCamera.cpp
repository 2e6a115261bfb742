/*
 * Takes place and rotation from the object whenever the lens is read, so those kept in _lens never
 * show.
 */
#include "engine/graphics/WorldCamera.hpp"

namespace Quillmere {

Camera WorldCamera::Lens() const
{
    Camera lens = _lens;
    lens.position = Object().World().place;
    lens.rotation = Object().WorldRotation();
    return lens;
}

void WorldCamera::SetLens(const Camera& lens)
{
    _lens = lens;
    Object().SetWorldPosition(lens.position);
    Object().SetWorldRotation(lens.rotation);
}

} // namespace Quillmere
