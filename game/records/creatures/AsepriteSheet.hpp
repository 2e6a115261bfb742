#pragma once

#include "game/records/creatures/CreaturePackage.hpp"

/// A sheet of sprites, as its editor describes it.
namespace Quillmere {

struct AsepriteFrame {
    std::string Name;
    SheetRect Frame;
    bool Trimmed = false;
    SheetRect SpriteSourceSize; // where Frame lies in the untrimmed picture
    SheetSize SourceSize;
    int DurationMs = 100;

    bool operator==(const AsepriteFrame&) const = default;
};

struct AsepriteTag {
    std::string Name;
    int From = 0;
    int To = 0; // the last frame
    PlayDirection Direction{};
    std::optional<std::string> Data; // the artist's note

    bool operator==(const AsepriteTag&) const = default;
};

/// Where a slice, a named part of the picture, lies from this frame on until the slice's next key.
struct AsepriteSliceKey {
    int Frame = 0;
    SheetRect Bounds;                // in the untrimmed picture
    std::optional<SheetPoint> Pivot; // from the top left corner of Bounds

    bool operator==(const AsepriteSliceKey&) const = default;
};

struct AsepriteSlice {
    std::string Name;
    std::vector<AsepriteSliceKey> Keys;

    bool operator==(const AsepriteSlice&) const = default;
};

struct AsepriteSheet {
    std::vector<AsepriteFrame> Frames;
    std::vector<AsepriteTag> Tags;
    std::vector<AsepriteSlice> Slices;
    std::string Image; // the file's name
    SheetSize Size;

    bool operator==(const AsepriteSheet&) const = default;
};

} // namespace Quillmere
