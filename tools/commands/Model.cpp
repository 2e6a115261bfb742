/*
 * Draws one model twice in a single picture, from the front and turned, with the zone around it
 * hidden. Build makes a new copy of the model on each call, either from an entry of a table or
 * through the converter for the file's extension. The first copy is measured by BoundsOf, and its
 * size then decides where the second copy and the camera go. So the first copy has to be built and
 * measured before anything is placed.
 */
#include "engine/base/Text.hpp"
#include "engine/graphics/MeshRenderer.hpp"
#include "engine/graphics/WorldCamera.hpp"
#include "engine/scene/Scene.hpp"
#include "game/assets/IResourceProviderService.hpp"
#include "game/records/creatures/Creatures.hpp"
#include "game/records/world/ZoneTable.hpp"
#include "game/world/model/scene/ModelConverterRegistry.hpp"
#include "game/world/model/scene/ZoneScene.hpp"
#include "tools/dev/Command.hpp"
#include "tools/dev/ZoneVisit.hpp"

using namespace Quillmere;

namespace {

// Compared letter by letter, so a table name in other case counts as a zone's table.
constexpr std::string_view Board = "COMBAT.TBL";

template <class T>
std::shared_ptr<const T> Load(Tools::ZoneVisit& visit, const std::string& file)
{
    // Throws rather than returning null, so callers may use the result without a check.
    const auto record = visit.Needs().Get<IResourceProviderService>().Load<const T>(file);
    return record ? record : throw Errors::NotFound(fmt::format("There is no {}.", file));
}

/// Gives a fighter's model the pictures of his own sets, to which its faces refer. Only his standing figure is shown.
void DressFighter(ZoneTableEntry& fighter, const CreatureBitmaps& creatures)
{
    // Creatures are matched by the entry's index in the table. One without a match gets the set
    // FIGS.
    const auto sprite = std::ranges::find(creatures.Creatures, fighter.Index, &CreatureSprite::CreatureId);
    const std::string set = sprite == creatures.Creatures.end() ? "FIGS" : sprite->SpriteKeys.at(0);
    auto& face = fighter.Dat.Lods.at(0).Meshes.at(0).MeshFaces.at(0);
    if (const auto* const stands = dynamic_cast<const SpriteBMeshFace*>(face.get())) {
        // The entry is a copy, but its faces are still shared with the loaded table. The face is
        // therefore copied before it is changed, and only this entry points to the new one.
        auto dressed = std::make_shared<SpriteBMeshFace>(*stands);
        // The set's name is cut at its first underscore: ABC_1 with bitmap 3 gives ABC.BMX#3. A
        // name without an underscore stays whole.
        dressed->TextureBitmap = fmt::format("{}.BMX#{}", set.substr(0, set.find('_')), dressed->BitmapIndex);
        face = std::move(dressed);
    }
}

std::shared_ptr<const ZoneTableEntry> EntryOf(Tools::ZoneVisit& visit, const std::string& table, int number)
{
    const auto shapes = Load<ZoneTable>(visit, table);
    if (number < 0 || number >= static_cast<int>(shapes->Entries.size()))
        throw Errors::NotFound(fmt::format("{} has shapes 0 to {}", table, shapes->Entries.size() - 1));
    // The loaded table is const and shared, so the changes for a fighter are made to a copy of the
    // entry.
    const auto entry = std::make_shared<ZoneTableEntry>(shapes->Entries[number]);
    if (table == Board)
        DressFighter(*entry, *Load<CreatureBitmaps>(visit, "BNAMES.DAT"));
    return entry;
}

/// Builds a model from a zone's table, or from a file of its own.
SceneObject& Build(Tools::ZoneVisit& visit, std::span<const std::string> model)
{
    if (model.size() == 2) {
        const ZoneScene& zone = *visit.World().Scene();
        // The holder hangs directly from the zone's root, not from the terrain or the entities, so
        // it stays visible when those are switched off.
        SceneObject& holder = zone.Root->In().Create("model", zone.Root.Get());
        const int number = ParseInt(model[1]);
        zone.Add({.Entry = EntryOf(visit, model[0], number), .TypeId = number}, &holder);
        return holder;
    }
    const Path file = model[0];
    const auto& converters = visit.Needs().Get<ModelConverterRegistry>();
    const auto converter = converters.Find(file.extension().string());
    // An unknown extension and a converter that gives nothing both end in the same message, which
    // lists the extensions that can be read.
    const auto shown = converter ? converter->BuildVisual(file) : Handle<SceneObject>();
    if (!shown)
        throw Errors::NotFound(fmt::format("{} is no model that can be read: those end in {}.", model[0],
                                           fmt::join(converters.Extensions(), " or ")));
    shown->SetActive(true);
    return *shown;
}

Box BoundsOf(const SceneObject& model)
{
    // Starts with the box inside out, so that the first renderer sets both corners. If there is
    // none, high stays below low and the result is an empty Box.
    Vec3 low{1e9f, 1e9f, 1e9f}, high = -low;
    for (const MeshRenderer* const shown : model.FindAll<MeshRenderer>()) {
        const auto [centre, half] = shown->WorldBounds();
        const Vec3 from = centre - half, to = centre + half;
        low = {std::min(low.x, from.x), std::min(low.y, from.y), std::min(low.z, from.z)};
        high = {std::max(high.x, to.x), std::max(high.y, to.y), std::max(high.z, to.z)};
    }
    return high.x < low.x ? Box() : Box{(low + high) / 2, (high - low) / 2};
}

} // namespace

COMMAND(Model, "model", "FOLDER TABLE ENTRY|MODEL.glb OUT.png",
        "draws a model of a zone's table, a creature of COMBAT.TBL or a glTF file from two sides")
{
    if (arguments.size() < 3 || arguments.size() > 4)
        throw Tools::WrongUse();
    // What lies between the folder and the output: two words for a table and its entry, or one for
    // a file.
    const auto model = arguments.subspan(1, arguments.size() - 2);
    // A zone's table carries its zone in the second and third letters: Z05.TBL leads to zone 05.
    // The other models are shown in zone 1.
    const bool isOfZone = model.size() == 2 && model[0] != Board;
    Tools::ZoneVisit visit(arguments[0], isOfZone ? model[0].substr(1, 2) : "1", 0, 12);
    const ZoneScene& zone = *visit.World().Scene();
    for (const auto& part : {zone.Terrain, zone.Entities, zone.Sky})
        part->SetActive(false);
    Globals::Set(Name("_OrvSpriteNearShow"), {}); // otherwise sprites near the camera are hidden

    const Box bounds = BoundsOf(Build(visit, model));
    // The lower limit keeps the camera away from its target when a model has no extent.
    const float size = std::max({bounds.half.x, bounds.half.y, bounds.half.z, 0.1f});
    SceneObject& turned = Build(visit, model);
    // For a size of 10 the second copy stands at x = 26. The camera aims 13 to the right of the
    // first one's centre, halfway between them, from 10 to the left, 10 up and 60 back.
    turned.SetPosition({2.6f * size, 0, 0});
    turned.SetRotation(Quaternion::FromDegrees({0, 150, 0}));

    Camera lens = visit.World().Camera()->Lens();
    const Vec3 middle = bounds.centre + Vec3{1.3f * size, 0, 0};
    lens.position = middle + Vec3{-size, size, -6 * size};
    lens.rotation = Quaternion::Looking(middle - lens.position);
    lens.fieldOfView = 30;
    visit.World().Camera()->SetLens(lens);
    visit.WritePicture(arguments.back());
    return 0;
}
