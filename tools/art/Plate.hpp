#pragma once

#include "engine/graphics/Image.hpp"

#include <functional>

namespace Quillmere::Tools::Art {

/// The tones of a material from dark over middle to light.
struct Material {
    std::uint32_t dark, middle, light; // 0xrrggbb
    int steps;
};

inline constexpr Material Slab{0x282a2e, 0x7a7770, 0xd6d0be, 10}, Marble{0x101119, 0x3a3e4c, 0x969bac, 12},
    Paper{0x705232, 0xc6ac80, 0xf4e5c0, 14}, Leather{0x22140e, 0x683e24, 0xbe8652, 7},
    Ribbon{0x280a0c, 0x7a221c, 0xce6046, 7}, Brass{0x3e260e, 0xba8830, 0xffeea4, 7},
    Iron{0x12121a, 0x687080, 0xeef2f6, 8}, Garnet{0x220a0e, 0x681e1e, 0xbe5c4a, 6},
    Amber{0x782408, 0xfa9628, 0xfffad6, 6}, Moonstone{0x606474, 0xd6dae2, 0xffffff, 6},
    Sapphire{0x0e142c, 0x324a78, 0x96b2d6, 6};
inline constexpr std::uint32_t Ink = 0x161010; // outlines

/// A picture that is drawn small and enlarged, each texel to a square. Places count from the top left.
class Plate {
public:
    Plate(int width, int height);

    int Width() const { return _width; }
    int Height() const { return _height; }
    Pixel At(int x, int y) const;
    /// Does nothing outside the plate.
    void Set(int x, int y, Pixel);
    void Set(int x, int y, std::uint32_t color);
    /// Paints a texel in a material's tone for a light from 0 to 1.
    void Paint(int x, int y, const Material&, double light);
    void Each(const std::function<void(int x, int y)>&);
    /// Puts ink on each clear texel beside a painted one.
    void Outline();

    Image Enlarged(int by) const;

private:
    int _width, _height;
    std::vector<Pixel> _texels;
};

/// Smooth random hills from 0 to 1, one in each unit. They repeat after `across` and `down` units.
double Hills(double x, double y, int across, int down, int seed, int octaves = 4);

/// How light a surface is that faces this way, y downwards. The light comes from the upper left.
double Facing(double x, double y);

} // namespace Quillmere::Tools::Art
