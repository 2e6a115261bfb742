#pragma once

#include "engine/base/Records.hpp"
#include "game/records/GameTick.hpp"
#include "game/records/fights/BoardCell.hpp"

namespace Quillmere {

/// The visible effect of a spell or a shot.
enum class SpellVisualKind {
    None,
    PaletteFlash,
    StormFlash,
    KnockbackSweep,
    SparkBurst,
    FluxVortex,
    ParticleBlast,
    Sink,
    Whirlwind,
    WhirlwindFlight,
    HopBurst,
    CrystalZap,
    DiamondFired,
    Rebound,
    StolenItemFlight,
    CasterPose,
};
BOOST_DESCRIBE_ENUM(SpellVisualKind, None, PaletteFlash, StormFlash, KnockbackSweep, SparkBurst, FluxVortex,
                    ParticleBlast, Sink, Whirlwind, WhirlwindFlight, HopBurst, CrystalZap, DiamondFired, Rebound,
                    StolenItemFlight, CasterPose)

struct SpellVisual {
    static constexpr int TintThroughBurst = -1; // for TintFrames: as long as sparks fly

    SpellVisualKind Kind{};
    int Colour = 0;               // an index into the palette; 0: random colours
    int Spread = 0;               // how far sparks fly; for a KnockbackSweep the number of its tints
    int Tint = 0;                 // colours the fighter who is hit: 1 red, 2 green, 3 white, 4 blue; 0: none
    std::vector<BoardCell> Cells; // where a beam runs, or a destroyed diamond stood
    int Shape = 0;                // the diamond's picture; below 1: none
    int TintFrames = 0;           // how long the fighter stays tinted; 0: ten frames
    int Sound = 0;                // heard when the effect begins, also with the kind None; 0: none

    bool operator==(const SpellVisual&) const = default;
};
BOOST_DESCRIBE_STRUCT(SpellVisual, (), (Kind, Colour, Spread, Tint, Cells, Shape, TintFrames, Sound))

/// The visible effect of a spell for as long as it lasts.
enum class LingeringVisualKind { None, Lightning, WireBox, Sparkle, Halo };
BOOST_DESCRIBE_ENUM(LingeringVisualKind, None, Lightning, WireBox, Sparkle, Halo)

struct LingeringVisual {
    LingeringVisualKind Kind{};
    int Colour = 0; // the palette index of sparkles, or the tint of a halo

    bool operator==(const LingeringVisual&) const = default;
};
BOOST_DESCRIBE_STRUCT(LingeringVisual, (), (Kind, Colour))

/// How long each frame of these effects shows.
namespace SpellVisuals {
inline constexpr int FrameIrqTicks = 14;
inline constexpr double IrqSeconds = GameTick::IrqSeconds;
inline constexpr double FrameSeconds = IrqSeconds * FrameIrqTicks;
} // namespace SpellVisuals

} // namespace Quillmere
