#pragma once

#include "engine/graphics/Material.hpp"
#include "engine/graphics/Mesh.hpp"
#include "engine/scene/Handle.hpp"
#include "engine/scene/SceneObject.hpp"
#include "game/combat/view/SpellParticles.hpp"

namespace Quillmere {

/// Soft dots that face the camera, all drawn at once. They go when the cloud does, or what it hangs on.
class GlowCloud {
public:
    enum class Of { Sparks, Haze, Shadows };
    GlowCloud(SceneObject& parent, std::string name, Of kind = Of::Sparks);
    GlowCloud(const GlowCloud&) = delete;
    ~GlowCloud();

    struct Dot {
        SpellParticles::Point Place;
        Rgba Color;
        int Size = 40; // across, in hundredths of the scene's unit
    };
    /// In place of those before.
    void Draw(const std::vector<Dot>& dots);
    /// Where the points are counted from.
    void Move(Vec3 place, const Quaternion& turn = {});

    /// For beams and bolts: bright in the middle.
    static std::shared_ptr<Material> LineMaterial();

private:
    const Handle<SceneObject> _root;
    const std::shared_ptr<Mesh> _mesh = std::make_shared<Mesh>();
};

} // namespace Quillmere
