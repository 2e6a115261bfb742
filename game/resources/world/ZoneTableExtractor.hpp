#pragma once

#include "engine/base/Stream.hpp"
#include "game/records/world/ZoneTable.hpp"

namespace Quillmere {

class IResourceProvider;

namespace ZoneTableExtractor {

/// Reads a .TBL file. The models' VertexScale is already applied to their coordinates.
ZoneTable Extract(std::string_view id, Stream& resourceStream);

/// Sets the picture keys of faces and sprites. Call once after decoding. Does nothing if the id names no zone.
void StampTextureKeys(ZoneTable& table, std::string_view zoneTableId, const IResourceProvider& slotBitmapProvider);

} // namespace ZoneTableExtractor

/// A picture in one of a zone's sets.
struct SlotBitmapRef {
    int SlotFile = 0;
    int LocalImage = 0;

    bool operator==(const SlotBitmapRef&) const = default;
};

/// Finds a zone's picture by a number that counts through all of its picture sets.
class ZoneSlotBitmapIndex {
public:
    explicit ZoneSlotBitmapIndex(std::vector<int> slotImageCounts) : _counts(std::move(slotImageCounts)) {}

    std::optional<SlotBitmapRef> Resolve(int globalIndex) const;

private:
    std::vector<int> _counts;
};

namespace SlotFaceResolver {

/// The picture of a textured face with four corners. None for other faces.
std::optional<SlotBitmapRef> Resolve(int flags, int vgaColor, std::size_t vertexCount,
                                     const ZoneSlotBitmapIndex& index);

} // namespace SlotFaceResolver

} // namespace Quillmere
