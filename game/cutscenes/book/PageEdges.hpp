#pragma once

#include "game/cutscenes/book/OpenBook.hpp"

#include <map>
#include <optional>

namespace Quillmere {

/// What the pictures of pages tell of their edges. Each is measured once.
class PageEdges {
public:
    SpineSide SpineOf(const TexturePtr& page);
    /// The page without the darkness beyond its torn edge. What is no page stays as it is.
    TexturePtr WithTearsOpen(const TexturePtr& page);
    /// Null for what is no page.
    PageEdge EdgeOf(const TexturePtr& page);

private:
    struct Measured {
        SpineSide spine{};
        // Null: not asked for yet
        PageEdge edge;
        TexturePtr open;
        std::vector<bool> torn; // pixels, until they are opened
    };
    Measured& Of(const TexturePtr& page);
    static void FindTears(const Texture& page, Measured& measured);

    std::map<std::weak_ptr<Texture>, Measured, std::owner_less<>> _known;
};

} // namespace Quillmere
