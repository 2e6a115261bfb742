#pragma once

#include "engine/graphics/Flat.hpp"
#include "engine/graphics/Material.hpp"

namespace Quillmere {

/// Draws into a flat target, at once: when a call returns, the target shows it.
///
/// Places and rectangles are pixels from the top left, parts of textures count from the bottom left. Without a material
/// the texture replaces what is there, its clear pixels too.
///
/// A flat target holds colours multiplied by their alpha. Drawing a texture multiplies its colours, unless it has
/// Holds::Data.
class Canvas {
public:
    explicit Canvas(Target& target) : _target(target) {}

    /// A part of negative width or height mirrors. A material gets the texture as `_MainTex`.
    void Draw(const TexturePtr&, const Rect& to, const Rect& part = {0, 0, 1, 1}, const Material* = nullptr);
    /// Draws a skewed picture. The corners are given in turn around it.
    void Draw(const TexturePtr&, const std::array<FlatVertex, 4>& corners, const Material* = nullptr);
    /// Draws triangles, three indices each.
    void Draw(const TexturePtr&, std::span<const FlatVertex>, std::span<const std::uint32_t> triangles,
              const Material* = nullptr);
    void Fill(const TexturePtr& source, const Material&);
    void Clear(const Rgba& = {}, std::optional<Rect> part = {});

private:
    Target& _target;
};

/// Grows with everything that is drawn into the target.
long DrawingsInto(const Target&);

/// Copies a whole picture, without blending, into the lower left corner of the target.
void Copy(const Texture& from, Target& to);
/// Copies a part of a picture to a place in the target, in whole pixels from the bottom left.
void Copy(const Texture& from, const Rect& part, Target& to, int x, int y);

} // namespace Quillmere
