#pragma once

#include "game/records/IndexedImage.hpp"
#include "game/records/creatures/CreatureAnimationRules.hpp"

namespace Quillmere {

// On a sheet, in pixels. Rows count from the top.
struct SheetPoint {
    int X = 0;
    int Y = 0;

    bool operator==(const SheetPoint&) const = default;
};
struct SheetSize {
    int W = 0;
    int H = 0;

    bool operator==(const SheetSize&) const = default;
};
struct SheetRect {
    int X = 0;
    int Y = 0;
    int W = 0;
    int H = 0;

    bool operator==(const SheetRect&) const = default;
};

struct PackageFrame {
    Quillmere::SheetRect SheetRect;
    Quillmere::SheetRect SpriteSourceSize; // where that lies in the whole frame, when its clear borders were cut off
    SheetSize SourceSize;                  // of the whole frame
    SheetPoint AnchorInFrame;              // what stands on the creature's place, in the whole frame
    int Ticks = 1;
    std::optional<double> WorldPerOriginalPixel; // when it differs from the package's
};

/// Frames in a row that show an animation from one side: "idle_0", "swing_4".
struct PackageTag {
    int From = 0;
    int To = 0; // the last one
    PlayDirection Direction{};
    std::optional<AnimationDuration> Random; // in place of the frames' own times
};

/// A frame that is taken from the player's copy of the old game.
struct OriginalFrameRef {
    std::string SpriteKey; // "NEW0", or "NEW0_CS1" in other colours
    int Index = 0;
    SheetPoint At; // of its top left corner, in the frame
};

/// One animation from one side, ready to play.
struct PackageRun {
    std::string Tag;
    std::vector<int> FrameIndices;
    bool Mirrored = false;
    PlayDirection Direction{};
    std::vector<int> PlayOrder; // places in FrameIndices, for what plays once
};

/// New pictures for a creature, or for all that are drawn from one old set.
struct CreaturePackage {
    static constexpr ResourceType Type = ResourceType::CREATURE;

    struct IgnoringCase {
        using is_transparent = void;
        bool operator()(std::string_view a, std::string_view b) const;
    };

    std::string Id;                  // "12", or the name of a set: "NEW"
    float Scale = 1;                 // pixels of the sheet for an old one
    std::optional<double> PixelSize; // of an old pixel in the world. Without it the old pictures are measured
    std::vector<PackageFrame> Frames;
    std::map<std::string, PackageTag, IgnoringCase> Tags;
    std::shared_ptr<const IndexedImage> IndexedSheet; // null when the sheet has no palette
    std::map<int, OriginalFrameRef> FromOriginal;     // by frame
    Data SheetPng;
    bool DrawsAsPens = false; // the sheet has the old colours, so it takes part in all that the game does with them
    std::vector<std::string> Warnings; // what its reader found odd

    /// Runs that were asked for already.
    mutable std::map<std::pair<CreatureAnimationKind, int>, PackageRun> Runs;
};

} // namespace Quillmere
