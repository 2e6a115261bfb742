#pragma once

#include "engine/base/Geometry.hpp"
#include "engine/graphics/Identity.hpp"
#include "engine/graphics/Image.hpp"

namespace Quillmere {

class GpuTexture;

enum class Holds { Color, Data }; // Data: numbers that aren't colours, and are never converted
enum class Filter { Point, Smooth, Mipmaps };
enum class Tiling { Clamp, Repeat, Mirror };

struct TextureKind {
    Holds holds = Holds::Color;
    Filter filter = Filter::Point;
    Tiling tiling = Tiling::Clamp;
    int anisotropy = 1;
    bool isPremultiplied = false; // the colours in memory are multiplied by their alpha
    Vec2 pixelSize{1, 1};         // drawn size of each pixel, when the texture isn't scaled

    bool operator==(const TextureKind&) const = default;
};

/// A picture to draw with. It is plain data: the GPU gets it when something is first drawn with it, and gets it again
/// after the system has taken the GPU away.
class Texture {
public:
    Texture(std::string name, Image image, TextureKind kind = {});
    /// Brings its own mipmaps: each level half as large as the one before it, rounded down, at least 1.
    Texture(std::string name, std::vector<Image> levels, TextureKind kind);
    Texture(const Texture&) = delete;
    Texture& operator=(const Texture&) = delete;
    virtual ~Texture();

    const std::string& Name() const { return _name; }
    /// The size at which the texture is drawn unscaled: that of its image times TextureKind::pixelSize.
    int Width() const { return _width; }
    int Height() const { return _height; }
    const TextureKind& Kind() const { return _kind; }
    /// Never given to another texture.
    std::uint64_t Id() const { return _id; }

    /// Throws InvalidOperation for a render target.
    const Image& Pixels(int level = 0) const;
    /// Returns the pixels, to be changed before the next drawing. `changed` limits what is sent to the GPU again; its
    /// rows count from the bottom.
    std::span<Pixel> Edit(std::optional<Rect> changed = {});
    long Edits() const { return _edits; }

protected:
    Texture(std::string name, int width, int height, TextureKind kind);

private:
    friend class Gpu;

    std::string _name;
    int _width, _height;
    TextureKind _kind;
    Identity _id;
    std::vector<Image> _levels; // none for a target
    long _edits = 0;
    mutable std::shared_ptr<GpuTexture> _gpu;
};
using TexturePtr = std::shared_ptr<Texture>;

/// A texture that is drawn into.
class Target : public Texture {
public:
    enum class For {
        Flat, // for the interface; in the world its colours would look wrong
        World // for a WorldCamera; has a depth buffer
    };

    /// Transparent black at first.
    Target(std::string name, int width, int height, For use = For::Flat, TextureKind kind = {});

    For Use() const { return _use; }
    /// False for a new target, and after the system took the GPU away: then the target has to be drawn again.
    bool HasContents() const;
    /// The pixels as bytes; rows count from the bottom. Waits for the GPU, so keep it out of ordinary frames.
    Image Read(std::optional<Rect> part = {}) const;

private:
    For _use;
};

/// A part of a texture, and the pivot: the point by which it is placed. Both count from 0 to 1, from the bottom left.
struct Sprite {
    TexturePtr texture;
    Rect part{0, 0, 1, 1};
    Vec2 pivot{0.5f, 0.5f};
    float pixelsPerUnit = 100;
};

} // namespace Quillmere
