/*
 * Maps a fighter's name, set and picture number to a finished picture. RunsOf is the one table of
 * what a set holds: MomentOf walks it to find the action, frame and side of a number, and the
 * startup code counts the same runs to announce each set's size. DrawFighter then asks the model
 * in Fighters for its clay and draws it from that side; for people the model goes through PoseOf
 * and Person. Trimmed cuts the clear edges off and works out where the feet are afterwards.
 */
#include "engine/base/Errors.hpp"
#include "sample/art/Gallery.hpp"
#include "sample/art/people/Creatures.hpp"
#include "sample/art/people/People.hpp"

#include <numbers>

// Everyone who fights has three sets of pictures.

namespace Quillmere::Sample {

// The order of the runs is the order of the pictures, so a change here renumbers those that
// follow. Set 0 has 3 * 5 + 4 * 3 = 27 pictures.
std::vector<ActionRun> RunsOf(std::string_view name, int set)
{
    const bool isSlow = name == "CRA"; // and has fewer pictures of all that it does with its claws
    const std::vector<int> sides{0, 2, 4};
    switch (set) {
    case 0:
        return {{Action::Idle, 3, {0, 1, 2, 3, 4}}, {Action::Death, 4, sides}};
    case 1:
        return {{Action::Swing, isSlow ? 2 : 4, sides}, {Action::Thrust, isSlow ? 1 : 4, sides}};
    default:
        return {{Action::Crossbow, isSlow ? 1 : 2, sides},
                {Action::Windup, 1, sides},
                {Action::Cast, isSlow ? 3 : 4, sides}};
    }
}

namespace {

/// The moment that a picture shows, and the side from which it is seen.
std::pair<ActionMoment, int> MomentOf(std::string_view name, int set, int number)
{
    // All frames of one side come before the next side. In set 0 number 20 passes the 15 walking
    // pictures and leaves 5, which is frame 1 of Death from octant 2.
    for (const ActionRun& run : RunsOf(name, set)) {
        const int pictures = run.frames * static_cast<int>(run.octants.size());
        if (number < pictures)
            return {{run.action, number % run.frames, run.frames}, run.octants[number / run.frames]};
        number -= pictures;
    }
    throw Errors::IndexOutOfRange();
}

// Hands are given from their own shoulder, not from the ground, and angles of `lean` are degrees
// forward. A run of a single frame has share 1, so it shows the end of its movement.
Pose PoseOf(const ActionMoment& moment)
{
    const float share = moment.Share();
    Pose pose;
    switch (moment.action) {
    case Action::Idle:
        // The stride runs 1, 0, -1. Each hand swings against the foot on its own side, as in a
        // real walk.
        pose.stride = static_cast<float>(1 - moment.frame);
        pose.leftHand = {-0.2f, -0.95f, 0.1f - 0.35f * pose.stride};
        pose.rightHand = {0.2f, -0.92f, 0.25f + 0.2f * pose.stride};
        break;
    case Action::Death:
        // Four frames give 0.14, 0.43, 0.71 and 1, so the first picture already tips and the last
        // lies flat.
        pose.fallen = (static_cast<float>(moment.frame) + 0.5f) / (static_cast<float>(moment.frames) - 0.5f);
        pose.leftHand = {-0.5f - 0.3f * share, -0.6f + 0.6f * share, 0.3f};
        pose.rightHand = {0.5f, -0.6f - 0.3f * share, 0.3f - 0.4f * share};
        pose.toolPoints = {1 - 0.5f * share, -0.2f - 0.8f * share, 0.2f - 0.2f * share}; // ends beside the legs
        pose.stride = 0.5f - 0.5f * share;
        break;
    case Action::Swing: { // from behind the shoulder, over the head and down
        // The angle is in radians from straight up, positive to the front. The tool runs 0.4 ahead
        // of the arm.
        const float angle = std::lerp(-0.9f, 2.1f, share);
        pose.rightHand = {0.15f, 0.9f * std::cos(angle), 0.2f + 0.85f * std::sin(angle)};
        pose.toolPoints = {-0.1f, std::cos(angle + 0.4f), std::sin(angle + 0.4f)};
        pose.leftHand = {-0.3f, -0.7f, 0.5f - 0.7f * share};
        pose.lean = std::lerp(-10.f, 18.f, share);
        pose.stride = std::lerp(-0.6f, 0.9f, share);
        break;
    }
    case Action::Thrust: { // back, forward, and half back again
        // There is one reach for each frame, so a longer Thrust in RunsOf needs more numbers here,
        // or the index runs past the end. The same holds for Cast.
        const float reach = std::array{-0.1f, 0.6f, 1.05f, 0.5f}[moment.frame];
        pose.rightHand = {0.05f, -0.35f, reach};
        pose.toolPoints = {-0.1f, 0.05f, 1};
        pose.leftHand = {-0.35f, -0.6f, 0.4f - reach};
        pose.lean = 14 * reach;
        pose.stride = reach * 0.9f;
        break;
    }
    case Action::Crossbow:
        pose.rightHand = {-0.2f, -0.15f, 0.6f - 0.18f * share};
        pose.leftHand = {0.25f, -0.2f, 0.95f - 0.15f * share};
        pose.toolPoints = {0, 0.12f * share, 1};
        pose.lean = -7 * share;
        pose.stride = 0.5f;
        break;
    case Action::Windup:
        pose.rightHand = {-0.1f, -0.75f + 0.5f * share, 0.5f};
        pose.leftHand = {0.1f, -0.75f + 0.5f * share, 0.5f};
        pose.toolPoints = {0.3f, 1, 0.1f};
        pose.lean = 8 - 12 * share;
        // A glow above 0 makes Person add a light between the hands.
        pose.glow = 0.14f + 0.12f * share;
        break;
    case Action::Cast: { // raised high, then thrown at somebody
        const float height = std::array{0.85f, 0.85f, 0.15f, -0.15f}[moment.frame];
        pose.rightHand = {0.25f - 0.3f * share, height, 0.25f + 0.8f * share};
        pose.leftHand = {-0.25f + 0.3f * share, height, 0.25f + 0.8f * share};
        pose.toolPoints = {0.35f, 1 - 0.5f * share, 0.2f + 0.6f * share};
        pose.lean = -10 + 24 * share;
        pose.stride = 0.7f * share;
        pose.glow = 0.2f + 0.16f * share;
        break;
    }
    }
    return pose;
}

/// Makes a fighter's model for a moment.
using Model = std::function<Clay(const ActionMoment&)>;

// The look is held by reference, so it must outlive the model. This also lets the table be built
// before the looks in the other source file are initialised, as nothing reads them until a picture
// is drawn.
Model Human(const Look& look)
{
    return [&look](const ActionMoment& moment) { return Person(look, PoseOf(moment)); };
}

// Keys have three letters, which IsFighter counts on. The table must stay above `fightersAdded`,
// which walks it during startup.
const std::map<std::string_view, Model> Fighters = {
    {"TAN", Human(People::Tansy)},
    {"BOR", Human(People::Borage)},
    {"SOR", Human(People::Sorrel)},
    {"ANI", Human(People::Anise)},
    {"TEA", Human(People::Teasel)},
    {"DIL", Human(People::Dill)},
    {"MIN", Human(People::Miner)},
    {"PRI", Human(People::MothPriest)},
    {"SLI", Human(People::Slinger)},
    {"NEW", BrineNewt},
    {"MOT", LampMoth},
    {"CRA", PotCrab},
};

/// "TAN0", "TAN1" and "TAN2" for each name.
const bool fightersAdded = [] {
    for (const auto& [name, model] : Fighters) {
        for (int set = 0; set < FighterSets; set++) {
            int pictures = 0;
            for (const ActionRun& run : RunsOf(name, set))
                pictures += run.frames * static_cast<int>(run.octants.size());
            const std::string file = fmt::format("{}{}", name, set);
            SetAdded(file, {{pictures, FighterWidth, FighterHeight}});
            // `name` refers to a key of Fighters, which stays where it is, but `set` is a loop
            // variable and has to be copied.
            DrawingAdded(
                __FILE__, [&name, set](Picture& to, int number) { DrawFighter(to, name, set, number); }, file, 0,
                pictures - 1);
        }
    }
    return true;
}();

} // namespace

void DrawFighter(Picture& to, std::string_view name, int set, int number)
{
    const auto [moment, octant] = MomentOf(name, set, number);
    // A picture 160 wide gives 2, which doubles the scale and moves the feet to 80, 106, so the
    // figure keeps its place at any size.
    const float finer = static_cast<float>(to.width) / FighterWidth;
    View view{.foot = FighterFeet * finer, .scale = 10.5f * finer, .turn = 45.f * static_cast<float>(octant)};
    if (moment.action == Action::Death) // lies slantwise, or only soles or a head would be seen
        view.turn += 50 * moment.Share();
    // An unknown name ends here with an exception from `at`, since RunsOf accepts any name.
    Fighters.at(name)(moment).DrawOn(to, view);
}

TrimmedFighter Trimmed(std::string_view name, const Picture& fighter)
{
    if (name == "MIN")
        return {fighter, FighterFeet};
    // The box starts as the point of the feet, so the feet are always inside it and an empty
    // picture still gives one of 1 by 1.
    int left = static_cast<int>(FighterFeet.x), top = static_cast<int>(FighterFeet.y), right = left, bottom = top;
    for (int y = 0; y < fighter.height; y++) {
        for (int x = 0; x < fighter.width; x++) {
            if (fighter.At(x, y) == 0)
                continue;
            left = std::min(left, x);
            right = std::max(right, x);
            top = std::min(top, y);
            bottom = std::max(bottom, y);
        }
    }
    Picture trimmed(right - left + 1, bottom - top + 1);
    for (int y = 0; y < trimmed.height; y++)
        for (int x = 0; x < trimmed.width; x++)
            trimmed.Set(x, y, fighter.At(left + x, top + y));
    // If 25 columns and 10 rows were cut off, the feet move from 40, 53 to 15, 43.
    return {std::move(trimmed), FighterFeet - Vec2{static_cast<float>(left), static_cast<float>(top)}};
}

TrimmedFighter DrawTrimmed(std::string_view name, int set, int number)
{
    Picture whole(FighterWidth, FighterHeight);
    DrawFighter(whole, name, set, number);
    return Trimmed(name, whole);
}

bool IsFighter(std::string_view set)
{
    // The length is tested first, so that longer names that begin like a fighter's don't pass.
    return set.size() == 4 && Fighters.contains(set.substr(0, 3));
}

} // namespace Quillmere::Sample
