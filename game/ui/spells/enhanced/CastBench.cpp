/*
 * Draws the marble under the ring of spells into a texture of its own, with a light for each sign
 * that the caller passes. The sizes all follow from the radius given to the constructor. Lay puts
 * the two elements into a sheet, and Shine stores lights and scale and calls Draw when a new
 * picture is needed. Without the marble or the shader there is no target: the plain picture is
 * shown and Shine does nothing.
 */
#include "game/ui/spells/enhanced/CastBench.hpp"

#include "engine/graphics/Canvas.hpp"
#include "engine/ui/PlaceAt.hpp"
#include "game/ui/framework/stone/EnhancedArt.hpp"

namespace Quillmere {

namespace {

// Sizes in the picture "ring", as parts of its width
constexpr float ChannelRadius = 0.3863636f, InnerRadius = 0.3104545f, OuterRadius = 0.3404545f, Gem = 0.08727273f;

constexpr float Margin = 1.04f; // how much larger the marble is than the ring

void PlaceAround(Ui::Element& element, Vec2 centre, float size)
{
    element.SetPicking(Ui::Picking::Ignore);
    element.SetClass("cast-chrome");
    PlaceAt(element, {centre.x - size / 2, centre.y - size / 2, size, size});
}

} // namespace

CastBench::CastBench(EnhancedArt& art, Vec2 centre, float radius)
    : _centre(centre), _radius(radius), _marble(art.Find("marble")), _material(FindShader("Quillmere/CastBenchLight"))
{
    constexpr int texels = 768;
    PlaceAround(*_bench, centre, Region().width);
    PlaceAround(*_ring, centre, ArtSize());
    _ring->Style().BackgroundImage(art.Find("ring"));
    if (_marble && _material.GetShader())
        _lit = std::make_shared<Target>("cast bench", texels, texels);
    _bench->Style().BackgroundImage(_lit ? _lit : _marble);
}

float CastBench::ArtSize() const
{
    // A radius of 340 makes the picture 880 wide, a gem 76.8 and the marble's region 915.2.
    return _radius / ChannelRadius;
}

float CastBench::GemSize() const
{
    return ArtSize() * Gem;
}

Rect CastBench::Region() const
{
    const float size = ArtSize() * Margin;
    return {_centre.x - size / 2, _centre.y - size / 2, size, size};
}

void CastBench::Lay(Ui::Element& sheet) const
{
    sheet.Insert(0, _bench);
    sheet.Insert(1, _ring);
}

void CastBench::Shine(std::vector<Light> lights, float scale)
{
    constexpr std::size_t most = 16;
    lights.resize(std::min(lights.size(), most));
    // A scale that is 0, negative or not a number counts as 1.
    scale = scale > 0 ? scale : 1;
    // The same lights at the same scale need no new drawing while the target still holds its
    // picture. _scale starts at 0, which can't occur here, so the first call draws.
    if (!_lit || (_lights == lights && _scale == scale && _lit->HasContents()))
        return;
    _lights = std::move(lights);
    _scale = scale;
    Draw();
}

void CastBench::Draw()
{
    constexpr float grainWidth = 720, grainHeight = 480, gain = 5;
    constexpr Vec4 symbolLight{1, 0.1473f, 0.0397f, 1}; // linear colour
    const Rect bench = Region();
    const float size = bench.width;
    std::vector<Vec4> places;
    // Places and radii become parts of the region's width, so a light at the region's centre is at
    // 0.5, 0.5.
    for (const Light& light : _lights)
        places.push_back({(light.Position.x - bench.x) / size, (light.Position.y - bench.y) / size, light.Radius / size,
                          light.Strength});
    _material.Set(Name("_Tile"), Vec4{size * _scale / grainWidth, size * _scale / grainHeight, 0, 0});
    _material.Set(Name("_Gain"), gain);
    _material.Set(Name("_Ring"), Vec4{0.5f, 0.5f, ArtSize() * InnerRadius / size, ArtSize() * OuterRadius / size});
    _material.Set(Name("_LightCount"), static_cast<float>(places.size()));
    _material.Set(Name("_LightColor"), std::vector<Vec4>(places.size(), symbolLight));
    // This gives the list away, so the settings that need its size come before it.
    _material.Set(Name("_LightPos"), std::move(places));
    Canvas(*_lit).Fill(_marble, _material);
    _bench->Repaint();
}

} // namespace Quillmere
