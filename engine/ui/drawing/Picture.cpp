/*
 * Finds the texture behind a picture, either its own or the one another element shows at that
 * moment. Only a weak pointer to that element is kept, so the picture does not keep it alive.
 */
#include "engine/ui/drawing/Picture.hpp"

#include "engine/graphics/Texture.hpp"
#include "engine/ui/Element.hpp"

namespace Quillmere::Ui {

Picture::Picture(std::shared_ptr<Texture> texture) : _texture(std::move(texture)) {}

// A sprite part at y 0 with height 0.25 starts at 0.75 from the top.
Picture::Picture(const Sprite& sprite)
    : _texture(sprite.texture), _part{sprite.part.x, 1 - sprite.part.Bottom(), sprite.part.width, sprite.part.height}
// sprites count from below
{
}

Picture Picture::Of(const std::shared_ptr<Element>& element)
{
    Picture picture;
    picture._of = element;
    return picture;
}

bool Picture::operator==(const Picture& other) const
{
    // Compares owners rather than locked pointers, so two different elements stay different after
    // both are gone.
    return _texture == other._texture && _part == other._part && !_of.owner_before(other._of) &&
           !other._of.owner_before(_of);
}

Picture::Source Picture::Find() const
{
    constexpr int mostSteps = 8; // a limit, for two elements may show each other
    Picture picture = *this;
    for (int i = 0; i < mostSteps; i++) {
        const auto element = picture._of.lock();
        if (!element)
            return {picture._texture, picture._part};
        picture = element->Resolved().backgroundImage;
    }
    return {};
}

Vec2 Picture::Source::Size() const
{
    // Mirrored parts have negative sizes. The texture must not be null here.
    return {std::abs(part.width) * static_cast<float>(texture->Width()),
            std::abs(part.height) * static_cast<float>(texture->Height())};
}

} // namespace Quillmere::Ui
