/*
 * Shapes the heads and shoulders of the speakers from a table of settings and draws them in two
 * sizes. Bust builds a head in a Clay of its own, lets AddEyes, AddMouth, AddHair and AddHeadwear
 * add to it in the head's own coordinates, and then sets it, scaled, on the body from AddBody. The
 * dialogue pictures are registered by a loop over the whole table while the program starts; the
 * HEADS set uses the first six rows. Both go by position, so the order of the table decides whose
 * picture has which number.
 */
#include "sample/art/Clay.hpp"
#include "sample/art/Gallery.hpp"
#include "sample/art/Surfaces.hpp"
#include "sample/art/Tone.hpp"

// The faces of those who speak, as busts for dialogues and as small heads for the party's bar.

namespace Quillmere::Sample {

namespace {

enum class Hair { Short, Long, Bun, Curls, Bald, Tail };
enum class Headwear { None, Hood, Cap, CookHat, WitchHat, Kerchief };

// Rows of the table name only what differs from these defaults. Designated initializers must
// follow the order of declaration, so moving a field here means moving it in the rows too.
struct Face {
    // A row that sets its own skin replaces the whole glaze, so this lift of 0.1 holds only for
    // rows that leave skin out.
    Glaze skin{Pens::Skin, 0.1f};
    Ramp hair = Pens::Hair;
    Ramp coat = Pens::Blue;
    Ramp trim = Pens::Straw;
    Hair style = Hair::Short;
    Headwear headwear = Headwear::None;
    Ramp eyes = Pens::Blue;
    bool beard = false;
    bool moustache = false;
    // Lifts the corners of the mouth and tilts the brows, which are level at 0.5; the table uses
    // 0.1 to 1.
    float smile = 0.5f;
    float width = 1; // width of the whole head
    float nose = 1;
    // Taller eyes, thinner brows and a rounder jaw, on a smaller head that sits lower.
    bool child = false;
    bool asleep = false;
};

// Stands apart from the table because two rows need it: the seventh as it is, and the last as a
// sleeping copy.
const Face Yarrow{.hair = {153, 159},
                  .coat = {70, 65},
                  .trim = Pens::Flame,
                  .style = Hair::Long,
                  .eyes = Pens::Water,
                  .beard = true,
                  .smile = 0.4f,
                  .nose = 1.2f};

// Row i is actor i + 1 in the dialogue pictures, and rows 0 to 5 are also pictures 0 to 5 of
// HEADS. A row put in between would shift the numbers of all that follow, so new faces belong at
// the end.
const Face Faces[] = {
    // Tansy, Borage, Sorrel, Anise, Teasel, Dill
    {.hair = {57, 62},
     .coat = Pens::Ember,
     .trim = Pens::Linen,
     .style = Hair::Tail,
     .eyes = Pens::Green,
     .smile = 0.7f},
    {.hair = {26, 31},
     .coat = Pens::Blue,
     .trim = Pens::Wood,
     .headwear = Headwear::Cap,
     .beard = true,
     .smile = 0.2f,
     .width = 1.1f,
     .nose = 1.35f},
    {.hair = {56, 60},
     .coat = Pens::Linen,
     .trim = Pens::Ember,
     .style = Hair::Curls,
     .eyes = Pens::Wood,
     .smile = 0.4f,
     .width = 0.94f,
     .nose = 0.85f},
    {.hair = {241, 246},
     .coat = Pens::Plum,
     .trim = Pens::Straw,
     .style = Hair::Long,
     .headwear = Headwear::WitchHat,
     .eyes = Pens::Magic,
     .smile = 0.3f,
     .width = 0.95f},
    {.hair = Pens::Ember,
     .coat = Pens::Green,
     .trim = Pens::Linen,
     .style = Hair::Short,
     .eyes = Pens::Green,
     .smile = 0.9f,
     .width = 0.92f,
     .nose = 1.1f},
    {.skin = {48, 54},
     .hair = {56, 59},
     .coat = Pens::Blue,
     .trim = Pens::Linen,
     .style = Hair::Short,
     .headwear = Headwear::CookHat,
     .eyes = Pens::Wood,
     .moustache = true,
     .smile = 0.8f,
     .width = 1.08f},
    // Yarrow, Caraway, Pepper, Chervil, Mustard, Juniper
    Yarrow,
    {.hair = Pens::Hair,
     .coat = Pens::Green,
     .trim = Pens::Linen,
     .style = Hair::Bald,
     .eyes = Pens::Wood,
     .moustache = true,
     .smile = 0.9f,
     .width = 1.14f,
     .nose = 1.2f},
    {.skin = {48, 53},
     .hair = {24, 27},
     .coat = Pens::Plum,
     .trim = Pens::Flame,
     .style = Hair::Bun,
     .eyes = Pens::Wood,
     .smile = 0.1f,
     .width = 0.95f,
     .nose = 1.1f},
    {.hair = {26, 31},
     .coat = Pens::Linen,
     .trim = Pens::Flame,
     .headwear = Headwear::Hood,
     .eyes = Pens::Blue,
     .smile = 0.6f},
    {.skin = {49, 54},
     .hair = {24, 28},
     .coat = {24, 30},
     .trim = Pens::Wood,
     .headwear = Headwear::Kerchief,
     .eyes = Pens::Green,
     .beard = true,
     .smile = 0.3f,
     .width = 1.12f,
     .nose = 1.25f},
    {.hair = Pens::Straw,
     .coat = Pens::Newt,
     .trim = Pens::Straw,
     .style = Hair::Tail,
     .eyes = Pens::Blue,
     .smile = 1,
     .nose = 0.6f,
     .child = true},
    [] {
        // Changes a copy, so the waking face keeps its open eyes. Being the thirteenth row, the
        // sleeper becomes ACT013.
        Face sleeper = Yarrow;
        sleeper.asleep = true;
        return sleeper;
    }(),
};

// Works on its own copy of the glaze, so the face keeps its skin. The change adds to the lift
// already there: 0.1 with -0.15 gives -0.05.
Glaze Lighter(Glaze glaze, float by)
{
    glaze.lift += by;
    return glaze;
}

// Takes only colours from the face, since width and childhood change the head alone.
void AddBody(Clay& clay, const Face& face)
{
    clay.Ball({0, -2.3f, -0.2f}, {1.55f, 1.2f, 0.85f}, face.coat);
    for (const float side : {-1.f, 1.f})
        clay.Limb({side * 0.5f, -1.5f, -0.15f}, {side * 1.35f, -2.3f, -0.1f}, 0.42f, 0.55f, face.coat);
    clay.Limb({0, -0.8f, -0.05f}, {0, -1.45f, 0.02f}, 0.42f, 0.46f,
              Lighter(face.skin, -0.15f)); // in the shade of the chin
    // The collar falls open in front.
    for (const float side : {-1.f, 1.f}) {
        // Both halves of a side start at the same point beside the neck; this one runs down to the
        // front, the next one round to the back.
        clay.Limb({side * 0.62f, -1.2f, -0.2f}, {side * 0.12f, -1.75f, 0.62f}, 0.17f, 0.12f, face.trim);
        clay.Limb({side * 0.62f, -1.2f, -0.2f}, {side * 0.2f, -1.12f, -0.6f}, 0.17f, 0.17f, face.trim);
    }
    clay.Ball({0, -2.15f, 0.68f}, 0.1f, Glaze(Pens::Straw, 0.1f, 0.6f));
}

// The parts of an open eye are stacked by depth, each reaching a little further forward than the
// last: the white to 0.86, the iris to 0.895, the pupil to 0.92 and the glint to about 0.95.
// Moving one back would bury it in its neighbour.
void AddEyes(Clay& clay, const Face& face)
{
    // Stretches heights only, so a child's eyes are rounder but no wider.
    const float size = face.child ? 1.25f : 1;
    for (const float side : {-1.f, 1.f}) {
        const Vec3 eye{side * 0.36f, 0.18f, 0.76f};
        if (face.asleep) {
            clay.Ball(eye, {0.21f, 0.145f, 0.1f}, Lighter(face.skin, 0.05f));
        } else {
            clay.Ball(eye, {0.21f, 0.145f * size, 0.1f}, Glaze(Pens::Linen, 0.35f));
            // The shift of -0.02 is not mirrored by side, so both eyes look the same way; the
            // glint is likewise on the same side of both.
            clay.Ball(eye + Vec3{-0.02f, 0, 0.085f}, {0.1f, 0.125f * size, 0.05f}, Glaze(face.eyes, -0.12f));
            clay.Ball(eye + Vec3{-0.02f, -0.01f, 0.12f}, {0.055f, 0.075f * size, 0.04f}, Glaze({16, 17}, -0.4f));
            clay.Ball(eye + Vec3{-0.06f, 0.06f, 0.15f}, 0.036f, Glaze(Pens::Cloud, 0.6f));
        }
        // The ends of an open lid are at 0.08 and its middle at 0.15, which makes an arch. Asleep,
        // the ends are at 0 and the middle at -0.1, so the line hangs down.
        const float lid = (face.asleep ? -0.1f : 0.15f) * size; // height of the lid's middle
        for (const float end : {-0.2f, 0.2f})
            clay.Limb(eye + Vec3{end, face.asleep ? 0 : 0.08f * size, 0.04f}, eye + Vec3{0, lid, 0.08f}, 0.04f, 0.045f,
                      Glaze({16, 18}, -0.2f));
        // Multiplying by side mirrors the tilt. With a smile of 0.1 the inner ends of both brows
        // sink by 0.02 and the outer ends rise by as much, a frown; with a smile of 1 the inner
        // ends rise by 0.025.
        const float worry = side * 0.05f * (face.smile - 0.5f);
        clay.Limb(eye + Vec3{-0.22f, 0.31f + worry, 0.06f}, eye + Vec3{0.22f, 0.31f - worry, 0.06f},
                  face.child ? 0.045f : 0.065f, 0.055f, Glaze(face.hair, -0.18f));
    }
}

void AddMouth(Clay& clay, const Face& face)
{
    // The middle of the mouth stays at -0.54 and only the corners move: a smile of 0.9 raises them
    // by 0.081, one of 0.1 by just 0.009.
    const float corner = 0.09f * face.smile;
    const Glaze lips({81, 85}, -0.05f);
    for (const float side : {-1.f, 1.f})
        clay.Limb({0, -0.54f, 0.86f}, {side * 0.25f, -0.54f + corner, 0.76f}, 0.055f, 0.035f, lips);
    clay.Ball({0, -0.6f, 0.84f}, {0.14f, 0.05f, 0.06f}, Glaze(82, 87));
    // A beard brings a moustache with it, so rows with a beard need not ask for both.
    if (face.moustache || face.beard) {
        for (const float side : {-1.f, 1.f})
            clay.Limb({side * 0.04f, -0.36f, 0.95f}, {side * 0.42f, -0.46f, 0.72f}, 0.1f, 0.06f,
                      Glaze(face.hair, 0.05f));
    }
    if (face.beard) {
        clay.Ball({0, -0.88f, 0.42f}, {0.52f, 0.42f, 0.42f}, face.hair);
        clay.Ball({0, -1.2f, 0.5f}, {0.34f, 0.42f, 0.28f}, face.hair);
        // Whiskers from beside the ears to the chin, which join the beard to the hair.
        for (const float side : {-1.f, 1.f})
            clay.Limb({side * 0.82f, 0.05f, 0.12f}, {side * 0.46f, -0.78f, 0.46f}, 0.18f, 0.28f, face.hair);
    }
}

void AddHair(Clay& clay, const Face& face)
{
    // The hood covers all hair, so the style of a hooded face has no effect. A beard still shows,
    // because AddMouth makes it.
    if (face.headwear == Headwear::Hood)
        return;
    // Leaves before the crown and the forelocks are made; only the hair at the sides remains.
    if (face.style == Hair::Bald) {
        for (const float side : {-1.f, 1.f})
            clay.Ball({side * 0.84f, 0.2f, -0.25f}, {0.17f, 0.42f, 0.5f}, face.hair);
        return;
    }
    // Lowers the top of the hair from 1.46 to about 1.32 under a hat, so that it does not poke
    // through.
    const float crown = face.headwear == Headwear::None ? 1 : 0.82f; // hats need room
    clay.Ball({0, 0.68f, -0.22f}, {0.98f, 0.78f * crown, 0.92f * crown}, face.hair);
    // Locks over the forehead, combed to one side.
    for (int i = 0; i < 6; i++) {
        // The tips run from -0.62 to 0.63, but the roots only from -0.03 to about 0.6, so the
        // locks fan out from a parting. The term with x * x draws the outer tips back along the
        // curve of the forehead.
        const float x = -0.62f + 0.25f * static_cast<float>(i);
        clay.Limb({x * 0.5f + 0.28f, 1.2f * crown - 0.12f * (1 - crown), 0.2f},
                  {x, 0.72f - 0.05f * static_cast<float>(i % 2), 0.78f - 0.35f * x * x}, 0.2f, 0.1f,
                  Glaze(face.hair, 0.04f * static_cast<float>(i % 3)));
    }
    for (const float side : {-1.f, 1.f})
        clay.Ball({side * 0.86f, 0.42f, -0.08f}, {0.16f, 0.5f, 0.4f}, face.hair);
    switch (face.style) {
    case Hair::Long:
        for (const float side : {-1.f, 1.f})
            for (int i = 0; i < 3; i++)
                clay.Limb(
                    {side * 0.88f, 0.4f, -0.1f - 0.2f * static_cast<float>(i)},
                    {side * (0.98f - 0.06f * static_cast<float>(i)), -1.65f, 0.28f - 0.3f * static_cast<float>(i)},
                    0.24f, 0.16f, Glaze(face.hair, 0.05f * static_cast<float>(i % 2)));
        break;
    case Hair::Bun:
        clay.Ball({0.1f, 1.5f, -0.35f}, 0.42f, face.hair);
        break;
    case Hair::Tail: // over the shoulder
        // Each ball is lower and smaller than the one before, from a radius of 0.27 down to 0.145,
        // so together they taper to a tip.
        for (int i = 0; i < 6; i++) {
            const float down = static_cast<float>(i);
            clay.Ball({-0.92f - 0.06f * down, -0.25f - 0.27f * down, 0.05f + 0.1f * down}, 0.27f - 0.025f * down,
                      Glaze(face.hair, 0.06f * static_cast<float>(i % 2)));
        }
        // The tie, a flat disc just wider than the first ball of the tail, so that it shows as a
        // band around it.
        clay.Ball({-0.95f, -0.15f, 0.02f}, {0.3f, 0.08f, 0.28f}, face.trim);
        break;
    case Hair::Curls:
        // Fifteen steps of 0.42 make 6.3, about a full circle, so the last curl comes back to the
        // angle of the first, but in the upper row, as odd curls sit at 0.95 and even ones at 0.6.
        for (int i = 0; i < 16; i++) {
            const float angle = 0.42f * static_cast<float>(i) - 0.2f;
            const float high = i % 2 ? 0.95f : 0.6f;
            clay.Ball(
                {1.0f * std::cos(angle), high + 0.35f * std::abs(std::sin(angle)), 0.72f * std::sin(angle) - 0.15f},
                0.29f, Glaze(face.hair, 0.05f * static_cast<float>(i % 3)));
        }
        break;
    // Short hair is just the crown, locks and sides made above, and bald heads have already
    // returned.
    case Hair::Short:
    case Hair::Bald:
        break;
    }
}

void AddHeadwear(Clay& clay, const Face& face)
{
    switch (face.headwear) {
    case Headwear::Hood:
        clay.Ball({0, 0.42f, -0.4f}, {1.12f, 1.2f, 0.95f}, face.coat)
            .Limb({0, 1.2f, -0.35f}, {0, 1.72f, -1.75f}, 0.62f, 0.08f, face.coat); // its point falls back
        // The balls lie so close that they merge into one rim. The angles go 0.35 beyond a half
        // circle at both ends, which brings the rim down past the sides of the face.
        for (int i = 0; i <= 60; i++) { // from a shoulder over the head to the other one
            const float angle = std::lerp(-0.35f, 3.49f, static_cast<float>(i) / 60);
            const float up = std::sin(angle);
            // The eighth power keeps the extra height near the very top: 0.14 where up is 1, but
            // only about 0.02 where it is 0.8. That gives the rim a soft peak.
            const Vec3 edge{0.98f * std::cos(angle), 0.3f + 1.08f * up + 0.14f * std::pow(std::max(0.f, up), 8.f),
                            0.25f + 0.2f * up};
            clay.Ball(edge, {0.2f, 0.2f, 0.42f}, face.coat)
                .Ball(edge + Vec3{0, 0, 0.4f}, 0.07f, Glaze(face.trim, -0.15f));
        }
        for (const float side : {-1.f, 1.f})
            clay.Limb({side * 0.96f, 0, 0.15f}, {side * 0.6f, -1.35f, 0.35f}, 0.3f, 0.3f, face.coat)
                .Limb({side * 0.92f, -0.02f, 0.5f}, {side * 0.5f, -1.3f, 0.66f}, 0.07f, 0.07f,
                      Glaze(face.trim, -0.15f));
        clay.Ball({0, -1.6f, -0.05f}, {1.4f, 0.42f, 0.85f}, Glaze(face.coat, 0.05f)); // and lies on both
        break;
    case Headwear::Cap:
        clay.Ball({0, 0.98f, -0.12f}, {1.1f, 0.55f, 1.05f}, face.trim);
        clay.Ball({0, 0.72f, 0.72f}, {0.75f, 0.1f, 0.5f}, Glaze(face.trim, -0.08f));
        clay.Ball({0, 1.0f, 0.9f}, 0.15f, Glaze(Pens::Straw, 0.1f, 0.7f));
        break;
    case Headwear::CookHat:
        clay.Limb({0, 0.95f, -0.08f}, {0, 1.25f, -0.1f}, 0.95f, 0.9f, Glaze(Pens::Linen, 0.1f));
        // Nine puffs at steps of 0.7 leave a gap of about 0.68 before the first again, so the ring
        // looks even.
        for (int i = 0; i < 9; i++) {
            const float angle = 0.7f * static_cast<float>(i);
            clay.Ball({0.62f * std::cos(angle), 1.5f, 0.55f * std::sin(angle) - 0.1f}, 0.42f,
                      Glaze(Pens::Linen, 0.14f));
        }
        break;
    case Headwear::WitchHat:
        clay.Ball({0, 0.92f, 0}, {1.6f, 0.13f, 1.4f}, face.coat);
        clay.Limb({0, 1.0f, -0.05f}, {0.2f, 2.3f, -0.3f}, 0.88f, 0.3f, face.coat);
        // The band is wider than the foot of the cone, 0.93 against 0.88, or it would vanish
        // inside.
        clay.Ball({0, 1.08f, -0.03f}, {0.93f, 0.14f, 0.93f}, face.trim);
        clay.Ball({0, 1.1f, 0.9f}, {0.2f, 0.16f, 0.1f}, Glaze(Pens::Iron, 0.2f, 0.8f));
        break;
    case Headwear::Kerchief:
        clay.Ball({0, 0.85f, -0.12f}, {1.02f, 0.66f, 0.98f}, Pens::Red);
        clay.Ball({0.95f, 0.5f, -0.3f}, {0.2f, 0.18f, 0.2f}, Pens::Red);
        clay.Limb({1.0f, 0.45f, -0.3f}, {1.25f, -0.1f, -0.2f}, 0.13f, 0.06f, Pens::Red);
        break;
    case Headwear::None:
        break;
    }
}

Clay Bust(const Face& face)
{
    Clay head;
    head.Ball({0, 0.3f, 0}, {0.88f, 1.04f, 0.86f}, Lighter(face.skin, 0.08f));
    head.Ball({0, -0.35f, 0.2f}, {face.child ? 0.64f : 0.56f, 0.5f, 0.58f}, Lighter(face.skin, 0.16f));
    for (const float side : {-1.f, 1.f}) {
        head.Ball({side * 0.44f, -0.16f, 0.56f}, {0.26f, 0.22f, 0.22f}, Lighter(face.skin, 0.12f));
        head.Ball({side * 0.9f, 0.12f, -0.02f}, {0.12f, 0.24f, 0.16f}, Lighter(face.skin, -0.04f));
    }
    head.Limb({0, 0.2f, 0.84f}, {0, -0.1f, 0.98f}, 0.08f, 0.13f * face.nose, face.skin);
    head.Ball({0, -0.13f, 1.0f}, {0.16f * face.nose, 0.12f * face.nose, 0.14f}, Lighter(face.skin, 0.05f));
    AddEyes(head, face);
    AddMouth(head, face);
    AddHair(head, face);
    AddHeadwear(head, face);

    // The body has a Clay of its own so that the scaling below touches only the head with its hair
    // and hat.
    Clay bust;
    AddBody(bust, face);
    const float size = face.child ? 0.92f : 1;
    // Width stretches sideways only: 1.14 gives {1.14, 1, 1}. A child's head shrinks to 0.92 and
    // moves down by 0.35, so that it still meets the neck.
    bust.Add(head, Affine::Of({0, face.child ? -0.35f : 0, 0}, {}, {face.width * size, size, size}));
    return bust;
}

const View BustView{.foot = {36, 42}, .scale = 15.5f, .turn = 22, .tilt = 3, .outline = 16};

/// "ACT001" and so on for dialogues; the party's own page has another view of each member.
const bool portraitsAdded = [] {
    // Globals of one file are initialized in the order of their definition, so this must stay
    // below Faces and BustView.
    for (int actor = 1; actor <= static_cast<int>(std::size(Faces)); actor++) {
        const Face& face = Faces[actor - 1];
        const auto add = [&](const std::string& name, float turn, int height) {
            SetAdded(name, {{1, 72, height}});
            // The drawing holds a reference to its row, which lives as long as the program, but a
            // copy of turn, which ends with the call to add.
            DrawingAdded(
                __FILE__,
                [&face, turn](Picture& to, int) {
                    View view = BustView;
                    view.turn = turn;
                    Bust(face).DrawOn(to, view);
                },
                name, 0);
        };
        add(fmt::format("ACT{:03}", actor), -20, 84);
        if (actor <= 6)
            add(fmt::format("ACT{:03}A", actor), 10, 72); // the member's skills stand below the picture
    }
    return true;
}();

// Pictures 0 to 5 are heads, 6 is an empty niche and 7 to 11 are the rings of light.
PICTURES("HEADS", {12, 56, 45});

/// A niche in the frame, with light from above.
void DrawNiche(Picture& to, int seed)
{
    for (int y = 0; y < to.height; y++) {
        for (int x = 0; x < to.width; x++) {
            // Light falls from 0.62 at the top by nearly 0.5 towards the bottom, and by up to
            // 0.125 more at the left and right edges.
            const double side = std::abs(x - to.width / 2.0) / to.width;
            const double light =
                0.62 - 0.5 * y / to.height - 0.5 * side * side + 0.16 * (Clouds(x / 9.0, y / 7.0, seed) - 0.5);
            to.Set(x, y, Tone(Pens::Slate, light, x, y));
        }
    }
    Bevel(to, {0, 0, to.width, to.height}, Pens::Slate, true);
}

DRAW("HEADS", 0, 5)
{
    DrawNiche(to, number);
    Bust(Faces[number]).DrawOn(to, {.foot = {28, 25}, .scale = 12.5f, .turn = -16, .tilt = 3});
    // Drawn again because the bust covers the lower edge: the body reaches 3.5 units below the
    // foot point, about 44 pixels, far beyond the picture's end.
    Bevel(to, {0, 0, to.width, to.height}, Pens::Slate, true);
}

DRAW("HEADS", 6)
{
    DrawNiche(to, number);
}

// A ring of light round the member whose turn it is; it grows brighter from picture to picture.
DRAW("HEADS", 7, 11)
{
    // Runs from 0 to 4. The middle one of the three outlines goes from pen 4 to 7, where it is
    // capped, and those beside it from 2 to 6.
    const int glow = number - 7;
    for (int i = 0; i < 3; i++)
        Outline(to, Area{0, 0, to.width, to.height}.Inside(i),
                Pens::Fire.At(std::min(7, 3 + glow + (i == 1 ? 1 : -1))));
}

} // namespace

} // namespace Quillmere::Sample
