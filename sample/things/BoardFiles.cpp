#include "engine/base/Numbers.hpp"
#include "game/records/creatures/CreatureAnimationRules.hpp"
#include "sample/art/people/Creatures.hpp"
#include "sample/world/Shapes.hpp"
#include "sample/writer/GameFiles.hpp"
#include "sample/writer/Zones.hpp"

using namespace Quillmere;
using namespace Quillmere::Sample;

// Makes COMBAT.TBL: how creatures and effects look on the board of a fight, by their numbers.

namespace {

constexpr std::size_t EntryCount = 61;

/// A flat picture that turns to the viewer. `size` is its width in world units.
ZoneTableEntry Flat(const Block& block, int size)
{
    ZoneTableEntry entry{.Name = block.title, .Dat = {.EntityFlags = 0x60, .Extent = size}};
    entry.Dat.Lods.emplace_back();
    return entry;
}

std::shared_ptr<SpriteBMeshFace> Shows(int picture, Vec2 feet)
{
    auto face = std::make_shared<SpriteBMeshFace>();
    face->RenderType = 2;
    face->BitmapIndex = static_cast<std::uint16_t>(picture);
    face->AnchorX = static_cast<std::uint8_t>(feet.x);
    face->AnchorY = static_cast<std::uint8_t>(feet.y);
    face->SizeScale = SpriteBMeshFace::SizeScaleDivisor;
    face->VertexIndex = MeshRecord::Static;
    return face;
}

/// A picture without edges is as much smaller as its longer side.
std::shared_ptr<SpriteBMeshFace> Shows(int picture, const TrimmedFighter& fighter)
{
    auto face = Shows(picture, fighter.feet);
    const int longer = std::max(fighter.picture.width, fighter.picture.height);
    face->SizeScale =
        RoundEven<std::uint8_t>(SpriteBMeshFace::SizeScaleDivisor * longer / static_cast<double>(FighterWidth));
    return face;
}

/// A fighter, with a mesh for each animation. The pictures of each set follow one another.
ZoneTableEntry Fighter(const Block& creature, const CreatureAnimationRules& rules)
{
    constexpr double pixel = 7.8; // so that a person is 420 high
    const auto field = [&](std::string_view name) {
        const auto found = std::ranges::find(creature.fields, name, &Field::name);
        return found == creature.fields.end() ? std::string() : found->Word(0);
    };
    const int times = field("large").empty() ? 1 : std::stoi(field("large"));
    ZoneTableEntry entry = Flat(creature, static_cast<int>(pixel * FighterWidth * times));
    const std::string looks = field("looks");
    for (int set = 0; set < FighterSets; set++) {
        int next = 0; // picture of the set
        for (const ActionRun& run : RunsOf(looks, set)) {
            MeshRecord mesh{.RuntimeFlagsIndex = static_cast<std::uint8_t>(rules.Animations.at(run.action).Slot)};
            for (std::size_t i = 0; i < run.octants.size() * static_cast<std::size_t>(run.frames); i++, next++)
                mesh.MeshFaces.push_back(Shows(next, DrawTrimmed(looks, set, next)));
            if (set != BlowSet || field("blows") != "unseen")
                entry.Dat.Lods[0].Meshes.push_back(std::move(mesh));
        }
    }
    return entry;
}

/// An effect is a picture, such as "figure 6 300", or a model when it has a direction.
ZoneTableEntry Effect(const Sources& sources, const Block& effect)
{
    const Field& figure = effect.fields.at(0);
    if (figure.name != "figure")
        return ShapeOf(sources, effect);
    ZoneTableEntry entry = Flat(effect, figure.Number(1));
    entry.Dat.Lods[0].Meshes.push_back(
        {.RuntimeFlagsIndex = MeshRecord::Static, .MeshFaces = {Shows(figure.Number(0), FigureFeet)}});
    return entry;
}

} // namespace

MAKES(Board, "creature", "effect")
{
    ZoneTable board{.MapSection = {.Capacity = EntryCount}};
    board.Entries.assign(EntryCount, {.Name = "null", .Dat = {.EntityFlags = 0x60}});
    const auto put = [&](const Block& block, ZoneTableEntry entry) {
        ZoneTableEntry& place = board.Entries.at(static_cast<std::size_t>(block.Number()));
        if (!place.Dat.Lods.empty())
            throw Errors::DuplicateKey(
                fmt::format("{}: the number {} belongs to \"{}\"", block.place, block.number, place.Name));
        place = std::move(entry);
    };
    const auto rules = CreatureAnimationRules::CreateShipped();
    for (const Block* creature : sources.Of("creature"))
        put(*creature, Fighter(*creature, rules));
    for (const Block* effect : sources.Of("effect"))
        put(*effect, Effect(sources, *effect));
    files.Archive("COMBAT.TBL", Encode(board));
}
