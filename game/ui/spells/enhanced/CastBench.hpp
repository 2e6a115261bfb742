#pragma once

#include "engine/graphics/Material.hpp"
#include "engine/ui/Element.hpp"

#include <span>

namespace Quillmere {

class EnhancedArt;

/// The marble under the ring of spells, lit by the spells' signs.
class CastBench {
public:
    /// The ring's gems lie on the circle around `centre`. Lengths are in pixels of 1600 x 1200.
    CastBench(EnhancedArt& art, Vec2 centre, float radius);

    /// Adds the marble and the picture of the ring to a sheet, behind everything else.
    void Lay(Ui::Element& sheet) const;
    Rect Region() const;
    float GemSize() const;

    struct Light {
        Vec2 Position;
        float Radius = 0, Strength = 0;

        bool operator==(const Light&) const = default;
    };
    /// Draws the marble with up to 16 lights. `scale` is that of the sheet.
    void Shine(std::vector<Light> lights, float scale);

private:
    float ArtSize() const;
    void Draw();

    const Vec2 _centre;
    const float _radius;
    const TexturePtr _marble;
    const Ui::ElementPtr _bench = std::make_shared<Ui::Element>("enhanced_cast_bench"),
                         _ring = std::make_shared<Ui::Element>("enhanced_cast_ring_art");
    std::shared_ptr<Target> _lit; // null when the marble can't be lit
    Material _material;
    std::vector<Light> _lights;
    float _scale = 0;
};

} // namespace Quillmere
