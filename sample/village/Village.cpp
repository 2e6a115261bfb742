/*
 * Builds a small landscape in code: pictures drawn in palette pens become textures, flat faces
 * become meshes, and both are put into the scene with a material. The constructor makes the camera
 * first, because the light, the hills and the sky use it, and then adds ground, houses, trees and
 * people. Nearly all that is seen goes through `NewMaterial` and `Add`, which returns the renderer
 * so that the caller can still adjust it. Light and sky settings go to shaders as globals rather
 * than into single materials. `BeginFight` adds a board and its fighters to the finished village
 * and moves the camera. X runs to the right, y up and z away from the viewer.
 */
#include "sample/village/Village.hpp"

#include "engine/graphics/LineRenderer.hpp"
#include "engine/graphics/Sun.hpp"
#include "engine/scene/Scene.hpp"
#include "sample/art/Creatures.hpp"
#include "sample/art/People.hpp"
#include "sample/art/Tone.hpp"
#include "sample/village/VillageArt.hpp"

#include <numbers>

namespace Quillmere::Sample {

namespace {
// Made at the first call and shared from then on.
const Palette& Colors()
{
    static const Palette colors = MakePalette({});
    return colors;
}

// Opaque for whatever pen is given, the clear one too, so callers that want holes must treat that
// pen themselves.
Pixel ColorOf(Pen pen)
{
    const Color color = Colors()[pen];
    return {color.R, color.G, color.B, 255};
}

// Scales 0 to 255 down to 0 to 1. The pixel's own alpha is dropped for 1.
Vec4 AsValue(Pixel color)
{
    return {static_cast<float>(color.r) / 255, static_cast<float>(color.g) / 255, static_cast<float>(color.b) / 255, 1};
}

/// Textures count rows from the bottom.
template <class Convert>
Image Converted(const Picture& picture, Convert convert)
{
    Image image{picture.width, picture.height, {}};
    // Starts with the picture's lowest row, since pictures count from the top: with a height of
    // 54, row 53 comes first and row 0 last.
    for (int y = picture.height - 1; y >= 0; y--) {
        for (int x = 0; x < picture.width; x++)
            image.pixels.push_back(convert(picture.At(x, y)));
    }
    return image;
}

/// A face from its lower left corner clockwise, as seen from outside. Its picture is shown whole.
void AddFace(Mesh& mesh, std::initializer_list<Vec3> corners, Pixel color = {255, 255, 255, 255})
{
    // In the order of the corners: lower left, upper left, upper right, lower right. There are
    // four entries, so a face can't have more corners.
    constexpr std::array<Vec2, 4> uv{{{0, 0}, {0, 1}, {1, 1}, {1, 0}}};
    // Indices count through the whole mesh, so a face added later must start from the vertices
    // already there.
    const auto first = static_cast<std::uint32_t>(mesh.vertices.size());
    // The size is read before the vertex goes in, so the corners get entries 0, 1, 2 and 3.
    for (const Vec3 corner : corners)
        mesh.vertices.push_back(
            {.place = corner, .color = color, .uv0 = uv[mesh.vertices.size() - first], .mapColor = color});
    // A fan around the first corner: four corners give the triangles 0 1 2 and 0 2 3, three give
    // just one. A three-cornered gable thus shows half of its picture.
    for (std::uint32_t i = 2; i < corners.size(); i++)
        mesh.indices.insert(mesh.indices.end(), {first, first + i - 1, first + i});
}

/// Makes a part of all that was added since the last one.
void EndPart(Mesh& mesh)
{
    // Counted in indices, not faces. A house's front wall has 6, so its first part is {0, 6}; the
    // three other walls follow as {6, 18}.
    const std::uint32_t first = mesh.parts.empty() ? 0 : mesh.parts.back().first + mesh.parts.back().count;
    mesh.parts.push_back({first, static_cast<std::uint32_t>(mesh.indices.size()) - first});
    // Measured anew with each part, so that the bounds take in the vertices just added.
    mesh.MeasureBounds();
}

/// A band on the ground along some points.
std::shared_ptr<Mesh> Band(std::span<const Vec2> points, float width, Pixel color)
{
    // Points are x and z; the band lies at height 0. At least two different points are needed, or
    // there is no direction to set the width against.
    auto mesh = std::make_shared<Mesh>();
    std::vector<std::pair<Vec3, Vec3>> sides;
    for (std::size_t i = 0; i < points.size(); i++) {
        // The direction at a point runs from its neighbour before to its neighbour after. At
        // either end the point itself stands in for the missing neighbour.
        const Vec2 along = Normalized(points[std::min(i + 1, points.size() - 1)] - points[i > 0 ? i - 1 : 0]);
        // A quarter turn to the left. For a band going straight away, along (0, 1), this is (-1,
        // 0) times half the width, so `first` is the left side.
        const Vec2 side = Vec2{-along.y, along.x} * (width / 2);
        sides.push_back(
            {{points[i].x + side.x, 0, points[i].y + side.y}, {points[i].x - side.x, 0, points[i].y - side.y}});
    }
    // Neighbouring faces share both points of their common edge, so bends leave no gap. Left side
    // forward and right side back is clockwise seen from above.
    for (std::size_t i = 1; i < sides.size(); i++)
        AddFace(*mesh, {sides[i - 1].first, sides[i].first, sides[i].second, sides[i - 1].second}, color);
    EndPart(*mesh);
    return mesh;
}

/// Points that bend softly through the given ones.
std::vector<Vec2> Bent(std::span<const Vec2> through)
{
    // A Catmull-Rom curve: between b and c it takes its slope from the points around them, and it
    // passes through the given points themselves. `through` must not be empty.
    std::vector<Vec2> points;
    for (std::size_t i = 0; i + 1 < through.size(); i++) {
        // The first stretch has nothing before it and the last nothing after it, so there the end
        // point is used twice.
        const Vec2 a = through[i > 0 ? i - 1 : 0];
        const Vec2 b = through[i];
        const Vec2 c = through[i + 1];
        const Vec2 d = through[std::min(i + 2, through.size() - 1)];
        // Stops at t = 7/8, because t = 1 is the next stretch's t = 0 and would give the same
        // point twice. Two equal points in a row could leave `Band` with a direction of no length.
        for (int step = 0; step < 8; step++) {
            const float t = static_cast<float>(step) / 8;
            points.push_back(
                (2 * b + (c - a) * t + (2 * a - 5 * b + 4 * c - d) * (t * t) + (3 * b - a - 3 * c + d) * (t * t * t)) /
                2);
        }
    }
    // No later stretch supplies the last point. Seven points of a road thus become 6 * 8 + 1 = 49.
    points.push_back(through.back());
    return points;
}

std::shared_ptr<Mesh> SkyDome()
{
    // A whole sphere of radius 300, from the top at ring 0 to the bottom at ring 12.
    constexpr int Columns = 24;
    constexpr int Rings = 12;
    auto mesh = std::make_shared<Mesh>();
    for (int ring = 0; ring <= Rings; ring++) {
        // The last column lies where the first does, so the indices below needn't wrap round. A
        // ring has 25 vertices for its 24 columns.
        for (int column = 0; column <= Columns; column++) {
            const float down = std::numbers::pi_v<float> * static_cast<float>(ring) / Rings;
            const float round = 2 * std::numbers::pi_v<float> * static_cast<float>(column) / Columns;
            mesh->vertices.push_back(
                {.place =
                     Vec3{std::cos(round) * std::sin(down), std::cos(down), std::sin(round) * std::sin(down)} * 300});
        }
    }
    for (std::uint32_t ring = 0; ring < Rings; ring++) {
        for (std::uint32_t column = 0; column < Columns; column++) {
            // The vertex at the upper corner of this field; adding `Columns + 1` gives the one a
            // ring lower.
            const std::uint32_t v = ring * (Columns + 1) + column;
            mesh->indices.insert(mesh->indices.end(),
                                 {v, v + 1, v + Columns + 1, v + Columns + 1, v + 1, v + Columns + 2});
        }
    }
    EndPart(*mesh);
    return mesh;
}

/// A texture of the clouds' density, which can be tiled.
TexturePtr CloudTexture(double stretched, int seed)
{
    Image image{256, 256, {}};
    for (int y = 0; y < 256; y++) {
        for (int x = 0; x < 256; x++) {
            // Two samples 256 rows apart are blended down the picture. Row 0 shows `above` at
            // height 0, and towards row 256 the blend nears `below`, which is sampled at height 0
            // there too. So the lower edge runs on into the upper one.
            const double above = Clouds(x / 32.0, y / 32.0 * stretched, seed, 5, 8);
            const double below = Clouds(x / 32.0, (y - 256) / 32.0 * stretched, seed, 5, 8);
            const double density = std::lerp(above, below, Smooth(0, 256, y));
            // Spreads the middle densities, 0.25 to 0.75, over the whole byte, which leaves clear
            // gaps between the clouds.
            const auto byte = static_cast<std::uint8_t>(255 * Smooth(0.25, 0.75, density));
            image.pixels.push_back({byte, byte, byte, 255});
        }
    }
    // The bytes are densities, not colours, hence `Holds::Data`.
    return std::make_shared<Texture>("clouds", std::move(image),
                                     TextureKind{Holds::Data, Filter::Mipmaps, Tiling::Repeat});
}

TexturePtr MoonTexture()
{
    Image image{64, 64, {}};
    for (int y = 0; y < 64; y++) {
        for (int x = 0; x < 64; x++) {
            // For densities from 0 to 1 this stays between 140 and 250, so neither the byte nor
            // the blue, 10 less, can overflow.
            const auto byte = static_cast<std::uint8_t>(140 + 110 * Clouds(x / 12.0, y / 12.0, 31));
            image.pixels.push_back({byte, byte, static_cast<std::uint8_t>(byte - 10), 255});
        }
    }
    return std::make_shared<Texture>("moon", std::move(image), TextureKind{.filter = Filter::Mipmaps});
}
} // namespace

// The clear pen must be caught before `ColorOf`, which would make it opaque.
TexturePtr InColor(const Picture& picture, const TextureKind& kind)
{
    return std::make_shared<Texture>(
        "picture", Converted(picture, [](Pen pen) { return pen == Pens::Clear ? Pixel{} : ColorOf(pen); }), kind);
}

// Kept as data, since the red value is a pen's number and would point to another colour if it were
// converted like one.
TexturePtr InPens(const Picture& picture)
{
    return std::make_shared<Texture>(
        "pens",
        Converted(picture,
                  [](Pen pen) { return Pixel{pen, 0, 0, static_cast<std::uint8_t>(pen == Pens::Clear ? 0 : 255)}; }),
        TextureKind{.holds = Holds::Data});
}

// Pen n is the n-th pixel of a single row, which is how a number from `InPens` finds its colour.
TexturePtr PaletteTexture()
{
    Image image{256, 1, {}};
    for (int pen = 0; pen < 256; pen++)
        image.pixels.push_back(ColorOf(static_cast<Pen>(pen)));
    return std::make_shared<Texture>("palette", std::move(image), TextureKind{.holds = Holds::Data});
}

Village::Village(Scene& scene, Hour hour, bool enhanced, float aspect) : _scene(scene), _enhanced(enhanced)
{
    // Must come before the steps below: `SetLight` writes the camera's background, and `AddHills`
    // and `AddSky` read its lens.
    _camera = &scene.Create("camera").Add<WorldCamera>();
    Quillmere::Camera lens;
    lens.position = {0, 10, 0};
    lens.fieldOfView = 34;
    lens.aspect = aspect;
    lens.rotation = Quaternion::FromDegrees({-2, 0, 0});
    _camera->SetLens(lens);

    SetLight(hour);
    if (enhanced)
        AddSky(hour);
    AddHills();
    AddGround();
    AddHouse({{-46, 0, 108}, 24}, Pens::Linen, Pens::Red, 1);
    AddHouse({{50, 0, 128}, -32}, Pens::Sand, Pens::Slate, 2);
    AddHouse({{-14, 0, 210}, 6}, {Pens::Moss.dark, Pens::Moss.light}, Pens::Earth, 3);
    AddHouse({{60, 0, 270}, -14}, Pens::Linen, Pens::Ember, 4);

    // The seed changes the tree, so the three oaks differ, whereas the pines and bushes below
    // repeat one picture.
    const auto oak = [](int seed) { return VillageArt::Standing(Oak(seed), 84, 84, 14); };
    AddSprite(oak(3), 44, {34, 92});
    AddSprite(oak(8), 40, {-66, 172}, true);
    AddSprite(oak(5), 42, {22, 300});
    const Picture pine = VillageArt::Standing(Pine(2), 60, 84, 13);
    // Places are x and z. Pines farther away than 200 are mirrored, so that the one picture is
    // less noticeable.
    for (const Vec2 place :
         {Vec2{-84, 142}, {92, 176}, {104, 190}, {-112, 240}, {-98, 262}, {-70, 330}, {140, 330}, {120, 360}})
        AddSprite(pine, 38, place, place.y > 200);
    const Picture bush = VillageArt::Standing(Bush(4), 48, 26, 11);
    for (const Vec2 place : {Vec2{-25, 97}, {30, 72}, {72, 118}, {-62, 84}, {6, 190}})
        AddSprite(bush, 7, place);
    AddPeople();
}

// Puts the shader's name together, such as "Quillmere/EnhancedTerrain" or
// "Quillmere/ClassicTerrain", so a new surface needs a shader of both kinds. Without a texture,
// `_MainTex` is left unset.
std::shared_ptr<Material> Village::NewMaterial(std::string_view surface, TexturePtr texture)
{
    auto material = std::make_shared<Material>(
        FindShader(fmt::format("Quillmere/{}{}", _enhanced ? "Enhanced" : "Classic", surface)));
    if (texture)
        material->Set(Name("_MainTex"), std::move(texture));
    return material;
}

// Turns about the upright axis only. Materials are given in the order of the mesh's parts.
MeshRenderer& Village::Add(std::string name, std::shared_ptr<const Mesh> mesh,
                           std::vector<std::shared_ptr<Material>> materials, const Placed& placed)
{
    SceneObject& object = _scene.Create(std::move(name));
    object.SetPosition(placed.place);
    object.SetRotation(Quaternion::FromDegrees({0, placed.turned, 0}));
    object.SetScale(placed.scale);
    auto& shown = object.Add<MeshRenderer>();
    shown.mesh = std::move(mesh);
    shown.materials = std::move(materials);
    return shown;
}

void Village::AddGround()
{
    // The tiles are meant to repeat across bands far larger than themselves.
    const TextureKind kind{.tiling = Tiling::Repeat};
    // The bands lie in one plane, so depth can't tell which is on top. Each therefore gets its own
    // `_PaintOrder`: meadow 0, path 2, road 3, brook 4. A new band needs a number that fits in
    // between.
    const auto add = [&](const char* name, std::shared_ptr<Mesh> mesh, const Picture& tile, float size, float order) {
        const auto material = NewMaterial("Terrain", InColor(tile, kind));
        material->Set(Name("_TexScale"), size);
        material->Set(Name("_ColorBlend"), 0.3f);
        material->Set(Name("_PaintOrder"), order);
        MeshRenderer& shown = Add(name, std::move(mesh), {material});
        shown.paintLayer = 0;
        shown.castsShadow = false;
    };
    // A single straight stretch, 3000 long and as wide, so the meadow reaches from x = -1500 to
    // 1500.
    const std::array<Vec2, 2> middle{{{0, -1000}, {0, 2000}}};
    add("meadow", Band(middle, 3000, {84, 112, 52, 255}), VillageArt::Tile(Pens::FarGrass, 0.25, 1), 28, 0);
    const std::array<Vec2, 7> road{{{6, -40}, {2, 20}, {-6, 70}, {14, 130}, {20, 190}, {4, 260}, {-40, 420}}};
    add("road", Band(Bent(road), 15, {168, 140, 96, 255}), VillageArt::Tile(Pens::Sand, 0.45, 2), 12, 3);
    const std::array<Vec2, 3> path{{{-3, 98}, {-24, 94}, {-40, 98}}};
    add("path", Band(Bent(path), 6, {140, 112, 76, 255}), VillageArt::Tile(Pens::Earth, 0.4, 3), 14, 2);
    const std::array<Vec2, 6> brook{{{-300, 90}, {-120, 78}, {-62, 66}, {-37, 50}, {-29, 30}, {-46, -60}}};
    add("brook", Band(Bent(brook), 13, {132, 188, 220, 255}), VillageArt::Tile(Pens::Water, 0.15, 4), 20, 4);
}

void Village::AddHouse(const Placed& placed, Ramp plaster, Ramp tiles, int seed)
{
    // `X` and `Z` are half measures: the house is 38 wide and 26 deep, with its origin in the
    // middle of the floor. The front is at -Z, towards the viewer when the house isn't turned.
    constexpr float X = 19, Z = 13, Wall = 17, Ridge = 30, Over = 2.5f;
    auto mesh = std::make_shared<Mesh>();
    AddFace(*mesh, {{-X, 0, -Z}, {-X, Wall, -Z}, {X, Wall, -Z}, {X, 0, -Z}});
    // Four parts are ended in all, and they must stay in step with the four materials below:
    // front, other walls, gables, roof.
    EndPart(*mesh);
    AddFace(*mesh, {{X, 0, Z}, {X, Wall, Z}, {-X, Wall, Z}, {-X, 0, Z}});
    AddFace(*mesh, {{-X, 0, Z}, {-X, Wall, Z}, {-X, Wall, -Z}, {-X, 0, -Z}});
    AddFace(*mesh, {{X, 0, -Z}, {X, Wall, -Z}, {X, Wall, Z}, {X, 0, Z}});
    EndPart(*mesh);
    AddFace(*mesh, {{-X, Wall, Z}, {-X, Ridge, 0}, {-X, Wall, -Z}});
    AddFace(*mesh, {{X, Wall, -Z}, {X, Ridge, 0}, {X, Wall, Z}});
    EndPart(*mesh);
    // Carries the roof's slope on past the wall, so that the roof still meets the wall's top edge.
    // Here the slope is (30 - 17) / 13 = 1, so 2.5 farther out the eaves hang at 14.5.
    const float low = Wall - Over * (Ridge - Wall) / Z;
    AddFace(*mesh,
            {{-X - Over, low, -Z - Over}, {-X - Over, Ridge, 0}, {X + Over, Ridge, 0}, {X + Over, low, -Z - Over}});
    AddFace(*mesh,
            {{X + Over, low, Z + Over}, {X + Over, Ridge, 0}, {-X - Over, Ridge, 0}, {-X - Over, low, Z + Over}});
    // The roof's lower side.
    AddFace(*mesh,
            {{X + Over, low, -Z - Over}, {X + Over, Ridge, 0}, {-X - Over, Ridge, 0}, {-X - Over, low, -Z - Over}});
    EndPart(*mesh);
    Add("house", mesh,
        {NewMaterial("TexturedPolygon", InColor(VillageArt::Wall(76, 40, plaster, true, seed))),
         NewMaterial("TexturedPolygon", InColor(VillageArt::Wall(56, 40, plaster, false, seed))),
         NewMaterial("TexturedPolygon", InColor(VillageArt::Tile(Pens::Wood, 0.3, seed))),
         NewMaterial("TexturedPolygon", InColor(VillageArt::Roof(88, 36, tiles, seed)))},
        placed);
}

MeshRenderer& Village::AddSprite(const Picture& picture, float height, Vec2 place, bool mirrored)
{
    // One square for all sprites, 1 by 1, with the middle of its lower edge at the origin. The
    // scale gives it its size, and its foot stays on the ground.
    static const auto quad = [] {
        auto mesh = std::make_shared<Mesh>();
        AddFace(*mesh, {{-0.5f, 0, 0}, {-0.5f, 1, 0}, {0.5f, 1, 0}, {0.5f, 0, 0}});
        EndPart(*mesh);
        return mesh;
    }();
    // The picture's pixels count as 1.2 times as high as wide. A person of 44 by 54 pixels and
    // height 13 becomes 13 / 1.2 * 44 / 54, about 8.8 wide.
    const float width = height / 1.2f * static_cast<float>(picture.width) / static_cast<float>(picture.height);
    // A negative width turns the picture round; the depth keeps the positive one. Each call makes
    // a texture and a material of its own, even for a picture used before.
    MeshRenderer& sprite = Add("sprite", quad, {NewMaterial("Sprite", InColor(picture))},
                               {{place.x, 0, place.y}, 0, {mirrored ? -width : width, height, width}});
    // Above the ground's layer 0 and the layer 1 of the marks in `BeginFight`.
    sprite.paintLayer = 4;
    return sprite;
}

void Village::AddPeople()
{
    // The foot is near the picture's lower edge, row 51 of 54, because `AddSprite` sets that edge
    // on the ground.
    const auto draw = [](const Look& look, const Pose& pose, float turn) {
        Picture picture(44, 54);
        Person(look, pose).DrawOn(picture, {.foot = {20, 51}, .scale = 10.5f, .turn = turn});
        return picture;
    };
    AddSprite(draw(People::Tansy, {.stride = 0.6f}, 30), 13, {-7, 52});
    AddSprite(draw(People::Juniper, {.rightHand = {0.5f, 0.7f, 0.2f}}, 320), 10, {4, 66}, true);
    AddSprite(draw(People::Mustard, {}, 50), 13, {-30, 92}, true);
    // A spell is just hitting him.
    AddSprite(draw(People::Borage, {.lean = -8}, 300), 13, {16, 58}).flash = {0.3f, 0.45f, 1, 0.55f};
}

void Village::BeginFight()
{
    // The board has 8 by 5 cells and covers x from -35 to 29 and z from 48 to 88.
    constexpr float Cell = 8, Left = -35, Near = 48;
    constexpr int Columns = 8, Rows = 5;
    // Gives a cell's near left corner; half numbers give its middle. Column 3.5 and row 0.5 are
    // (-7, 52), where Tansy stands.
    const auto at = [&](float column, float row) { return Vec3{Left + column * Cell, 0, Near + row * Cell}; };
    const auto material = [](std::string_view shader) {
        // Marks, lines and sparks bring their own colours, so one white pixel, shared by them all,
        // serves as their texture.
        static const auto white = std::make_shared<Texture>("white", Image{1, 1, {{255, 255, 255, 255}}});
        auto made = std::make_shared<Material>(FindShader(shader));
        made->Set(Name("_MainTex"), white);
        return made;
    };

    // Starts from the present lens to keep its field of view and aspect; just the place and the
    // tilt change.
    Quillmere::Camera lens = _camera->Lens();
    lens.position = {0, 30, 4};
    lens.rotation = Quaternion::FromDegrees({20, 0, 0});
    _camera->SetLens(lens);

    const auto mark = [&](std::string_view shader, int column, int row, Pixel color) {
        const auto x = static_cast<float>(column);
        const auto y = static_cast<float>(row);
        auto mesh = std::make_shared<Mesh>();
        AddFace(*mesh, {at(x, y), at(x, y + 1), at(x + 1, y + 1), at(x + 1, y)}, color);
        EndPart(*mesh);
        Add("mark", mesh, {material(shader)}).paintLayer = 1;
    };
    for (const auto& [column, row] : {std::pair(2, 0), {4, 0}, {2, 1}, {3, 1}, {4, 1}, {3, 2}})
        mark("Quillmere/GroundLighten", column, row, {235, 235, 235, 255}); // the cells that Tansy can reach
    // The cell under Tansy. The next one, column 5 and row 4, lies under the moth at (9, 84): -35
    // + 5.5 * 8 = 9 and 48 + 4.5 * 8 = 84.
    mark("Quillmere/LitMark", 3, 0, {250, 220, 90, 150});
    mark("Quillmere/LitMark", 5, 4, {220, 60, 40, 150});

    const auto line = [&](std::vector<Vec3> points, float width, Rgba color) {
        auto& drawn = _scene.Create("line").Add<LineRenderer>();
        drawn.points = std::move(points);
        drawn.inPixels = true;
        drawn.width = width;
        drawn.color = color;
        drawn.material = material("Engine/Sprite");
    };
    const Rgba grid{0.95f, 0.93f, 0.8f, 0.8f};
    // Runs up to and including `Columns`, since 8 columns have 9 borders.
    for (int column = 0; column <= Columns; column++)
        line({at(static_cast<float>(column), 0), at(static_cast<float>(column), Rows)}, 0.5f, grid);
    for (int row = 0; row <= Rows; row++)
        line({at(0, static_cast<float>(row)), at(Columns, static_cast<float>(row))}, 0.5f, grid);
    // The first corner comes again at the end to close the outline.
    line({at(3, 0), at(3, 1), at(4, 1), at(4, 0), at(3, 0)}, 1.5f, {1, 0.85f, 0.3f, 1});

    const auto moth = [](float turn) {
        Picture picture(60, 54);
        // The foot is at row 34 of 54, with 20 rows free below it. At a height of 12 that lifts
        // the moth about 4.4 off the ground.
        LampMoth({}).DrawOn(picture, {.foot = {30, 34}, .scale = 8.5f, .turn = turn});
        return picture;
    };
    AddSprite(moth(200), 12, {9, 84});
    AddSprite(moth(160), 12, {-15, 76}, true);

    // A spell flies to the moth in the middle of the marked cell.
    constexpr int sparks = 14;
    for (int i = 0; i < sparks; i++) {
        // Goes from 0 at the first spark to exactly 1 at the last, hence the division by 13 and
        // not 14. The sparks lead from (-4, 8, 54) near Tansy to about (8, 8.2, 82) by the moth.
        const float way = static_cast<float>(i) / (sparks - 1);
        auto spark = std::make_shared<Mesh>();
        // Size and colour are part of the mesh, so sparks can't share one. They grow from 0.35 to
        // 0.85, and their green rises from 120 to 220, still within a byte.
        const float size = 0.35f + 0.5f * way;
        AddFace(*spark, {{-size, -size, 0}, {-size, size, 0}, {size, size, 0}, {size, -size, 0}},
                {255, static_cast<std::uint8_t>(120 + 100 * way), 60, 160});
        EndPart(*spark);
        Add("spark", spark, {material("Quillmere/SpellGlow")},
            {{-4 + 12 * way, 8 + 5 * std::sin(3.1f * way), 54 + 28 * way}, 0, {1, 1, 1}});
    }
}

void Village::AddHills()
{
    const Picture hills = VillageArt::Hills();
    const auto material = NewMaterial("Horizon", InColor(hills, {.tiling = Tiling::Repeat}));
    material->Set(Name("_SkyKey"), AsValue(ColorOf(Pens::Sky.light)));
    material->SetArea(Name("_MainTex"), {294.f / 1024, 1}, {0.3f, 0});
    auto mesh = std::make_shared<Mesh>();
    AddFace(*mesh, {{-0.5f, 0, 400}, {-0.5f, 1, 400}, {0.5f, 1, 400}, {0.5f, 0, 400}});
    EndPart(*mesh);
    // The hills stand 400 away, and 800 is twice that, so this is the view's full height there.
    // Times the aspect it gives the width, which makes the hills fill the view from side to side.
    const float height = _camera->Lens().HalfHeight() * 800;
    const float aspect = _camera->Lens().aspect;
    Add("hills", mesh, {material},
        {_camera->Lens().position - Vec3{0, 2.5f, 0}, 0, {height * aspect, height * 29 / 101, 1}});
}

void Village::AddSky(Hour hour)
{
    const auto material = std::make_shared<Material>(FindShader("Quillmere/EnhancedSky"));
    // Two layers with different seeds; the second changes three times as fast from row to row, so
    // its clouds are flatter.
    material->Set(Name("_CloudsA"), CloudTexture(1, 41));
    material->Set(Name("_CloudsB"), CloudTexture(3, 43));
    for (const char* moon : {"_Moon0", "_Moon1", "_Moon2"})
        material->Set(Name(moon), MoonTexture());
    // The dome is centred on the camera and stands between the sun and the village, so it mustn't
    // cast a shadow.
    Add("sky", SkyDome(), {material}, {_camera->Lens().position}).castsShadow = false;

    // Points from the village to the sun: high by day, just above the horizon at dusk, below it at
    // night.
    const Vec3 towardsSun = hour == Hour::Day    ? Normalized({-0.65f, 0.62f, -0.2f})
                            : hour == Hour::Dusk ? Normalized({-0.3f, 0.09f, 0.9f})
                                                 : Normalized({-0.3f, -0.6f, 0.5f});
    const Vec3 towardsMoon = Normalized({0.22f, 0.24f, 0.9f});
    const bool isNight = hour == Hour::Night;
    const Rgba color = isNight              ? Rgba{0.55f, 0.65f, 1, 1}
                       : hour == Hour::Dusk ? Rgba{1, 0.6f, 0.34f, 1}
                                            : Rgba{1, 0.97f, 0.92f, 1};
    SceneObject& object = _scene.Create("sun");
    // Light travels away from its source, hence the minus. At night the moon takes over as the
    // source, while `_OrvSkySunDir` still gets the sunken sun.
    object.SetRotation(Quaternion::Looking(isNight ? -towardsMoon : -towardsSun));
    auto& sun = object.Add<Sun>();
    sun.color = color;
    // Moonlight is weak and casts no shadow.
    sun.intensity = isNight ? 0.15f : 1;
    sun.shadow = isNight ? 0 : 0.35f;

    const auto set = [](const char* name, Vec4 value) { Globals::Set(Name(name), value); };
    set("_OrvSkyOn", {1, 0, 0, 0});
    set("_OrvSkySunDir", {towardsSun.x, towardsSun.y, towardsSun.z, 0});
    set("_OrvSkySunColor", {color.r, color.g, color.b, 1});
    set("_OrvSkyZoneColor", {0.25f, 0.42f, 0.68f, 1});
    set("_OrvSkyAnchor", {hour == Hour::Day ? 0.8f : 0.f, 0, 0, 0});
    set("_OrvSkyCloud", {0.55f, 2, 3, 0});
    set("_OrvHaze", {0.3f, 0.2f, 0, 0});
    set("_OrvSkyMoonDir0", {towardsMoon.x, towardsMoon.y, towardsMoon.z, 0.021f});
    set("_OrvSkyMoonDir1", {-0.35f, 0.3f, 0.88f, 0.01f});
    set("_OrvSkyMoonDir2", {0, -1, 0, 0.01f});
    set("_OrvSkyMoonPhase", {0.42f, 0.2f, 0, 0});
    set("_OrvSkyMoonBright", {1, 0.55f, 0.35f, 0});
    set("_OrvSkyMoonLight", {0.55f, 0.65f, 1, 0.85f});
}

void Village::SetLight(Hour hour)
{
    // Fog starts at 260 and ends at 640 both in `_Fog` and in the two values for sprites. Change
    // them together, or trees and people will fade at other distances than the ground.
    const auto set = [](const char* name, Vec4 value) { Globals::Set(Name(name), value); };
    // Night has the same sky as day here; `dark` makes the difference.
    const Vec4 sky = hour == Hour::Dusk ? Vec4{0.72f, 0.55f, 0.5f, 1} : Vec4{0.53f, 0.68f, 0.85f, 1};
    const float dark = hour == Hour::Day ? 0 : hour == Hour::Dusk ? 0.25f : 0.6f;
    set("_Fog", {260, 640, 0, 0});
    set("_FogColor", {0.42f, 0.53f, 0.47f, 1});
    set("_Ambient", {0.8f, 0.8f, 0.8f, 0.8f});
    set("_OrvSpriteFogStart", {260, 0, 0, 0});
    set("_OrvSpriteFogEnd", {640, 0, 0, 0});
    set("_OrvSpriteNearHide", {10, 0, 0, 0});
    set("_OrvSpriteNearShow", {15, 0, 0, 0});
    set("_OrvLightDarken", {0, 0, 0, dark});
    // The background is darkened here by the same share that `_OrvLightDarken` hands to the
    // shaders. At night 0.6 is taken away, so a blue of 0.85 becomes 0.34.
    _camera->background = {sky.x * (1 - dark), sky.y * (1 - dark), sky.z * (1 - dark), 1};
}

} // namespace Quillmere::Sample
