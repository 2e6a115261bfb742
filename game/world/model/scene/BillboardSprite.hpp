#pragma once

#include "engine/graphics/Listed.hpp"
#include "engine/graphics/WorldCamera.hpp"
#include "engine/scene/Handle.hpp"

namespace Quillmere {

/// A picture that stands upright and shows its face to the camera.
class BillboardSprite final : public Listed<BillboardSprite> {
public:
    /// Which way a picture at `place` rises. In the enhanced look, sprite.glsl draws heads over their feet, though one
    /// looks down on them from the side.
    static Vec3 UpAt(Vec3 place, const Camera& lens);

    void Face(const WorldCamera& camera);
    /// False when the picture stands so near that it isn't drawn.
    bool IsSeenFrom(Vec3 eye) const;
    /// The object's World(), with its picture rising as by UpAt.
    Affine DrawnBy(const Camera& lens) const;

private:
    friend class BillboardTurner;
    void Turn(Vec3 forward);

    Vec3 _forward;
};

/// Turns all pictures of its scene, after the camera has moved.
class BillboardTurner final : public Component {
public:
    Handle<WorldCamera> Viewer;

    void LateUpdate() override;
};

} // namespace Quillmere
