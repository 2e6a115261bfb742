/*
 * Paints the book's pages, the chapters' views and name cards, the contents, and the capitals and
 * vignettes between the text. Full pages start with Page, which lays the parchment and tears its
 * edge, and other things go on top. Night scenes are built in layers: sky and hills go straight
 * onto the picture, while things are drawn by day on a second picture, darkened by Nightfall and
 * then laid over. Whatever shines is drawn after that, or it would be darkened too. Vignette runs
 * such a scene on a picture of its own and copies only a ragged middle.
 */
#include "engine/base/Numbers.hpp"
#include "sample/art/Gallery.hpp"
#include "sample/art/Tone.hpp"
#include "sample/art/people/People.hpp"
#include "sample/art/places/LampHill.hpp"
#include "sample/art/places/Landscape.hpp"
#include "sample/art/screens/Letters.hpp"
#include "sample/art/things/Furniture.hpp"
#include "sample/art/things/Things.hpp"

// Pages of the old book. Each is straight where it is bound, on the left, and torn on the right: black beyond the edge.

namespace Quillmere::Sample {

namespace {

// The edge is found anew for each row, and torn sets how deep its slow bends may cut into the
// page.
void Page(Picture& to, double tone, int seed, double torn = 7)
{
    Parchment(to, {0, 0, to.width, to.height}, tone, seed);
    for (int y = 0; y < to.height; y++) {
        // y / 2 is a whole number, so the fine jags are two rows high.
        const double edge = to.width - 2 - torn * Clouds(y / 17.0, 1, seed, 4) - 2 * Speckle(0, y / 2, seed);
        // Starts a little inside the edge to paint a rim. With an edge at 310.4, columns 308 and
        // 309 get the lighter tone, 310 the dark one, and 311 onwards is black.
        for (int x = Floor(edge) - 2; x < to.width; x++)
            to.Set(x, y, x >= edge ? Pens::Ink : Tone(Pens::Paper, x >= edge - 1 ? 0.05 : 0.4, x, y));
    }
}

} // namespace

void TalkPage(Picture& to)
{
    Page(to, 0.42, 11, 1); // the view of the world reaches far to the right
}

namespace {

/// A line of ink that swells and thins like a pen's.
void Stroke(Picture& to, int x, int y, int length, Pen ink)
{
    // The second row of ink covers only the middle half: for a length of 96, i from 25 to 71.
    for (int i = 0; i < length; i++) {
        to.Set(x + i, y, ink);
        if (std::abs(2 * i - length) < length / 2)
            to.Set(x + i, y + 1, ink);
    }
}

// Grows a frame of vine along all four sides of an area. The clay is modelled from the upper left
// corner, with y falling downwards, and drawn in one go at the end.
void Vines(Picture& to, Area area)
{
    Clay vine;
    const auto leaf = [&](float x, float y, int i) {
        const float side = i % 2 ? 1.f : -1.f;
        vine.Ball({x + 0.25f * side, y + 0.3f * side, 0}, {0.45f, 0.24f, 0.1f}, Glaze(Pens::Green, 0.05f),
                  Quaternion::Around({0, 0, 1}, 40 + 37.f * static_cast<float>(i)));
        if (i % 5 == 0)
            vine.Ball({x, y, 0.3f}, 0.24f, Glaze(Pens::Red, 0.1f, 0.4f));
    };
    // A unit counts as 7.2 pixels across and 6 down, so an area of 286 by 172 reaches to about
    // 39.7 and -28.7.
    const float right = static_cast<float>(area.width) / 7.2f;
    const float down = -static_cast<float>(area.height) / 6;
    // Runs on through both loops, so the leaves keep changing sides and every fifth step has a
    // berry. Opposite sides share a number.
    int i = 0;
    for (float x = 0; x <= right; x += 0.8f, i++)
        for (const float y : {0.f, down}) {
            // A step of 0.8 moves the sine on by 1.6, so each piece ends where the next one
            // begins.
            vine.Limb({x, y + 0.15f * std::sin(x * 2), 0}, {x + 0.8f, y + 0.15f * std::sin(x * 2 + 1.6f), 0}, 0.1f,
                      0.1f, Pens::Green);
            leaf(x, y, i);
        }
    for (float y = 0; y >= down; y -= 0.8f, i++)
        for (const float x : {0.f, right}) {
            // Here y falls by 0.8 a step, so the sine goes back by 1.6 to meet the next piece.
            vine.Limb({x + 0.15f * std::sin(y * 2), y, 0}, {x + 0.15f * std::sin(y * 2 - 1.6f), y - 0.8f, 0}, 0.1f,
                      0.1f, Pens::Green);
            leaf(x, y, i);
        }
    vine.DrawOn(
        to, {.foot = {static_cast<float>(area.x), static_cast<float>(area.y)}, .scale = 6, .tilt = 0, .outline = 32});
}

DRAW("DIALOG")
{
    TalkPage(to);
}

// The chapters' book
DRAW("BOOK")
{
    Page(to, 0.8, 12, 14);
    // Moves each pen to the same step of another ramp: the third above the darkest paper becomes
    // BookPaper.At(3). The black beyond the edge must stay out of this, as it isn't on the paper's
    // ramp.
    for (Pen& pen : to.pens) {
        if (pen != Pens::Ink)
            pen = Pens::BookPaper.At(pen - Pens::Paper.dark);
    }
}

DRAW("BLANK")
{
    Page(to, 0.72, 13);
}

DRAW("CREDITS")
{
    // The same tone and seed as for BLANK, so both have the same paper and the same torn edge.
    Page(to, 0.72, 13);
    Vines(to, {12, 12, 286, 172});
}

// The first page of a chapter, with a picture of its own
constexpr Area ChapterView{70, 22, 176, 84};

DRAW("CHAPTER")
{
    Page(to, 0.74, 14);
    // The frames lie outside the view, so a picture of the view's size fits in without covering
    // them.
    Outline(to, ChapterView.Inside(-1), Pens::Shadow);
    Outline(to, ChapterView.Inside(-3), Pens::Brown);
    // Both strokes have their middle at column 158, as the view above them has: 110 + 96 / 2 and
    // 70 + 176 / 2.
    Stroke(to, 110, 130, 96, Pens::Shadow);
    Stroke(to, 110, 185, 96, Pens::Shadow);
}

/// The boat comes home.
void HillOverTheLake(Picture& to, bool burns)
{
    // The foot of the hill and the upper edge of the lake share this row, so they have to move
    // together.
    constexpr int shore = 62;
    const Area whole{0, 0, to.width, to.height}, lake{0, shore, to.width, to.height - shore};
    Sky(to, {0, 0, to.width, 56}, Hour::Night, 3);
    Draw(to, whole, {.crest = 52, .height = 10, .length = 40, .ramp = {223, 219}, .tone = 0.6, .seed = 4});
    DrawByNight(to, {0, 0, to.width, shore}, LampHill{.x = 118, .shore = shore, .size = 0.56f, .burns = burns});
    Lake(to, lake, Hour::Night, 6);
    if (burns)
        Sparkle(to, lake, 118, 7);
    // The boat needs its own picture, because Nightfall would otherwise darken the sky and the
    // lake again, which are already painted as night.
    Picture boat(to.width, to.height);
    Boat(true).DrawOn(boat, {.foot = {38, 76}, .scale = 7, .turn = 15});
    Nightfall(boat);
    Lay(to, boat, 0, 0);
}

// The dark hill, the quarry by night, a day like others, the lamp burns
PICTURES("CHAPTER", {4, ChapterView.width, ChapterView.height});
DRAW("CHAPTER", 0)
{
    HillOverTheLake(to, false);
}
DRAW("CHAPTER", 1)
{
    const Area whole{0, 0, to.width, to.height};
    Sky(to, {0, 0, to.width, 60}, Hour::Night, 8);
    Draw(to, whole, {.crest = 44, .height = 14, .length = 40, .ramp = {223, 219}, .tone = 0.5, .seed = 22});
    // All that the lamp should light is gathered here and darkened once, with the lamp as the only
    // beacon.
    Picture land(to.width, to.height);
    Meadow(land, {0, 52, to.width, 32}, {224, 229}, 0.35, 23);
    Road(land, {0, 60, to.width, 24}, 128, 52, 60, 24);
    QuarryMouth().DrawOn(land, {.foot = {132, 66}, .scale = 11});
    FinePine(4).DrawOn(land, {.foot = {24, 70}, .scale = 10});
    FinePine(7).DrawOn(land, {.foot = {50, 62}, .scale = 7.5f});
    const Beacon lamp{111, 46, 62};
    Nightfall(land, std::span(&lamp, 1));
    Lay(to, land, 0, 0);
    // The glow, the hook and the lantern come after the land is laid down, so the night doesn't
    // dim them.
    Glow(to, whole, lamp.x, lamp.y, 30);
    Fill(to, {111, 37, 1, 5}, Pens::Earth.dark); // it hangs from the beam
    Things::Lantern(Glaze(Pens::Fire, 0.5f)).DrawOn(to, {.foot = {111, 46}, .scale = 4, .tilt = 0});
}
DRAW("CHAPTER", 2)
{
    // By day nothing has to be darkened, so everything goes straight onto the picture, from back
    // to front.
    const Area whole{0, 0, to.width, to.height};
    Sky(to, {0, 0, to.width, 56}, Hour::Day, 9);
    Draw(to, whole, {.crest = 44, .height = 10, .length = 40, .ramp = Pens::FarHill, .tone = 0.6, .seed = 32});
    Meadow(to, {0, 50, to.width, 34}, Pens::FarGrass, 0.6, 33);
    Road(to, {0, 52, to.width, 32}, 96, 70, 70, 34);
    Oak(3).DrawOn(to, {.foot = {136, 74}, .scale = 11});
}
DRAW("CHAPTER", 3)
{
    HillOverTheLake(to, true);
}

// Only chapters that the contents list stand here. The card "Another Day" has no line there, so
// cards and chapters are counted differently.
constexpr std::string_view Chapters[] = {"No Light on the Hill", "Salt for Supper", "The Lamp Burns"};

// The chapters' names for these pages
PICTURES("CARDS", {4, 176, 14});
DRAW("CARDS", 0, 3)
{
    // Cards 0 and 1 take the names with the same index, card 2 has its own text, and card 3 takes
    // index 2.
    const std::string_view name = number == 2 ? "Another Day" : Chapters[number == 3 ? 2 : number];
    Write(to, (to.width - TextWidth(name, Letters("BOOK"))) / 2, 1, name, Pens::RedInk, Letters("BOOK"));
}

/// A small picture that fades into the page.
void Vignette(Picture& to, const std::function<void(Picture&)>& draw)
{
    // The scene is drawn in full first, and pixels that aren't chosen below leave the target as it
    // was.
    Picture picture(to.width, to.height);
    draw(picture);
    for (int y = 0; y < to.height; y++) {
        for (int x = 0; x < to.width; x++) {
            // Is 0 in the middle, 1 at the middle of each side and about 1.41 in the corners,
            // whatever the picture's shape.
            const double round = std::hypot((x - to.width / 2.0) / to.width, (y - to.height / 2.0) / to.height) * 2;
            // Without the clouds the value falls from 3.2 in the middle to -0.2 at the middle of a
            // side. The clouds shift it up or down, which makes the border ragged.
            if (Among(3.2 - 3.4 * round + 1.2 * (Clouds(x / 12.0, y / 9.0, 3) - 0.5), x, y))
                to.Set(x, y, picture.At(x, y));
        }
    }
}

/// A chapter's line in the list. A chapter that isn't read yet has only a number and dots, in faint ink.
void ContentsLine(Picture& to, int chapter, bool isRead)
{
    constexpr std::string_view numerals[] = {"I", "II", "III"};
    const std::string_view name = isRead ? Chapters[chapter] : "";
    const Pen faint = Pens::Paper.At(2);
    const int y = 39 + 22 * chapter;
    // Gives pages 3, 48 and 93. An unread chapter has an empty text of width 0, so its dots run on
    // to column 278.
    const std::string page = isRead ? std::to_string(3 + 45 * chapter) : "";
    const int end = 278 - TextWidth(page, Letters("BOOK"));
    Write(to, 42, y, numerals[chapter], isRead ? Pens::RedInk : faint, Letters("BOOK"));
    Write(to, 84, y, name, Pens::Shadow, Letters("BOOK"));
    Write(to, end, y, page, Pens::Shadow, Letters("BOOK"));
    // Dots are moved back to multiples of 5, so they stand in columns across the lines. For a name
    // 53 wide, x starts at 143 and the first dot is at 140, still clear of the name, which ends
    // before 137.
    for (int x = isRead ? 90 + TextWidth(name, Letters("BOOK")) : 85; x < end - 2; x += 5)
        to.Set(x - x % 5, y + 8, isRead ? Pens::Brown : faint);
}

// Both versions of the page come from here with the same places and seed, so that a line of one
// can cover the same line of the other.
void ContentsPage(Picture& to, bool isRead)
{
    Page(to, 0.78, 15);
    WriteCentred(to, 0, 310, 10, "Contents", Pens::RedInk, Pens::Paper.At(5), Letters("BOOK"));
    Stroke(to, 105, 24, 100, Pens::Shadow);
    for (int chapter = 0; chapter < std::ssize(Chapters); chapter++)
        ContentsLine(to, chapter, isRead);
    // The vignette fades on an empty picture, and the pixels it leaves out let the paper show when
    // it is laid down. At column 67 its middle is 155, like that of the heading and the stroke.
    Picture hill(ChapterView.width, ChapterView.height);
    Vignette(hill, [](Picture& view) { HillOverTheLake(view, false); });
    Lay(to, hill, 67, 106);
}

DRAW("CONTENTS")
{
    ContentsPage(to, true);
}

// The page of contents with no chapter read: its lines cover those of later chapters
DRAW("CONT2")
{
    ContentsPage(to, false);
}

// Drawn for the finer pixels of books: capitals that begin a chapter at the numbers that stand for their letters, and
// vignettes between them
PICTURES("BOOK", {7, 60, 46}, {8, 180, 90}, {4, 60, 46}, {1, 180, 90});

/// Draws a letter in gold leaf: its pixels get round corners, and light from above.
void Gild(Picture& to, char letter)
{
    // The letter has to be in the BOOK font, since its glyph is used without asking whether there
    // is one.
    const FontResource& font = Letters("BOOK");
    const FontGlyph& glyph = *font.GlyphFor(static_cast<unsigned char>(letter));
    // This is the middle of columns 0 to Width - 3, so the last two don't count: a width of 11
    // gives 4.
    const double middleX = glyph.Width / 2.0 - 1.5, middleY = font.Baseline / 2.0;
    // Every set pixel of the glyph adds a soft hill, and one glyph pixel spans 4 pixels of the
    // picture. A hill alone just reaches 1 at its top, but halfway between two neighbours the sum
    // is about 1.44, so strokes melt together and their corners become round.
    const auto height = [&](int x, int y) { // at 1 lies the edge of the gold
        constexpr double size = 4, softness = 1.3;
        double sum = 0;
        for (int row = 0; row < font.Height; row++)
            for (int column = 0; column < glyph.Width; column++)
                if (glyph.IsSet(column, row))
                    sum += std::exp(-softness * (std::pow((x - to.width / 2) / size + middleX - column, 2) +
                                                 std::pow((y - to.height / 2) / size + middleY - row, 2)));
        return sum;
    };
    for (int y = 0; y < to.height; y++) {
        for (int x = 0; x < to.width; x++) {
            // The slopes shade the gold. At an upper edge down is greater than up, so it gets
            // lighter. Left edges are lit too, but half as strongly.
            const double left = height(x - 1, y), right = height(x + 1, y), up = height(x, y - 1),
                         down = height(x, y + 1);
            if (height(x, y) > 1)
                to.Set(x, y, Tone(Pens::Straw, 0.65 + 0.5 * (down - up) + 0.25 * (right - left), x, y));
            else if (std::max({left, right, up, down}) > 1)
                to.Set(x, y, Pens::Wood.dark);
        }
    }
}

// Works from back to front: red ground, frame, vine, letter. The letter also serves as the seed of
// the clouds, so different capitals get different grounds.
void Capital(Picture& to, char letter)
{
    const Area area{0, 0, to.width, to.height};
    for (int y = 0; y < to.height; y++)
        for (int x = 0; x < to.width; x++)
            to.Set(x, y, Tone(Pens::Red, 0.3 + 0.3 * (Clouds(x / 9.0, y / 7.0, letter) - 0.5), x, y));
    for (int i = 0; i < 3; i++)
        Outline(to, area.Inside(i), i == 1 ? Pens::Straw.At(5) : Pens::Shadow);
    Clay vine; // behind the letter
    for (int i = 0; i < 40; i++) {
        // Winds a spiral of nearly two turns: 39 steps of 0.32 make 12.48 radians, while the
        // radius grows from 0.4 to about 2.16. At a scale of 10 that nearly fills the height of
        // 46.
        const float angle = 0.32f * static_cast<float>(i);
        const float round = 0.4f + 0.045f * static_cast<float>(i);
        vine.Ball({round * std::cos(angle) * 1.2f, round * std::sin(angle), 0}, 0.1f, Pens::Green);
        if (i % 4 == 0)
            vine.Ball({round * std::cos(angle) * 1.35f, round * std::sin(angle) * 1.15f, 0}, {0.28f, 0.17f, 0.1f},
                      Glaze(Pens::Green, 0.15f), Quaternion::Around({0, 0, 1}, 57 * angle));
    }
    // Drawn apart so that it can be clipped: the copy leaves out 4 pixels on each side, which
    // keeps the frame of 3 whole. Pen 0 means that nothing was drawn there.
    Picture inside(to.width, to.height);
    vine.DrawOn(inside, {.foot = {30, 23}, .scale = 10, .tilt = 0, .outline = 80});
    for (int y = 4; y < to.height - 4; y++)
        for (int x = 4; x < to.width - 4; x++)
            if (const Pen pen = inside.At(x, y))
                to.Set(x, y, pen);
    Gild(to, letter);
}

// The sizes above are counted through: 7 capitals are 0 to 6, 8 vignettes 7 to 14, 4 capitals 15
// to 18, and the last vignette is 19.
DRAW("BOOK", 0, 6)
{
    Capital(to, "BPJLGAT"[number]);
}
DRAW("BOOK", 15, 18)
{
    Capital(to, "OIDS"[number - 15]);
}

// Vignettes fade into the page, so what matters is in their middle
constexpr Area Small{0, 0, 180, 90};
constexpr Beacon Moon{-400, 60, 800}; // out of sight, but things so small need more than starlight

void StarsOverHills(Picture& to, int seed)
{
    Sky(to, {0, 0, Small.width, 60}, Hour::Night, seed);
    Draw(to, Small, {.crest = 50, .height = 12, .length = 50, .ramp = {223, 219}, .tone = 0.5, .seed = seed});
}

/// Lays what was drawn by day over a night.
void LayByNight(Picture& to, Picture things, const Beacon& light = Moon)
{
    Nightfall(things, std::span(&light, 1));
    Lay(to, things, 0, 0);
}

/// Puts something on a meadow by night. It may have a lamp of its own.
void OnMeadow(Picture& to, int seed, const Clay& thing, const View& view, const Beacon* lamp = nullptr)
{
    StarsOverHills(to, seed);
    // The glow goes on before the land, so it shines from behind the thing. The same lamp then
    // lights the meadow, and without one the moon does.
    if (lamp)
        Glow(to, Small, lamp->x, lamp->y, lamp->size);
    Picture land(to.width, to.height);
    Meadow(land, {0, 62, Small.width, 28}, {224, 230}, 0.5, seed);
    thing.DrawOn(land, view);
    LayByNight(to, land, lamp ? *lamp : Moon);
}

/// A wall and a table or a floor of boards, from a row on, by the light of a lantern.
void ByLantern(Picture& to, int boards, float x, float y)
{
    for (int row = 0; row < to.height; row++) {
        for (int column = 0; column < to.width; column++) {
            // The light falls off in an oval: 0.62 at the lantern, and 0.37 at 55 columns to the
            // side.
            const double light = 0.62 - 0.5 * std::hypot((column - x) / 110, (row - y) / 70);
            const bool isWall = row < boards;
            // The boards' clouds are stretched far along the row and hardly down it, which gives a
            // grain that runs lengthwise.
            const double grain = isWall ? Clouds(column / 14.0, row / 8.0, 5) : Clouds(column / 22.0, row / 1.5, 6);
            // Boards from row 60 get dark seams at 60, 68, 77 and 86. Above them the remainder is
            // never positive, so the wall has no seams.
            const double seam = row == boards || (row - boards) % 9 == 8 ? -0.2 : isWall ? -0.15 : 0.1;
            to.Set(column, row, Tone(Pens::Earth, light + seam + 0.35 * (grain - 0.5), column, row));
        }
    }
    Glow(to, Small, x, y, 40);
    Things::Lantern(Glaze(Pens::Fire, 0.5f)).DrawOn(to, {.foot = {x, y}, .scale = 13});
}

// Three in a boat, the dark tower, salt, a lantern that nobody has lit, a chair, supper, another day, the lamp burns,
// and after the capitals the inn
DRAW("BOOK", 7)
{
    Vignette(to, [](Picture& p) {
        StarsOverHills(p, 2);
        Lake(p, {0, 56, Small.width, 34}, Hour::Night, 2);
        // The three, the boat and the oar share one picture, so they are darkened together. The
        // boat comes after the people to hide their legs, and the oar after the boat.
        Picture boat(p.width, p.height);
        const auto seat = [&](const Look& who, float x, float turn, const Pose& pose) {
            Person(who, pose).DrawOn(boat, {.foot = {x, 75}, .scale = 7.5f, .turn = turn});
        };
        // A copy, so that putting the tool away here doesn't change her in other pictures.
        Look tansy = People::Tansy;
        tansy.tool = Tool::None;
        seat(People::Borage, 68, 50, {});
        seat(tansy, 92, -60, {.leftHand = {-0.1f, -0.3f, 0.9f}, .rightHand = {0.1f, -0.3f, 0.9f}, .lean = 14});
        seat(People::Sorrel, 114, 60, {});
        Boat(false).DrawOn(boat, {.foot = {91, 76}, .scale = 18, .turn = 8});
        Clay oar;
        oar.Limb({0, 0, 0}, {-2.2f, -1.5f, 0}, 0.08f, 0.08f, Pens::Sand)
            .Ball({-2.3f, -1.55f, 0}, {0.4f, 0.16f, 0.1f}, Pens::Sand);
        oar.DrawOn(boat, {.foot = {86, 64}, .scale = 9});
        LayByNight(p, boat);
    });
}
DRAW("BOOK", 8)
{
    Vignette(to, [](Picture& p) {
        constexpr Beacon window{97, 55, 55}; // somebody with a lantern climbs the stairs
        OnMeadow(p, 5, LampTower(false), {.foot = {96, 78}, .scale = 13}, &window);
        // Lit after the night has fallen, so it stays bright. Its middle is at 97, 55, exactly
        // where the beacon stands.
        Fill(p, {96, 53, 3, 5}, Pens::Fire.At(6));
    });
}
DRAW("BOOK", 9)
{
    Vignette(to, [](Picture& p) {
        ByLantern(p, 60, 132, 56);
        Things::Sack(Pens::Sand, Glaze(Pens::Linen, 0.3f)).DrawOn(p, {.foot = {82, 52}, .scale = 23});
    });
}
DRAW("BOOK", 10)
{
    Vignette(to, [](Picture& p) {
        // No lamp is passed, so this lantern gets only the moon's light and has no glow.
        OnMeadow(p, 9, Things::Lantern(Glaze(Pens::Slate, -0.1f, 0.6f)), {.foot = {90, 46}, .scale = 24});
    });
}
DRAW("BOOK", 11)
{
    Vignette(to, [](Picture& p) {
        ByLantern(p, 66, 128, 50);
        // The barrel stands in the lantern's column, 128, to carry it. The chair comes before the
        // sleeper and has the same turn, so the two fit together.
        Furniture::Barrel().DrawOn(p, {.foot = {128, 84}, .scale = 14});
        Furniture::Armchair().DrawOn(p, {.foot = {78, 82}, .scale = 19, .turn = 20});
        Person(People::Yarrow, {.leftHand = {0.4f, -0.62f, 0.5f}, .rightHand = {-0.4f, -0.7f, 0.5f}, .asleep = true})
            .DrawOn(p, {.foot = {82, 84}, .scale = 17, .turn = 20});
    });
}
DRAW("BOOK", 12)
{
    Vignette(to, [](Picture& p) {
        ByLantern(p, 48, 130, 44);
        Furniture::CopperPot().DrawOn(p, {.foot = {74, 74}, .scale = 24});
        Things::Bread().DrawOn(p, {.foot = {110, 67}, .scale = 13});
    });
}
DRAW("BOOK", 13)
{
    Vignette(to, [](Picture& p) {
        Sky(p, {0, 0, 180, 60}, Hour::Day, 15);
        Draw(p, Small, {.crest = 52, .height = 12, .length = 50, .ramp = Pens::FarHill, .tone = 0.6, .seed = 15});
        Meadow(p, {0, 62, 180, 28}, Pens::FarGrass, 0.6, 15);
        Road(p, {0, 60, 180, 30}, 110, 70, 90, 4);
        FineOak(3).DrawOn(p, {.foot = {124, 80}, .scale = 13});
    });
}
DRAW("BOOK", 14)
{
    Vignette(to, [](Picture& p) {
        constexpr Beacon lamp{96, 32, 95};
        // The tower has the same place and scale as in the dark picture, 8, but its beacon is
        // higher up and larger.
        OnMeadow(p, 17, LampTower(true), {.foot = {96, 78}, .scale = 13}, &lamp);
    });
}
DRAW("BOOK", 19)
{
    Vignette(to, [](Picture& p) {
        // Kept in one value because it is used twice: for the house by day, and for its windows
        // once the night is laid over it.
        constexpr House inn{.x = 48, .ground = 74, .width = 46, .height = 24, .windows = 3};
        StarsOverHills(p, 15);
        DrawByNight(p, Small, LampHill{.x = 122, .shore = 66, .size = 0.46f});
        Picture land(p.width, p.height);
        Meadow(land, {0, 62, 180, 28}, Pens::FarGrass, 0.6, 15);
        Road(land, {0, 74, 180, 16}, 71, 100, 60, 4);
        Draw(land, inn);
        LayByNight(p, land);
        LightWindows(p, inn);
    });
}

} // namespace

} // namespace Quillmere::Sample
