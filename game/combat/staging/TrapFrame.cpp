/*
 * Builds a rim and dark surfaces as scene objects once the enhanced look is on and the fight has
 * an exit row, and removes them when that ends. Update compares what is wanted with what exists,
 * and Build measures the board before it makes the meshes. LateUpdate then picks on each side, by
 * the camera's position, either the wall at the rim or a strip of floor with a wall farther out.
 * Mesh corners are relative to `_origin`, where the objects are placed.
 */
#include "game/combat/staging/TrapFrame.hpp"

#include "engine/graphics/MeshRenderer.hpp"
#include "engine/scene/Scene.hpp"
#include "game/combat/board/FightBoard.hpp"
#include "game/combat/fight/CombatRuntime.hpp"
#include "game/combat/staging/MarkMesh.hpp"

namespace Quillmere {

namespace {

constexpr float DarkReach = 400; // cells
// Also in cells: the width of the strip of floor between the rim and the outer wall.
constexpr float Beyond = 12;

std::shared_ptr<Material> Plain(int queue)
{
    const auto material = std::make_shared<Material>(FindShader("Engine/Sprite"));
    material->queue = queue;
    return material;
}

} // namespace

TrapFrame::TrapFrame(std::shared_ptr<const FightBoard> board, Handle<WorldCamera> camera, bool isUnderground)
    : _board(std::move(board)), _camera(std::move(camera)), _isUnderground(isUnderground)
{
}

void TrapFrame::Update()
{
    const bool isWanted =
        _board->IsEnhanced && _board->Fight->State.Encounter.ObjectiveExitRow && _board->Placement().CellSize > 0;
    // Parts exist exactly while they are wanted, so this goes on only when the answer has changed.
    // The cell size must be above zero because the lengths in Build are multiples of it.
    if (isWanted == !_parts.empty())
        return;
    for (const auto& part : _parts)
        Object().In().Destroy(part.Get());
    // The walls and floors are children of a part in `_parts`, so only their handles are dropped
    // here.
    for (auto* const parts : {&_parts, &_leftWall, &_rightWall, &_beyondLeft, &_beyondRight})
        parts->clear();
    if (isWanted)
        Build();
}

void TrapFrame::Build()
{
    // The order matters: Floor and Wall use `_ground` and `_origin`, and both builders use `_left`
    // and `_right`.
    _ground = {_board->Placement()};
    _origin = _board->PlaceOf({});
    const ArenaBounds board =
        ArenaBounds::Of(_ground.Board.CellSize, _isUnderground, _board->Fight->State.Encounter.ObjectiveExitRow);
    const float rim = _layout.TrapRimCells * static_cast<float>(_ground.Board.CellSize);
    _left = board.NearLeft.x - rim;
    _right = board.FarRight.x + rim;
    BuildRim(board, rim);
    BuildDark(board, rim);
}

std::array<Vec3, 4> TrapFrame::Floor(Vec2 near, Vec2 far, float height) const
{
    // The corners go round the rectangle: near (0, 0) and far (4, 2) give (0, 0), (4, 0), (4, 2),
    // (0, 2). BuildRim needs this order to join neighbours.
    const Vec2 corners[] = {near, {far.x, near.y}, far, {near.x, far.y}};
    std::array<Vec3, 4> places;
    for (std::size_t i = 0; i < places.size(); i++)
        places[i] = _ground.PlaceOf(corners[i], height) - _origin;
    return places;
}

/// The height of the darkness, just below the marks on the ground.
float TrapFrame::DarkLift() const
{
    constexpr float step = 1.5f; // world units
    // If the marks lie 4 units up, the darkness lies at 2.5.
    return _layout.MarkLiftCells * static_cast<float>(_ground.Board.CellSize) - step;
}

std::array<Vec3, 4> TrapFrame::Wall(Vec2 from, Vec2 to) const
{
    const float cell = static_cast<float>(_ground.Board.CellSize);
    // The foot has the height of the dark floor, so that the two meet without a gap.
    const float foot = DarkLift(), top = DarkReach * cell;
    return {_ground.PlaceOf(from, foot) - _origin, _ground.PlaceOf(to, foot) - _origin,
            _ground.PlaceOf(to, top) - _origin, _ground.PlaceOf(from, top) - _origin};
}

Handle<SceneObject> TrapFrame::Add(std::string_view name, MarkMesh mesh, const std::shared_ptr<Material>& material,
                                   SceneObject* parent)
{
    SceneObject& object = Object().In().Create(std::string(name), parent ? parent : &Object());
    // Undoes the subtraction of `_origin` in Floor and Wall.
    object.SetWorldPosition(_origin);
    auto& shown = object.Add<MeshRenderer>();
    shown.mesh = mesh.Finish();
    shown.materials = {material};
    shown.castsShadow = false;
    if (!parent)
        _parts.push_back(&object);
    return &object;
}

/// The rim has no far side, because the party gets out there.
void TrapFrame::BuildRim(const ArenaBounds& board, float width)
{
    MarkMesh mesh(_layout.TrapRimRgba);
    const float near = board.NearLeft.y - width;
    // The side blocks include the near corners, and the third fills only the gap between them, so
    // none overlap. With a board from x 0 to 10 and a rim of 1, they cover -1 to 0, 10 to 11, and
    // 0 to 10.
    const std::pair<Vec2, Vec2> blocks[] = {{{_left, near}, {board.NearLeft.x, board.FarRight.y}},
                                            {{board.FarRight.x, near}, {_right, board.FarRight.y}},
                                            {{board.NearLeft.x, near}, {board.FarRight.x, board.NearLeft.y}}};
    for (const auto& [from, to] : blocks) {
        // The rim is as high as it is wide.
        const auto foot = Floor(from, to, 0), top = Floor(from, to, width);
        mesh.AddFill(top);
        for (std::size_t i = 0; i < foot.size(); i++) {
            // Wraps round, so the last side joins corner 3 to corner 0.
            const std::size_t next = (i + 1) % foot.size();
            mesh.AddFill(std::array{foot[i], foot[next], top[next], top[i]});
        }
    }
    Add("TrapRim", std::move(mesh), Plain(3000));
}

void TrapFrame::BuildDark(const ArenaBounds& board, float rim)
{
    const float cell = static_cast<float>(_ground.Board.CellSize);
    const float near = board.NearLeft.y - rim;
    const float nearest = near - DarkReach * cell, farthest = board.FarRight.y + DarkReach * cell;
    const float height = DarkLift();
    const auto dark = Plain(2990);
    const auto one = [&](const std::array<Vec3, 4>& corners) {
        MarkMesh mesh(_layout.TrapOutsideDimRgba);
        mesh.AddFill(corners);
        return mesh;
    };
    // This piece in front of the board is in none of the lists that LateUpdate switches, so it
    // stays visible. The other dark pieces are its children.
    const auto outside = Add("TrapOutsideDim", one(Floor({_left, nearest}, {_right, near}, height)), dark);
    const auto wall = [&](std::string_view name, float x) {
        return Add(name, one(Wall({x, nearest}, {x, farthest})), dark, outside.Get());
    };
    const auto floor = [&](std::string_view name, float from, float to) {
        return Add(name, one(Floor({from, nearest}, {to, farthest}, height)), dark, outside.Get());
    };
    _leftWall = {wall("Left", _left)};
    _rightWall = {wall("Right", _right)};
    // With cells of 10 units and `_left` at -20, the left strip runs from -140 to -20, and its
    // outer wall stands at -140.
    const float outerLeft = _left - Beyond * cell, outerRight = _right + Beyond * cell;
    _beyondLeft = {floor("LeftFloor", outerLeft, _left), wall("LeftOuter", outerLeft)};
    _beyondRight = {floor("RightFloor", _right, outerRight), wall("RightOuter", outerRight)};
}

void TrapFrame::LateUpdate()
{
    if (_parts.empty() || !_camera)
        return;
    const float across = _ground.PointUnder(_camera->Lens().position).x;
    const auto show = [](const std::vector<Handle<SceneObject>>& parts, bool areSeen) {
        for (const auto& part : parts)
            part->SetActive(areSeen);
    };
    // Of each pair exactly one is shown. With `_left` at -20 and the camera at -30, the near wall
    // would stand between camera and board, so the strip and the outer wall replace it. At -10 the
    // near wall is back.
    show(_leftWall, _left < across);
    show(_beyondLeft, !(_left < across));
    show(_rightWall, across < _right);
    show(_beyondRight, !(across < _right));
}

} // namespace Quillmere
