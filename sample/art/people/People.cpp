/*
 * Models a person from a look, which says what is worn and carried, and a pose, which says how the
 * body is held. The Add functions build the parts upright around the origin, with y up, z to the
 * front and the right hand at positive x. Person nests them: the head nods on the neck, all above
 * the hips leans over the legs, and the whole is at last laid down and scaled. This order matters,
 * because each turn carries along what was added before it. The looks at the end are constants
 * that models refer to.
 */
#include "sample/art/people/People.hpp"

namespace Quillmere::Sample {

namespace {

// Heights are those of a person of height 1; Person scales the finished figure, so the parts
// needn't know about `height`.
constexpr float HipHeight = 1.5f;
constexpr float ShoulderHeight = 2.48f;
constexpr float HeadHeight = 3.28f;

/// An arm or a leg with its joint in the middle, pushed aside by `bend`.
void JointedLimb(Clay& clay, Vec3 from, Vec3 to, Vec3 bend, float thick, float thin, Glaze glaze)
{
    // Both halves have the average thickness at the joint, so that they meet without a step: a leg
    // goes from 0.27 over 0.23 to 0.19.
    const Vec3 middle = (from + to) * 0.5f + bend;
    clay.Limb(from, middle, thick, std::lerp(thick, thin, 0.5f), glaze);
    clay.Limb(middle, to, std::lerp(thick, thin, 0.5f), thin, glaze);
}

void AddLegs(Clay& clay, const Look& look, const Pose& pose)
{
    for (const float side : {-1.f, 1.f}) {
        // A positive stride puts the left foot in front. At 1 it stands at z 0.5 and height 0.2,
        // while the right one trails at -0.5, raised to 0.36.
        const float step = pose.stride * -side;
        const Vec3 foot{side * 0.27f, 0.2f + 0.16f * std::max(0.f, -step), step * 0.5f};
        // Under a robe only the shoes are drawn; the cloth below hides the rest.
        if (!look.robe)
            JointedLimb(clay, {side * 0.25f, HipHeight, 0}, foot, {0, 0, 0.08f}, 0.27f, 0.19f, look.legs);
        clay.Ball(foot + Vec3{0, -0.07f, 0.13f}, {0.21f, 0.17f, 0.33f}, Glaze(184, 188));
    }
    if (look.robe) { // the robe swings a little behind the step
        for (const float side : {-1.f, 1.f})
            clay.Limb({side * 0.1f, HipHeight, 0}, {side * 0.22f, 0.52f, pose.stride * side * -0.16f}, 0.42f, 0.42f,
                      look.coat);
    }
}

/// Adds legs that sit on a seat as high as the knees.
void AddSeatedLegs(Clay& clay, const Look& look)
{
    // A robe covers the lap too, so its colour replaces that of the legs.
    const Ramp cloth = look.robe ? look.coat : look.legs;
    for (const float side : {-1.f, 1.f}) {
        const Vec3 knee{side * 0.32f, HipHeight - 0.05f, 0.95f};
        clay.Limb({side * 0.25f, HipHeight, 0}, knee, 0.34f, 0.28f, cloth);
        clay.Limb(knee, {side * 0.34f, 0.6f, 1.0f}, 0.28f, 0.24f, cloth);
        clay.Ball({side * 0.34f, 0.38f, 1.15f}, {0.21f, 0.17f, 0.33f}, Glaze(184, 188));
    }
}

void AddBody(Clay& clay, const Look& look)
{
    clay.Ball({0, 2.12f, 0}, {0.56f, 0.68f, 0.41f}, look.coat);
    for (const float side : {-1.f, 1.f}) // a hem over both legs
        clay.Ball({side * 0.2f, 1.58f, 0}, {0.36f, 0.34f, 0.43f}, look.coat);
    if (look.apron) {
        // Five strips as thick as the space between them run together into one cloth. They spread
        // by 1.3 towards the bottom and still overlap there.
        for (const float x : {-0.26f, -0.13f, 0.f, 0.13f, 0.26f})
            clay.Limb({x, 2.25f, 0.3f}, {x * 1.3f, 0.95f, 0.34f}, 0.13f, 0.13f, Glaze(Pens::Linen, 0.1f));
    }
    // The belt is a little wider and deeper than the body and the hem, or it would vanish inside
    // them.
    clay.Ball({0, 1.74f, 0}, {0.6f, 0.1f, 0.47f}, look.trim);
    clay.Ball({0, 2.7f, 0}, {0.34f, 0.12f, 0.32f}, look.trim); // a collar
}

void AddArm(Clay& clay, const Look& look, float side, Vec3 reach)
{
    const Vec3 shoulder{side * 0.56f, ShoulderHeight, 0};
    const Vec3 hand = shoulder + reach;
    // A reach of {0.05, -0.35, 0.6} is about 0.7 long and leaves 0.35 of slack, so the elbow sinks
    // by 0.12 and goes back by 0.09. From a length of 1.05 on, the arm only bows outwards.
    const float slack = std::max(0.f, 1.05f - Length(reach)); // a short reach bends the elbow
    JointedLimb(clay, shoulder, hand, {side * 0.12f, -0.35f * slack, -0.25f * slack}, 0.22f, 0.16f, look.coat);
    clay.Ball(hand, 0.19f, look.skin);
}

void AddTool(Clay& clay, Tool tool, Vec3 hand, Vec3 points)
{
    // Only the direction of `points` counts, so poses may give it in any length; the numbers below
    // are then true distances from the hand.
    const Vec3 along = Normalized(points);
    switch (tool) {
    case Tool::Sword:
        clay.Limb(hand + along * 0.2f, hand + along * 1.5f, 0.1f, 0.05f, Glaze(Pens::Slate, 0.25f));
        clay.Ball(hand + along * 0.2f, {0.26f, 0.09f, 0.2f}, Pens::Sand);
        break;
    case Tool::Ladle:
        clay.Limb(hand - along * 0.2f, hand + along * 0.9f, 0.08f, 0.08f, Glaze(Pens::Slate, 0.2f));
        clay.Ball(hand + along * 1.1f, {0.27f, 0.22f, 0.27f}, Glaze(Pens::Slate, 0.2f));
        break;
    case Tool::Staff:
        // Most of the staff is below the hand: held upright by a hanging arm, whose hand is about
        // 1.56 high, it ends just over the ground.
        clay.Limb(hand - along * 1.5f, hand + along * 1.2f, 0.08f, 0.08f, Pens::Earth);
        clay.Ball(hand + along * 1.35f, 0.22f, Glaze(Pens::Fire, 0.2f));
        break;
    case Tool::Pick: {
        const Vec3 head = hand + along * 1.1f;
        clay.Limb(hand - along * 0.5f, head, 0.08f, 0.08f, Pens::Earth);
        // The two points keep to the body's front and back however the handle is held, unlike the
        // hammer's head, which turns with its handle.
        clay.Limb(head, head + Vec3{0, -0.25f, 0.55f}, 0.12f, 0.05f, Pens::Slate);
        clay.Limb(head, head + Vec3{0, -0.2f, -0.5f}, 0.12f, 0.05f, Pens::Slate);
        break;
    }
    case Tool::Hammer: {
        const Vec3 head = hand + along * 0.95f;
        // The cross product sets the head at a right angle to the handle. The small 0.01 keeps it
        // from being zero when the handle points exactly sideways.
        const Vec3 across = Normalized(Cross(along, {1, 0, 0.01f})) * 0.26f;
        clay.Limb(hand - along * 0.25f, head, 0.08f, 0.08f, Pens::Earth);
        clay.Limb(head - across, head + across, 0.2f, 0.2f, Glaze(Pens::Slate, 0.1f, 0.3f));
        break;
    }
    case Tool::Crossbow: {
        // The same trick serves here for a crossbow that points straight up. Which side comes out
        // first doesn't matter, because the bow gets an arm on both.
        const Vec3 side = Normalized(Cross(along, {0, 1, 0.01f}));
        const Vec3 front = hand + along * 0.75f;
        clay.Limb(hand - along * 0.3f, front, 0.11f, 0.09f, Pens::Earth);
        clay.Limb(front, front + side * 0.62f - along * 0.3f, 0.08f, 0.05f, Pens::Slate);
        clay.Limb(front, front - side * 0.62f - along * 0.3f, 0.08f, 0.05f, Pens::Slate);
        break;
    }
    case Tool::Sling:
        clay.Limb(hand, hand + along * 0.7f, 0.05f, 0.05f, Pens::Linen);
        clay.Ball(hand + along * 0.8f, 0.16f, Pens::Moss);
        break;
    case Tool::None:
        break;
    }
}

void AddHat(Clay& clay, const Look& look)
{
    const float top = HeadHeight;
    switch (look.hat) {
    case Hat::Hood:
        // The hood's ball sits behind the middle of the head and ends at z 0.4, before the face,
        // which reaches 0.52. The next two balls close it over the forehead and around the neck.
        clay.Ball({0, top + 0.12f, -0.16f}, {0.63f, 0.64f, 0.56f}, look.coat);
        clay.Ball({0, top + 0.44f, 0.1f}, {0.5f, 0.24f, 0.44f}, look.coat);
        clay.Ball({0, top - 0.5f, -0.02f}, {0.5f, 0.2f, 0.42f}, look.coat);
        break;
    case Hat::Cap:
        clay.Ball({0, top + 0.34f, -0.06f}, {0.66f, 0.4f, 0.64f}, look.trim);
        clay.Ball({0, top + 0.18f, 0.42f}, {0.4f, 0.08f, 0.3f}, look.trim);
        break;
    case Hat::Helmet:
        clay.Ball({0, top + 0.24f, -0.03f}, {0.6f, 0.42f, 0.58f}, Glaze(Pens::Slate, 0.1f, 0.4f));
        clay.Ball({0, top + 0.32f, 0.54f}, 0.16f, Glaze(Pens::Fire, 0.3f));
        break;
    case Hat::CookHat:
        clay.Ball({0, top + 0.42f, -0.02f}, {0.5f, 0.24f, 0.48f}, Glaze(Pens::Linen, 0.12f));
        clay.Ball({0, top + 0.85f, -0.05f}, {0.62f, 0.4f, 0.58f}, Glaze(Pens::Linen, 0.18f));
        break;
    case Hat::WitchHat:
        clay.Ball({0, top + 0.26f, 0}, {0.92f, 0.1f, 0.85f}, look.coat);
        // A limb that narrows from 0.46 to 0.1 makes the cone, and its tip leans back.
        clay.Limb({0, top + 0.3f, 0}, {0.1f, top + 1.15f, -0.2f}, 0.46f, 0.1f, look.coat);
        clay.Ball({0, top + 0.36f, 0}, {0.5f, 0.09f, 0.5f}, look.trim);
        break;
    case Hat::Mask:
        clay.Ball({0, top + 0.02f, 0.1f}, {0.56f, 0.56f, 0.5f}, Glaze(Pens::Linen, 0.05f));
        for (const float side : {-1.f, 1.f}) {
            // These eyes are larger and stand farther forward than those that AddHead has already
            // made, and so hide them.
            clay.Ball({side * 0.24f, top + 0.06f, 0.52f}, {0.17f, 0.2f, 0.1f}, Glaze(Pens::Ember, 0.25f));
            clay.Limb({side * 0.15f, top + 0.5f, 0.2f}, {side * 0.5f, top + 1.1f, 0.3f}, 0.07f, 0.09f, Pens::Earth);
        }
        break;
    case Hat::None:
        break;
    }
}

void AddHead(Clay& clay, const Look& look, bool asleep)
{
    const float top = HeadHeight;
    clay.Ball({0, top - 0.5f, 0}, {0.2f, 0.25f, 0.2f}, look.skin);
    clay.Ball({0, top, 0.02f}, {0.53f, 0.55f, 0.5f}, Glaze(look.skin, 0.16f));
    clay.Ball({0, top - 0.08f, 0.52f}, {0.09f, 0.1f, 0.1f}, Glaze(look.skin, 0.1f));
    const Glaze eye({176, 177}, -0.5f);
    // Asleep, the eyes are wide and flat, 0.045 instead of 0.11 high, and look like closed lids.
    for (const float x : {-0.2f, 0.2f})
        clay.Ball({x, top + 0.04f, 0.47f}, asleep ? Vec3{0.13f, 0.045f, 0.08f} : Vec3{0.075f, 0.11f, 0.08f}, eye);
    // A beard covers this place, and bald people get a moustache there.
    if (!look.beard && !look.bald)
        clay.Ball({0, top - 0.28f, 0.45f}, {0.15f, 0.05f, 0.07f}, Glaze(look.skin, -0.3f));
    if (look.bald) {
        // This fringe is wider than the head but ends 0.24 above its middle, while the head goes
        // up to 0.55, so the crown stays bare.
        clay.Ball({0, top - 0.08f, -0.24f}, {0.61f, 0.32f, 0.4f}, look.hair);
        for (const float side : {-1.f, 1.f})
            clay.Limb({0, top - 0.19f, 0.53f}, {side * 0.22f, top - 0.26f, 0.43f}, 0.09f, 0.06f, look.hair);
    } else if (look.hat != Hat::Hood) {
        // A hood leaves no room for hair on top, so there is none under it.
        clay.Ball({0, top + 0.24f, -0.12f}, {0.59f, 0.46f, 0.55f}, look.hair);
    }
    if (look.longHair) {
        clay.Ball({0, top - 0.2f, -0.3f}, {0.52f, 0.7f, 0.3f}, look.hair);
        clay.Ball({-0.47f, top - 0.1f, 0}, {0.14f, 0.45f, 0.25f}, look.hair);
        clay.Ball({0.47f, top - 0.1f, 0}, {0.14f, 0.45f, 0.25f}, look.hair);
    }
    if (look.curls) {
        clay.Ball({0, top + 0.45f, -0.1f}, {0.56f, 0.42f, 0.52f}, look.hair);
        // Fourteen steps of 0.45 come to 6.3, just about a full circle, so the ring closes without
        // a gap. Two heights and three glazes keep the curls from looking like a row of beads.
        for (int i = 0; i < 14; i++) {
            const float angle = 0.45f * static_cast<float>(i) - 0.2f;
            clay.Ball({0.56f * std::cos(angle), top + (i % 2 ? 0.5f : 0.26f), 0.46f * std::sin(angle) - 0.1f}, 0.2f,
                      Glaze(look.hair, 0.1f * static_cast<float>(i % 3)));
        }
    }
    if (look.braid) { // over the shoulder, so that one sees it from all sides
        for (int i = 0; i < 5; i++) {
            const float down = static_cast<float>(i);
            // The balls are 0.22 apart and shrink from 0.2 to 0.12, so that even the last two
            // still touch.
            clay.Ball({-0.55f - 0.03f * down, top - 0.15f - 0.22f * down, -0.1f}, 0.2f - 0.02f * down,
                      Glaze(look.hair, 0.12f * static_cast<float>(i % 2)));
        }
    }
    if (look.beard) {
        clay.Ball({0, top - 0.42f, 0.24f}, {0.36f, 0.34f, 0.32f}, look.hair);
        for (const float side : {-1.f, 1.f}) // up to the ears
            clay.Limb({side * 0.3f, top - 0.36f, 0.2f}, {side * 0.47f, top + 0.1f, 0}, 0.17f, 0.13f, look.hair);
    }
    AddHat(clay, look);
}

} // namespace

Clay Person(const Look& look, const Pose& pose)
{
    Clay upper; // all above the hips, which bends with `lean`
    AddBody(upper, look);
    Clay head;
    AddHead(head, look, pose.asleep);
    const Vec3 neck{0, HeadHeight - 0.6f, 0};
    const Quaternion nods = pose.asleep ? Quaternion::Around({1, 0, 0.5f}, 24) : Quaternion();
    // A turn goes around the origin, which is at the feet. Adding `neck - nods * neck` puts the
    // neck back where it was, so the head tips on it. Awake, the turn does nothing and the shift
    // is zero.
    upper.Add(head, Affine::Of(neck - nods * neck, nods, {1, 1, 1}));
    AddArm(upper, look, -1, pose.leftHand);
    AddArm(upper, look, 1, pose.rightHand);
    // This must match the shoulder and hand in AddArm, or the tool floats beside the fist.
    const Vec3 hand = Vec3{0.56f, ShoulderHeight, 0} + pose.rightHand;
    AddTool(upper, look.tool, hand, pose.toolPoints);
    if (pose.glow > 0) {
        const float above = 0.1f + 0.8f * std::max(0.f, pose.rightHand.y); // raised hands hold the light over the face
        // The shoulders cancel out in x, so the light hangs midway between the hands, a bit in
        // front of them. In the first picture of a cast the hands are 0.85 above the shoulders,
        // which raises it by another 0.78.
        const Vec3 between = (hand + Vec3{-0.56f, ShoulderHeight, 0} + pose.leftHand) * 0.5f + Vec3{0, above, 0.3f};
        upper.Ball(between, pose.glow, Glaze(Pens::Magic, 0.5f));
        // The core is smaller, so it is moved forward until it sticks out of the glow; in the
        // middle it would be hidden.
        upper.Ball(between + Vec3{0, 0, pose.glow * 0.6f}, pose.glow * 0.6f, Glaze(Pens::Spark, 0.5f));
    }

    Clay body;
    // Sleepers sit, and their stride is ignored.
    if (pose.asleep)
        AddSeatedLegs(body, look);
    else
        AddLegs(body, look, pose);
    const Vec3 hips{0, HipHeight, 0};
    const Quaternion bent = Quaternion::Around({1, 0, 0}, pose.lean);
    // The same shift as at the neck, now around the hips. The legs are in `body` already and don't
    // lean, so the feet stay where they are.
    body.Add(upper, Affine::Of(hips - bent * hips, bent, {1, 1, 1}));

    Clay person;
    const Quaternion laid = Quaternion::Around({1, 0, 0}, -88 * pose.fallen);
    // On its back the body would sink into the ground by the depth of the chest, about 0.41, which
    // the lift of 0.42 makes up for.
    const Vec3 resting{0, 0.42f * pose.fallen, 1.7f * pose.fallen}; // when fallen, the hips lie where the feet stood
    // The scale works from the ground up, so small people still stand on it: at a height of 0.72
    // the hips come down from 1.5 to 1.08.
    person.Add(body, Affine::Of(resting, laid, {look.height, look.height, look.height}));
    return person;
}

namespace People {
using namespace Pens;
// The fields must be named in the order in which Look declares them, and those left out keep its
// defaults. DrawFighter reads these looks through references in Fighters.
const Look Tansy{.coat = Ember, .legs = Earth, .hair = {192, 198}, .trim = Linen, .tool = Tool::Sword, .braid = true};
const Look Borage{.coat = {220, 216},
                  .legs = {176, 181},
                  .hair = Cloud,
                  .trim = {186, 191},
                  .hat = Hat::Cap,
                  .tool = Tool::Crossbow,
                  .beard = true};
// With a robe the colour of `legs` is never drawn, neither standing nor seated.
const Look Sorrel{.coat = {154, 159},
                  .legs = Linen,
                  .hair = {184, 188},
                  .trim = Ember,
                  .tool = Tool::Staff,
                  .curls = true,
                  .robe = true};
const Look Anise{.coat = {129, 134},
                 .legs = {129, 134},
                 .hair = Cloud,
                 .trim = Fire,
                 .hat = Hat::WitchHat,
                 .tool = Tool::Staff,
                 .longHair = true,
                 .robe = true};
const Look Teasel{.coat = Leaf, .legs = {184, 190}, .hair = Ember, .trim = Linen, .tool = Tool::Sword};
const Look Dill{.coat = Water,
                .legs = {176, 182},
                .hair = {184, 188},
                .trim = Linen,
                .hat = Hat::CookHat,
                .tool = Tool::Ladle,
                .apron = true};
// From here to Juniper the looks have no entry in Fighters and name no tool.
const Look Yarrow{.coat = Sky, .legs = Earth, .hair = Linen, .skin = Skin, .trim = Fire, .beard = true, .robe = true};
// As he is bald, `hair` colours just the fringe and the moustache.
const Look Caraway{.coat = Leaf, .legs = Earth, .hair = {184, 189}, .skin = Skin, .bald = true, .apron = true};
const Look Pepper{.coat = {129, 134}, .legs = Slate, .hair = {176, 179}, .skin = {48, 53}, .trim = Fire};
const Look Chervil{
    .coat = Linen, .legs = Linen, .hair = {178, 183}, .skin = Skin, .trim = Fire, .hat = Hat::Hood, .robe = true};
const Look Mustard{.coat = Slate,
                   .legs = Earth,
                   .hair = {176, 180},
                   .skin = {49, 54},
                   .trim = Red,
                   .hat = Hat::Cap,
                   .beard = true,
                   .apron = true};
const Look Juniper{
    .coat = Newt, .legs = Earth, .hair = {213, 209}, .skin = {51, 55}, .longHair = true, .height = 0.72f};
const Look Miner{
    .coat = {184, 190}, .legs = {176, 181}, .hair = {178, 183}, .hat = Hat::Helmet, .tool = Tool::Pick, .beard = true};
// The mask is worn over the face, so the hair above and behind it still shows.
const Look MothPriest{
    .coat = Earth, .legs = Earth, .hair = Linen, .trim = Ember, .hat = Hat::Mask, .tool = Tool::Staff, .robe = true};
const Look Slinger{
    .coat = Moss, .legs = {184, 189}, .hair = {184, 187}, .trim = Ember, .hat = Hat::Hood, .tool = Tool::Sling};
} // namespace People

} // namespace Quillmere::Sample
