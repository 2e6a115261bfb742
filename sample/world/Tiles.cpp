/*
 * Turns the letter drawings and the thing blocks of a zone into its tiles, giving items their
 * shape, heading and position. ZoneDrawing first reads the legend and then the cells of the whole
 * zone, so that a joined letter can look at its neighbours across the edge of a tile. TilesOf has
 * it fill the tiles one by one, adds the things that have blocks of their own, and then lifts what
 * stands on hills. That order matters: a thing needs its tile to be there, and Raise and the count
 * of items need the tile complete.
 */
#include "sample/world/Tiles.hpp"

#include "engine/base/Numbers.hpp"
#include "engine/base/Text.hpp"
#include "game/records/world/ProximityMath.hpp"
#include "sample/art/Tone.hpp"
#include "sample/world/Place.hpp"
#include "sample/world/Shapes.hpp"

namespace Quillmere::Sample {

namespace {

// Cells along one side of a tile. A tile's number times this is its first cell, counted over the
// whole zone.
constexpr int CellsPerTile = Place::TileSize / Place::CellSize;
constexpr int QuarterTurn = 0x4000;

/// The heading of a thing whose front looks to a side. Shapes are drawn with the front to the south.
int Facing(const std::string& side, std::string_view where)
{
    // A circle is 0x10000. Half of it turns the southern front to the side asked for, and the
    // remainder brings the sum back in range: 0xC000 becomes 0x14000 and then 0x4000.
    constexpr int fullTurn = 0x10000;
    return (HeadingTo(side, where) + fullTurn / 2) % fullTurn;
}

/// The meaning of a letter in the drawings.
struct Letter {
    enum class Way { Put, Scatter, Join, Leave };

    // The default is Put, and ReadLetter relies on it: for "put" it assigns nothing.
    Way way{};
    std::string leadsTo; // for joined letters: those that it connects to, itself among them
    // Indexes in the zone's table. For joined letters their order counts, because FitOf answers
    // with a position in this list.
    std::vector<int> shapes;
    // Used by put and scatter. A joined shape gets its heading from the cells around it.
    int heading = 0;
};

/// "apple tree, oak": shapes with a comma between them.
std::vector<int> ShapesIn(const ZoneTable& shapes, std::span<const std::string> words, std::string_view where)
{
    std::vector<int> found;
    std::string name;
    for (const std::string& word : words) {
        // A name can have several words, so they are gathered until one ends with a comma or is
        // the last. The comma is cut off and the name emptied for the next: "apple tree, oak"
        // gives "apple tree" and "oak".
        const bool isLast = word.ends_with(',') || &word == &words.back();
        name += (name.empty() ? "" : " ") + word.substr(0, word.size() - word.ends_with(','));
        if (isLast)
            found.push_back(ShapeNamed(shapes, std::exchange(name, {}), where).Index);
    }
    return found;
}

Letter ReadLetter(const ZoneTable& shapes, const Field& line)
{
    Letter letter{.leadsTo = line.name};
    const std::string& way = line.Word(0);
    std::span<const std::string> words = std::span(line.words).subspan(1);
    // More than two words must be there, so that one is left for the shape when the side is cut
    // off: "bridge faces east" leaves "bridge".
    if (words.size() > 2 && words[words.size() - 2] == "faces") {
        letter.heading = Facing(words.back(), line.place);
        words = words.first(words.size() - 2);
    }
    letter.shapes = ShapesIn(shapes, words, line.place);
    if (way == "scatter")
        letter.way = Letter::Way::Scatter;
    else if (way == "join")
        letter.way = Letter::Way::Join;
    else if (way == "leave")
        letter.way = Letter::Way::Leave;
    else if (way != "put")
        throw Errors::InvalidData(
            fmt::format("{}: a letter can put, scatter, join or leave, not \"{}\"", line.place, way));
    if (letter.shapes.empty() && letter.way != Letter::Way::Leave)
        throw Errors::InvalidData(fmt::format("{}: which shape?", line.place));
    // FitOf answers with 0 to 4, so five shapes must exist. The sixth may be missing, and
    // AddJoined tests for it.
    if (letter.way == Letter::Way::Join && letter.shapes.size() < 5)
        throw Errors::InvalidData(fmt::format("{}: joined shapes are an end, straight on, a bend, a fork, a crossing, "
                                              "and perhaps four cells straight on",
                                              line.place));
    return letter;
}

void Add(WorldTile& tile, int shape, int x, int y, int heading, int z = 0)
{
    // The casts keep the low bits, so a heading past a full circle wraps. A negative z wraps too,
    // and still adds up right in Raise: -1 raised by 50 is 49.
    tile.Items.push_back(
        {.TypeId = static_cast<std::uint16_t>(shape),
         .Rotation = {.Z = static_cast<std::uint16_t>(heading)},
         .Position = {static_cast<std::uint32_t>(x), static_cast<std::uint32_t>(y), static_cast<std::uint32_t>(z)}});
}

/// The drawings of a zone's tiles.
class ZoneDrawing {
public:
    ZoneDrawing(const Sources& sources, int zone, const ZoneTable& shapes)
    {
        const Block* legend = sources.Find("letters", std::to_string(zone));
        // Without a legend nothing is drawn, and AddItems adds nothing to the tiles of this zone.
        if (!legend)
            return;
        // A letter is filed under the first character of its name; in "=B" the B is just a letter
        // that it leads to. A second line for the same letter replaces the first.
        for (const Field& line : legend->fields) {
            if (line.name == "everywhere")
                _everywhere = ShapesIn(shapes, line.words, line.place);
            else
                _letters[line.name.front()] = ReadLetter(shapes, line);
        }
        // This must follow the legend, since ReadTile refuses letters that are not in it.
        for (const Block* tile : sources.Of("tile"))
            if (const Place place = Place::Parse(tile->number, tile->place); place.zone == zone)
                ReadTile(*tile, place);
    }

    void AddItems(WorldTile& tile) const
    {
        const int left = tile.X * CellsPerTile;
        const int bottom = tile.Y * CellsPerTile;
        for (const int shape : _everywhere)
            Add(tile, shape, left * Place::CellSize + WorldTile::Size / 2,
                bottom * Place::CellSize + WorldTile::Size / 2, 0);
        // A cell whose letter has no entry in the legend, such as a blank, gets nothing.
        for (int y = bottom + CellsPerTile - 1; y >= bottom; y--)
            for (int x = left; x < left + CellsPerTile; x++)
                if (const auto letter = _letters.find(At(x, y)); letter != _letters.end())
                    AddCell(tile, letter->second, x, y);
    }

private:
    void ReadTile(const Block& tile, const Place& place)
    {
        // Counts down, because the first line is the top row and y grows to the north. One line
        // too many brings it to -1 and is refused. Where lines are short or missing, the cells
        // left over stay blank.
        int row = CellsPerTile;
        for (const Field& line : tile.fields) {
            if (!line.name.empty())
                throw line.Unknown();
            if (--row < 0 || line.text.size() > CellsPerTile)
                throw Errors::InvalidData(
                    fmt::format("{}: a tile has {} rows of as many cells", line.place, CellsPerTile));
            for (int x = 0; x < static_cast<int>(line.text.size()); x++) {
                const char letter = line.text[x];
                if (letter != ' ' && !_letters.contains(letter))
                    throw Errors::InvalidData(fmt::format("{}: what is '{}'?", line.place, letter));
                _cells[{place.tileX * CellsPerTile + x, place.tileY * CellsPerTile + row}] = letter;
            }
        }
    }

    char At(int x, int y) const
    {
        // A cell that nobody drew counts as blank, also beyond the zone's tiles, so the lookup
        // needs no test for edges.
        const auto cell = _cells.find({x, y});
        return cell == _cells.end() ? ' ' : cell->second;
    }

    void AddCell(WorldTile& tile, const Letter& letter, int x, int y) const
    {
        // Half of this is the farthest from the middle: a Speckle of 0 gives -500, one of 0.75
        // gives 250.
        constexpr int loose = 1000; // how widely things are scattered in a cell, in world units
        const Place middle{.cellX = x, .cellY = y};
        switch (letter.way) {
        case Letter::Way::Put:
            return Add(tile, letter.shapes.front(), middle.X(), middle.Y(), letter.heading);
        case Letter::Way::Scatter:
            // The choice and the two offsets give Speckle different last numbers, so that they
            // don't go together. The index needs a Speckle below 1: with three shapes, 0.7 gives
            // 2.1 and so the third.
            return Add(tile, letter.shapes[static_cast<std::size_t>(Speckle(x, y, 1) * letter.shapes.size())],
                       middle.X() + RoundEven((Speckle(x, y, 2) - 0.5) * loose),
                       middle.Y() + RoundEven((Speckle(x, y, 3) - 0.5) * loose), letter.heading);
        case Letter::Way::Join:
            return AddJoined(tile, letter, x, y);
        case Letter::Way::Leave:
            return;
        }
    }

    /// The shape of a joined letter that fits the cells around it, and how many quarters it is turned.
    struct Fit {
        std::size_t shape = 0;
        // Quarters anticlockwise, 0 to 3: one of them takes south to east.
        int turn = 0;

        bool operator==(const Fit&) const = default;
    };

    Fit FitOf(const Letter& letter, int x, int y) const
    {
        constexpr int all = 15;
        // Bit 0 is south, then come east, north and west. They go round anticlockwise, so shifting
        // a mask by one bit is a quarter turn.
        const std::pair<int, int> steps[] = {{0, -1}, {1, 0}, {0, 1}, {-1, 0}};
        int open = 0;
        for (int side = 0; side < 4; side++)
            if (letter.leadsTo.find(At(x + steps[side].first, y + steps[side].second)) != std::string::npos)
                open |= 1 << side;
        // The open sides of the shapes as they are drawn: south; south and north; south and east; all but north; all.
        constexpr int drawn[] = {1, 5, 3, 11, all};
        // Bits pushed out beyond west come back in at south: the bend, 3, turned three times is
        // 24, which folds to 8 and 1, or 9, south and west. The first match wins, so a straight
        // has turn 0 or 1, though 2 and 3 would fit as well.
        for (std::size_t shape = 0; shape < std::size(drawn); shape++)
            for (int turn = 0; turn < 4; turn++)
                if (((drawn[shape] << turn | drawn[shape] << turn >> 4) & all) == open)
                    return {shape, turn};
        // Reached when no side is open, for the masks and their turns cover the other fifteen
        // cases. A letter that stands alone is thus a crossing.
        return {.shape = std::size(drawn) - 1};
    }

    /// Four straight cells may share one long shape, so that a tile has room for more things.
    void AddJoined(WorldTile& tile, const Letter& letter, int x, int y) const
    {
        constexpr std::size_t straight = 1;
        constexpr std::size_t longStraight = 5;
        constexpr int length = 4;
        const Fit fit = FitOf(letter, x, y);
        // A straight from south to north fits at turn 0, one from west to east at turn 1.
        const bool across = fit.turn == 1;
        // Groups of four start at multiples of four, so their cells agree on the first one without
        // sharing any state: 8, 9, 10 and 11 come to 8.
        const int first = (across ? x : y) / length * length;
        const auto goesOn = [&](int i) {
            const int alongX = across ? first + i : x;
            const int alongY = across ? y : first + i;
            return At(alongX, alongY) == letter.leadsTo.front() && FitOf(letter, alongX, alongY) == fit;
        };
        const Place middle{.cellX = x, .cellY = y};
        // If the four cells have the same letter and the same fit, each of them finds that out for
        // itself; if not, none does. So a group is either four single shapes or one long one,
        // without gaps or overlaps.
        if (letter.shapes.size() <= longStraight || fit.shape != straight || !goesOn(0) || !goesOn(1) || !goesOn(2) ||
            !goesOn(3)) {
            Add(tile, letter.shapes[fit.shape], middle.X(), middle.Y(), fit.turn * QuarterTurn);
        } else if ((across ? x : y) == first) {
            // One and a half cells, from the middle of the first cell to the middle of the four.
            // The other three cells add nothing, as the long shape covers them.
            constexpr int ahead = (length - 1) * Place::CellSize / 2;
            // Gives 0 or 2 quarters: in row 0, x 8 gives 0 and x 12 gives 2, half a turn.
            const int around = (x + y) / length % 2 * 2; // so that it doesn't look like the one before
            Add(tile, letter.shapes[longStraight], middle.X() + (across ? ahead : 0), middle.Y() + (across ? 0 : ahead),
                (fit.turn + around) * QuarterTurn);
        }
    }

    std::vector<int> _everywhere;
    std::map<char, Letter> _letters;
    std::map<std::pair<int, int>, char> _cells;
};

/// Adds a thing with a block of its own to its tile.
void AddThing(std::vector<WorldTile>& tiles, const Block& thing, const Place& place, const ZoneTable& shapes)
{
    const auto tile =
        std::ranges::find_if(tiles, [&](const WorldTile& one) { return one.X == place.tileX && one.Y == place.tileY; });
    if (tile == tiles.end())
        throw Errors::InvalidData(fmt::format("{}: the zone has no tile for it", thing.place));
    int heading = 0, sunk = 0;
    const Field* shape = nullptr;
    for (const Field& line : thing.fields) { // other lines are for the thing's container
        // Degrees become parts of 0x10000, so 12 gives 2184. The sum can pass a full circle, and
        // the cast in Add wraps it.
        if (line.name == "shape")
            shape = &line;
        else if (line.name == "faces")
            heading = Facing(line.Word(0), line.place) + (line.words.size() > 1 ? line.Number(1) * 0x10000 / 360 : 0);
        else if (line.name == "sunk")
            sunk = line.Number(0);
    }
    if (!shape)
        throw Errors::InvalidData(fmt::format("{}: it has no shape", thing.place));
    Add(*tile, ShapesIn(shapes, shape->words, shape->place).front(), place.X(), place.Y(), heading, -sunk);
}

/// What is painted first is level, and stays beneath the hills.
void Raise(WorldTile& tile, const ZoneTable& shapes)
{
    const auto shapeOf = [&](const WorldItem& item) -> const ZoneTableEntry& { return shapes.Entries[item.TypeId]; };
    const auto isLevel = [&](const WorldItem& item) { return shapeOf(item).Dat.DrawPriority != 0; };
    // Ground that is painted in a layer is flat and lifts nothing; ground without one is a hill.
    const auto isHill = [&](const WorldItem& item) {
        return shapeOf(item).Dat.EntityType == WorldEntityType::Ground && !isLevel(item);
    };
    for (WorldItem& thing : tile.Items) {
        // Where hills overlap the highest counts. Starting from 0, a thing is not lowered by a
        // hill.
        int height = 0;
        for (const WorldItem& hill : tile.Items) {
            // Widened first, because positions are unsigned: a thing west of the hill's middle
            // would otherwise be a huge distance away instead of a negative one.
            const std::int64_t dx = std::int64_t{thing.Position.X} - hill.Position.X;
            const std::int64_t dy = std::int64_t{thing.Position.Y} - hill.Position.Y;
            if (isHill(hill) && !isHill(thing) && !isLevel(thing))
                height = std::max(height, ProximityMath::HeightOn(shapeOf(hill), hill.Rotation.Z, dx, dy).value_or(0));
        }
        thing.Position.Z += static_cast<std::uint32_t>(height);
    }
}

} // namespace

std::vector<WorldTile> TilesOf(const Sources& sources, int zone, const ZoneTable& shapes)
{
    const ZoneDrawing drawing(sources, zone, shapes);
    std::vector<WorldTile> tiles;
    for (const Block* block : sources.Of("tile")) {
        const Place place = Place::Parse(block->number, block->place);
        if (place.zone != zone)
            continue;
        tiles.push_back({.ZoneNumber = static_cast<std::uint8_t>(zone),
                         .X = static_cast<std::uint8_t>(place.tileX),
                         .Y = static_cast<std::uint8_t>(place.tileY)});
        drawing.AddItems(tiles.back());
    }
    for (const Block* thing : sources.Of("thing"))
        if (const Place place = Place::Parse(thing->number, thing->place); place.zone == zone)
            AddThing(tiles, *thing, place, shapes);
    for (WorldTile& tile : tiles) {
        Raise(tile, shapes);
        // Counted last, so that ground, letters and things are in it. A long joined shape counts
        // once for its four cells.
        if (tile.Items.size() > WorldTile::MostItems)
            throw Errors::InvalidData(fmt::format("tile {}/{},{}: {} things stand there, but it has room for {}", zone,
                                                  tile.X, tile.Y, tile.Items.size(), WorldTile::MostItems));
    }
    return tiles;
}

} // namespace Quillmere::Sample
