#pragma once

#include "engine/graphics/Material.hpp"
#include "engine/ui/Element.hpp"

#include <span>

namespace Quillmere {

class EnhancedArt;

/// The marble under the ring, which signs light from above. It is drawn anew only when something changes.
class CastBench {
public:
    /// Canonical. `radius` is that of the circle on which the ring's gems lie.
    CastBench(EnhancedArt& art, Vec2 centre, float radius);

    /// With the ring that lies upon it: behind all else.
    void Lay(Ui::Element& sheet) const;
    /// All of it, on the sheet.
    Rect Region() const;
    float GemSize() const;

    struct Light {
        Vec2 Position;
        float Radius = 0, Strength = 0;

        bool operator==(const Light&) const = default;
    };
    /// At most 16. `scale` is how large the sheet shows, for the grain of the marble stays as it is.
    void Shine(std::vector<Light> lights, float scale);

private:
    float ArtSize() const;
    void Draw();

    const Vec2 _centre;
    const float _radius;
    const TexturePtr _marble;
    const Ui::ElementPtr _bench = std::make_shared<Ui::Element>("enhanced_cast_bench"),
                         _ring = std::make_shared<Ui::Element>("enhanced_cast_ring_art");
    std::shared_ptr<Target> _lit; // null when it can't be lit: then it is plain marble
    Material _material;
    std::vector<Light> _lights;
    float _scale = 0;
};

} // namespace Quillmere
