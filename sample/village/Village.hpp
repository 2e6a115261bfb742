#pragma once

#include "engine/graphics/MeshRenderer.hpp"
#include "engine/graphics/WorldCamera.hpp"
#include "sample/art/Landscape.hpp"

namespace Quillmere::Sample {

/// A texture in colours; pen 0 is clear.
TexturePtr InColor(const Picture&, const TextureKind& = {});
/// A texture that holds the pens' numbers in red, to be drawn through a palette.
TexturePtr InPens(const Picture&);
/// The palette for InPens.
TexturePtr PaletteTexture();

struct Placed {
    Vec3 place;
    float turned = 0; // degrees
    Vec3 scale{1, 1, 1};
};

/// A hamlet in a valley, to try drawing the world with: ground, road and brook in one plane, houses of flat faces,
/// trees and people as sprites, hills all round.
class Village {
public:
    /// With `enhanced` the village has a sky, a sun and shadows. `aspect` is the picture's width over its height.
    Village(Scene&, Hour, bool enhanced, float aspect);

    WorldCamera& Camera() { return *_camera; }

    /// Adds a fight with two moths: a board with lines, marked cells, a spell and its damage.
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
