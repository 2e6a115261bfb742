/*
 * Chooses the pictures of a creature's animation for a facing, and how long they show. RunAmong
 * works out a run from the number of pictures alone, while RunFor looks up a package's tags, falls
 * back to other facings and to Idle, and stores the answer in the package. FrameTicks and
 * PackageFrameTicks give the time of a frame. AdvanceLoop moves a loop's counter, which LoopShown
 * then turns into the frame to show.
 */
#include "game/records/creatures/CreatureAnimationResolver.hpp"

#include "engine/base/Errors.hpp"
#include "engine/base/Text.hpp"

#include <numeric>

namespace Quillmere {

namespace {

constexpr int Octants = 8;

// PingPong with 4 frames gives 0 1 2 3 2 1 0: the far end comes once, and the order finishes on
// the first frame. A single frame is not repeated.
std::vector<int> PlayOrderOf(int count, PlayDirection direction)
{
    std::vector<int> order(static_cast<std::size_t>(count));
    std::iota(order.begin(), order.end(), 0);
    if (direction == PlayDirection::Reverse)
        std::ranges::reverse(order);
    if (direction == PlayDirection::PingPong) { // out and back
        for (int i = count - 2; i >= 0; i--)
            order.push_back(i);
    }
    return order;
}

// Looks for a tag named by kind and octant, such as "idle_3". Both ends of the tag belong to the
// run. Octants outside 0 to 7 have no run, which Facing relies on.
std::optional<PackageRun> Tagged(const CreaturePackage& package, CreatureAnimationKind kind, int octant,
                                 bool isMirrored)
{
    if (octant < 0 || octant >= Octants)
        return {};
    std::string name = fmt::format("{}_{}", Lower(ToText(kind)), octant);
    const auto tag = package.Tags.find(name);
    if (tag == package.Tags.end())
        return {};
    PackageRun run{.Tag = std::move(name), .Mirrored = isMirrored, .Direction = tag->second.Direction};
    for (int frame = tag->second.From; frame <= tag->second.To; frame++)
        run.FrameIndices.push_back(frame);
    run.PlayOrder = PlayOrderOf(static_cast<int>(run.FrameIndices.size()), run.Direction);
    return run;
}

std::optional<PackageRun> Facing(const CreaturePackage& package, CreatureAnimationKind kind, int octant)
{
    auto run = Tagged(package, kind, octant, false);
    // Octant 6 may borrow the pictures of octant 2, flipped. For octant 0 the counterpart would be
    // 8, which Tagged refuses.
    return run ? run : Tagged(package, kind, Octants - octant, true);
}

} // namespace

int CreatureAnimationResolver::MsToTicks(int milliseconds)
{
    // Even 0 milliseconds last one tick, so a frame is never skipped.
    return std::max(1, static_cast<int>(std::lround(milliseconds / MsPerTick)));
}

// A time for the first frame wins, then a random one between Min and Max, then a fixed one.
int CreatureAnimationResolver::FrameTicks(const AnimationDuration& duration, std::uint32_t roll, bool first)
{
    if (first && duration.First)
        return MsToTicks(*duration.First);
    if (duration.Min && duration.Max) {
        const int shortest = MsToTicks(*duration.Min);
        // Both bounds can come up: from 3 to 5 ticks there are 3 choices, and a roll of 7 gives 3
        // + 7 % 3 = 4. If Max is below Min, the one choice left is Min.
        const int choices = std::max(1, MsToTicks(*duration.Max) - shortest + 1);
        return shortest + static_cast<int>((roll & 0x7FFFFFFF) % static_cast<std::uint32_t>(choices));
    }
    return MsToTicks(duration.Ms.value_or(duration.Min.value_or(duration.Max.value_or(0))));
}

const AnimationRule& CreatureAnimationResolver::Rule(const CreatureAnimationRules& rules, CreatureAnimationKind kind)
{
    const auto found = rules.Animations.find(kind);
    if (found == rules.Animations.end())
        throw Errors::Argument("kind",
                               fmt::format("The creature animation rules have no '{}' animation.", ToText(kind)));
    return found->second;
}

// Pictures lie side after side, and the sides beyond octant 4 are mirrored. For a Death with 12
// pictures, octant 7 is seen as 6, which is side 1 mirrored: 4 frames from picture 4.
auto CreatureAnimationResolver::RunAmong(CreatureAnimationKind kind, std::size_t pictures, int octant) -> OriginalRun
{
    using enum CreatureAnimationKind;
    const int count = static_cast<int>(pictures);
    // Idle has five sides and Death three, whatever the count. For other kinds a multiple of five
    // decides, so 15 pictures mean five sides of 3 and not three of 5.
    const int sides = kind == Idle || (kind != Death && count % 5 == 0) ? 5 : 3;
    const int between = sides == 5 ? 1 : 2; // octants from one side to the next
    const int seen = octant / between * between;
    const bool isMirrored = seen > Octants / 2;
    const int side = (isMirrored ? Octants - seen : seen) / between;
    constexpr int fall = 4; // pictures a side; a model may have others behind those of the falls
    const int frames = kind == Death && count >= sides * fall ? fall : std::max(count / sides, 1);
    // With fewer pictures than sides, the start is held back to stay in range: side 4 of an Idle
    // with 3 pictures shows picture 2.
    return {std::min(side * frames, count - frames), frames, isMirrored};
}

std::optional<PackageRun> CreatureAnimationResolver::TryRunFor(const CreaturePackage& package,
                                                               CreatureAnimationKind kind, int octant)
{
    const int side = std::max(octant, 0);
    auto run = Facing(package, kind, side);
    // An odd octant without pictures takes the even one below it: 3 falls back to 2, and 7 to 6,
    // which may in turn be 2 mirrored.
    return run ? run : Facing(package, kind, side - side % 2);
}

std::optional<PackageRun> CreatureAnimationResolver::LowestFacing(const CreaturePackage& package,
                                                                  CreatureAnimationKind kind)
{
    for (int octant = 0; octant < Octants; octant++) {
        if (auto run = Tagged(package, kind, octant, false))
            return run;
    }
    return {};
}

// Tries the wanted facing, then any facing of the same kind, then Idle in the same two steps. The
// reference points into package.Runs, so it must not outlive that entry.
const PackageRun& CreatureAnimationResolver::RunFor(const CreaturePackage& package, CreatureAnimationKind kind,
                                                    int octant)
{
    const std::pair key(kind, std::max(octant, 0));
    if (const auto known = package.Runs.find(key); known != package.Runs.end())
        return known->second;
    auto run = TryRunFor(package, kind, octant);
    if (!run)
        run = LowestFacing(package, kind);
    if (!run)
        run = TryRunFor(package, CreatureAnimationKind::Idle, octant);
    if (!run)
        run = LowestFacing(package, CreatureAnimationKind::Idle);
    if (!run)
        throw Errors::InvalidOperation(fmt::format("Creature package '{}' has no idle tag.", package.Id));
    // Stored under the kind that was asked for, even when the run is a fallback. Tags changed
    // after this do not alter the stored run.
    return package.Runs.emplace(key, std::move(*run)).first->second;
}

// `frameInRun` is a position in FrameIndices and must lie within it.
int CreatureAnimationResolver::PackageFrameTicks(const CreaturePackage& package, const PackageRun& run, int frameInRun,
                                                 std::uint32_t roll, bool first)
{
    const auto tag = package.Tags.find(run.Tag);
    if (tag != package.Tags.end() && tag->second.Random) {
        const AnimationDuration& random = *tag->second.Random;
        // Random times count only if they settle this frame. With nothing but First given, later
        // frames keep the Ticks of the sheet.
        if ((first && random.First) || (random.Min && random.Max))
            return FrameTicks(random, roll, first);
    }
    return package.Frames[run.FrameIndices[frameInRun]].Ticks;
}

int CreatureAnimationResolver::WalkStepsPerCell(const CreaturePackage& package, int octant)
{
    const auto frames = static_cast<int>(RunFor(package, CreatureAnimationKind::Idle, octant).FrameIndices.size());
    // Five idle frames give 6 steps; a single one gives 0, which is raised to 1.
    return std::max(1, (3 * frames - 3) / 2);
}

// The caller keeps `frame` and `advancing` between calls. Reverse counts upwards here like
// Forward, because LoopShown does the turning round; doing it in both would cancel out.
void CreatureAnimationResolver::AdvanceLoop(int& frame, bool& advancing, int count, PlayDirection direction)
{
    if (count < 2) {
        frame = 0;
        return;
    }
    // Brings the counter back into range when the new run is shorter than the last.
    frame %= count;
    if (direction != PlayDirection::PingPong) {
        frame = (frame + 1) % count;
        return;
    }
    // With 3 frames the counter goes 0 1 2 1 0 1. Turning before the step keeps it from leaving
    // the range.
    if (frame == (advancing ? count - 1 : 0)) // each end shows once
        advancing = !advancing;
    frame += advancing ? 1 : -1;
}

int CreatureAnimationResolver::LoopShown(int frame, int count, PlayDirection direction)
{
    if (count < 1)
        return 0;
    // For Reverse with 4 frames, counter 0 shows frame 3. PingPong needs no change, as its counter
    // already runs back.
    return direction == PlayDirection::Reverse ? count - 1 - frame % count : frame % count;
}

// The package's own PixelSize wins; otherwise the median of the given sizes is used, so a few odd
// ones hardly matter. Without either there is no answer.
std::optional<double> CreatureAnimationResolver::WorldPerSheetPixel(const CreaturePackage& package,
                                                                    std::vector<double> perOriginalPixel)
{
    if (package.PixelSize)
        return *package.PixelSize / package.Scale;
    if (perOriginalPixel.empty())
        return {};
    std::ranges::sort(perOriginalPixel);
    // An odd count makes both the same middle entry. For 2, 4, 6 and 10 they are entries 1 and 2,
    // and the median is 5.
    const std::size_t upper = perOriginalPixel.size() / 2, lower = (perOriginalPixel.size() - 1) / 2;
    return (perOriginalPixel[lower] + perOriginalPixel[upper]) / 2 / package.Scale;
}

// A frame's own size goes before that of the package. A frame number out of range gets the
// package's.
double CreatureAnimationResolver::FrameWorldPerSheetPixel(const CreaturePackage& package, int frame,
                                                          double packageWorldPerSheetPixel)
{
    if (frame < 0 || frame >= static_cast<int>(package.Frames.size()))
        return packageWorldPerSheetPixel;
    const auto& own = package.Frames[frame].WorldPerOriginalPixel;
    return own ? *own / package.Scale : packageWorldPerSheetPixel;
}

// Only A to Z are folded, so the order does not depend on the locale. "Idle_0" and "idle_0" are
// the same key under it.
bool CreaturePackage::IgnoringCase::operator()(std::string_view a, std::string_view b) const
{
    const auto lower = [](char letter) {
        return letter >= 'A' && letter <= 'Z' ? static_cast<char>(letter + 32) : letter;
    };
    return std::ranges::lexicographical_compare(a, b, {}, lower, lower);
}

} // namespace Quillmere
