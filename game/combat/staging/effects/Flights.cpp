/*
 * Moves pictures between fighters and bends figures, one frame at a time, in coroutines. Fly
 * carries a single picture along a straight line between two figures, and most of the flows here
 * are built from it, alone or joined with tints. Whirlwind and Sink work on the target's own place
 * instead. A figure may vanish during a wait, so Fly and Sink test their handles again after each
 * one, and Whirlwind looks the figure up anew.
 */
#include "engine/base/Random.hpp"
#include "engine/graphics/MeshRenderer.hpp"
#include "engine/scene/Scene.hpp"
#include "game/combat/rules/Combatant.hpp"
#include "game/combat/staging/effects/CutAtGround.hpp"
#include "game/combat/staging/effects/SpellFlows.hpp"
#include "game/combat/view/SpellTints.hpp"

namespace Quillmere {

namespace {

// Pictures in COMBAT.TBL
constexpr int Spark = 3;
constexpr int Wind = 4;
constexpr int Purse = 5;
constexpr int Mirror = 38;

// HopBurst fills the first four members by position, so their order matters. Speed must be above
// zero, since Fly divides by it.
struct Flight {
    int Picture = 0;
    CombatantPtr From, To;
    int Speed = 100; // in hundredths of a scene unit a frame
    bool Grows = false;
};

/// Adds a picture that covers fighters at the same place.
Handle<SceneObject> AddBeforeAll(SpellFlows::Effect on, int shape)
{
    constexpr int layer = 5; // fighters have 4
    const auto picture = on->AddPicture(shape);
    if (picture)
        picture->Find<MeshRenderer>()->paintLayer = layer;
    return picture;
}

Task<> Fly(SpellFlows::Effect on, Flight flight)
{
    const CreatureFigure* const first = on->FigureOf(flight.From);
    const CreatureFigure* const last = on->FigureOf(flight.To);
    if (!first || !last)
        co_return;
    // Both ends are read once, before the first wait, so a fighter who moves meanwhile doesn't
    // bend the path, and the two plain pointers aren't used after a wait.
    const Vec3 from = first->Object().World().place, way = last->Object().World().place - from;
    const auto picture = AddBeforeAll(on, flight.Picture);
    if (!picture)
        co_return;
    constexpr float least = 0.25f; // the least size of a picture that grows
    const Vec3 up{0, flight.Grows || flight.Picture == Wind ? 0 : 2.4f, 0}, size = picture->Scale();
    // A way of 12 units at speed 120 takes 1200 / 120 = 10 frames. Rounding up keeps the pace at
    // or below Speed, and the minimum of 1 shows the picture for a frame even when both fighters
    // share a place.
    const int steps = std::max(1, static_cast<int>(std::ceil(Length(way) * 100 / static_cast<float>(flight.Speed))));
    for (int step = 1; step <= steps && picture; step++) {
        const float share = static_cast<float>(step) / static_cast<float>(steps);
        // With 10 steps, the first two keep the size at 0.25 and the third makes it 0.3. The last
        // share is exactly 1, so the flight ends at full size on the target.
        picture->SetScale(size * (flight.Grows ? std::max(least, share) : 1));
        picture->SetWorldPosition(from + way * share + up);
        co_await on->Frames(1);
    }
    if (picture)
        picture->In().Destroy(picture.Get());
}

} // namespace

Task<> SpellFlows::WhirlwindFlight(Effect on)
{
    return Fly(on, {.Picture = Wind, .From = on->From, .To = on->To, .Grows = true});
}

Task<> SpellFlows::StolenItemFlight(Effect on)
{
    return Fly(on, {.Picture = Purse, .From = on->From, .To = on->To, .Speed = 120});
}

Task<> SpellFlows::HopBurst(Effect on)
{
    constexpr std::pair<int, int> hops[] = {{Purse, 200}, {Spark, 220}, {Spark, 250}};
    // Each flight starts again at From and is awaited, so the pictures go one after another. The
    // second number is the lowest speed, to which a random part is added.
    for (const auto& [picture, slowest] : hops)
        co_await Fly(on, {picture, on->From, on->To, EngineRandom().Next(200) + slowest});
    for (const Rgba& color : {SpellTints::White, SpellTints::Red, SpellTints::White, SpellTints::Red}) {
        on->Tint(on->To, color, 1);
        co_await on->Frames(1);
    }
}

Task<> SpellFlows::Rebound(Effect on)
{
    co_await Fly(on, {.Picture = Mirror, .From = on->From, .To = on->To});
    // Zero extra frames: the white stays through the flight back and goes when the effect ends.
    on->HoldTint(on->To, SpellTints::White, 0);
    co_await Fly(on, {.Picture = Mirror, .From = on->To, .To = on->From});
}

Task<> SpellFlows::Whirlwind(Effect on)
{
    constexpr int frames = 100;
    const auto wind = AddBeforeAll(on, Wind);
    if (!wind)
        co_return;
    const Vec3 size = wind->Scale();
    for (int frame = 0; frame < frames; frame++) {
        const CreatureFigure* const figure = on->FigureOf(on->To);
        if (!figure)
            co_return;
        wind->SetWorldPosition(figure->Object().World().place);
        // A negative width mirrors the picture. The size was read before the loop, so each frame
        // chooses the side afresh.
        wind->SetScale({EngineRandom().Next(2) != 0 ? -size.x : size.x, size.y, size.z});
        co_await on->Frames(1);
    }
}

Task<> SpellFlows::Sink(Effect on)
{
    constexpr int steps = 25;
    const Handle<CreatureFigure> figure = on->FigureOf(on->To);
    if (!figure)
        co_return;
    const float height = figure->Height();
    const Handle<CutAtGround> cut(&figure->Object().Add<CutAtGround>());
    for (int step = 1; step <= steps && figure; step++) {
        // A figure 5 units high goes down by 0.2 a frame and is fully sunk at step 25.
        figure->Sink(height * static_cast<float>(step) / steps);
        co_await on->Frames(1);
    }
    // A dead fighter who leaves no body stays sunk, with the cut still on him. Others are raised
    // first and lose the cut afterwards. `To` can't be null here, because a figure was found for
    // it.
    const bool isGone = on->To->IsDead() && !on->To->LeavesBody();
    if (!figure || isGone)
        co_return;
    figure->Sink(0);
    figure->Object().In().Destroy(cut.Get());
}

} // namespace Quillmere
