#include "sample/world/Shapes.hpp"

#include "engine/base/Numbers.hpp"
#include "engine/base/Records.hpp"
#include "sample/art/Gallery.hpp"
#include "sample/art/Tone.hpp"
#include "sample/world/ShapeWords.hpp"

#include <numbers>

namespace Quillmere::Sample {

namespace {

constexpr std::size_t EntryCount = 183;     // the program looks for some shapes by their numbers, up to this one
constexpr std::size_t LeftoverNumber = 180; // nothing has this shape, and where its model should lie is nothing

std::vector<Vec3> Reversed(std::vector<Vec3> points)
{
    std::ranges::reverse(points);
    return points;
}

/// How far the edge of a road or a path strays from its line. `along` counts from the middle of a piece, whose ends
/// stay where they are, so that the next piece fits.
float Stray(float line, float along, float half)
{
    constexpr double far = 110;            // of the whole way
    const double own = line * line / 5000; // of this edge alone: hardly for a path, or it would look like a bottle
    const double freely = Smooth(0, 450, half - std::abs(along));
    const double together = Noise(along / 1300.0, 0.5, 5) - 0.5,
                 alone = Clouds(along / 560.0, line / 130.0, 6, 2) - 0.5;
    return static_cast<float>(freely * (far * together + own * alone));
}

/// Builds a model from the lines of a block.
class ShapeReader {
public:
    ShapeReader(const Sources& sources, int zone) : _sources(sources), _pictures(ReadPictures(sources, zone)) {}

    ZoneTableEntry Read(const Block& block)
    {
        _model = Model();
        _kind = WorldEntityType::Ground;
        _layer = 0;
        _flags = 0;
        ReadLines(block, {});
        ZoneTableEntry entry = _model.Finish();
        entry.Name = block.title;
        entry.Dat.EntityType = _kind;
        entry.Dat.DrawPriority = _layer;
        entry.Dat.EntityFlags |= _flags;
        return entry;
    }

private:
    using Verb = void (ShapeReader::*)(ShapeWords&);

    static const std::map<std::string_view, Verb>& Verbs()
    {
        static const std::map<std::string_view, Verb> verbs{
            {"kind", &ShapeReader::Kind},     {"layer", &ShapeReader::Layer},   {"picture", &ShapeReader::Picture},
            {"burst", &ShapeReader::Burst},   {"at", &ShapeReader::At},         {"use", &ShapeReader::Use},
            {"frame", &ShapeReader::Frame},   {"swing", &ShapeReader::Swing},   {"wall", &ShapeReader::Wall},
            {"screen", &ShapeReader::Screen}, {"box", &ShapeReader::Box},       {"beam", &ShapeReader::Beam},
            {"plate", &ShapeReader::Plate},   {"floor", &ShapeReader::Floor},   {"ceiling", &ShapeReader::Ceiling},
            {"cover", &ShapeReader::Cover},   {"ground", &ShapeReader::Ground}, {"bend", &ShapeReader::Bend},
            {"roof", &ShapeReader::Roof},     {"sides", &ShapeReader::Sides},   {"shore", &ShapeReader::Shore},
            {"ring", &ShapeReader::Ring},     {"within", &ShapeReader::Within}, {"log", &ShapeReader::Log},
            {"rope", &ShapeReader::Rope},     {"lines", &ShapeReader::Lines},   {"sorted", &ShapeReader::Sorted},
            {"way", &ShapeReader::Way},       {"ragged", &ShapeReader::Ragged},
        };
        return verbs;
    }

    /// Places within the block count from `spot`.
    void ReadLines(const Block& block, const Spot& spot)
    {
        const Spot outer = std::exchange(_origin, spot);
        const Spot before = std::exchange(_model.spot, spot);
        for (const Field& line : block.fields) {
            const auto verb = Verbs().find(line.name);
            if (verb == Verbs().end())
                throw line.Unknown();
            ShapeWords words(line, _pictures);
            (this->*verb->second)(words);
            if (words.Left() > 0)
                throw words.Error(fmt::format("\"{}\" is too much", words.Next()));
        }
        _origin = outer;
        _model.spot = before;
    }

    void Kind(ShapeWords& words)
    {
        const std::string& name = words.Next();
        try {
            _kind = FromJson<WorldEntityType>(Json(name));
        } catch (const Errors::Serialization&) {
            throw words.Error(fmt::format("there is no kind \"{}\"", name));
        }
    }
    void Layer(ShapeWords& words) { _layer = static_cast<std::uint8_t>(words.Number()); }
    void Sorted(ShapeWords&) { _flags = 0x40; }

    void Picture(ShapeWords& words)
    {
        StandingPicture picture = words.Picture();
        picture.high = words.Number();
        _model.Stand(picture);
    }

    /// Adds the explosion of a trapped chest.
    void Burst(ShapeWords& words)
    {
        constexpr int foot = 18; // rows below the chest, which is in the middle of the picture
        const float high = words.Number();
        int number = 0;
        for (const PictureRun& run : RunsOf("BOOM"))
            for (int i = 0; i < run.count; i++)
                _model.Stand({number++, run.width, run.height, high, foot});
    }

    void At(ShapeWords& words) { _model.spot = _origin * words.Place(); }

    const Block& Part(ShapeWords& words)
    {
        const std::string& name = words.Next();
        const Block* part = _sources.Find("part", name);
        if (!part)
            throw words.Error(fmt::format("there is no part \"{}\"", name));
        return *part;
    }

    void Use(ShapeWords& words)
    {
        const Block& part = Part(words);
        ReadLines(part, _model.spot * words.Place());
    }

    void Frame(ShapeWords&) { _model.NextFrame(); }

    /// Adds frames in which a part turns further and further.
    void Swing(ShapeWords& words)
    {
        const float last = words.Number() - 1;
        const Block& part = Part(words);
        const Spot end = words.Place();
        for (float i = 0; i <= last; i++) {
            _model.NextFrame();
            ReadLines(part, _model.spot * Spot{end.place, end.degrees * i / last});
        }
    }

    void Wall(ShapeWords& words) { ReadWall(words, false); }
    void Screen(ShapeWords& words) { ReadWall(words, true); }
    void Lines(ShapeWords& words) { ReadWall(words, false, true); }
    void ReadWall(ShapeWords& words, bool bothSides, bool isOutline = false)
    {
        const Vec3 left = words.GroundPoint();
        const Vec3 right = words.GroundPoint();
        const Vec3 low{0, 0, words.Number()};
        const Vec3 high{0, 0, words.Number()};
        std::vector<Skin> skins;
        while (words.Left() > 0)
            skins.emplace_back(words.Surface()).isOutline = isOutline;
        _model.Wall({left + high, right + high, right + low, left + low}, skins, 1, bothSides);
    }

    void Box(ShapeWords& words)
    {
        const Vec3 low = words.Point();
        const Vec3 high = words.Point();
        _model.Box(low, high, words.Surface());
    }

    void Beam(ShapeWords& words)
    {
        const Vec3 from = words.Point();
        const Vec3 to = words.Point();
        const float thick = words.Number();
        _model.Beam(from, to, thick, words.Surface());
    }

    void Log(ShapeWords& words)
    {
        const Vec3 from = words.Point();
        const Vec3 to = words.Point();
        const float thick = words.Number();
        const float thin = words.Number();
        _model.Log(from, to, thick, thin, words.Surface());
    }

    /// Adds a line: a face with two corners.
    void Rope(ShapeWords& words)
    {
        const Vec3 from = words.Point();
        const Vec3 to = words.Point();
        _model.Face(std::array{from, to}, words.Surface(), true);
    }

    void Plate(ShapeWords& words)
    {
        const Skin skin = words.Surface();
        _model.Face(words.Outline(), skin, true);
    }

    void Floor(ShapeWords& words)
    {
        const Skin skin = words.Surface();
        _model.Face(Reversed(words.Outline()), skin);
    }

    void Ceiling(ShapeWords& words)
    {
        const Skin skin = words.Surface();
        _model.Face(words.Outline(), skin);
    }

    void Cover(ShapeWords& words) { _model.Cover(words.Outline()); }

    void Ground(ShapeWords& words)
    {
        const Skin skin = words.Surface();
        const std::vector<Vec3> outline = words.Outline();
        _model.Face(Reversed(outline), skin);
        _model.Cover(outline);
    }

    /// Adds ground from the south to the north, between two distances from the middle line of a way.
    void Way(ShapeWords& words)
    {
        constexpr float step = 200;
        const Skin skin = words.Surface();
        const float left = words.Number();
        const float right = words.Number();
        const float half = words.Number();
        const auto at = [&](float line, float y) { return Vec3{line + Stray(line, y, half), y, 0}; };
        const int steps = RoundEven(2 * half / step);
        for (int i = 0; i < steps; i++) {
            const float y = -half + 2 * half * static_cast<float>(i) / static_cast<float>(steps);
            const float next = -half + 2 * half * static_cast<float>(i + 1) / static_cast<float>(steps);
            _model.Face(std::array{at(left, y), at(left, next), at(right, next), at(right, y)}, skin);
        }
    }

    /// Adds the ground of a bend from the south to the east, between two distances from its middle line.
    void Bend(ShapeWords& words)
    {
        constexpr int steps = 5, finer = 2; // what one walks on is simpler than what one sees
        constexpr float half = 800;         // half a cell
        constexpr float quarter = std::numbers::pi_v<float> / 2;
        const Skin skin = words.Surface();
        const float from = words.Number();
        const float to = words.Number();
        const auto at = [](float part, float distance) {
            const float angle = quarter * part;
            return Vec3{half - distance * std::cos(angle), distance * std::sin(angle) - half, 0};
        };
        const auto strayed = [&](int step, float line) {
            const float part = static_cast<float>(step) / (steps * finer);
            return at(part, half + line + Stray(line, (part - 0.5f) * quarter * half, quarter * half / 2));
        };
        for (int i = 0; i < steps * finer; i++)
            _model.Face(std::array{strayed(i, to), strayed(i + 1, to), strayed(i + 1, from), strayed(i, from)}, skin);
        for (int i = 0; i < steps; i++) {
            const float part = static_cast<float>(i) / steps, next = static_cast<float>(i + 1) / steps;
            _model.Cover(
                std::array{at(part, half + from), at(next, half + from), at(next, half + to), at(part, half + to)});
        }
    }

    /// Adds a roof: two slopes, the ridge between them from left to right, and the walls below its ends.
    void Roof(ShapeWords& words)
    {
        constexpr float over = 110;
        constexpr float panel = 750;
        const Vec3 near = words.GroundPoint();
        const Vec3 far = words.GroundPoint();
        const float eaves = words.Number();
        const float ridge = words.Number();
        const Skin tiles = words.Surface();
        const Skin gable = words.Surface();
        const float middle = (near.y + far.y) / 2;
        const float low = eaves - over * (ridge - eaves) / (middle - near.y);
        const std::vector<Skin> row(static_cast<std::size_t>(std::max(1.f, std::round((far.x - near.x) / panel))),
                                    tiles);
        const int rows = std::max(1, RoundEven(Length(Vec2{ridge - low, middle - near.y}) / panel));
        for (const bool back : {false, true}) {
            const float left = back ? far.x + over : near.x - over;
            const float right = back ? near.x - over : far.x + over;
            const float edge = back ? far.y + over : near.y - over;
            _model.Wall({{{left, middle, ridge}, {right, middle, ridge}, {right, edge, low}, {left, edge, low}}}, row,
                        rows, true);
            // Faces with a picture need four corners, so the tip has two.
            const float x = back ? near.x : far.x;
            const float tip = back ? -8 : 8;
            _model.Face(std::array{Vec3{x, middle - tip, ridge}, Vec3{x, middle + tip, ridge},
                                   Vec3{x, back ? near.y : far.y, eaves}, Vec3{x, back ? far.y : near.y, eaves}},
                        gable);
        }
    }

    /// Begins a round thing with corners around its middle, one unit away; from the right on, anticlockwise.
    void StartRound(std::size_t corners, float start)
    {
        _round.clear();
        _ring.clear();
        for (std::size_t i = 0; i < corners; i++) {
            const float angle =
                2 * std::numbers::pi_v<float> * (static_cast<float>(i) + start) / static_cast<float>(corners);
            _round.push_back({std::cos(angle), std::sin(angle), 0});
        }
    }

    /// With a multiple of four sides, one of them faces the front.
    void Sides(ShapeWords& words) { StartRound(static_cast<std::size_t>(words.Number()), 0.5f); }

    /// Begins a shore. Its reach in each direction is given in percent, and bends softly between them.
    void Shore(ShapeWords& words)
    {
        constexpr std::size_t steps = 3;
        std::vector<float> reach;
        while (words.Left() > 0)
            reach.push_back(words.Number() / 100);
        StartRound(steps * reach.size(), 0);
        for (std::size_t i = 0; i < _round.size(); i++) {
            const float t = static_cast<float>(i % steps) / steps;
            const float soft = t * t * (3 - 2 * t);
            _round[i] = _round[i] * std::lerp(reach[i / steps], reach[(i / steps + 1) % reach.size()], soft);
        }
    }

    /// Breaks the edge of a round thing into many small corners, which lie up to so many percent further in or out.
    void Ragged(ShapeWords& words)
    {
        constexpr std::size_t parts = 3;
        const float most = words.Number() / 100;
        const std::vector<Vec3> smooth = std::exchange(_round, {});
        for (std::size_t i = 0; i < smooth.size() * parts; i++) {
            const Vec3 from = smooth[i / parts], to = smooth[(i / parts + 1) % smooth.size()];
            const float chance = 2 * static_cast<float>(Speckle(static_cast<int>(i), 0, 7)) - 1;
            _round.push_back((from + (to - from) * (static_cast<float>(i % parts) / parts)) * (1 + most * chance));
        }
        _ring.clear();
    }

    /// Adds a ring of faces from the last ring to one of another size and height. The first ring has no skin; one of
    /// size 0 closes the shape.
    void Ring(ShapeWords& words)
    {
        const float size = words.Number();
        const Vec3 height{0, 0, words.Number()};
        std::vector<Vec3> ring;
        for (const Vec3 corner : _round)
            ring.push_back(corner * size + height);
        const std::vector<Vec3> last = std::exchange(_ring, ring);
        if (last.empty())
            return;
        const Skin skin = words.Surface();
        for (std::size_t i = 0; i < ring.size(); i++) {
            const std::size_t next = (i + 1) % ring.size();
            if (size == 0)
                _model.Face(std::array{ring[i], last[next], last[i]}, skin);
            else
                _model.Face(std::array{ring[i], ring[next], last[next], last[i]}, skin);
        }
    }

    /// Covers a round thing up to a size.
    void Within(ShapeWords& words)
    {
        constexpr float over = 0.05f; // pieces overlap, since rounded edges would leave gaps to fall into
        const float size = words.Number();
        for (std::size_t i = 0; i < _round.size(); i++) {
            const Vec3 from = _round[i] * size, to = _round[(i + 1) % _round.size()] * size;
            _model.Cover(std::array{(from + to) * -over, from + (from - to) * over, to + (to - from) * over});
        }
    }

    const Sources& _sources;
    ZonePictures _pictures;
    Model _model;
    WorldEntityType _kind{};
    std::uint8_t _layer = 0;
    std::uint8_t _flags = 0;
    Spot _origin;
    std::vector<Vec3> _round;
    std::vector<Vec3> _ring;
};

} // namespace

ZoneTable ShapesOf(const Sources& sources, int zone)
{
    ZoneTable table{.MapSection = {.Capacity = EntryCount}};
    table.Entries.resize(EntryCount);
    for (ZoneTableEntry& entry : table.Entries) {
        entry.Name = "null";
        entry.Dat.EntityFlags = 0x60;
    }
    ShapeReader reader(sources, zone);
    for (const Block* block : sources.Of("shape")) {
        int ofZone = 0;
        unsigned number = EntryCount;
        if (std::sscanf(block->number.c_str(), "%d/%u", &ofZone, &number) != 2 || number >= EntryCount)
            throw Errors::InvalidData(
                fmt::format("{}: \"{}\" is no number of a shape such as 1/14", block->place, block->number));
        if (ofZone == zone)
            table.Entries[number] = reader.Read(*block);
    }
    table.Entries[LeftoverNumber].Dat = {};
    for (std::size_t i = 0; i < table.Entries.size(); i++)
        table.Entries[i].Index = static_cast<int>(i);
    return table;
}

ZoneTableEntry ShapeOf(const Sources& sources, const Block& block)
{
    return ShapeReader(sources, 0).Read(block);
}

const ZoneTableEntry& ShapeNamed(const ZoneTable& table, std::string_view name, std::string_view where)
{
    const auto found = std::ranges::find(table.Entries, name, &ZoneTableEntry::Name);
    if (found == table.Entries.end())
        throw Errors::InvalidData(fmt::format("{}: there is no shape \"{}\"", where, name));
    return *found;
}

} // namespace Quillmere::Sample
