#pragma once

/// Notes that show a map. Each map has its number; one of them has a picture, on which the party is marked.
namespace Quillmere::NoteMapView {

inline constexpr int MapNoteItemId = 120;
inline constexpr int RiftMapId = 32;
inline constexpr int MapViewedFlagBase = 6500;
inline constexpr int PrefaceDialogId = 1800019;
inline constexpr int MapShownDialogId = 1800050;

inline constexpr const char* MapBackground = "RIFTMAP.SCX";
inline constexpr int MarkerZone = 9;
inline constexpr int MarkerPen = 108;
inline constexpr int MarkerWidth = 12; // in old pixels
inline constexpr int MarkerHeight = 10;

constexpr bool HasImage(int mapId)
{
    return mapId == RiftMapId;
}
/// The story's flag that the party has seen a map.
constexpr int ViewedFlag(int mapId)
{
    return MapViewedFlagBase + mapId;
}
constexpr bool ShowsMarker(int zoneId)
{
    return zoneId == MarkerZone;
}

struct Corner {
    int X = 0;
    int Y = 0;

    bool operator==(const Corner&) const = default;
};

/// In old pixels, from a place in the world.
constexpr Corner MarkerTopLeft(int worldX, int worldY)
{
    constexpr int worldOrigin = 640000;
    return {
        (worldX - worldOrigin) / 2295 + 144 - MarkerWidth / 2,
        192 - (worldY - worldOrigin) / 2346 - MarkerHeight / 2,
    };
}

} // namespace Quillmere::NoteMapView
