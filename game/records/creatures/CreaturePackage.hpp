#pragma once

#include "game/records/IndexedImage.hpp"
#include "game/records/creatures/CreatureAnimationRules.hpp"

namespace Quillmere {

// Places and sizes on a sheet of frames, in pixels from the top left.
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
    Quillmere::SheetRect SpriteSourceSize; // where the cut picture lies in the uncut frame
    SheetSize SourceSize;                  // the uncut frame's size
    SheetPoint AnchorInFrame;              // the point of the uncut frame that stands on the creature's place
    int Ticks = 1;
    std::optional<double> WorldPerOriginalPixel; // when it differs from the package's PixelSize
};

/// Frames in a row that show an animation from one side: "idle_0", "swing_4".
struct PackageTag {
    int From = 0;
    int To = 0; // the last frame
    PlayDirection Direction{};
    std::optional<AnimationDuration> Random; // in place of the frames' own times
};

/// A frame that is taken from the player's copy of the old game.
struct OriginalFrameRef {
    std::string SpriteKey; // "NEW0", or "NEW0_CS1" in other colours
    int Index = 0;
    SheetPoint At; // where its top left corner lies in the new frame
};

/// One animation from one side, ready to play.
struct PackageRun {
    std::string Tag;
    std::vector<int> FrameIndices;
    bool Mirrored = false;
    PlayDirection Direction{};
    std::vector<int> PlayOrder; // indices in FrameIndices, in the order of play
};

/// New pictures for one creature, or for all creatures that share an old set.
struct CreaturePackage {
    static constexpr ResourceType Type = ResourceType::CREATURE;

    struct IgnoringCase {
        using is_transparent = void;
        bool operator()(std::string_view a, std::string_view b) const;
    };

    std::string Id;                  // a creature's number, "12", or the name of an old set, "NEW"
    float Scale = 1;                 // how many pixels of the sheet are as wide as an old pixel
    std::optional<double> PixelSize; // world units for an old pixel; without it the old pictures are measured
    std::vector<PackageFrame> Frames;
    std::map<std::string, PackageTag, IgnoringCase> Tags;
    std::shared_ptr<const IndexedImage> IndexedSheet; // null when the sheet has no palette
    std::map<int, OriginalFrameRef> FromOriginal;     // by frame
    Data SheetPng;
    bool UsesOldPalette = false;       // hits and colour sets tint the sheet like old pictures
    std::vector<std::string> Warnings; // problems found in the package's files

    /// The answers of CreatureAnimationResolver::RunFor so far.
    mutable std::map<std::pair<CreatureAnimationKind, int>, PackageRun> Runs;
};

} // namespace Quillmere
