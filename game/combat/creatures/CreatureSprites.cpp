/*
 * Places creature figures and effect objects in the zone's scene and moves the creatures that
 * roam. Build sends its actors through Add to Draw, which gets the current zone from Open and the
 * creature's pictures from LookOf, then attaches what the figure needs. LookOf prefers a package
 * and falls back to the old pictures. The looks are kept with the zone and go when Open meets a
 * new render context. Step later moves the figures by the RoamingActor that Build gave them.
 */
#include "game/combat/creatures/CreatureSprites.hpp"

#include "engine/graphics/ClickBox.hpp"
#include "engine/graphics/MeshRenderer.hpp"
#include "engine/scene/Scene.hpp"
#include "game/combat/board/ArenaCorpse.hpp"
#include "game/combat/creatures/CreatureAnimations.hpp"
#include "game/records/creatures/CreatureAnimationResolver.hpp"
#include "game/resources/creatures/CreatureColorSet.hpp"
#include "game/world/fights/EncounterGroupMember.hpp"
#include "game/world/fights/RoamingActor.hpp"
#include "game/world/model/scene/BillboardSprite.hpp"
#include "game/world/model/scene/ShadowBlobs.hpp"
#include "game/world/model/scene/WorldEntityRenderContext.hpp"
#include "game/world/model/scene/WorldModelLoader.hpp"
#include "game/world/model/scene/ZoneScene.hpp"
#include "game/world/play/WorldRuntime.hpp"

namespace Quillmere {

/// Figures are turned by a quarter from the headings in saved games.
static std::uint16_t PictureHeading(std::uint16_t heading)
{
    // The cast lets the angle wrap around a full turn of 0x10000: 0x1000 becomes 0xD000, not a
    // negative number.
    constexpr int quarter = 0x4000;
    return static_cast<std::uint16_t>(heading - quarter);
}

void CreatureSprites::Build(const PlacedActors& actors, const Handle<SceneObject>& parent)
{
    const auto zone = _needs.World().Scene();
    for (const EncounterActorPlacement::Placed& actor : *actors) {
        const auto sprite = Add({.Name = fmt::format("Encounter #{}", actor.RosterSlot),
                                 .Creature = actor.CreatureNumber,
                                 .Place = zone->GroundAt(actor.WorldX, actor.WorldY),
                                 .Heading = PictureHeading(actor.Facing),
                                 .IsDown = actor.Downed},
                                *parent);
        // Add has already logged an exception; the remaining actors are still placed.
        if (!sprite)
            continue;
        SceneObject& object = sprite->Object();
        // A body gets no RoamingActor, so Step doesn't find it, and no EncounterGroupMember
        // either.
        if (actor.Downed) {
            auto& body = object.Add<ArenaCorpse>();
            body.EncounterNumber = actor.EncounterNumber;
            body.RosterSlot = actor.RosterSlot;
            body.CreatureNumber = actor.CreatureNumber;
            continue;
        }
        // Draw has added the ClickBox. Its depth is made equal to its width.
        Box& clicked = object.Find<ClickBox>()->box;
        clicked.half.z = clicked.half.x;
        auto& roaming = object.Add<RoamingActor>();
        roaming.Actor = actor;
        // The pose keeps the heading as saved, without the quarter turn. Tick works on that
        // heading, and PictureHeading is applied just for the figure.
        roaming.Pose = {actor.WorldX, actor.WorldY, actor.Facing};
        // _zone is filled here, because a sprite comes back only after Open gave Draw a zone.
        const WorldEntityRenderContext& context = *_zone->Context;
        auto& member = object.Add<EncounterGroupMember>();
        member.EncounterNumber = actor.EncounterNumber;
        member.CreatureNumber = actor.CreatureNumber;
        member.ClickRange = context.Detect().GetRange(static_cast<int>(WorldEntityType::Corpse), context.Underground());
    }
}

void CreatureSprites::Step(SceneObject& actors, const std::function<bool(int x, int y)>& isRoadAt)
{
    using namespace RoamingMovement;
    const auto zone = _needs.World().Scene();
    const auto roadStep = [&](const Pose& pose) { return RoadStepFor(pose, isRoadAt); };
    for (RoamingActor* const roaming : actors.FindAll<RoamingActor>(true)) {
        const EncounterActorPlacement::Placed& actor = roaming->Actor;
        if (!actor.Roams || !Moves(actor.Pattern))
            continue;
        // Tick works from the last pose, so the result is stored before the ground and the heading
        // are read from it.
        roaming->Pose = Tick(roaming->Pose, actor.Pattern, actor.WaypointX, actor.WaypointY, roadStep);
        // The figure is there because Build adds RoamingActor only to objects that Draw has made.
        auto& sprite = *roaming->Object().Find<CreatureFigure>();
        sprite.StandAt(zone->GroundAt(roaming->Pose.X, roaming->Pose.Y));
        // Storing the turned heading back in Pose would turn the creature by another quarter at
        // each step.
        sprite.Heading = PictureHeading(roaming->Pose.Heading);
        sprite.Step();
    }
}

Handle<CreatureFigure> CreatureSprites::Add(const Figure& figure, SceneObject& parent)
{
    // One creature that can't be drawn gives null here instead of ending the loop in Build.
    try {
        return Draw(figure, parent);
    } catch (const std::exception& error) {
        _logger.LogError("Creature {Creature} can't be drawn: {Error}", figure.Creature, error.what());
    }
    return nullptr;
}

Handle<CreatureFigure> CreatureSprites::Draw(const Figure& figure, SceneObject& parent)
{
    OfZone* const zone = Open();
    if (!zone)
        return nullptr;
    const LookPtr look = LookOf(*zone, figure.Creature);
    SceneObject& object = parent.In().Create(figure.Name, &parent);
    object.Add<MeshRenderer>();
    object.Add<BillboardSprite>();
    object.Add<ClickBox>();
    auto& sprite = object.Add<CreatureFigure>(look, _needs.World().Camera());
    // Place, heading and IsDown are set before Wanted is called, since a look chooses its frame by
    // the side seen and by whether the creature is down.
    sprite.StandAt(figure.Place);
    sprite.Heading = figure.Heading;
    sprite.IsDown = figure.IsDown;
    const auto* const picture = look->Find(sprite.Wanted());
    // Find makes the picture on first request, so a missing one shows up only now. The object
    // already hangs under the parent and has to be removed again.
    if (!picture) {
        object.In().Destroy(&object);
        return nullptr;
    }
    sprite.Show(*picture);
    ShadowBlobs::AttachToSprite(object);
    return &sprite;
}

Handle<SceneObject> CreatureSprites::AddThing(int thing, SceneObject& parent)
{
    const OfZone* const zone = Open();
    if (!zone || thing < 0 || thing >= std::ssize(zone->Files->Models->Entries))
        return nullptr;
    // Points at one entry but shares ownership of the whole table, so the table lives as long as
    // the entry is held and nothing is copied.
    const std::shared_ptr<const ZoneTableEntry> entry(zone->Files->Models, &zone->Files->Models->Entries[thing]);
    std::shared_ptr<const Mesh> shape;
    std::vector<std::shared_ptr<Material>> materials;
    // Stays at 1 for polygon models; a sprite's quad is scaled to the size that BuildBillboard
    // works out.
    Vec3 size{1, 1, 1};
    const SpriteBMeshFace* const face = TblMeshConverter::FindSpriteBFace(entry->Dat);
    if (face) {
        const std::string picture = PictureOf(zone->Number, face->BitmapIndex);
        if (picture.empty())
            _logger.LogDebug("Effect sprite {Effect} not drawn: bitmap {Index} is past zone {Zone}'s slots.",
                             entry->Name, face->BitmapIndex, zone->Number);
        const TexturePtr texture = zone->Context->LoadSpriteTexture(picture);
        if (!texture)
            return nullptr;
        const auto board = TblSpriteConverter::BuildBillboard(entry->Dat, *face, texture->Width(), texture->Height());
        shape = zone->Context->GetQuad(board.Quad, 0);
        materials = {zone->Context->GetSpriteMaterial(texture)};
        size = board.Size;
    } else if (TblMeshConverter::HasPolygonGeometry(entry->Dat)) {
        const auto model = zone->Models->Get(entry);
        shape = model->Shape;
        materials = model->Materials;
    } else {
        _logger.LogDebug("Effect {Effect} has neither a sprite face nor polygons; nothing flown.", entry->Name);
    }
    if (!shape)
        return nullptr;
    SceneObject& object = parent.In().Create(fmt::format("Effect {}", entry->Name), &parent);
    object.SetScale(size);
    auto& shown = object.Add<MeshRenderer>();
    shown.mesh = std::move(shape);
    shown.materials = std::move(materials);
    shown.castsShadow = false;
    // Polygon models have a shape of their own and get no BillboardSprite.
    if (face)
        object.Add<BillboardSprite>();
    return &object;
}

std::string CreatureSprites::PictureOf(int zone, int number)
{
    // The number counts on through FIGS.BMX and then slots 1 to 6 of the zone. If FIGS.BMX has 40
    // pictures and slot 1 has 10, number 45 in zone 3 gives "Z03SLOT1.BMX#5", and number 52 gives
    // picture 2 of slot 2.
    constexpr int sets = 7;
    for (int set = 0; set < sets; set++) {
        const std::string name = set == 0 ? "FIGS.BMX" : fmt::format("Z{:02}SLOT{}.BMX", zone, set);
        const auto pictures = _needs.Resources->Load<const ImageSet>(name);
        // A missing or empty set ends the search, so slots after a gap aren't reached and the
        // result is empty.
        if (!pictures || pictures->Images.empty())
            break;
        const auto count = static_cast<int>(pictures->Images.size());
        if (number < count)
            return fmt::format("{}#{}", name, number);
        number -= count;
    }
    return std::string();
}

auto CreatureSprites::Open() -> OfZone*
{
    const auto scene = _needs.World().Scene();
    if (!scene)
        return nullptr;
    // A new context replaces the whole of _zone, looks included, because they hold the old
    // context. Pointers from earlier calls then lead to the new zone's data.
    if (!_zone || _zone->Context != scene->Context) {
        CreatureAnimations::Load(*_needs.Resources);
        const auto files = CreatureFiles::Load(*_needs.Resources);
        // _zone is left as it was, so the next call tries to load again.
        if (!files)
            return nullptr;
        _zone = {.Context = scene->Context, .Files = files, .Models = scene->Models, .Number = scene->Number};
    }
    return &*_zone;
}

auto CreatureSprites::LookOf(OfZone& zone, int creature) -> LookPtr
{
    if (const auto known = zone.Looks.find(creature); known != zone.Looks.end())
        return known->second;
    LookPtr look = PackageLookOf(zone, creature);
    // This fallback isn't null, so the map holds a look for each creature asked for, and later
    // figures share its pictures.
    if (!look)
        look = std::make_shared<OldCreatureLook>(zone.Files, creature, zone.Context);
    return zone.Looks[creature] = look;
}

auto CreatureSprites::PackageLookOf(const OfZone& zone, int creature) -> LookPtr
{
    const auto package = _packages.Find(creature);
    if (!package)
        return nullptr;
    // The old pictures' sizes are handed over so that a package without a size of its own can
    // still be scaled.
    const auto size = CreatureAnimationResolver::WorldPerSheetPixel(*package, OldPixelSizes(*zone.Files, creature));
    if (!size || *size <= 0) {
        NoteUndrawable(package, "no size: no pixelSize and no original frames");
        return nullptr;
    }
    const int colorSet = CreatureColorSet::ParseVariantKey(zone.Files->SetFor(creature, 0)).second;
    // The texture is asked for now just to see whether it can be made. Found out later, the
    // package look would already be in Looks and the old pictures would not be used.
    if (!zone.Context->PackageSheetTexture(package, colorSet)) {
        NoteUndrawable(package, "the PNG does not decode");
        return nullptr;
    }
    return std::make_shared<PackageCreatureLook>(PackageCreatureLook::Sheet{package, colorSet, *size}, zone.Context);
}

void CreatureSprites::NoteUndrawable(const CreaturePackages::Package& package, std::string_view why)
{
    // Creatures that share a picture set get the same package pointer, and a new zone looks
    // packages up again, so the set keeps the error to one line per package.
    if (_undrawable.insert(package).second)
        _logger.LogError("Creature package '{Id}' sheet cannot be drawn ({Why}); the original is drawn.", package->Id,
                         why);
}

/// How many world units a pixel has in each of the creature's old pictures.
std::vector<double> CreatureSprites::OldPixelSizes(const CreatureFiles& files, int creature)
{
    std::vector<double> sizes;
    const auto model = files.ModelOf(creature);
    if (!model)
        return sizes;
    // Sizes are taken from the first level of detail alone, which must exist.
    for (const MeshRecord& mesh : model->Dat.Lods.front().Meshes) {
        const std::string key = files.SetFor(creature, mesh.RuntimeFlagsIndex);
        if (key.empty())
            continue;
        // The key joins a set name and a colour set; the name alone gives the file.
        const auto set =
            _needs.Resources->Load<const ImageSet>(fmt::format("{}.BMX", CreatureColorSet::ParseVariantKey(key).first));
        for (const auto& record : mesh.MeshFaces) {
            const auto* const face = dynamic_cast<const SpriteBMeshFace*>(record.get());
            // Faces that aren't sprites, or whose picture isn't in the set, add no size.
            if (!set || !face || face->BitmapIndex >= set->Images.size())
                continue;
            const auto& image = set->Images[face->BitmapIndex];
            // Zero and negative sizes are dropped, so callers get positive numbers or an empty
            // list.
            if (const double size = face->WorldPerOriginalPixel(model->Dat.Extent, image.Width, image.Height); size > 0)
                sizes.push_back(size);
        }
    }
    return sizes;
}

} // namespace Quillmere
