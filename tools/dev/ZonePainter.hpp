#pragma once

#include "engine/graphics/Camera.hpp"
#include "engine/graphics/Image.hpp"
#include "game/records/world/ZoneTable.hpp"
#include "game/resources/IResourceProvider.hpp"

namespace Quillmere::Tools {

/// Draws the shapes of a zone in plain light, to look at them before they are seen in the game.
class ZonePainter {
public:
    static constexpr float UnitsPerPlace = 100; // world units in a unit of the scene

    /// By the name of a table, such as "Z01.TBL", or "COMBAT.TBL" for those who fight.
    ZonePainter(const IResourceProvider& files, const std::string& table);

    const ZoneTable& Shapes() const { return *_shapes; }
    /// Places are in world units, like those of a tile's items.
    void Add(int shape, Vec3 place, int heading);
    Image Draw(const Camera&, int width, int height) const;

private:
    struct Placed {
        const ZoneTableEntry* shape;
        Vec3 place;
        int heading;
    };

    const IResourceProvider& _files;
    int _zone;
    std::shared_ptr<const ZoneTable> _shapes;
    std::vector<Placed> _placed;
};

} // namespace Quillmere::Tools
