/*
 * Builds small models of carried objects from tapered limbs and balls, put into a Clay that each
 * function makes afresh and returns by value. Measures are model units, with x to the right, y up
 * and larger z nearer the viewer, so a detail that must be seen lies further forward than the body
 * behind it. Callers choose most glazes and a few switches, and the constants below serve the
 * parts that callers don't choose. The functions don't call one another; Lettering differs from
 * the rest in that its shape comes from the pixels of a font.
 */
#include "sample/art/things/Things.hpp"

namespace Quillmere::Sample::Things {

namespace {
// The arguments are ramp, lift and shine, in the order in which the functions below copy them from
// one glaze to another. Those left out take the constructor's defaults.
const Glaze Brass(Pens::Straw, 0, 0.6f);
const Glaze Steel(Pens::Iron, 0.1f, 0.5f);
const Glaze WoodGlaze(Pens::Wood);
const Glaze Page(Pens::Paper, 0.1f);
} // namespace

// The parts are all placed from the hilt, along the blade or across it, so a change of the slant
// turns the whole sword.
Clay Sword(const Blade& blade)
{
    Clay sword;
    const Vec3 along = Normalized(Vec3{0.85f, 0.55f, 0});
    // A quarter turn of the unit vector along, so it has length 1 too and the factors used with it
    // are plain distances.
    const Vec3 across{-along.y, along.x, 0};
    const Vec3 hilt = along * -0.72f;
    // Share runs from 0 at the hilt to 1 at the point. The bend grows with its square, so the
    // blade leaves the hilt straight: a curve of 0.4 moves the middle by 0.1 and the point by 0.4.
    const auto spine = [&](float share) {
        return hilt + along * (blade.length * share) + across * (blade.curve * share * share);
    };
    constexpr int parts = 8;
    // Each piece starts where the last one ended and with the same width, so the curve has no
    // steps. An eighth is exact in a float, so the last piece ends at share 1 exactly.
    for (int i = 0; i < parts; i++) {
        const float share = static_cast<float>(i) / parts;
        const float next = share + 1.f / parts;
        // The width stays full for about two thirds of the blade, then shrinks to a quarter at the
        // point. At share 0.8 it is 0.25 + 2.2 * 0.2 = 0.69 of the full width.
        const auto width = [&](float at) { return blade.width * std::min(1.f, 0.25f + 2.2f * (1 - at)); };
        sword.Limb(spine(share), spine(next), width(share), width(next), blade.metal);
    }
    sword.Limb(hilt - across * 0.36f, hilt + across * 0.36f, 0.09f, 0.09f, blade.guard);
    sword.Limb(hilt, hilt - along * 0.52f, 0.1f, 0.1f, blade.grip);
    sword.Ball(hilt - along * 0.62f, 0.14f, blade.guard);
    return sword;
}

Clay Staff(Glaze wood, Glaze head)
{
    Clay staff;
    staff.Limb({-1.25f, -0.95f, 0}, {0.85f, 0.6f, 0}, 0.1f, 0.1f, wood);
    // Both prongs start at the end of the shaft and part from there, so that the head rests
    // between them. Move that end and both starts must move with it.
    staff.Limb({0.85f, 0.6f, 0}, {0.85f, 1.0f, 0}, 0.09f, 0.06f, wood)
        .Limb({0.85f, 0.6f, 0}, {1.25f, 0.62f, 0}, 0.09f, 0.06f, wood);
    staff.Ball({1.08f, 0.86f, 0.1f}, 0.27f, head);
    return staff;
}

Clay Crossbow(Glaze wood, Glaze metal, bool heavy)
{
    // Only the stock and the bow take this thickness; the string, the quarrel and the trigger are
    // the same for both kinds.
    const float thick = heavy ? 0.15f : 0.1f;
    Clay bow;
    bow.Limb({-2.1f, -0.35f, 0}, {1.5f, 0.1f, 0}, thick + 0.06f, thick, wood);
    bow.Limb({-2.1f, -0.35f, 0}, {-2.35f, -0.75f, 0}, thick + 0.06f, thick + 0.1f, wood);
    // The upper and lower halves mirror each other about y = 0.1, the height at which the stock
    // ends. Each half bends back in two pieces, and its string runs from the tip to one common
    // point, where the quarrel begins.
    for (const float side : {-1.f, 1.f}) {
        bow.Limb({1.5f, 0.1f, 0.1f}, {1.3f, 0.1f + side * 0.62f, 0.1f}, thick, thick * 0.85f, metal);
        bow.Limb({1.3f, 0.1f + side * 0.62f, 0.1f}, {0.75f, 0.1f + side * 1.02f, 0.1f}, thick * 0.85f, thick * 0.5f,
                 metal);
        bow.Limb({0.75f, 0.1f + side * 1.02f, 0.1f}, {-0.2f, -0.1f, 0.25f}, 0.035f, 0.035f, Glaze(Pens::Linen, 0.1f));
    }
    bow.Limb({-0.2f, -0.05f, 0.25f}, {1.9f, 0.2f, 0.25f}, 0.05f, 0.05f, Pens::Sand);
    bow.Ball({1.95f, 0.2f, 0.25f}, {0.16f, 0.08f, 0.08f}, metal);
    bow.Limb({-0.75f, -0.35f, 0}, {-1.0f, -0.75f, 0}, 0.06f, 0.05f, metal);
    if (heavy)
        bow.Ball({1.55f, 0.1f, 0.2f}, 0.24f, metal);
    return bow;
}

Clay Quarrels(Glaze heads, Glaze feathers)
{
    Clay bundle;
    for (const float x : {-0.5f, 0.f, 0.5f}) {
        // The outer quarrels hang 0.125 lower than the middle one. Every part of a quarrel
        // subtracts the same drop, so head, shaft and feathers stay together.
        const float drop = std::abs(x) * 0.25f;
        // The lower end has only 0.6 of the upper end's x, so the shafts spread upwards from the
        // band that ties them.
        bundle.Limb({x * 0.6f, -0.95f - drop, 0}, {x, 0.7f - drop, 0}, 0.065f, 0.065f, WoodGlaze);
        bundle.Limb({x, 0.65f - drop, 0.02f}, {x * 1.1f, 1.15f - drop, 0}, 0.17f, 0.03f, heads);
        for (const float side : {-1.f, 1.f})
            bundle.Limb({x * 0.6f, -0.6f - drop, 0}, {x * 0.6f + side * 0.15f, -0.98f - drop, 0}, 0.07f, 0.08f,
                        feathers);
    }
    bundle.Limb({-0.45f, -0.12f, 0.1f}, {0.45f, -0.12f, 0.1f}, 0.1f, 0.1f, Pens::Linen);
    return bundle;
}

Clay Armour(Glaze body, Glaze trim, bool plates)
{
    Clay armour;
    armour.Ball({0, 0.35f, 0}, {1.35f, 1.15f, 0.75f}, body).Ball({0, -0.7f, 0}, {1.12f, 0.8f, 0.65f}, body);
    // Side mirrors the shoulders, straps and shoulder rims about x = 0.
    for (const float side : {-1.f, 1.f}) {
        armour.Ball({side * 1.45f, 0.95f, 0}, {0.62f, 0.55f, 0.55f}, body);
        armour.Limb({side * 0.55f, 1.45f, 0.35f}, {side * 0.3f, 1.1f, 0.62f}, 0.14f, 0.12f, trim);
        armour.Ball({side * 1.5f, 0.6f, 0.15f}, {0.58f, 0.13f, 0.5f}, trim);
    }
    if (plates) {
        armour.Limb({0, 1.05f, 0.7f}, {0, -0.15f, 0.78f}, 0.1f, 0.07f, body);
        // The bands keep the ramp and shine of the body and differ only in lift, so they stand out
        // from it whatever glaze the caller gives.
        for (const float y : {-0.62f, -0.86f, -1.1f})
            armour.Ball({0, y, 0.08f}, {1.12f, 0.1f, 0.66f}, Glaze(body.ramp, body.lift + 0.08f, body.shine));
    }
    armour.Ball({0, 1.35f, 0.2f}, {0.5f, 0.22f, 0.5f}, Glaze({16, 18}, -0.2f));
    armour.Ball({0, -0.38f, 0.05f}, {1.16f, 0.15f, 0.72f}, trim).Ball({0, -0.38f, 0.75f}, {0.18f, 0.2f, 0.08f}, Brass);
    armour.Ball({0, -1.34f, 0}, {0.98f, 0.12f, 0.6f}, trim);
    return armour;
}

Clay Ring(Glaze metal, Glaze stone)
{
    Clay ring;
    // 26 steps of 0.2417 make a full turn of about 6.284. Neighbours are at most about 0.17 apart
    // and 0.14 in radius, so they overlap into a closed band. The sine in z tips the top, where
    // the stone sits, towards the viewer.
    for (int i = 0; i < 26; i++) {
        const float angle = 0.2417f * static_cast<float>(i);
        ring.Ball({0.68f * std::cos(angle), 0.6f * std::sin(angle) - 0.25f, 0.2f * std::sin(angle)}, 0.14f, metal);
    }
    ring.Ball({0, 0.5f, 0.15f}, {0.32f, 0.28f, 0.26f}, stone).Ball({0, 0.34f, 0.1f}, {0.36f, 0.12f, 0.3f}, metal);
    return ring;
}

Clay Jewel(Glaze stone)
{
    Clay jewel;
    // Six balls at 60 degrees, 1.0472 each, surround the middle one. Their lifts run 0, 0.07, 0.14
    // and again, so neighbours differ and the jewel looks cut, while opposite ones match.
    for (int i = 0; i < 6; i++) {
        const float angle = 1.0472f * static_cast<float>(i);
        jewel.Ball({0.42f * std::cos(angle), 0.34f * std::sin(angle), 0}, {0.42f, 0.36f, 0.3f},
                   Glaze(stone.ramp, stone.lift + 0.07f * static_cast<float>(i % 3), stone.shine));
    }
    jewel.Ball({0, 0.02f, 0.22f}, {0.42f, 0.34f, 0.22f}, stone);
    return jewel;
}

// Size widens the lying coins and both widens and heightens the standing one. Thickness and places
// stay fixed, so the pile keeps its height.
Clay Coin(Glaze metal, float size)
{
    Clay coins;
    for (int i = 0; i < 3; i++) {
        const float pile = static_cast<float>(i);
        coins.Ball({-0.28f + 0.06f * pile, -0.55f + 0.24f * pile, 0.1f * pile}, {0.72f * size, 0.22f, 0.5f}, metal);
    }
    coins.Ball({0.6f, -0.2f, 0.5f}, {0.56f * size, 0.6f * size, 0.12f}, metal);
    // The inner face reaches z = 0.68 and the coin behind it only 0.62, so it shows. Its shine
    // isn't copied from the metal and takes the default.
    coins.Ball({0.6f, -0.2f, 0.6f}, {0.34f * size, 0.38f * size, 0.08f}, Glaze(metal.ramp, metal.lift - 0.15f));
    return coins;
}

Clay Key(Glaze metal, int teeth, bool round)
{
    Clay key;
    for (int i = 0; i < 22; i++) {
        const float angle = 0.2856f * static_cast<float>(i);
        // For a square bow this stretches the circle to its corners: the factor is 1 at 0 degrees
        // and about 1.41 at 45. The larger of the two absolute values is never below about 0.7, so
        // the division can't be by zero.
        const float corner = round ? 1 : 1 / std::max(std::abs(std::cos(angle)), std::abs(std::sin(angle)));
        key.Ball({-0.78f + 0.4f * corner * std::cos(angle), 0.2f + 0.38f * corner * std::sin(angle), 0}, 0.12f, metal);
    }
    key.Limb({-0.38f, 0.12f, 0}, {1.15f, -0.28f, 0}, 0.11f, 0.11f, metal);
    // Teeth are set from the tip backwards, and their upper ends follow the slope of the shaft,
    // about 0.26 down per unit. The second starts at x = 0.83, y = -0.215. Lower ends alternate
    // between -0.68 and -0.58. Six fit on the shaft; a seventh would start at x = -0.42, inside
    // the bow. Zero gives a plain shaft.
    for (int i = 0; i < teeth; i++) {
        const float x = 1.08f - 0.25f * static_cast<float>(i);
        key.Limb({x, -0.28f + (1.08f - x) * 0.26f, 0}, {x - 0.1f, -0.68f + 0.1f * static_cast<float>(i % 2), 0}, 0.09f,
                 0.09f, metal);
    }
    return key;
}

Clay Torch(bool lit)
{
    const Vec3 grip{-1.0f, -1.05f, 0}, neck{0.05f, 0, 0}, top{0.72f, 0.68f, 0};
    Clay torch;
    torch.Limb(grip, neck, 0.14f, 0.17f, WoodGlaze);
    for (int i = 0; i <= 4; i++) { // a rag, wound round the stick and soaked with tar
        const float up = static_cast<float>(i) / 4;
        // The sine makes the rag bulge: about 0.25 at its lower end, 0.37 in the middle and 0.22
        // at the top.
        const float wide = 0.17f + 0.2f * std::sin(0.4f + 2.5f * up);
        const Vec3 middle = neck + (top - neck) * up, aslant{-0.9f * wide, 0.3f * wide, 0};
        // A lit torch has all five windings in the first glaze. An unlit one has windings 0 and 2
        // in sand, so the cloth still shows between the others.
        torch.Limb(middle + aslant, middle - aslant, 0.15f, 0.15f,
                   lit || i % 2 || i == 4 ? Glaze(Ramp{16, 19}, 0.12f) : Glaze(Pens::Sand, -0.06f));
    }
    if (lit) {
        // The flame balls rise from y = 0.5 to 1.26 while their radius falls from 0.42 to about
        // 0.08, and the sine sways them by up to 0.1 to either side.
        for (int i = 0; i < 9; i++) {
            const float up = static_cast<float>(i);
            torch.Ball({0.6f + 0.1f * std::sin(up * 2), 0.5f + 0.095f * up, 0.1f}, 0.42f - 0.042f * up,
                       Glaze(Pens::Flame, 0.2f));
        }
        torch.Ball({0.58f, 0.55f, 0.4f}, {0.17f, 0.25f, 0.15f}, Glaze(Pens::Flame, 0.55f));
    }
    return torch;
}

Clay Lantern(Glaze light)
{
    Clay lantern;
    lantern.Ball({0, -0.85f, 0}, {0.62f, 0.16f, 0.6f}, Brass).Ball({0, 0.5f, 0}, {0.6f, 0.2f, 0.58f}, Brass);
    lantern.Ball({0, -0.2f, 0}, {0.46f, 0.62f, 0.46f}, light);
    lantern.Limb({-0.5f, -0.8f, 0.1f}, {-0.5f, 0.45f, 0.1f}, 0.06f, 0.06f, Brass);
    lantern.Limb({0.5f, -0.8f, 0.1f}, {0.5f, 0.45f, 0.1f}, 0.06f, 0.06f, Brass);
    // Eight steps of 0.3927 make half a turn, so the handle arches from one side of the cap to the
    // other.
    for (int i = 0; i <= 8; i++) {
        const float angle = 0.3927f * static_cast<float>(i);
        lantern.Ball({0.32f * std::cos(angle), 0.66f + 0.42f * std::sin(angle), 0}, 0.06f, Brass);
    }
    return lantern;
}

Clay Spyglass()
{
    Clay glass;
    // The three tubes lie on nearly one line, each starting where the last ended and wider than it
    // by 0.07, as if drawn out of one another.
    glass.Limb({-1.15f, -0.65f, 0}, {-0.35f, -0.2f, 0}, 0.2f, 0.2f, Brass);
    glass.Limb({-0.35f, -0.2f, 0}, {0.35f, 0.2f, 0}, 0.27f, 0.27f, Glaze(Pens::Red));
    glass.Limb({0.35f, 0.2f, 0}, {1.05f, 0.6f, 0}, 0.34f, 0.34f, Brass);
    glass.Ball({1.2f, 0.68f, 0.15f}, {0.2f, 0.33f, 0.33f}, Glaze(Pens::Water, 0.2f, 0.6f));
    return glass;
}

Clay Lute()
{
    Clay lute;
    lute.Ball({-0.5f, -0.25f, 0}, {0.78f, 0.7f, 0.3f}, {97, 101}).Ball({-0.1f, 0, 0}, {0.5f, 0.42f, 0.28f}, {97, 101});
    lute.Ball({-0.38f, -0.17f, 0.3f}, {0.2f, 0.18f, 0.08f}, {16, 18});
    lute.Limb({0.1f, 0.12f, 0.12f}, {1.05f, 0.72f, 0.1f}, 0.1f, 0.09f, Pens::Wood)
        .Limb({1.05f, 0.72f, 0.1f}, {1.1f, 1.0f, 0}, 0.12f, 0.1f, Pens::Wood);
    lute.Limb({-0.8f, -0.45f, 0.36f}, {1.0f, 0.7f, 0.25f}, 0.03f, 0.03f, Glaze(Pens::Linen, 0.3f));
    return lute;
}

Clay Shield(Glaze rim, Glaze field, Glaze boss)
{
    Clay shield;
    // Each layer is smaller than the one below and reaches further forward, to z = 0.2, 0.35 and
    // 0.55, so that a border of each stays in view.
    shield.Ball({0, 0, -0.1f}, {0.98f, 1.08f, 0.3f}, rim).Ball({0, 0, 0.1f}, {0.76f, 0.84f, 0.25f}, field);
    shield.Ball({0, 0, 0.35f}, {0.26f, 0.28f, 0.2f}, boss);
    return shield;
}

Clay Flask(Glaze liquid, bool round)
{
    Clay flask;
    const Glaze glass(Pens::Water, 0.05f, 0.6f);
    // Only ramp and lift come from the caller; the shine is fixed, so every liquid gleams alike
    // behind the glass.
    const Glaze filled(liquid.ramp, liquid.lift, 0.5f);
    // Both shapes end in a glass shoulder that reaches above y = 0.25, where the shared neck
    // begins. A new shape must do so too, or the neck would float.
    if (round) {
        flask.Ball({0, -0.42f, 0}, {0.72f, 0.66f, 0.66f}, filled).Ball({0, 0.1f, 0}, {0.46f, 0.22f, 0.42f}, glass);
    } else {
        flask.Limb({0, -0.75f, 0}, {0, -0.1f, 0}, 0.45f, 0.42f, filled);
        flask.Ball({0, 0.22f, 0}, {0.4f, 0.18f, 0.38f}, glass);
    }
    flask.Limb({0, 0.25f, 0}, {0, 0.65f, 0}, 0.2f, 0.2f, glass).Ball({0, 0.66f, 0}, {0.27f, 0.07f, 0.27f}, glass);
    flask.Ball({0, 0.85f, 0}, {0.19f, 0.19f, 0.19f}, Pens::Wood);
    return flask;
}

Clay Jar(Glaze clay, Glaze lid)
{
    Clay jar;
    jar.Ball({0, -0.3f, 0}, {0.75f, 0.78f, 0.7f}, clay).Ball({0, 0.4f, 0}, {0.55f, 0.2f, 0.52f}, clay);
    jar.Ball({0, 0.58f, 0}, {0.6f, 0.15f, 0.56f}, lid).Ball({0, 0.76f, 0}, 0.14f, lid);
    return jar;
}

Clay Mug(Glaze clay, Glaze drink)
{
    Clay mug;
    mug.Limb({0, -0.7f, 0}, {0, 0.25f, 0}, 0.56f, 0.58f, clay);
    // The handle spans 1.4 radians to either side of the right, about 160 degrees in all. Its end
    // balls are centred at x = 0.61 and reach into the wall of the mug.
    for (int i = 0; i <= 10; i++) {
        const float angle = -1.4f + 0.28f * static_cast<float>(i);
        mug.Ball({0.55f + 0.38f * std::cos(angle), -0.2f + 0.42f * std::sin(angle), 0}, 0.1f, clay);
    }
    mug.Ball({0, 0.72f, 0.06f}, {0.6f, 0.2f, 0.55f}, drink);
    return mug;
}

Clay Sack(Glaze cloth, Glaze content)
{
    Clay sack;
    sack.Ball({0, -0.42f, 0}, {0.95f, 0.72f, 0.7f}, cloth).Ball({0, 0.25f, 0}, {0.48f, 0.36f, 0.42f}, cloth);
    // Five balls, every second one 0.08 higher, give the gathered mouth above the red tie an
    // uneven edge.
    for (int i = 0; i < 5; i++)
        sack.Ball({-0.36f + 0.18f * static_cast<float>(i), 0.72f + 0.08f * static_cast<float>(i % 2), 0}, 0.2f, cloth);
    sack.Ball({0, 0.44f, 0.05f}, {0.4f, 0.1f, 0.4f}, Pens::Red);
    sack.Ball({0.85f, -0.85f, 0.5f}, {0.2f, 0.16f, 0.16f}, content).Ball({1.1f, -0.95f, 0.4f}, 0.12f, content);
    return sack;
}

Clay Bread()
{
    Clay bread;
    bread.Ball({0, -0.15f, 0}, {1.25f, 0.64f, 0.7f}, Glaze(Pens::Hair, 0.18f));
    for (const float x : {-0.55f, 0.f, 0.55f})
        bread.Limb({x - 0.14f, 0.12f, 0.64f}, {x + 0.18f, 0.32f, 0.45f}, 0.1f, 0.09f, Glaze(Pens::Paper, 0.15f));
    return bread;
}

Clay Bowl(Glaze clay, Glaze food)
{
    Clay bowl;
    bowl.Ball({0, -0.45f, 0}, {1.05f, 0.6f, 0.9f}, clay).Ball({0, -0.95f, 0}, {0.45f, 0.12f, 0.42f}, clay);
    bowl.Ball({0, 0.02f, 0.05f}, {1.08f, 0.18f, 0.92f}, clay).Ball({0, 0.1f, 0.12f}, {0.88f, 0.2f, 0.75f}, food);
    return bowl;
}

Clay Book(Glaze cover, Glaze sign)
{
    Clay book;
    const Quaternion turned = Quaternion::Around({0, 0, 1}, 12);
    const auto board = [&](Vec3 at, Vec3 half, Glaze glaze) { // a flat row of balls with square corners
        // Eleven limbs a fifth of half.x apart. The extra 0.01 keeps the last one when the added
        // steps overshoot by rounding. Half.x must be above zero, or x would never advance.
        for (float x = -half.x; x <= half.x + 0.01f; x += half.x / 5)
            book.Limb(turned * (at + Vec3{x, -half.y, 0}), turned * (at + Vec3{x, half.y, 0}), half.z, half.z, glaze);
    };
    // The pages lie behind the cover and reach x = 0.9 where it ends at 0.81, so a strip of them
    // shows at the right.
    board({0.1f, -0.1f, -0.12f}, {0.66f, 0.84f, 0.14f}, Page);
    board({0, 0, 0.1f}, {0.68f, 0.86f, 0.13f}, cover);
    book.Limb(turned * Vec3{-0.7f, -0.86f, 0.1f}, turned * Vec3{-0.7f, 0.86f, 0.1f}, 0.17f, 0.17f,
              Glaze(cover.ramp, cover.lift - 0.15f));
    // Only the centre is turned with the book. The half sizes stay upright, which hardly shows on
    // a sign that is nearly round.
    book.Ball(turned * Vec3{0.05f, 0.1f, 0.25f}, {0.3f, 0.32f, 0.08f}, sign);
    for (const float y : {-0.72f, 0.72f})
        book.Ball(turned * Vec3{0.6f, y, 0.2f}, 0.13f, Brass);
    return book;
}

Clay Scroll(Glaze seal)
{
    Clay scroll;
    scroll.Limb({-0.95f, -0.5f, 0}, {0.95f, 0.5f, 0}, 0.36f, 0.36f, Page);
    for (const float side : {-1.f, 1.f})
        scroll.Ball({side * 1.08f, side * 0.57f, 0}, {0.2f, 0.3f, 0.3f}, Glaze(Pens::Paper, -0.15f));
    scroll.Ball({0, 0, 0.1f}, {0.14f, 0.42f, 0.38f}, Pens::Red).Ball({0.06f, -0.12f, 0.42f}, 0.18f, seal);
    return scroll;
}

Clay Note(Glaze ink)
{
    Clay note;
    const Quaternion turned = Quaternion::Around({0, 0, 1}, -9);
    // The strips run from -0.85 to 0.85, and the limit of 0.86 leaves room for rounding in the
    // sum, so the right edge isn't lost.
    for (float x = -0.85f; x <= 0.86f; x += 0.17f)
        note.Limb(turned * Vec3{x, -0.85f, 0}, turned * Vec3{x, 0.85f, 0}, 0.12f, 0.12f, Page);
    for (int i = 0; i < 5; i++) {
        const float y = 0.6f - 0.28f * static_cast<float>(i);
        // The fifth line stops at x = 0.1, like the end of a paragraph. The ink lies at z = 0.13,
        // just in front of the page's surface at 0.12.
        note.Limb(turned * Vec3{-0.66f, y, 0.13f}, turned * Vec3{i == 4 ? 0.1f : 0.66f, y, 0.13f}, 0.08f, 0.08f, ink);
    }
    return note;
}

// One unit is one pixel in x, while rows are scaled so that the font's height makes 10 units. The
// text is read byte by byte, and the font must have a glyph for each byte.
Clay Lettering(std::string_view text, const FontResource& font, Glaze glaze)
{
    constexpr float thick = 0.74f;
    const float rowHeight = 10 / static_cast<float>(font.Height);
    Clay letters;
    int left = 0;
    for (const char letter : text) {
        const FontGlyph& glyph = *font.GlyphFor(static_cast<unsigned char>(letter));
        for (int y = 0; y < font.Height; y++) {
            for (int x = 0; x < glyph.Width; x++) {
                const int first = x;
                // Joins a run of set pixels into one limb: pixels 2 to 4 give first = 2 and x = 5,
                // and a limb from 2 to 4. The outer loop then steps over pixel 5, already known to
                // be unset. IsSet must be false at x = Width, since that is what ends a run at the
                // glyph's edge.
                while (glyph.IsSet(x, y))
                    x++;
                const float down = -rowHeight * static_cast<float>(y);
                if (x > first)
                    letters.Limb({static_cast<float>(left + first), down, 0},
                                 {static_cast<float>(left + x - 1), down, 0}, thick, thick, glaze);
            }
        }
        left += glyph.Width;
    }
    Clay centred;
    // Sets the origin in the middle of ink that runs from 0 to left - 2, as when the last glyph
    // ends in one empty column: a left of 20 shifts by -9. Upwards, the part above the baseline is
    // centred, so descenders hang lower.
    centred.Add(letters,
                Affine::Of({-static_cast<float>(left - 2) / 2, rowHeight * static_cast<float>(font.Baseline) / 2, 0},
                           {}, {1, 1, 1}));
    return centred;
}

} // namespace Quillmere::Sample::Things
