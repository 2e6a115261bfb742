/*
 * Paints the turn's marks on the ground and puts letter plates over foes, in the enhanced look
 * alone. Update rebuilds both when the version of the marks changes, so a change to them shows
 * here only if it raises a different version. LateUpdate then places the plates over the figures,
 * which it finds through the BoardFigures on the same object.
 */
#include "game/combat/staging/BoardMarkings.hpp"

#include "engine/graphics/MeshRenderer.hpp"
#include "engine/scene/Scene.hpp"
#include "game/combat/fight/CombatRuntime.hpp"
#include "game/combat/staging/BoardFigures.hpp"
#include "game/combat/staging/MarkMesh.hpp"
#include "game/records/world/OrvCoordinateConverter.hpp"

namespace Quillmere {

using Kind = ArenaOverlayKind;

namespace {

// The layout gives sizes in cells, and this turns them into scene units: half a cell is 1.5.
constexpr float UnitsPerCell = 3;
constexpr float LiftStep = 0.015f; // marks of each kind lie a little higher than the last

void Show(SceneObject& object, std::shared_ptr<const Mesh> mesh, std::shared_ptr<Material> material)
{
    auto& shown = object.Add<MeshRenderer>();
    shown.mesh = std::move(mesh);
    shown.materials = {std::move(material)};
    shown.castsShadow = false;
}

std::shared_ptr<Material> LitMark(float lightFollow)
{
    const auto material = std::make_shared<Material>(FindShader("Quillmere/LitMark"));
    material->Set(Name("_LightFollow"), lightFollow);
    return material;
}

/// A white letter in the middle of a square picture.
TexturePtr Draw(char letter, const Ui::FontFace& face)
{
    constexpr int side = 64;
    const auto drawn = face.Rasterize(static_cast<char32_t>(letter), {.pixelsPerEm = side});
    // The empty pixels are white, too, and differ in alpha alone. Dark ones would bleed into the
    // letter's edges when the picture is scaled down.
    Image image{side, side, std::vector<Pixel>(side * side, Pixel{255, 255, 255, 0})};
    // Negative when the letter is larger than the picture, which is then cropped about equally on
    // both sides. A width of 70 gives -3, and columns 3 to 66 are kept.
    const int left = (side - drawn.width) / 2, top = (side - drawn.height) / 2;
    // Coverage runs from the top row down, the image from the bottom row up. With a top of 12, the
    // letter's first row goes to image row 51.
    for (int y = std::max(0, -top); y < std::min(drawn.height, side - top); y++) {
        for (int x = std::max(0, -left); x < std::min(drawn.width, side - left); x++)
            image.pixels[(side - 1 - top - y) * side + left + x].a = drawn.coverage[y * drawn.width + x];
    }
    return std::make_shared<Texture>(std::string(1, letter), std::move(image), TextureKind{.filter = Filter::Mipmaps});
}

// The corners go round from the lower left by way of the upper left. MakePlate relies on this
// order for its texture coordinates and triangles. A larger `nearer` moves them towards the
// viewer.
std::array<Vec3, 4> Upright(float width, float height, float nearer)
{
    const float x = width / 2, y = height / 2;
    return {Vec3{-x, -y, -nearer}, {-x, y, -nearer}, {x, y, -nearer}, {x, -y, -nearer}};
}

} // namespace

void BoardMarkings::Update()
{
    const bool acts = _needs.Board->Marks->Acting();
    // This skips a single frame: _hasActed is false by the next one, and the version is compared
    // as usual.
    if (std::exchange(_hasActed, acts) && !acts)
        return; // the next member's marks may follow at once, and replace these
    // Outside the enhanced look there is no version. Switching it off thus counts as a change,
    // which removes everything and paints nothing, and later frames find nothing to do.
    const auto version = _needs.Board->IsEnhanced ? std::optional(_needs.Board->Marks->Version()) : std::nullopt;
    if (std::exchange(_painted, version) == version)
        return;
    for (const auto& mark : _marks)
        Object().In().Destroy(mark.Get());
    _marks.clear();
    for (const Plate& plate : _plates)
        Object().In().Destroy(plate.Shown.Get());
    _plates.clear();
    if (version) {
        Paint();
        PutUpPlates();
    }
}

Rgba BoardMarkings::ColorOf(Kind kind) const
{
    switch (kind) {
    case Kind::ReachFill: { // 0.5 leaves the ground as it is
        // The setting is a brightness as seen, and the power of 2.2 makes it linear. 1 gives 0.5,
        // 1.2 gives about 0.75, and from about 1.37 upwards the cap of 2 holds it at 1.
        const float lighter = std::min(std::pow(std::clamp(_layout.MarkReachLighten, 1.0f, 2.0f), 2.2f), 2.0f) / 2;
        return {lighter, lighter, lighter, 1};
    }
    case Kind::Actor:
        return _layout.MarkActorRgba;
    case Kind::ThrustMark:
        return _layout.MarkThrustRgba;
    case Kind::SwingMark:
        return _layout.MarkSwingRgba;
    case Kind::Target:
        return _layout.MarkTargetRgba;
    case Kind::WalkEnd:
        return _layout.MarkWalkEndRgba;
    // The dots of the path come here.
    default:
        return White;
    }
}

void BoardMarkings::Paint()
{
    const auto shapes = _needs.Board->Marks->Shapes(_layout.MarkHalfCell);
    // The points are stored relative to this place, where Add puts the object. Changing one
    // without the other would shift the marks.
    const Vec3 origin = _needs.Board->PlaceOf({});
    // One mesh for each kind, since a mesh has a single colour and lies at a single height.
    for (const Kind kind :
         {Kind::ReachFill, Kind::Actor, Kind::ThrustMark, Kind::SwingMark, Kind::Target, Kind::WalkEnd, Kind::Path}) {
        MarkMesh mesh(ColorOf(kind));
        for (const TurnMarks::Shape& shape : shapes) {
            if (shape.Kind != kind)
                continue;
            std::vector<Vec3> points;
            for (const auto& [x, y] : shape.Points)
                points.push_back(OrvCoordinateConverter::ConvertPosition(static_cast<int>(x), static_cast<int>(y), 0) -
                                 origin);
            if (kind == Kind::Path)
                mesh.AddDots(points, _layout.PathDotSpacingCells * UnitsPerCell,
                             _layout.PathDotSizeCells * UnitsPerCell);
            else if (kind == Kind::ReachFill)
                mesh.AddFill(points);
            else
                mesh.AddFrame(points, _layout.MarkFrameCells * UnitsPerCell);
        }
        // Marks that overlap at the same height would flicker. The lift follows the order of the
        // enum: a kind two places after ReachFill lies 0.03 higher than it, so reordering the enum
        // changes what covers what.
        const float lift = static_cast<float>(static_cast<int>(kind) - static_cast<int>(Kind::ReachFill)) * LiftStep +
                           _layout.MarkLiftCells * UnitsPerCell;
        if (!mesh.IsEmpty())
            Add(std::move(mesh), kind, origin + Vec3{0, lift, 0});
    }
}

void BoardMarkings::Add(MarkMesh mesh, Kind kind, Vec3 place)
{
    // Both are made once and shared, so the light value of the first call stays in use for later
    // boards.
    static const auto lighten = std::make_shared<Material>(FindShader("Quillmere/GroundLighten"));
    static const auto lit = LitMark(std::clamp(_layout.MarkLightFollow, 0.0f, 1.0f));
    SceneObject& object = Object().In().Create(ToText(kind), &Object());
    object.SetWorldPosition(place);
    Show(object, mesh.Finish(), kind == Kind::ReachFill ? lighten : lit);
    object.Find<MeshRenderer>()->paintLayer = 4; // also above a bridge
    _marks.push_back(&object);
}

void BoardMarkings::PutUpPlates()
{
    const auto& enemies = _needs.Board->Fight->State.Encounter.Enemies;
    // The same index picks the fighter and the letter, so a plate can't carry another foe's
    // letter.
    for (const EnemyIndex enemy : _needs.Board->Marks->Plates())
        _plates.push_back({enemies[static_cast<std::size_t>(enemy)], &MakePlate(BoardMarks::LetterFor(enemy))});
}

SceneObject& BoardMarkings::MakePlate(char letter)
{
    constexpr Rgba dark{0.08f, 0.07f, 0.06f, 0.88f}, gold{0.95f, 0.78f, 0.25f, 1};
    constexpr float nearer = 0.01f;
    const float width = _layout.PlateWidthCells * UnitsPerCell, height = _layout.PlateHeightCells * UnitsPerCell;
    // The back and the letter are children of this object. LateUpdate can therefore move, turn and
    // hide them together.
    SceneObject& plate = Object().In().Create(fmt::format("FoePlate {}", letter), &Object());
    MarkMesh back(dark);
    back.AddFill(Upright(width, height, 0));
    Show(Object().In().Create("Back", &plate), back.Finish(), LitMark(_layout.MarkLightFollow));

    // The letter's picture is square, so its place is square as well, whatever the width of the
    // plate. It lies slightly in front of the back, or the two would fight for the same depth.
    const float size = 0.9f * height;
    const auto corners = Upright(size, size, nearer);
    const auto mesh = std::make_shared<Mesh>();
    constexpr Vec2 uv[] = {{0, 0}, {0, 1}, {1, 1}, {1, 0}};
    for (std::size_t i = 0; i < corners.size(); i++)
        mesh->vertices.push_back({.place = corners[i], .color = ToPixel(gold), .uv0 = uv[i]});
    mesh->indices = {0, 1, 2, 0, 2, 3};
    mesh->parts = {{0, 6}};
    mesh->MeasureBounds();
    // Not shared like the marks' materials, because each plate has a texture of its own. The font
    // must be set by the time a plate is made.
    const auto material = std::make_shared<Material>(FindShader("Engine/Sprite"));
    material->Set(Name("_MainTex"), Value(Draw(letter, *_needs.Letters)));
    Show(Object().In().Create("Letter", &plate), mesh, material);
    return plate;
}

void BoardMarkings::LateUpdate()
{
    // OverHead gets the height of the plate's middle, hence half its height on top of the gap. A
    // plate 0.4 cells high with a lift of 0.1 gives 0.3 cells, or 0.9 units.
    const float above = (_layout.PlateHeightCells / 2 + _layout.PlateLiftCells) * UnitsPerCell;
    for (Plate& plate : _plates) {
        const auto* const figure = Object().Find<BoardFigures>()->FigureOf(*plate.Who);
        // A foe who can't be seen has no figure. His plate is hidden rather than destroyed, so it
        // returns with him. The check after this also guards the uses of the figure and the
        // camera.
        plate.Shown->SetActive(figure && _needs.Camera);
        if (!plate.Shown->IsActiveSelf())
            continue;
        plate.Shown->SetWorldPosition(figure->OverHead(above));
        // Takes the camera's own rotation, which keeps plates parallel to the picture even near
        // its edges.
        plate.Shown->SetWorldRotation(_needs.Camera->Lens().rotation);
    }
}

} // namespace Quillmere
