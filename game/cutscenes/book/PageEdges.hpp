#pragma once

#include "game/cutscenes/book/OpenBook.hpp"

#include <map>
#include <optional>

namespace Quillmere {

/// Finds the spine and the torn edge in pictures of pages. Measures each picture once.
class PageEdges {
public:
    SpineSide SpineOf(const TexturePtr& page);
    /// The page, transparent beyond its torn edge. A picture that is no page stays as it is.
    TexturePtr WithTearsOpen(const TexturePtr& page);
    /// Null for a picture that is no page.
    PageEdge EdgeOf(const TexturePtr& page);

private:
    struct Measured {
        SpineSide spine{};
        // Found when first asked for
        PageEdge edge;
        TexturePtr open;
        std::vector<bool> torn; // pixels beyond the torn edge; empty once `open` is made
    };
    Measured& Of(const TexturePtr& page);
    static void FindTears(const Texture& page, Measured& measured);

    std::map<std::weak_ptr<Texture>, Measured, std::owner_less<>> _known;
};

} // namespace Quillmere
