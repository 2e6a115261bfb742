/*
 * Turns the words of a source line into points, outlines, spots and skins, and numbers the
 * pictures of a zone that such words may name. The readers of ShapeWords share one position in the
 * line and move it on, so the order of calls is the order of the words. Skins and pictures are
 * looked up in the map of names that ReadPictures builds.
 */
#include "sample/world/ShapeWords.hpp"

#include "sample/art/Gallery.hpp"

namespace Quillmere::Sample {

namespace {

/// At night the pens before 112 keep their colours, so only lights use them.
constexpr std::pair<std::string_view, Ramp> Ramps[] = {
    {"Light", {110, 110}},  {"Water", Pens::Water},    {"Moss", Pens::Moss},   {"Linen", Pens::Linen},
    {"Ember", Pens::Ember}, {"Slate", Pens::Slate},    {"Earth", Pens::Earth}, {"Sand", Pens::Sand},
    {"Fire", Pens::Fire},   {"Grass", Pens::FarGrass}, {"Iron", {176, 179}},
};

} // namespace

ZonePictures ReadPictures(const Sources& sources, int zone)
{
    ZonePictures pictures;
    // A first set of 5 pictures takes 0 to 4, and the next one starts at 5.
    int number = 0; // pictures are counted through all sets of a zone
    for (const Block* block : sources.Of("pictures")) {
        if (!block->number.starts_with(fmt::format("Z{:02}", zone)))
            continue;
        std::vector<std::string> names;
        for (const Field& line : block->fields) {
            names.push_back(line.name);
            names.insert(names.end(), line.words.begin(), line.words.end());
        }
        std::vector<PictureRun> sizes;
        // Repeats a run once for each of its pictures, so that names and sizes match by index.
        // Runs of 2 and 3 pictures need 5 names.
        for (const PictureRun& run : RunsOf(block->number))
            sizes.insert(sizes.end(), static_cast<std::size_t>(run.count), run);
        if (names.size() != sizes.size())
            throw Errors::InvalidData(
                fmt::format("{}: {} names for {} pictures", block->place, names.size(), sizes.size()));
        // The height in world units isn't known here and stays 0.
        for (std::size_t i = 0; i < names.size(); i++)
            pictures[names[i]] = {number++, sizes[i].width, sizes[i].height, 0};
    }
    return pictures;
}

// Returns the error instead of throwing it, so the throw stands where the reader gives up.
Errors::InvalidData ShapeWords::Error(const std::string& what) const
{
    return Errors::InvalidData(fmt::format("{}: {}", _line.place, what));
}

Vec3 ShapeWords::GroundPoint()
{
    const float x = Number();
    return {x, Number(), 0};
}

Vec3 ShapeWords::Point()
{
    // Read in a statement of its own, because the operands of + have no fixed order and z could be
    // taken before x and y.
    const Vec3 below = GroundPoint();
    return below + Vec3{0, 0, Number()};
}

std::vector<Vec3> ShapeWords::Outline()
{
    // Up to five words are two opposite corners and perhaps a height: "0 0 100 50" gives (0,0),
    // (100,0), (100,50), (0,50). That runs anticlockwise, as Cover needs it, if the first corner
    // is the smaller one. More words are read as points of three numbers up to the end of the
    // line.
    if (Left() <= 5) {
        const Vec3 near = GroundPoint();
        const Vec3 far = GroundPoint();
        const float z = NumberOr(0);
        return {{near.x, near.y, z}, {far.x, near.y, z}, {far.x, far.y, z}, {near.x, far.y, z}};
    }
    std::vector<Vec3> points;
    while (Left() > 0)
        points.push_back(Point());
    return points;
}

Spot ShapeWords::Place()
{
    Spot spot{.place = GroundPoint()};
    // The turn comes before the height, so a raised piece has to state its degrees, even if they
    // are 0.
    spot.degrees = NumberOr(0);
    spot.place.z = NumberOr(0);
    return spot;
}

const StandingPicture& ShapeWords::Picture()
{
    const std::string& name = Next();
    const auto found = _pictures.find(name);
    if (found == _pictures.end())
        throw Error(fmt::format("there is no picture \"{}\"", name));
    return found->second;
}

Skin ShapeWords::Surface()
{
    // Looks at the word without moving on, since Number and Picture read it themselves; only the
    // ramp case has to step past it.
    const std::string& word = _line.Word(_next);
    if (word.find_first_not_of("0123456789") == word.npos) {
        const auto pen = static_cast<Pen>(Number());
        // Both ends are the same pen, so the slope of a face doesn't change its colour.
        return {.ramp = {pen, pen}};
    }
    const auto* const ramp = std::ranges::find(Ramps, word, [](const auto& named) { return named.first; });
    // Ramps are searched first, so a picture with the name of a ramp can't be reached here.
    if (ramp == std::end(Ramps))
        return {.picture = Picture().number, .hasLitGlass = word == "windows"};
    _next++;
    return {.ramp = ramp->second};
}

} // namespace Quillmere::Sample
