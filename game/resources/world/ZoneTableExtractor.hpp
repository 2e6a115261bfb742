#pragma once

#include "engine/base/Stream.hpp"
#include "game/records/world/ZoneTable.hpp"

namespace Quillmere {

class IResourceProvider;

namespace ZoneTableExtractor {

/// Reads a .TBL file. Coordinates are scaled and stretched already: don't scale them again.
ZoneTable Extract(std::string_view id, Stream& resourceStream);

/// Names the pictures that faces and sprites show, once, after decoding. Tables that belong to no zone have none.
void StampTextureKeys(ZoneTable& table, std::string_view zoneTableId, const IResourceProvider& slotBitmapProvider);

} // namespace ZoneTableExtractor

/// A picture in one of a zone's sets.
struct SlotBitmapRef {
    int SlotFile = 0;
    int LocalImage = 0;

    bool operator==(const SlotBitmapRef&) const = default;
};

/// Numbers the pictures of a zone through all of its sets.
class ZoneSlotBitmapIndex {
public:
    explicit ZoneSlotBitmapIndex(std::vector<int> slotImageCounts) : _counts(std::move(slotImageCounts)) {}

    /// None for a number that no set has.
    std::optional<SlotBitmapRef> Resolve(int globalIndex) const;

private:
    std::vector<int> _counts;
};

namespace SlotFaceResolver {

/// Only textured faces with four corners show a picture.
std::optional<SlotBitmapRef> Resolve(int flags, int vgaColor, std::size_t vertexCount,
                                     const ZoneSlotBitmapIndex& index);

} // namespace SlotFaceResolver

} // namespace Quillmere
