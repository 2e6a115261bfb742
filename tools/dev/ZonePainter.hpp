#pragma once

#include "engine/graphics/Camera.hpp"
#include "engine/graphics/Image.hpp"
#include "game/records/PaletteResource.hpp"
#include "game/records/world/ZoneTable.hpp"
#include "game/resources/IResourceProvider.hpp"

namespace Quillmere::Tools {

/// Draws the shapes of a zone in plain light, to look at them before they are seen in the game.
class ZonePainter {
public:
    ZonePainter(std::shared_ptr<IResourceProvider> files, int zone);

    /// Places are in world units, like those of a tile's items.
    void Add(const ZoneTableEntry&, Vec3 place, int heading);
    Image Draw(const Camera&, int width, int height) const;

private:
    struct Placed {
        ZoneTableEntry shape;
        Vec3 place;
        int heading = 0;
    };

    std::shared_ptr<IResourceProvider> _files;
    int _zone;
    std::shared_ptr<const PaletteResource> _palette;
    std::vector<Placed> _placed;
};

} // namespace Quillmere::Tools
