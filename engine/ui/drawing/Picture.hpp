#pragma once

#include "engine/base/Geometry.hpp"

#include <memory>

namespace Quillmere {
class Texture;
struct Sprite;
} // namespace Quillmere

namespace Quillmere::Ui {

class Element;

/// What an element shows as its background: a texture, a part of one, a render target, or another element's picture.
/// Keeps its texture in memory.
class Picture {
public:
    Picture() = default; // shows nothing
    Picture(std::shared_ptr<Texture>);
    Picture(const Sprite&);

    /// Shows what another element shows at the moment of drawing; nothing once that is gone.
    static Picture Of(const std::shared_ptr<Element>&);

    explicit operator bool() const { return _texture || !_of.expired(); }
    bool operator==(const Picture&) const;

    /// The texture, and the part of it from the top left. Null when there is nothing to show.
    struct Source {
        std::shared_ptr<Texture> texture;
        Rect part{0, 0, 1, 1};

        Vec2 Size() const; // in pixels of the texture
    };
    Source Find() const;

private:
    std::shared_ptr<Texture> _texture;
    Rect _part{0, 0, 1, 1};
    std::weak_ptr<Element> _of;
};

} // namespace Quillmere::Ui
