#pragma once

#include "engine/graphics/Material.hpp"
#include "engine/graphics/Mesh.hpp"
#include "engine/scene/Handle.hpp"
#include "engine/scene/SceneObject.hpp"
#include "game/combat/view/SpellParticles.hpp"

namespace Quillmere {

/// A cloud of soft, glowing dots. It disappears with this object, or with `parent`.
class GlowCloud {
public:
    enum class Of { Sparks, Haze, Shadows };
    GlowCloud(SceneObject& parent, std::string name, Of kind = Of::Sparks);
    GlowCloud(const GlowCloud&) = delete;
    ~GlowCloud();

    struct Dot {
        SpellParticles::Point Place;
        Rgba Color;
        int Size = 40; // the diameter, in hundredths of a scene unit
    };
    void Draw(const std::vector<Dot>& dots);
    void Move(Vec3 place, const Quaternion& turn = {});

    /// A material for beams and bolts, bright in the middle.
    static std::shared_ptr<Material> LineMaterial();

private:
    const Handle<SceneObject> _root;
    const std::shared_ptr<Mesh> _mesh = std::make_shared<Mesh>();
};

} // namespace Quillmere
