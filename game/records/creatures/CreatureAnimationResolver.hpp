#pragma once

#include "game/records/creatures/CreaturePackage.hpp"

/// Which pictures show a creature from a side, and for how long. Sides are eighths of a turn; those beyond the fourth
/// are mirrored.
namespace Quillmere::CreatureAnimationResolver {

inline constexpr double MsPerTick = 60;
inline constexpr int GaitStepsPerCell = 3; // of a creature without a package

/// At least 1.
int MsToTicks(int milliseconds);
/// `roll` decides a time that is drawn anew for each frame; `first` says that a play begins.
int FrameTicks(const AnimationDuration& duration, std::uint32_t roll, bool first);

// In the old game's data

/// Throws Argument when the rules lack this animation.
const AnimationRule& Rule(const CreatureAnimationRules& rules, CreatureAnimationKind kind);

/// Pictures in a row, among those of the rule's slot.
struct OriginalRun {
    int Start = 0;
    int Frames = 0;
    bool Mirrored = false;

    bool operator==(const OriginalRun&) const = default;
};
BOOST_DESCRIBE_STRUCT(OriginalRun, (), (Start, Frames, Mirrored))

OriginalRun RunFor(const CreatureAnimationRules& rules, CreatureAnimationKind kind, int octant);

// In packages

/// What is missing is played by another side, or by standing about. Throws InvalidOperation for a package that doesn't
/// even have that. It stays as long as the package.
const PackageRun& RunFor(const CreaturePackage& package, CreatureAnimationKind kind, int octant);
/// Only by the side itself, its mirror image, or the quarter turn before it.
std::optional<PackageRun> TryRunFor(const CreaturePackage& package, CreatureAnimationKind kind, int octant);
std::optional<PackageRun> LowestFacing(const CreaturePackage& package, CreatureAnimationKind kind);

int PackageFrameTicks(const CreaturePackage& package, const PackageRun& run, int frameInRun, std::uint32_t roll,
                      bool first);
int WalkStepsPerCell(const CreaturePackage& package, int octant);

/// Steps of what plays for ever: `frame` and `advancing` are kept by the caller.
void AdvanceLoop(int& frame, bool& advancing, int count, PlayDirection direction);
int LoopShown(int frame, int count, PlayDirection direction);

/// World units for a pixel of the sheet. `perOriginalPixel` are those of the creature's old pictures, whose middle one
/// counts when the package doesn't say. None without either.
std::optional<double> WorldPerSheetPixel(const CreaturePackage& package, std::vector<double> perOriginalPixel);
double FrameWorldPerSheetPixel(const CreaturePackage& package, int frame, double packageWorldPerSheetPixel);

} // namespace Quillmere::CreatureAnimationResolver
