/*
 * Draws chosen shapes of a zone table into an image. ZonePainter loads the table, gives its faces
 * the keys of their pictures and keeps a list of placed shapes; Draw then builds a Painting for
 * that one image. The Painting turns polygons into meshes and sprites into upright rectangles in a
 * scene of its own, and renders it through the given lens. Keys must be stamped before drawing,
 * because a polygon without one falls back to its pen, and a sprite without one is left out.
 */
#include "tools/dev/ZonePainter.hpp"

#include "engine/base/Errors.hpp"
#include "engine/base/Text.hpp"
#include "engine/graphics/MeshRenderer.hpp"
#include "engine/graphics/Renderer.hpp"
#include "engine/graphics/WorldCamera.hpp"
#include "engine/scene/Scene.hpp"
#include "engine/tasks/FrameLoop.hpp"
#include "game/records/BackgroundImage.hpp"
#include "game/records/ImageSet.hpp"
#include "game/records/PaletteResource.hpp"
#include "game/records/creatures/Creatures.hpp"
#include "game/resources/world/ZoneTableExtractor.hpp"

namespace Quillmere::Tools {

namespace {

constexpr float UnitsPerPlace = ZonePainter::UnitsPerPlace;

/// How the ground's pens are drawn: with rows of the zone's landscape, laid on the world in this size.
struct GroundPen {
    int first = 0, last = 0; // pens
    // Counted on a landscape 200 rows high; MaterialOf scales them to the real picture.
    int row = 0, rows = 0;
    float size = 0;
    float order = 0;
};
constexpr GroundPen GroundPens[] = {{0, 0, 10, 55, 100, 0},    {1, 1, 70, 20, 12, 3},    {2, 2, 110, 30, 14, 2},
                                    {3, 4, 162, 27, 8, 4},     {5, 5, 142, 20, 12, 1},   {6, 7, 90, 20, 6, 4},
                                    {224, 231, 0, 50, 100, 0}, {247, 255, 0, 50, 100, 0}};

// Gives null for a pen outside the table, such as 8 or 100, which MaterialOf then paints in plain
// colour.
const GroundPen* GroundPenOf(int pen)
{
    const auto* const found =
        std::ranges::find_if(GroundPens, [&](const GroundPen& one) { return pen >= one.first && pen <= one.last; });
    return found == std::end(GroundPens) ? nullptr : found;
}

/// The textures, materials and meshes of one picture.
class Painting {
public:
    Painting(const IResourceProvider& files, int zone, const std::array<Color, 256>& colors, const Camera& lens)
        : _files(files), _zone(zone), _colors(colors), _lens(lens)
    {
    }

    // Takes the first of the shape's Lods, and of each mesh there the first of its MeshFaces; the
    // others are not drawn.
    void Add(const ZoneTableEntry& shape, Vec3 place, int heading)
    {
        if (shape.Dat.Lods.empty())
            return;
        // Height is z in the world but y in the scene, so the two change places: (6400, 3200, 100)
        // becomes (64, 1, 32).
        const Vec3 at = Vec3{place.x, place.z, place.y} / UnitsPerPlace;
        for (const MeshRecord& mesh : shape.Dat.Lods[0].Meshes) {
            if (mesh.MeshFaces.empty())
                continue;
            // A full turn of the heading is 65536, and it runs against the scene's degrees: 16384
            // becomes -90.
            if (const auto* group = dynamic_cast<const PolygonMeshFace*>(mesh.MeshFaces[0].get());
                group && mesh.VertexPoolIndex >= 0)
                AddFaces(shape, *group,
                         shape.Dat.Lods[0].VertexPools.at(static_cast<std::size_t>(mesh.VertexPoolIndex)), at,
                         -static_cast<float>(heading) * 360 / 65536);
            else if (const auto* sprite = dynamic_cast<const SpriteBMeshFace*>(mesh.MeshFaces[0].get()))
                AddSprite(shape, *sprite, at);
        }
    }

    // Adds a camera to the scene, so a Painting is meant to be drawn once; ZonePainter makes a new
    // one for each image.
    Image Draw(int width, int height)
    {
        auto& camera = _scene.Create("camera").Add<WorldCamera>();
        camera.SetLens(_lens);
        camera.background = {0.59f, 0.69f, 0.86f, 1};
        camera.target = std::make_shared<Target>("view", width, height, Target::For::World);
        const auto set = [](const char* name, Vec4 value) { Globals::Set(Name(name), value); };
        set("_Fog", {320, 640, 0, 0});
        set("_FogColor", {0.42f, 0.53f, 0.47f, 1});
        set("_Ambient", {0.8f, 0.8f, 0.8f, 0.8f});
        set("_OrvSpriteFogStart", {200, 0, 0, 0});
        set("_OrvSpriteFogEnd", {640, 0, 0, 0});
        Renderer renderer(width, height);
        renderer.DrawViews(_scene);
        return camera.target->Read();
    }

private:
    // Copies the rows from the bottom up, because v runs upward in the texture coordinates used
    // here.
    TexturePtr TextureOf(const ImageResource& image, bool byColumns, int first, int rows, const TextureKind& kind)
    {
        Image pixels{image.Width, rows, {}};
        for (int y = first + rows - 1; y >= first; y--) {
            for (int x = 0; x < image.Width; x++) {
                // In a picture 3 wide and 2 high, the pixel at x 1, y 0 is byte 2 by columns, but
                // byte 1 by rows.
                const int at = byColumns ? x * image.Height + y : y * image.Width + x;
                const auto pen = std::to_integer<std::size_t>(image.BitMapData[static_cast<std::size_t>(at)]);
                const Color& color = _colors[pen];
                // The ground is made with Tiling::Repeat, so its pen 0 stays solid.
                const bool isClear = pen == 0 && kind.tiling == Tiling::Clamp;
                pixels.pixels.push_back({color.R, color.G, color.B, static_cast<std::uint8_t>(isClear ? 0 : 255)});
            }
        }
        return std::make_shared<Texture>("picture", std::move(pixels), kind);
    }

    /// "Z01SLOT0.BMX#3"
    TexturePtr PictureOf(const std::string& key)
    {
        TexturePtr& texture = _textures[key];
        if (!texture) {
            // "Z01SLOT0.BMX#3" gives the set "Z01SLOT0.BMX" and picture 3. A number must follow
            // the mark, or stoi throws.
            const std::size_t mark = key.find('#');
            const auto set = _files.GetResource<ImageSet>(key.substr(0, mark));
            const BmImage& image = set->GetSubResource(std::stoi(key.substr(mark + 1)));
            texture = TextureOf(image, image.Has(ImageFlags::ReversedRowColumn), 0, image.Height, {});
        }
        return texture;
    }

    std::shared_ptr<Material> MaterialOf(const PolygonFace& face)
    {
        const GroundPen* pen = face.TextureBitmap ? nullptr : GroundPenOf(face.VgaColor);
        // Pens of one range share a material: 3 and 4 both have the key "3". Faces with neither a
        // picture nor a ground pen share one more, as their colour is in the vertices.
        const std::string key = face.TextureBitmap ? *face.TextureBitmap : pen ? std::to_string(pen->first) : "";
        auto& material = _materials[key];
        if (material)
            return material;
        const char* surface = face.TextureBitmap ? "TexturedPolygon" : pen ? "Terrain" : "Polygon";
        material = std::make_shared<Material>(FindShader(fmt::format("Quillmere/Classic{}", surface)));
        if (face.TextureBitmap) {
            material->Set(Name("_MainTex"), PictureOf(*face.TextureBitmap));
        } else if (pen) {
            const auto land = _files.GetResource<BackgroundImage>(fmt::format("Z{:02}L.SCX", _zone));
            // A landscape 400 rows high gives 2, so the rows 10 to 64 of pen 0 become 20 to 129.
            const int scale = land->Height / 200;
            material->Set(Name("_MainTex"), TextureOf(*land, false, pen->row * scale, pen->rows * scale,
                                                      {.filter = Filter::Mipmaps, .tiling = Tiling::Repeat}));
            material->Set(Name("_TexScale"), pen->size);
            material->Set(Name("_ColorBlend"), 0.3f);
            material->Set(Name("_PaintOrder"), pen->order);
        }
        return material;
    }

    void AddFaces(const ZoneTableEntry& shape, const PolygonMeshFace& group, const std::vector<Position3DInt>& pool,
                  Vec3 at, float degrees)
    {
        // Runs from the top left corner by the top right. The top has v 1, because TextureOf puts
        // the lowest row first. A fifth vertex starts over at the first corner.
        constexpr std::array<Vec2, 4> corners{{{0, 1}, {1, 1}, {1, 0}, {0, 0}}};
        const int layer = shape.Dat.DrawPriority;
        std::map<std::shared_ptr<Material>, std::shared_ptr<Mesh>> meshes;
        for (const PolygonFace& face : group.Faces) {
            auto& mesh = meshes[MaterialOf(face)];
            if (!mesh)
                mesh = std::make_shared<Mesh>();
            const Color& color = _colors[face.VgaColor];
            const Pixel pixel{color.R, color.G, color.B, 255};
            // Indices count from the start of the whole mesh, so those of a face begin where the
            // earlier faces ended.
            const auto first = static_cast<std::uint32_t>(mesh->vertices.size());
            for (const int index : face.VertexIndices) {
                const Position3DInt& p = pool.at(static_cast<std::size_t>(index));
                const Vec3 place{static_cast<float>(p.X), static_cast<float>(p.Z), static_cast<float>(p.Y)};
                mesh->vertices.push_back({.place = place / UnitsPerPlace,
                                          .color = pixel,
                                          .uv0 = corners[(mesh->vertices.size() - first) % 4]});
            }
            // Cuts the face into a fan from its first corner, which suits convex faces: four
            // corners give 0 1 2 and 0 2 3, and fewer than three give nothing.
            for (std::uint32_t i = 2; i < face.VertexIndices.size(); i++) {
                mesh->indices.insert(mesh->indices.end(), {first, first + i - 1, first + i});
                if (face.CullMode() == FaceCullMode::DoubleSided)
                    mesh->indices.insert(mesh->indices.end(), {first, first + i, first + i - 1});
            }
        }
        for (auto& [material, mesh] : meshes) {
            mesh->parts = {{0, static_cast<std::uint32_t>(mesh->indices.size())}};
            mesh->MeasureBounds();
            MeshRenderer& shown = Show(shape.Name, mesh, material, at, Quaternion::FromDegrees({0, degrees, 0}));
            // Priorities 6, 7 and 8 become the layers 2, 1 and 0, and the rest become 3. Sprites
            // have 4.
            shown.paintLayer = layer >= 6 && layer <= 8 ? 8 - layer : 3;
        }
    }

    void AddSprite(const ZoneTableEntry& shape, const SpriteBMeshFace& face, Vec3 at)
    {
        if (!face.TextureBitmap)
            return;
        const TexturePtr picture = PictureOf(*face.TextureBitmap);
        const float wide = static_cast<float>(picture->Width()) / SpriteBMeshFace::TexturePixelsAcross;
        const float high = static_cast<float>(picture->Height()) / SpriteBMeshFace::TexturePixelsDown;
        const int scale = face.SizeScale ? face.SizeScale : SpriteBMeshFace::SizeScaleWhenZero;
        // Scene units in one pixel of the sprite, so that its longer side spans the scaled extent,
        // before heights are stretched by 1.2 below.
        const float pixel = static_cast<float>(std::abs(shape.Dat.Extent) * scale / SpriteBMeshFace::SizeScaleDivisor) /
                            std::max(wide, high) / UnitsPerPlace;
        const float left = -static_cast<float>(face.AnchorX) * pixel;
        // AnchorY counts down from the top: with 40 in a sprite 50 high, the bottom lies 12 pixels
        // under the place and the top 48 above it, stretching included.
        const float bottom = (static_cast<float>(face.AnchorY) - high) * pixel * 1.2f;
        const float right = left + wide * pixel;
        const float top = bottom + high * pixel * 1.2f;
        auto mesh = std::make_shared<Mesh>();
        mesh->vertices = {{.place = {left, bottom, 0}, .uv0 = {0, 0}},
                          {.place = {left, top, 0}, .uv0 = {0, 1}},
                          {.place = {right, top, 0}, .uv0 = {1, 1}},
                          {.place = {right, bottom, 0}, .uv0 = {1, 0}}};
        mesh->indices = {0, 1, 2, 0, 2, 3};
        mesh->parts = {{0, 6}};
        mesh->MeasureBounds();
        // The prefix keeps this apart from a polygon's material for the same picture, which has
        // another shader.
        auto& material = _materials["sprite " + *face.TextureBitmap];
        if (!material) {
            material = std::make_shared<Material>(FindShader("Quillmere/ClassicSprite"));
            material->Set(Name("_MainTex"), picture);
        }
        // The height is dropped so that the sprite stays upright when the lens looks down on it.
        const Vec3 ahead = _lens.Forward();
        Show(shape.Name, mesh, material, at, Quaternion::Looking({ahead.x, 0, ahead.z})).paintLayer = 4;
    }

    MeshRenderer& Show(const std::string& name, std::shared_ptr<const Mesh> mesh, std::shared_ptr<Material> material,
                       Vec3 at, const Quaternion& rotation)
    {
        SceneObject& object = _scene.Create(name);
        object.SetPosition(at);
        object.SetRotation(rotation);
        auto& shown = object.Add<MeshRenderer>();
        shown.mesh = std::move(mesh);
        shown.materials = {std::move(material)};
        return shown;
    }

    const IResourceProvider& _files;
    int _zone;
    // Refers to the palette's colours, so the palette must outlive the Painting; ZonePainter::Draw
    // holds it until the image is read.
    const std::array<Color, 256>& _colors;
    Camera _lens;
    Scene _scene{FrameLoop::Current()};
    std::map<std::string, TexturePtr> _textures;
    std::map<std::string, std::shared_ptr<Material>> _materials;
};

constexpr std::string_view Board = "COMBAT.TBL";

/// Its faces count pictures in the sets of whoever is seen. Of all that a fighter does, this shows how he stands.
void StampFighters(ZoneTable& board, const IResourceProvider& files)
{
    const auto sprites = files.GetResource<CreatureBitmaps>("BNAMES.DAT")->Creatures;
    for (ZoneTableEntry& entry : board.Entries) {
        if (entry.Dat.Lods.empty() || entry.Dat.Lods[0].Meshes.empty())
            continue;
        const auto sprite = std::ranges::find(sprites, entry.Index, &CreatureSprite::CreatureId);
        const std::string set = sprite == sprites.end() ? "FIGS" : sprite->SpriteKeys.at(0);
        auto& face = entry.Dat.Lods[0].Meshes[0].MeshFaces.at(0);
        if (const auto* stands = dynamic_cast<const SpriteBMeshFace*>(face.get())) {
            // The change is made in a copy that then takes the face's place, so whoever else holds
            // the old face doesn't see it.
            auto fighter = std::make_shared<SpriteBMeshFace>(*stands);
            // The set "ABC_1" with index 4 gives "ABC.BMX#4". A name without '_' is kept whole, as
            // "FIGS" is.
            fighter->TextureBitmap = fmt::format("{}.BMX#{}", set.substr(0, set.find('_')), fighter->BitmapIndex);
            face = std::move(fighter);
        }
    }
}

} // namespace

// "Z07.TBL" gives zone 7 by its second and third characters. The fighters' table has no number,
// and is drawn with the palette of zone 1.
ZonePainter::ZonePainter(const IResourceProvider& files, const std::string& table)
    : _files(files), _zone(table == Board ? 1 : ParseInt(table.substr(1, 2)))
{
    const auto shapes = files.GetResource<ZoneTable>(table);
    if (table == Board)
        StampFighters(*shapes, files);
    else
        ZoneTableExtractor::StampTextureKeys(*shapes, table, files);
    _shapes = shapes;
}

void ZonePainter::Add(int shape, Vec3 place, int heading)
{
    if (shape < 0 || shape >= static_cast<int>(_shapes->Entries.size()))
        throw Errors::NotFound(fmt::format("{} has shapes 0 to {}", _shapes->Id, _shapes->Entries.size() - 1));
    // Points into the table, which _shapes keeps alive.
    _placed.push_back({&_shapes->Entries[static_cast<std::size_t>(shape)], place, heading});
}

Image ZonePainter::Draw(const Camera& lens, int width, int height) const
{
    const auto palette = _files.GetResource<PaletteResource>(fmt::format("Z{:02}.PAL", _zone));
    Painting painting(_files, _zone, palette->Colors, lens);
    for (const Placed& one : _placed)
        painting.Add(*one.shape, one.place, one.heading);
    return painting.Draw(width, height);
}

} // namespace Quillmere::Tools
