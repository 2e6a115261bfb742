#pragma once

#include "game/records/creatures/CreaturePackage.hpp"

/// What the editor of sprites says of a sheet: its frames, their names, and marks on them.
namespace Quillmere {

struct AsepriteFrame {
    std::string Name;
    SheetRect Frame;
    bool Trimmed = false;
    SheetRect SpriteSourceSize; // where the frame lies in the whole picture
    SheetSize SourceSize;
    int DurationMs = 100;

    bool operator==(const AsepriteFrame&) const = default;
};

struct AsepriteTag {
    std::string Name;
    int From = 0;
    int To = 0; // the last one
    PlayDirection Direction{};
    std::optional<std::string> Data; // what its artist wrote beside it

    bool operator==(const AsepriteTag&) const = default;
};

/// Holds until the next key of its slice.
struct AsepriteSliceKey {
    int Frame = 0;
    SheetRect Bounds;                // in the whole picture
    std::optional<SheetPoint> Pivot; // from the corner of the bounds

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
