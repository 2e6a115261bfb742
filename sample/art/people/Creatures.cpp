/*
 * Builds three creatures out of balls and limbs for one moment of an action. Each function first
 * boils the moment down to a few numbers, such as the step or the lunge, and then places the parts
 * by them. In these models y points up, z points to where the creature looks, and loops over
 * `side` mirror the parts in x. The newt and the crab go through Laid at the end, while the moth
 * is built around its own middle and then moved as a whole.
 */
#include "sample/art/people/Creatures.hpp"

#include <numbers>

namespace Quillmere::Sample {

namespace {

constexpr float Pi = std::numbers::pi_v<float>;

/// How far a lunge has gone: it is farthest late in the action.
float Lunge(const ActionMoment& moment)
{
    // Adding 1 above and below keeps the share clear of 0 and 1, where the sine would be 0. Four
    // frames give lunges of about 0.24, 0.66, 0.98 and 0.81, and a single frame still gets 0.86.
    const float share = static_cast<float>(moment.frame + 1) / static_cast<float>(moment.frames + 1);
    return std::sin(std::pow(share, 1.6f) * Pi);
}

// Whatever isn't walking or dying counts as an attack, so a new kind of action lunges unless it is
// named here.
bool Attacks(Action action)
{
    return action != Action::Idle && action != Action::Death;
}

/// Turns a falling model on its back. It always touches the ground.
Clay Laid(const Clay& upright, const ActionMoment& moment)
{
    if (moment.action != Action::Death)
        return upright;
    // With four frames the share runs from 0.12 to 1, so the first picture already tilts by 19
    // degrees and the last reaches 165. A run of one frame gives 1.
    const float share = (static_cast<float>(moment.frame) + 0.4f) / (static_cast<float>(moment.frames) - 0.6f);
    Clay turned;
    turned.Add(upright, Affine::Of({}, Quaternion::Around({0, 0, 1}, 165 * share), {1, 1, 1}));
    Clay laid;
    // The lowest point is known only after the turn, so the model is lifted by it in a second
    // step.
    laid.Add(turned, {.place = {0, -turned.Lowest(), 0}});
    return laid;
}

} // namespace

Clay BrineNewt(const ActionMoment& moment)
{
    const Glaze skin(Pens::Newt, 0.05f, 0.35f);
    const Glaze belly(Pens::Linen, 0.1f);
    // The walk has three frames, which give -1, 0 and 1; the middle one stands straight.
    const float swing = moment.action == Action::Idle ? static_cast<float>(moment.frame - 1) : 0;
    const float lunge = Attacks(moment.action) ? Lunge(moment) : 0;
    // A thrust stays low and reaches farther: at a full lunge the head comes to z 1.84, in other
    // attacks to 1.68.
    const float rear = moment.action == Action::Thrust ? 0.2f * lunge : 0.75f * lunge; // the crab stands up to strike
    const float fallen =
        moment.action == Action::Death ? moment.Share() : 0; // its legs point at the sky, its belly shows
    const Vec3 head{0.12f * swing, 0.95f + rear - 0.4f * fallen, 1.35f + 0.55f * lunge - 0.3f * rear};
    const float drop = 0.2f - 0.35f * fallen; // lowers the tail, which touches the ground upright and upside down

    Clay newt;
    for (int i = 0; i <= 16; i++) { // from the neck to the tip of the tail
        const float along = static_cast<float>(i) / 16;
        const float thick = along < 0.4f ? 0.5f + 0.1f * std::sin(along * 7) : 0.56f * (1 - along) + 0.16f;
        const float bend = std::sin(along * 5 + swing * 1.2f) * 0.32f * along;
        // Only the first five balls rise with the head. At the neck a full strike lifts by 0.3 *
        // 0.75 * 2.5, about 0.56.
        const float lift = std::max(0.f, 0.3f - along) * rear * 2.5f;
        newt.Ball({bend, 0.56f + lift - drop * along, 0.95f - 3.1f * along}, {thick, thick * 0.85f, thick}, skin);
        if (i > 1 && i % 2 == 0)
            newt.Ball({bend, 0.56f + lift - drop * along + thick * 0.8f, 0.95f - 3.1f * along},
                      {0.07f, 0.2f * (1.2f - along), 0.16f}, Glaze(Pens::Ember, 0.1f));
    }
    newt.Ball(head, {0.66f, 0.44f, 0.6f}, skin).Ball(head + Vec3{0, -0.1f, 0.34f}, {0.5f, 0.28f, 0.4f}, skin);
    newt.Ball(head + Vec3{0, -0.3f - 0.14f * lunge, 0.22f}, {0.48f, 0.2f, 0.42f}, belly);
    newt.Ball({0, 0.34f - 0.12f * fallen, 0.1f}, {0.4f + 0.1f * fallen, 0.28f + 0.1f * fallen, 1.1f}, belly);
    for (const float side : {-1.f, 1.f}) {
        newt.Ball(head + Vec3{side * 0.38f, 0.36f, 0.12f}, 0.23f, Glaze(Pens::Fire, 0.15f));
        newt.Ball(head + Vec3{side * 0.4f, 0.37f, 0.31f}, {0.08f, 0.15f, 0.08f}, Glaze({176, 177}, -0.5f));
        for (const float end : {0.75f, -0.75f}) {
            // The sign is the same for legs that stand crosswise, so front right and back left
            // step together.
            const float step = 0.28f * swing * side * (end > 0 ? 1.f : -1.f);
            const float raised = end > 0 ? rear * 0.9f : 0;
            // The feet may go below the ground here, to -0.68 at the end of the fall, because Laid
            // turns them up and lifts the model.
            const Vec3 foot{side * (1.0f - 0.3f * raised - 0.4f * fallen), 0.12f + raised - 0.8f * fallen,
                            end + 0.15f + step + 0.6f * raised};
            newt.Limb({side * 0.38f, 0.5f + raised, end}, foot, 0.19f, 0.13f, skin);
            newt.Ball(foot + Vec3{0, -0.03f, 0.08f}, {0.2f, 0.08f, 0.2f}, skin);
        }
    }
    if (moment.action == Action::Cast || moment.action == Action::Crossbow)
        newt.Ball(head + Vec3{0, 0, 0.7f + 0.35f * lunge}, 0.16f + 0.16f * moment.Share(),
                  Glaze(Pens::Water, 0.35f, 0.5f));
    return Laid(newt, moment);
}

Clay LampMoth(const ActionMoment& moment)
{
    // Times 40 degrees in `raised`, this holds the wings at 36, 6 and -24 in the three walking
    // frames. An attack of several frames is one stroke from 36 down to -20.
    const float beat = moment.action == Action::Idle    ? 0.9f - 0.75f * static_cast<float>(moment.frame)
                       : moment.action == Action::Death ? -0.5f
                                                        : 0.9f - 1.4f * moment.Share();
    const float lunge = Attacks(moment.action) ? Lunge(moment) : 0;
    const float sunk = moment.action == Action::Death ? moment.Share() : 0;
    const Glaze fur(Pens::Linen, 0.16f);
    const Glaze upperWing(Pens::Linen, 0.2f);
    Clay moth;
    for (const float side : {-1.f, 1.f}) {
        // The wings are swept back, so that they can be seen from the side, until they lie on the ground.
        const Quaternion raised =
            Quaternion::Around({0, 1, 0}, side * 40 * (1 - sunk)) * Quaternion::Around({0, 0, 1}, side * beat * 40);
        // The centre and the ball itself get the same turn, so that the pieces of a wing stay
        // together as one stiff plate.
        const auto wing = [&](Vec3 along, Vec3 radii, Glaze glaze) {
            moth.Ball(raised * Vec3{side * along.x, along.y, along.z - 0.2f}, radii, glaze, raised);
        };
        wing({0.95f, 0.45f, 0}, {0.85f, 0.62f, 0.09f}, upperWing);
        wing({1.5f, 0.72f, 0}, {0.5f, 0.45f, 0.08f}, upperWing);
        wing({0.7f, -0.45f, -0.05f}, {0.6f, 0.6f, 0.08f}, Glaze(Pens::Sand, 0.12f));
        // The spots lie farther forward than the wing, the inner one farthest, or the larger balls
        // would swallow them.
        wing({1.3f, 0.58f, 0.08f}, {0.33f, 0.3f, 0.06f}, Glaze(Pens::Ember, 0.15f));
        wing({1.3f, 0.58f, 0.13f}, {0.15f, 0.14f, 0.05f}, Glaze(176, 178));
        wing({0.78f, -0.55f, 0.05f}, {0.2f, 0.2f, 0.06f}, Glaze(Pens::Ember, 0.15f));
        moth.Limb({side * 0.12f, 0.95f, 0.2f}, {side * 0.5f, 1.5f, 0.45f}, 0.05f, 0.08f, Pens::Earth);
        moth.Ball({side * 0.2f, 0.76f, 0.42f}, {0.16f, 0.18f, 0.12f}, Glaze({176, 180}, 0, 0.8f));
        for (const float z : {0.15f, -0.1f})
            moth.Limb({side * 0.2f, -0.1f, z}, {side * 0.42f, -0.62f, z + 0.2f}, 0.07f, 0.05f, Pens::Earth);
    }
    moth.Ball({0, -0.35f, -0.05f}, {0.3f, 0.75f, 0.32f}, Pens::Sand);
    for (const float y : {-0.15f, -0.5f, -0.85f})
        moth.Ball({0, y, -0.05f}, {0.33f, 0.09f, 0.35f}, Pens::Earth);
    moth.Ball({0, 0.25f, 0.05f}, {0.44f, 0.42f, 0.42f}, fur);
    moth.Ball({0, 0.72f, 0.15f}, {0.36f, 0.34f, 0.34f}, fur);
    // The moth's light: a drop of the lamp that it drank.
    const float light = Attacks(moment.action) ? 0.22f + 0.14f * moment.Share() : 0.2f;
    moth.Ball({0, -1.12f, 0}, light, Glaze(Pens::Fire, 0.45f));

    Clay flying;
    // It hovers at 2.1 and dips by up to 0.5 in an attack. Dying, it sinks to 0.35 while it tips
    // on its back, so it has no need of Laid.
    flying.Add(moth, Affine::Of({0, std::lerp(2.1f - 0.5f * lunge, 0.35f, sunk), 0.9f * lunge},
                                Quaternion::Around({1, 0, 0}, -80 * sunk), {1, 1, 1}));
    return flying;
}

Clay PotCrab(const ActionMoment& moment)
{
    const Glaze shell(Pens::Ember, -0.02f, 0.2f);
    const Glaze copper(Pens::Sand, 0, 0.6f);
    const float step = moment.action == Action::Idle ? static_cast<float>(moment.frame - 1) : 0;
    const float lunge = Attacks(moment.action) ? Lunge(moment) : 0;
    Clay crab;
    // The crab's shell is an old copper pot, upside down.
    crab.Ball({0, 1.25f, -0.1f}, {1.0f, 0.85f, 0.95f}, copper);
    crab.Ball({0, 0.82f, -0.1f}, {1.12f, 0.12f, 1.06f}, copper);
    crab.Limb({-0.28f, 2.12f, -0.1f}, {0.28f, 2.12f, -0.1f}, 0.11f, 0.11f, copper);
    crab.Ball({0, 0.62f, 0.15f}, {0.85f, 0.34f, 0.85f}, shell);
    for (const float side : {-1.f, 1.f}) {
        crab.Limb({side * 0.25f, 0.7f, 0.8f}, {side * 0.3f, 1.12f, 1.15f}, 0.08f, 0.07f, shell);
        crab.Ball({side * 0.3f, 1.2f, 1.2f}, 0.18f, Glaze(Pens::Linen, 0.2f));
        crab.Ball({side * 0.3f, 1.2f, 1.37f}, {0.08f, 0.1f, 0.05f}, Glaze({176, 177}, -0.5f));
        for (const float z : {0.45f, 0.f, -0.45f}) {
            // The outer legs of one side move with the middle leg of the other, so three feet stay
            // down while three rise by 0.14.
            const float lift = 0.14f * step * side * (z == 0 ? -1.f : 1.f);
            const Vec3 knee{side * 1.25f, 0.75f + lift, z * 1.3f};
            crab.Limb({side * 0.7f, 0.55f, z}, knee, 0.13f, 0.11f, shell);
            crab.Limb(knee, {side * 1.5f, 0.08f + std::max(0.f, lift), z * 1.5f + lift}, 0.11f, 0.05f, shell);
        }
        // The right claw is the big one, as a crab's should be.
        const float size = side > 0 ? 1.45f : 1.05f;
        // The small claw joins in fully only for a cast; otherwise it moves 0.3 as far.
        const float strike = side > 0 || moment.action == Action::Cast ? lunge : 0.3f * lunge;
        const float up = moment.action == Action::Thrust ? 0 : 1.1f * strike;
        const Vec3 claw{side * (1.15f - 0.45f * strike), 0.95f + up, 1.1f + 0.8f * strike};
        crab.Limb({side * 0.7f, 0.6f, 0.55f}, claw, 0.15f, 0.15f, shell);
        crab.Ball(claw + Vec3{0, 0.05f, 0.1f}, {0.33f * size, 0.3f * size, 0.36f * size}, shell);
        // The jaws shut as the claw strikes: their tips are 0.22 from its middle at rest and 0.1
        // at a full strike, times the size.
        for (const float jaw : {-1.f, 1.f})
            crab.Limb(claw + Vec3{jaw * 0.16f * size, 0.1f, 0.25f},
                      claw + Vec3{jaw * (0.1f + 0.12f * (1 - strike)) * size, 0.15f, 0.72f * size}, 0.13f * size, 0.05f,
                      shell);
    }
    return Laid(crab, moment);
}

} // namespace Quillmere::Sample
