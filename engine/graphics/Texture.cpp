/*
 * Holds pictures in memory as levels of pixels, and checks their sizes when they are made. Edit
 * hands out the largest level for writing and marks the GPU's copy as outdated; it also raises the
 * shared count by which the renderer notices changes. A Target has no levels, so Pixels and Edit
 * throw for it, and Read fetches its picture from the GPU.
 */
#include "engine/graphics/Texture.hpp"

#include "engine/base/Errors.hpp"
#include "engine/base/Numbers.hpp"
#include "engine/graphics/Changes.hpp"
#include "engine/graphics/gpu/Gpu.hpp"

namespace Quillmere {

static std::vector<Image> One(Image image)
{
    // Written out because a braced list would copy the image: the elements of an initializer list
    // can't be moved from.
    std::vector<Image> levels;
    levels.push_back(std::move(image));
    return levels;
}

Texture::Texture(std::string name, int width, int height, TextureKind kind)
    : _name(std::move(name)), _width(width), _height(height), _kind(kind)
{
    if (width < 1 || height < 1)
        throw Errors::Argument("size", fmt::format("The texture '{}' can't be {} by {} pixels.", _name, width, height));
}

Texture::Texture(std::string name, Image image, TextureKind kind)
    : Texture(std::move(name), One(std::move(image)), kind)
{
}

// An empty list asks for a size of 0, so the constructor called here throws before the body reads
// `levels[0]`. A picture 10 pixels wide with a `pixelSize.x` of 1.5 gets a width of 15.
Texture::Texture(std::string name, std::vector<Image> levels, TextureKind kind)
    : Texture(std::move(name), levels.empty() ? 0 : RoundEven(static_cast<float>(levels[0].width) * kind.pixelSize.x),
              levels.empty() ? 0 : RoundEven(static_cast<float>(levels[0].height) * kind.pixelSize.y), kind)
{
    for (std::size_t i = 0; i < levels.size(); i++) {
        const Image& level = levels[i];
        // Halves the first level's size `i` times, rounding down but not below 1: 5 by 3 is
        // followed by 2 by 1, then 1 by 1.
        const int width = std::max(1, levels[0].width >> i);
        const int height = std::max(1, levels[0].height >> i);
        const std::size_t count = static_cast<std::size_t>(width) * static_cast<std::size_t>(height);
        if (level.width != width || level.height != height || level.pixels.size() != count)
            throw Errors::Argument("levels", fmt::format("Level {} of the texture '{}' is {} by {} with {} pixels; it "
                                                         "must be {} by {}.",
                                                         i, _name, level.width, level.height, level.pixels.size(),
                                                         width, height));
    }
    _levels = std::move(levels);
}

Texture::~Texture() = default;

const Image& Texture::Pixels(int level) const
{
    if (_levels.empty())
        throw Errors::InvalidOperation(fmt::format("The texture '{}' has no pixels in memory.", _name));
    if (level < 0 || level >= static_cast<int>(_levels.size()))
        throw Errors::IndexOutOfRange();
    return _levels[level];
}

std::span<Pixel> Texture::Edit(std::optional<Rect> changed)
{
    const Image& image = Pixels(); // throws when there are none
    _edits++;
    changesOfPictures++;
    // Without a copy on the GPU there is nothing to mark. The mark is set before the caller
    // writes, so pixels changed after the next drawing need another call.
    if (_gpu)
        _gpu->Outdate(changed.value_or(Rect{0, 0, static_cast<float>(image.width), static_cast<float>(image.height)}));
    // Only the first level is handed out; smaller ones keep their old pixels.
    return _levels[0].pixels;
}

Target::Target(std::string name, int width, int height, For use, TextureKind kind)
    : Texture(std::move(name), width, height, kind), _use(use)
{
}

bool Target::HasContents() const
{
    return Gpu::DrawingsInto(*this) > 0;
}

Image Target::Read(std::optional<Rect> part) const
{
    // The part is cut to the target, so the image can be smaller than asked for.
    const Rect whole{0, 0, static_cast<float>(Width()), static_cast<float>(Height())};
    return Gpu::Current().Read(this, part ? whole.Intersect(*part) : whole);
}

} // namespace Quillmere
