#pragma once

/// The picture of a note with a map, on which the party is marked.
namespace Quillmere::NoteMapView {

inline constexpr const char* MapBackground = "RIFTMAP.SCX";
inline constexpr int MarkedMap = 32;
inline constexpr int MarkerZone = 9;
inline constexpr int MarkerPen = 108;
inline constexpr int MarkerWidth = 12; // in pixels of 320 x 200
inline constexpr int MarkerHeight = 10;

struct Corner {
    int X = 0;
    int Y = 0;

    bool operator==(const Corner&) const = default;
};

/// Where the marker lies on the map, in pixels of 320 x 200.
constexpr Corner MarkerTopLeft(int worldX, int worldY)
{
    constexpr int worldOrigin = 640000;
    return {
        (worldX - worldOrigin) / 2295 + 144 - MarkerWidth / 2,
        192 - (worldY - worldOrigin) / 2346 - MarkerHeight / 2,
    };
}

} // namespace Quillmere::NoteMapView
