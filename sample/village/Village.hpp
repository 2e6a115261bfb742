#pragma once

#include "engine/graphics/MeshRenderer.hpp"
#include "engine/graphics/WorldCamera.hpp"
#include "sample/art/Landscape.hpp"

namespace Quillmere::Sample {

/// A picture with its colours, in texels of its own pixels; pen 0 is clear.
TexturePtr InColor(const Picture&, const TextureKind& = {});
/// A picture that keeps its pens in red, to be drawn through a palette.
TexturePtr InPens(const Picture&);
/// The palette that goes with it.
TexturePtr PaletteTexture();

struct Placed {
    Vec3 place;
    float turned = 0; // degrees
    Vec3 scale{1, 1, 1};
};

/// A hamlet in a valley, to try drawing the world with: ground, road and brook in one plane, houses of faces, trees and
/// people as sprites, hills all round.
class Village {
public:
    /// With `enhanced` the village has a sky, a sun and shadows. It is looked at through a window so many times as wide
    /// as high.
    Village(Scene&, Hour, bool enhanced, float aspect);

    WorldCamera& Camera() { return *_camera; }

    /// Two moths come down to the road, and all stand on a board: lines, marked cells, a spell and what it took.
    void BeginFight();

private:
    std::shared_ptr<Material> NewMaterial(std::string_view surface, TexturePtr = {});
    MeshRenderer& Add(std::string name, std::shared_ptr<const Mesh>, std::vector<std::shared_ptr<Material>>,
                      const Placed& = {});
    void AddGround();
    void AddHouse(const Placed&, Ramp plaster, Ramp tiles, int seed);
    MeshRenderer& AddSprite(const Picture&, float height, Vec2 place, bool mirrored = false);
    void AddPeople();
    void AddHills();
    void AddSky(Hour);
    void SetLight(Hour);

    Scene& _scene;
    bool _enhanced;
    WorldCamera* _camera;
};

} // namespace Quillmere::Sample
