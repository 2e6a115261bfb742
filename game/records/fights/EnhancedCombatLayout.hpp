#pragma once

#include "engine/base/Geometry.hpp"

#include <array>
#include <cstdint>

namespace Quillmere {

/// Measures of fights in the enhanced look. "Pt" stands for points; an inch has PointsPerInch of them.
/// Fractions are parts of the display or the view.
struct EnhancedCombatLayout {
    // The band of commands on the desktop
    float BandHeight = 0.27f;
    float SentenceHeight = 0.06f;                            // of the words over the board that say whose turn it is
    std::array<float, 4> BandSlotWidths{278, 468, 432, 360}; // as shares of their sum
    int LedgerLogLines = 2;
    float PartyCoinPx = 56; // on a display that is DesktopReferenceHeightPx high
    int MaxPartyCoins = 7;
    float DesktopReferenceHeightPx = 900;
    float MedallionBandFraction = 0.62f;
    float StoneBandFraction = 0.4f;
    float ArenaFrameBand = 22;

    // The phone
    float TileWidthPt = 54;
    float TileHeightPt = 50;
    float ConfirmCancelGapPt = 12;
    int MaxHeroCoins = 3; // the hero who acts included
    float FoeChipPt = 44;
    float MinTextPt = 11;
    float PhoneBodyTextPt = 13;
    float PhoneHeadTextPt = 15;
    float PhoneGapPt = 8;
    float PhoneTopRowPt = 44;
    float PhoneHeroChipWidthPt = 210;
    float PhoneConfirmWidthPt = 150;
    float PhoneConfirmHeightPt = 56;
    float PhonePeekWidthPt = 406;
    float PhonePeekHeightPt = 106;
    float PhoneSheetWidthPt = 330;
    float PhoneSheetHeadPt = 72;
    float PhoneSheetTextPt = 15;
    float PhoneSheetLabelPt = 64;
    float PointsPerInch = 160;

    // The camera over the arena
    float OrbitDegreesPerPixel = 0.25f;
    float PitchMinDegrees = 25;
    float HorizonFromTop = 0.25f; // where the horizon lies at the lowest pitch
    float PitchMaxDegrees = 55;
    float StartPitchDegrees = 40;
    float PhoneBoardBottom = 0.3f;
    float PhoneBoardTop = 0.86f;
    float BoardFitMarginY = 0.02f;
    float BoardFitMarginX = 0.1f;
    float WheelZoomStep = 1.1f;
    float ZoomMin = 0.2f;
    float ZoomMax = 1;
    float PhoneStartZoom = 0.6f;
    float FocusGlideSeconds = 0.6f;
    float FocusInViewMargin = 0.1f;
    float FocusGlideMinCells = 0.25f;    // a smaller move isn't worth waiting for
    float EnemyActionBeatSeconds = 0.6f; // the pause after what an enemy does
    float SeeThroughAlpha = 0.55f;       // how opaque fighters are who hide the chosen cell

    // Forecasts
    int HitPipLikelyAtLeast = 67; // chance in percent that shows three pips
    int HitPipEvenAtLeast = 34;   // chance that shows two
    std::array<int, 10> DamageBandEdges{1, 3, 6, 10, 15, 21, 31, 46, 71, 101};

    // Fingers
    float LongPressSeconds = 0.5f;
    float PhoneTipSeconds = 4;
    float RetapCommitMinSeconds = 0.3f; // an earlier second tap on a forecast doesn't count

    // Marks on the board, in cells
    float MarkHalfCell = 0.42666668f;
    float MarkFrameCells = 0.06f;
    float MarkLiftCells = 0.05f;
    float MarkReachLighten = 1.3f; // from 1, no change, to 2
    Rgba MarkActorRgba{0.45f, 1, 0.55f, 1};
    Rgba MarkThrustRgba{1, 0.5f, 0.2f, 0.95f};
    Rgba MarkSwingRgba{1, 0.85f, 0.2f, 0.95f};
    Rgba MarkTargetRgba{1, 1, 1, 0.9f};
    Rgba MarkWalkEndRgba{0.55f, 0.85f, 1, 1};

    // Chests with traps
    float TrapYawLimitDegrees = 15;
    float TrapRimCells = 0.15f;
    Rgba TrapRimRgba{0.54f, 0.49f, 0.42f, 1};
    Rgba TrapOutsideDimRgba{0, 0, 0, 0.55f};
    float TrapFitMarginX = 0.03f;

    // Plates with letters above the enemies, and dots along a fighter's way, in cells
    float PlateWidthCells = 0.22f;
    float PlateHeightCells = 0.25f;
    float PlateLiftCells = 0.15f;
    float PathDotSpacingCells = 0.25f;
    float PathDotSizeCells = 0.07f;
    float MarkLightFollow = 0.75f; // how much of the scene's light marks take, from 0 to 1

    float LogRevealMinSeconds = 0.2f;
    float PanBoardsPerSecond = 0.6f;
    std::array<std::uint32_t, 7> PartyLogColours{0x1F5FB0, 0xB03024, 0x1E7330, 0x7D3A9A,
                                                 0xB0600F, 0x0E7470, 0x856A00}; // by the member's place in the party
};

} // namespace Quillmere
