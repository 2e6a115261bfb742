/*
 * Turns a placed entry of the zone's table into a scene object with a mesh, paint order and a
 * WorldEntity that describes it. Build asks Classify for the kind, then hands the entry to
 * BuildModel or BuildSprite, and chooses the parent it hangs from. Both share Place, Describe and
 * MakeClickable, and must call them in order, since later steps read components that earlier ones
 * add. The render context supplies textures, materials and detection rules, the loader the models.
 */
#include "game/world/model/scene/WorldEntityBuilder.hpp"

#include "engine/graphics/ClickBox.hpp"
#include "engine/graphics/MeshRenderer.hpp"
#include "engine/scene/Scene.hpp"
#include "game/assets/overrides/HdFrame.hpp"
#include "game/log/Logger.hpp"
#include "game/records/world/InteractionProfile.hpp"
#include "game/records/world/OrvCoordinateConverter.hpp"
#include "game/world/model/scene/BillboardSprite.hpp"
#include "game/world/model/scene/ShadowBlobs.hpp"
#include "game/world/model/scene/WorldEntity.hpp"
#include "game/world/model/scene/WorldEntityRenderContext.hpp"
#include "game/world/model/scene/WorldMeshFrames.hpp"
#include "game/world/model/scene/WorldModelLoader.hpp"

namespace Quillmere {

using namespace WorldEntityBuilder;

namespace {

// The same layer that PaintLayerOf gives to bridges, above ground and other models.
constexpr int SpriteLayer = 4;

// Bridges count as ground here, which gives them the terrain parent in Build, but Classify still
// keeps them out of Terrain.
bool IsGround(const TableDatInfo& model)
{
    using enum WorldEntityType;
    return model.EntityType == Ground || model.EntityType == Road || model.EntityType == Bridge ||
           model.EntityType == Water;
}

/// Ground is painted first, then what lies on it, then things. Bridges come after hills, which are level in a fight.
int PaintLayerOf(const TableDatInfo& model)
{
    constexpr int things = 3, groundPriority = 8;
    if (model.EntityType == WorldEntityType::Bridge)
        return things + 1;
    // Priority 8 gives layer 0, 7 gives 1 and 6 gives 2. Anything else, such as 5 (3) or 9 (-1),
    // is painted with the things, in layer 3.
    const int above = groundPriority - model.DrawPriority;
    return above >= 0 && above < things ? above : things;
}

SceneObject& Place(const Placed& placed, SceneObject& parent)
{
    SceneObject& object = parent.In().Create(placed.Entry->Name, &parent);
    object.SetPosition(placed.Position);
    object.SetRotation(placed.Rotation);
    return object;
}

// Entry must be set before DetectionRange is worked out, because Type() reads it.
WorldEntity& Describe(SceneObject& object, const Placed& placed, const WorldEntityRenderContext& context, bool isSprite)
{
    auto& entity = object.Add<WorldEntity>();
    entity.TypeId = placed.TypeId;
    entity.Entry = placed.Entry;
    entity.RotationZ = placed.RotationZ;
    entity.IsSprite = isSprite;
    entity.DetectionRange = context.Detect().GetRange(static_cast<int>(entity.Type()), context.Underground());
    return entity;
}

// The object must already have its MeshRenderer and mesh, whose vertices give the box. A box is
// added only when the type has an interaction profile and the detection rules allow it above or
// below ground, whichever applies.
void MakeClickable(SceneObject& object, const WorldEntity& entity, const WorldEntityRenderContext& context)
{
    const bool answers = InteractionProfileTable::Find(entity.Type()) != nullptr;
    if (answers && context.Detect().IsInteractable(static_cast<int>(entity.Type()), context.Underground()))
        object.Add<ClickBox>().box = object.Find<MeshRenderer>()->mesh->VertexBounds();
}

// Relies on Classify having returned Sprite: the face and its bitmap name are used without a
// check.
Handle<WorldEntity> BuildSprite(const Placed& placed, SceneObject& parent, WorldEntityRenderContext& context)
{
    // A copy, so that the change below leaves the shared table entry alone.
    SpriteBMeshFace face = *TblMeshConverter::FindSpriteBFace(placed.Entry->Dat);
    face.VertexIndex = MeshRecord::Static; // the picture stands on the ground
    const TexturePtr texture = context.LoadSpriteTexture(*face.TextureBitmap);
    const auto finer = context.LoadHdFrame(*face.TextureBitmap);
    // The ordinary texture is needed even when there is a finer picture, because its size
    // determines the board's.
    if (!texture)
        return nullptr;
    const auto board = TblSpriteConverter::BuildBillboard(placed.Entry->Dat, face, texture->Width(), texture->Height());
    if (finer)
        TblSpriteConverter::CoverTurns(*board.Quad, finer->VarySize);
    SceneObject& object = Place(placed, parent);
    object.SetScale(board.Size);
    auto& shown = object.Add<MeshRenderer>();
    shown.mesh = context.GetQuad(board.Quad, context.NextSpriteLayer(placed.Position));
    shown.materials = {finer ? context.GetSpriteMaterial(*finer) : context.GetSpriteMaterial(texture)};
    shown.paintLayer = SpriteLayer;
    object.Add<BillboardSprite>();
    auto& entity = Describe(object, placed, context, true);
    // The order matters: the click box needs the mesh set above, and the shadow then takes its
    // width from the click box and the object's scale.
    MakeClickable(object, entity, context);
    ShadowBlobs::AttachToSprite(object);
    return &entity;
}

// Terrain gets a WorldEntity like the rest, but no click box and no blob, and it casts no shadow.
// The flag is separate from the parent: a bridge hangs from the terrain parent and yet is built as
// a thing.
Handle<WorldEntity> BuildModel(const Placed& placed, SceneObject& parent, bool isTerrain,
                               const WorldEntityRenderContext& context, WorldModelLoader& models)
{
    const auto model = models.Get(placed.Entry);
    SceneObject& object = Place(placed, parent);
    auto& shown = object.Add<MeshRenderer>();
    shown.mesh = model->Shape;
    shown.materials = model->Materials;
    shown.paintLayer = PaintLayerOf(placed.Entry->Dat);
    shown.castsShadow = !isTerrain;
    if (model->Moves)
        object.Add<WorldMeshFrames>().Initialise(model->Materials, model->FrameOfPart);
    auto& entity = Describe(object, placed, context, false);
    if (!isTerrain) {
        MakeClickable(object, entity, context);
        ShadowBlobs::AttachToModel(object, model->Shape->bounds);
    }
    return &entity;
}

} // namespace

// Polygons decide first, so a model that has them never becomes a sprite. A road with polygons and
// neither flag is Terrain; the same road with depth sorting, or a bridge, is a PolygonEntity.
// Without polygons a model must be both unbounded and depth-sorted and name a picture to be a
// Sprite; otherwise it is None.
auto WorldEntityBuilder::Classify(const TableDatInfo& model) -> WorldEntityKind
{
    const bool hasPolygons = TblMeshConverter::HasPolygonGeometry(model);
    if (hasPolygons && !model.IsUnbounded() && !model.IsDepthSorted() && IsGround(model) &&
        model.EntityType != WorldEntityType::Bridge)
        return WorldEntityKind::Terrain;
    if (hasPolygons)
        return WorldEntityKind::PolygonEntity;
    const auto* const picture = TblMeshConverter::FindSpriteBFace(model);
    const bool isSprite = model.IsUnbounded() && model.IsDepthSorted() && picture && picture->TextureBitmap &&
                          !picture->TextureBitmap->empty();
    return isSprite ? WorldEntityKind::Sprite : WorldEntityKind::None;
}

// Null also comes back after a caught Error, which is logged with the thing's name and place so
// that the caller can go on with the next. Other exceptions pass through. The parent handles are
// used without a check, so the one for the thing's kind must be set.
Handle<WorldEntity> WorldEntityBuilder::Build(const Placed& placed, const Parents& parents,
                                              const std::shared_ptr<WorldEntityRenderContext>& context,
                                              const std::shared_ptr<WorldModelLoader>& models)
{
    try {
        switch (Classify(placed.Entry->Dat)) {
        case WorldEntityKind::Terrain:
            return BuildModel(placed, *parents.Terrain, true, *context, *models);
        case WorldEntityKind::PolygonEntity: {
            // Passing false keeps these clickable and lets them cast shadows, even under the
            // terrain parent.
            const bool isGround = IsGround(placed.Entry->Dat); // bridges, and hills whose faces are sorted
            return BuildModel(placed, isGround ? *parents.Terrain : *parents.Entities, false, *context, *models);
        }
        case WorldEntityKind::Sprite:
            return BuildSprite(placed, *parents.Entities, *context);
        default:
            break;
        }
    } catch (const Error& error) { // without a bad model only its thing is missing
        const auto [x, y] = OrvCoordinateConverter::ToOrvXY(placed.Position);
        Logger("WorldEntityBuilder")
            .LogWarning("{Name} at {X}, {Y} can't be drawn: {Reason}", placed.Entry->Name, x, y, error.what());
    }
    return nullptr;
}

} // namespace Quillmere
