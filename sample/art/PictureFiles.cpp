#include "engine/base/Numbers.hpp"
#include "game/resources/PaletteMapping.hpp"
#include "sample/art/Gallery.hpp"
#include "sample/art/Pens.hpp"
#include "sample/art/people/Creatures.hpp"
#include "sample/art/screens/Letters.hpp"
#include "sample/writer/Fonts.hpp"
#include "sample/writer/GameFiles.hpp"
#include "sample/writer/Pictures.hpp"

#include <set>

namespace Quillmere::Sample {

namespace {

Data EncodeSet(std::span<const Picture> pictures)
{
    std::vector<SetPicture> stored;
    for (const Picture& picture : pictures)
        stored.push_back({.picture = picture, .packed = true});
    return EncodeImageSet(stored);
}

/// A nearly black colour for each palette, by which a picture can tell with which one it was drawn.
Color SignatureOf(std::size_t number)
{
    const auto level = [&](std::size_t digit) { return static_cast<std::uint8_t>((number >> (3 * digit) & 7) << 2); };
    return Color::FromRgb(level(0), level(1), level(2));
}

} // namespace

/// Lines that the program draws by itself on a screen are of brass. Each has its pen.
static std::vector<std::pair<Pen, Color>> LinesIn(std::string_view palette)
{
    const Color dark = Color::FromRgb(108, 76, 36), brass = Color::FromRgb(212, 176, 100);
    if (palette == "PUZZLE.PAL") // a wheel's face, its edges from the top on to the bottom, and below its letters
        return {{119, brass}, {22, Color::FromRgb(248, 228, 164)}, {65, Color::FromRgb(236, 208, 140)},
                {177, dark},  {209, Color::FromRgb(92, 60, 28)},   {149, Color::FromRgb(124, 92, 56)}};
    if (palette == "TELEPORT.PAL") // the map's frame, outside and inside: first at the left and below
        return {{73, dark}, {54, brass}, {61, brass}, {216, dark}};
    if (palette == "INVENTOR.PAL") // around the signs of the spell book
        return {{142, brass}};
    return {};
}

/// The page of books has sixteen pens only, so most of these are parchment.
static Palette MakeBookPalette(Color signature)
{
    Palette palette = MakePalette(signature);
    for (int step = 0; step <= Pens::Paper.Steps(); step++)
        palette[Pens::BookPaper.At(step)] = palette[Pens::Paper.At(step)];
    return palette;
}

/// Where a palette has the colours that pictures are drawn with, if that is at another pen.
using Moves = std::map<Pen, Pen>;

/// Screens have pens of their own, so that a picture in the colours of another screen looks wrong.
static Moves MovesIn(const std::string& palette, const std::set<Pen>& used)
{
    static const std::set<std::string> turned{"CONTENTS.PAL", "CREDITS.PAL", "FULLMAP.PAL",
                                              "INVENTOR.PAL", "PUZZLE.PAL",  "TELEPORT.PAL"};
    Moves moves;
    if (palette.starts_with("ACT")) {
        int next = Pens::Portrait.dark;
        for (const Pen pen : used)
            if (pen != Pens::Clear)
                moves[pen] = static_cast<Pen>(next++);
    } else if (turned.contains(palette)) {
        for (const Ramp row : {Ramp{Pens::Green.dark, Pens::Straw.light}, Ramp{Pens::Slate.dark + 2, Pens::Sand.light}})
            for (int step = 0; step <= row.Steps(); step++)
                moves[row.At(step)] = row.At(row.Steps() - step);
        if (palette == "TELEPORT.PAL") // its map's frame needs the lightest pen of the sky
            moves[Pens::Sky.light] = Pens::Sky.light + 1;
    }
    return moves;
}

/// Such as "G2A.PAL" and "C21.PAL"
static bool IsOfRoomOrStory(std::string_view palette)
{
    return palette == "TITLE.PAL" || palette[0] == 'G' || (palette[0] == 'C' && palette.size() == 7);
}

static Palette MakePaletteFor(const std::string& name, Color signature, const Moves& moves)
{
    const Palette palette = name == "Z01.PAL"       ? MakeZonePalette(signature, ZoneGround::Valley)
                            : name == "Z02.PAL"     ? MakeZonePalette(signature, ZoneGround::Mine)
                            : name == "BOOK.PAL"    ? MakeBookPalette(signature)
                            : IsOfRoomOrStory(name) ? MakeLivingPalette(signature)
                                                    : MakePalette(signature);
    Palette moved = palette;
    for (const auto& [from, to] : moves)
        moved[to] = palette[from];
    for (const auto& [pen, color] : LinesIn(name))
        moved[pen] = color;
    return moved;
}

/// None for a set that gets its colours from where it is shown: a zone, a room or a story.
static std::optional<std::string> PaletteOf(const DrawnFile& file, int number)
{
    const auto known = PaletteMapping::GetPaletteFor(file.name, number);
    if (known || !(file.isScreen || file.name.starts_with("ACT") || file.name == "TELEPORT.BMX"))
        return known;
    return PaletteMapping::StripThreeLetterExtension(file.name) + ".PAL";
}

MAKES(Pictures)
{
    // Some palettes belong to screens, not to a picture of their own.
    std::map<std::string, std::set<Pen>> palettes;
    for (const char* const name : {"CHAPTER.PAL", "CREDITS.PAL", "INVENTOR.PAL", "TELEPORT.PAL", "Z01.PAL", "Z02.PAL"})
        palettes[name];
    std::vector<DrawnFile> drawn = DrawAll();
    for (const DrawnFile& file : drawn)
        for (int number = 0; number < std::ssize(file.pictures); number++)
            if (const auto palette = PaletteOf(file, number))
                palettes[*palette].insert(file.pictures[number].pens.begin(), file.pictures[number].pens.end());

    for (DrawnFile& file : drawn) {
        for (int number = 0; number < std::ssize(file.pictures); number++) {
            const auto palette = PaletteOf(file, number);
            const Moves moves = palette ? MovesIn(*palette, palettes[*palette]) : Moves();
            for (Pen& pen : file.pictures[number].pens)
                if (const auto move = moves.find(pen); move != moves.end())
                    pen = move->second;
        }
        if (file.isScreen) {
            Picture& screen = file.pictures.front();
            if (screen.width == 320)
                screen.Set(screen.width - 1, screen.height - 1, Pens::Signature);
            files.Archive(file.name, EncodeScreen(screen));
        } else {
            if (IsFighter(PaletteMapping::StripThreeLetterExtension(file.name)))
                for (Picture& picture : file.pictures)
                    picture = Trimmed(file.name.substr(0, 3), picture).picture;
            files.Archive(file.name, EncodeSet(file.pictures));
        }
    }
    std::size_t number = 0;
    for (const auto& [name, used] : palettes)
        files.Archive(name, EncodePalette(MakePaletteFor(name, SignatureOf(number++), MovesIn(name, used))));
}

/// The table that moves all pens towards a colour. Pens below `first` stay.
PenTable Tinted(const Palette& palette, Color towards, double share, int first)
{
    PenTable table = {}; // 0 leaves a pen as it is
    for (int pen = first; pen < 256; pen++) {
        const Color& color = palette[pen];
        const auto mix = [share](int from, int to) { return RoundEven<std::uint8_t>(from + (to - from) * share); };
        const Color tinted = Color::FromRgb(mix(color.R, towards.R), mix(color.G, towards.G), mix(color.B, towards.B));
        const Pen nearest = NearestPen(palette, tinted, first);
        table[pen] = nearest == pen ? Pen{0} : nearest;
    }
    return table;
}

// Tables for fighters that a spell hits, and for the haze in the distance
MAKES(Tints)
{
    constexpr int firstFigurePen = 112;
    const Palette palette = MakePalette({});
    const std::pair<const char*, Color> tints[] = {{"RED.RMP", Color::FromRgb(255, 40, 20)},
                                                   {"GREEN.RMP", Color::FromRgb(60, 220, 80)},
                                                   {"WHITE.RMP", Color::FromRgb(255, 255, 255)},
                                                   {"BLUE.RMP", Color::FromRgb(60, 110, 255)}};
    for (const auto& [name, color] : tints) {
        const PenTable table = Tinted(palette, color, 0.5, firstFigurePen);
        files.Archive(name, EncodePenTables(std::span(&table, 1)));
    }

    constexpr int steps = 8;
    for (const ZoneGround ground : {ZoneGround::Valley, ZoneGround::Mine}) {
        const Palette zone = MakeZonePalette({}, ground);
        const Color haze = zone[ground == ZoneGround::Valley ? Pens::FarHill.At(3) : Pens::Slate.At(1)];
        std::vector<PenTable> fog;
        for (int step = 1; step <= steps; step++)
            fog.push_back(Tinted(zone, haze, static_cast<double>(step) / steps, 1));
        files.Archive(ground == ZoneGround::Valley ? "Z01.RMP" : "Z02.RMP", EncodePenTables(fog));
    }

    PenTable redNewt; // creatures' colour set 1
    for (int pen = 0; pen < 256; pen++)
        redNewt[pen] = static_cast<std::uint8_t>(pen);
    for (int step = 0; step <= Pens::Newt.Steps(); step++)
        redNewt[Pens::Newt.At(step)] = Pens::Ember.At(step);
    files.Archive("CS1.DAT", EncodePenTables(std::span(&redNewt, 1)));
}

MAKES(Fonts, "font")
{
    for (const Block* block : sources.Of("font"))
        files.Archive(block->number + ".FNT", EncodeFont(ReadFont(*block)));
}

} // namespace Quillmere::Sample
