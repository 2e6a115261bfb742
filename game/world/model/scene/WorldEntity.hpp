#pragma once

#include "engine/graphics/Listed.hpp"
#include "game/records/world/ZoneTable.hpp"

namespace Quillmere {

/// What clicks, maps and fights know about a thing in the land. WorldEntity::On(scene) gives the things near the party.
class WorldEntity final : public Listed<WorldEntity> {
public:
    int TypeId = 0;                              // index in the zone's table
    std::shared_ptr<const ZoneTableEntry> Entry; // never null
    int RotationZ = 0;                           // 65536 is a full turn
    bool IsSprite = false;
    int DetectionRange = 0; // from how far away it can be clicked, in world units; 0: never
    float WorldExtent() const { return static_cast<float>(std::abs(std::int64_t{Entry->Dat.Extent})); }

    WorldEntityType Type() const { return Entry->Dat.EntityType; }
    const std::string& Name() const { return Entry->Name; }
    bool IsLand() const
    {
        using enum WorldEntityType;
        return Type() == Ground || Type() == Road || Type() == Water || Type() == MineCorridor;
    }
};

} // namespace Quillmere
