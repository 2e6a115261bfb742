#pragma once

#include "game/records/creatures/CreaturePackage.hpp"

/// Finds the frames for one side of a creature. Sides are octants, eighths of a turn: 0 shows the front, 2 a creature
/// that looks to the right, 4 the back. Pictures for 5, 6 and 7 may be those for 3, 2 and 1, mirrored.
namespace Quillmere::CreatureAnimationResolver {

inline constexpr double MsPerTick = 60;
inline constexpr int GaitStepsPerCell = 3; // for creatures without a package

/// Never below 1.
int MsToTicks(int milliseconds);
/// `roll` chooses a time between `Min` and `Max`. The `first` frame of an animation may have a time of its own.
int FrameTicks(const AnimationDuration& duration, std::uint32_t roll, bool first);

// Creatures of the old game

/// Throws Argument when the rules lack this animation.
const AnimationRule& Rule(const CreatureAnimationRules& rules, CreatureAnimationKind kind);

/// Successive frames. `Start` is the index of the first one among the action's pictures.
struct OriginalRun {
    int Start = 0;
    int Frames = 0;
    bool Mirrored = false;

    bool operator==(const OriginalRun&) const = default;
};
BOOST_DESCRIBE_STRUCT(OriginalRun, (), (Start, Frames, Mirrored))

/// Which of an action's `pictures` show one side. Standing creatures were drawn from five sides, each an eighth of a
/// turn apart. Falling ones were drawn from three, each a quarter of a turn apart, with four pictures a side if there
/// are so many; for other actions the number of pictures decides. The remaining sides are mirrored. `Start` is negative
/// when there are no pictures.
OriginalRun RunAmong(CreatureAnimationKind kind, std::size_t pictures, int octant);

// Creatures with a package of new pictures

/// Replaces a missing side by another one, and a missing animation by Idle. Throws InvalidOperation for a package
/// without Idle. The answer is valid as long as the package.
const PackageRun& RunFor(const CreaturePackage& package, CreatureAnimationKind kind, int octant);
/// Replaces a missing odd octant by the even one before it, but nothing else. None when that is missing, too.
std::optional<PackageRun> TryRunFor(const CreaturePackage& package, CreatureAnimationKind kind, int octant);
std::optional<PackageRun> LowestFacing(const CreaturePackage& package, CreatureAnimationKind kind);

int PackageFrameTicks(const CreaturePackage& package, const PackageRun& run, int frameInRun, std::uint32_t roll,
                      bool first);
int WalkStepsPerCell(const CreaturePackage& package, int octant);

/// One step of an endless animation. The caller keeps `frame` and `advancing`.
void AdvanceLoop(int& frame, bool& advancing, int count, PlayDirection direction);
int LoopShown(int frame, int count, PlayDirection direction);

/// The size of a sheet's pixel in world units. `perOriginalPixel` has the sizes of the old pictures' pixels, for a
/// package without PixelSize. None when both are missing.
std::optional<double> WorldPerSheetPixel(const CreaturePackage& package, std::vector<double> perOriginalPixel);
double FrameWorldPerSheetPixel(const CreaturePackage& package, int frame, double packageWorldPerSheetPixel);

} // namespace Quillmere::CreatureAnimationResolver
