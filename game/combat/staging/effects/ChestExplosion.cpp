/*
 * Plays a short explosion at a chest. PlayAsync loads the pictures, creates one billboard for them
 * in the zone, and lets ShowAsync change its mesh and the flash step by step. Whichever way that
 * ends, the flash is ended and the billboard removed before a last short pause.
 */
#include "game/combat/staging/effects/ChestExplosion.hpp"

#include "engine/graphics/MeshRenderer.hpp"
#include "engine/scene/Scene.hpp"
#include "engine/tasks/Finally.hpp"
#include "engine/tasks/Pace.hpp"
#include "game/combat/staging/effects/WorldFlash.hpp"
#include "game/records/fights/SpellVisual.hpp"
#include "game/rules/Chests.hpp"
#include "game/world/model/scene/BillboardSprite.hpp"
#include "game/world/model/scene/WorldEntityRenderContext.hpp"
#include "game/world/model/scene/ZoneScene.hpp"

namespace Quillmere {

namespace {

struct Picture {
    std::shared_ptr<const Mesh> quad;
    std::shared_ptr<Material> face;
    Vec3 size;
};

/// The pictures of a flash, a ball of fire and smoke. Fewer when the game folder lacks some.
std::vector<Picture> LoadPictures(const ZoneScene& zone, IResourceProviderService& resources)
{
    constexpr std::size_t count = 3;
    std::vector<Picture> pictures;
    const auto shapes = resources.Load<const ZoneTable>(fmt::format("Z{:02}.TBL", zone.Number));
    // A missing table or a number past its end gives an empty list, on which PlayAsync shows
    // nothing.
    const auto number = static_cast<std::size_t>(ChestTrap::ExplosionShape(zone.Underground()));
    if (!shapes || number >= shapes->Entries.size())
        return pictures;
    const TableDatInfo& shape = shapes->Entries[number].Dat;
    std::vector<const SpriteBMeshFace*> faces;
    if (!shape.Lods.empty() && !shape.Lods[0].Meshes.empty()) {
        for (const auto& face : shape.Lods[0].Meshes[0].MeshFaces) {
            if (const auto* const sprite = dynamic_cast<const SpriteBMeshFace*>(face.get()))
                faces.push_back(sprite);
        }
    }
    // With fewer than three sprite faces nothing is loaded. A missing texture instead ends the
    // loop and keeps the pictures before it, so their indices have no gaps.
    for (std::size_t i = 0; i < count && faces.size() >= count; i++) {
        const TexturePtr texture = zone.Context->LoadSpriteTexture(fmt::format("BOOM.BMX#{}", i));
        if (!texture)
            break;
        const auto board = TblSpriteConverter::BuildBillboard(shape, *faces[i], texture->Width(), texture->Height());
        pictures.push_back(
            {zone.Context->GetQuad(board.Quad, 0), zone.Context->GetSpriteMaterial(texture), board.Size});
    }
    return pictures;
}

Task<> ShowAsync(std::vector<Picture> pictures, Handle<SceneObject> ball, Rgba color)
{
    constexpr std::pair<std::size_t, int> steps[] = {
        {0, 63}, {1, 48}, {2, 32}, {1, 48}, {0, 63}}; // picture, and darkness up to 63
    // The billboard's own token, so the steps don't go on without it.
    const CancelToken zone = ball->Life();
    Pace pace;
    for (const auto& [number, level] : steps) {
        // If only two pictures were loaded, step 2 shows picture 0 instead. The list must not be
        // empty.
        const Picture& picture = pictures[number < pictures.size() ? number : 0];
        auto& shown = *ball->Find<MeshRenderer>();
        shown.mesh = picture.quad;
        shown.materials = {picture.face};
        ball->SetScale(picture.size);
        co_await pace.Hold(SpellVisuals::FrameSeconds, zone);
        // Turns darkness into strength: 63 gives 0, 48 about 0.24 and 32 about 0.49, so the flash
        // swells and fades. It follows the wait, so a picture first appears under the flash of the
        // step before, and the last call leaves strength 0.
        WorldFlash::Show(color, 1 - static_cast<float>(level) / 63);
    }
}

} // namespace

Task<> ChestExplosion::PlayAsync(std::shared_ptr<const ZoneScene> zone,
                                 std::shared_ptr<IResourceProviderService> resources, Vec3 place)
{
    constexpr std::size_t pen = 44;
    constexpr int beforeTheChest = 5;
    // Taken from the zone and not from the billboard, because the last pause comes after the
    // billboard is gone.
    const CancelToken left = zone->Root->Life();
    const auto pictures = LoadPictures(*zone, *resources);
    if (pictures.empty())
        co_return;
    const auto& palette = zone->Context->Palette();
    const Handle<SceneObject> ball(&zone->Root->In().Create("ChestExplosion", zone->Root.Get()));
    ball->SetPosition(place);
    auto& shown = ball->Add<MeshRenderer>();
    shown.castsShadow = false;
    shown.paintLayer = beforeTheChest;
    ball->Add<BillboardSprite>();
    // A palette with fewer than 45 colours gives a white flash.
    co_await Finally([&] { return ShowAsync(pictures, ball, pen < palette.size() ? palette[pen] : White); },
                     [&] {
                         WorldFlash::End();
                         // The billboard may already have gone with its zone.
                         if (ball)
                             ball->In().Destroy(ball.Get());
                     });
    co_await Delay(2 * SpellVisuals::FrameSeconds, Clock::Frame, left);
}

} // namespace Quillmere
