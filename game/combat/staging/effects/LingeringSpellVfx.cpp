/*
 * Draws one lasting spell on one fighter, from a scene object of its own. LateUpdate follows the
 * figure in each frame, but calls Draw only at the slower pace of the effect frames, and Draw
 * chooses the drawing by the kind of look. Clouds and lines are created at their first drawing and
 * reused from then on. The halo is drawn once and afterwards just moved.
 */
#include "game/combat/staging/effects/LingeringSpellVfx.hpp"

#include "engine/base/Numbers.hpp"
#include "engine/base/Random.hpp"
#include "engine/scene/Scene.hpp"
#include "engine/tasks/FrameLoop.hpp"
#include "game/combat/board/FightBoard.hpp"
#include "game/combat/view/SpellVisuals.hpp"
#include "game/records/world/OrvCoordinateConverter.hpp"

namespace Quillmere {

// From hundredths to scene units: Across 150 becomes an x of 1.5. Height goes to y and Depth to z.
static Vec3 InScene(const SpellParticles::Point& point)
{
    constexpr float unit = 100;
    return Vec3{static_cast<float>(point.Across), static_cast<float>(point.Height), static_cast<float>(point.Depth)} *
           (1 / unit);
}

LingeringSpellVfx& LingeringSpellVfx::Add(SceneObject& parent, std::shared_ptr<const SpellEffect::Stage> stage,
                                          CombatantPtr who, LingeringVisual look)
{
    SceneObject& object = parent.In().Create(fmt::format("Lingering {}", ToText(look.Kind)), &parent);
    return object.Add<LingeringSpellVfx>(std::move(stage), std::move(who), look);
}

// Moves right and down in whole steps: draws of 2 and 1 give {0.24, -0.12, 0}. The result is an
// offset for Shake and doesn't build up from call to call.
Vec3 LingeringSpellVfx::ShakeOffset()
{
    constexpr float step = 0.12f;
    const auto across = static_cast<float>(EngineRandom().Next(3));
    const auto down = static_cast<float>(EngineRandom().Next(2));
    return {across * step, -down * step, 0};
}

/// Follows the fighter in every frame, and changes as often as in the old game.
void LingeringSpellVfx::LateUpdate()
{
    const double now = FrameLoop::Current().Now().seconds;
    const bool changes = now >= _nextFrame;
    // The age advances even while the fighter has no figure, so the colours of the box don't
    // pause.
    if (changes) {
        _age++;
        _nextFrame = now + SpellVisuals::FrameSeconds;
    }
    const CreatureFigure* const figure = _stage->FigureOf(Who);
    if (!figure)
        return;
    const Vec3 place = figure->Object().World().place;
    Object().SetWorldPosition(place);
    // Turns with the board, so that the box and the sparkles, whose points are relative to this
    // object, line up with the arena.
    Object().SetWorldRotation(
        OrvCoordinateConverter::ConvertRotation(0, 0, static_cast<std::uint16_t>(_stage->Board->Placement().Heading)));
    if (changes)
        Draw(*figure);
    // Comes after Draw, which may have just created the halo, so a new halo is placed in the same
    // frame. It must also follow the object's own move, and it runs in each frame because the
    // camera can move between drawings.
    if (_halo)
        MoveHalo(*figure);
}

void LingeringSpellVfx::Draw(const CreatureFigure& figure)
{
    switch (Look.Kind) {
    case LingeringVisualKind::Lightning:
        return DrawBolts(figure);
    case LingeringVisualKind::WireBox:
        return DrawBox();
    case LingeringVisualKind::Sparkle:
        return DrawSparkles(Look.Colour);
    case LingeringVisualKind::Halo:
        DrawHalo(figure);
        return DrawSparkles(SpellVisuals::HaloSparkleColour);
    case LingeringVisualKind::None:
        return;
    }
}

void LingeringSpellVfx::DrawBolts(const CreatureFigure& figure)
{
    constexpr int most = 3, segments = 20, pen = 175;
    constexpr float width = 0.12f, bottom = 3, height = 28.8f, before = 0.3f;
    const Vec3 place = figure.Object().World().place;
    const Camera lens = _stage->Viewer ? _stage->Viewer->Lens() : Camera();
    const Dice dice = EngineRandom().AsDice();
    const int count = SpellParticles::BoltCount(dice);
    if (!_lines)
        _lines.emplace(Object(), GlowLines::In::World);
    for (int i = 0; i < most; i++) {
        std::vector<Vec3> points;
        // The points are in world space along the camera's right, so the flat bolt faces the
        // viewer, and they lie 0.3 nearer to the camera than the fighter. A point with sideways 5
        // and up 0.5 is 0.6 to the right and 3 + 14.4 = 17.4 above his place.
        for (const auto& [sideways, up] :
             i < count ? SpellParticles::Bolt(dice, segments) : std::vector<SpellParticles::BoltPoint>())
            points.push_back(place - lens.Forward() * before + lens.Right() * (static_cast<float>(sideways) * width) +
                             Vec3{0, bottom + height * up, 0});
        _lines->Draw(static_cast<std::size_t>(i), std::move(points), _stage->Pen(pen), width);
    }
}

void LingeringSpellVfx::DrawBox()
{
    constexpr float width = 0.06f;
    if (!_lines)
        _lines.emplace(Object(), GlowLines::In::Object);
    for (std::size_t i = 0; i < SpellParticles::BoxEdges.size(); i++) {
        const auto& [from, to, isFront] = SpellParticles::BoxEdges[i];
        // The edge's index is also the line's number, so each edge replaces its own line.
        _lines->Draw(i, {InScene(from), InScene(to)}, _stage->Pen(SpellParticles::BoxColour(_age, isFront)), width);
    }
}

void LingeringSpellVfx::DrawSparkles(int pen)
{
    constexpr int size = 40, brightSize = 88;
    std::vector<GlowCloud::Dot> dots;
    // The places are rolled again at each drawing. Bright sparkles differ in size, not in colour.
    for (const auto& [point, isBright] : SpellParticles::Sparkles(EngineRandom().AsDice()))
        dots.push_back({point, _stage->Pen(pen), isBright ? brightSize : size});
    if (!_sparkles)
        _sparkles.emplace(Object(), "Sparkles");
    _sparkles->Draw(dots);
}

void LingeringSpellVfx::DrawHalo(const CreatureFigure& figure)
{
    if (_halo)
        return;
    constexpr float faint = 0.3f;
    Rgba color = _stage->TintFor(Look.Colour);
    color.a = faint;
    // In hundredths, as dots are measured: a figure 6 units high gives 600, and so a dot of 612,
    // slightly larger than the figure.
    const float height = figure.Height() * 100;
    _halo.emplace(Object(), "Halo", GlowCloud::Of::Haze);
    _halo->Draw({{.Place = {0, 0, Truncate(height / 2)}, .Color = color, .Size = Truncate(height * 1.02f)}});
}

void LingeringSpellVfx::MoveHalo(const CreatureFigure& figure)
{
    constexpr float gap = 0.3f;
    const Vec3 place = figure.Object().World().place;
    const Vec3 forward = _stage->Viewer ? _stage->Viewer->Lens().Forward() : Vec3();
    const float feet = figure.Height() / 2 * std::abs(forward.y); // from above, they are farther than the middle
    // Pushes the halo away from the camera, behind the figure. With a height of 6 and a forward.y
    // of -0.5, that is 0.3 + 3 * 0.5 = 1.8 units.
    _halo->Move(place + forward * (gap + feet));
}

} // namespace Quillmere
