/*
 * Decides for each frame which picture of a creature is seen, where, and in which colour. Step,
 * PlayAsync, ShowHit and the public fields merely change state; LateUpdate turns it into a wanted
 * frame, and exchanges the picture and the click box when that frame differs from the shown one.
 * The position is the sum of three parts that are kept apart, so a shake or a sinking body never
 * alters Place. Plays are numbered by _plays, and a newer play or EndPlay makes the older one
 * stop.
 */
#include "game/combat/creatures/CreatureFigure.hpp"

#include "engine/base/Numbers.hpp"
#include "engine/base/Random.hpp"
#include "engine/graphics/ClickBox.hpp"
#include "engine/graphics/MeshRenderer.hpp"
#include "engine/tasks/FrameLoop.hpp"
#include "engine/tasks/Pace.hpp"
#include "game/combat/rules/board/ArenaFacing.hpp"
#include "game/options/GameOptions.hpp"
#include "game/records/world/OrvCoordinateConverter.hpp"
#include "game/world/model/rules/EncounterActors.hpp"
#include "game/world/model/scene/BillboardSprite.hpp"

namespace Quillmere {

int CreatureFigure::Octant() const
{
    if (!_viewer)
        return 0;
    // The way from the figure to the camera, scaled from scene to world units before the fractions
    // are cut off. Heading is then compared with it, so both turning the figure and moving the
    // camera change the side.
    const Vec3 way = (_viewer->Object().World().place - Object().World().place) * OrvCoordinateConverter::WorldScale;
    const int heading = ArenaFacing::HeadingTo(Truncate<std::int64_t>(way.x), Truncate<std::int64_t>(way.z));
    return EncounterActorPose::Octant(static_cast<std::uint16_t>(heading), Heading);
}

void CreatureFigure::Step()
{
    constexpr int perCell = 3;
    // Counts in thirds of a picture and carries the rest over. With 2 steps per cell, three calls
    // bring _walked to 2, then 4, then 3: no advance, one with 1 left, and one with 0 left.
    for (_walked += Look->StepsPerCell(Octant()); _walked >= perCell; _walked -= perCell)
        Advance();
}

void CreatureFigure::StandAt(Vec3 place)
{
    _place = place;
    Move();
}

void CreatureFigure::Shake(Vec3 by)
{
    _shaken = by;
    Move();
}

void CreatureFigure::Sink(float by)
{
    _sunk = by;
    Move();
}

float CreatureFigure::Height() const
{
    const Box& painted = Object().Find<ClickBox>()->box;
    // The box is in the figure's own coordinates, so its top is scaled by the length of the upward
    // axis. While the figure is up, LateUpdate widens the box over the idle pictures, which keeps
    // wing beats from changing the height.
    return (painted.centre.y + painted.half.y) * Length(Object().World().y);
}

Vec3 CreatureFigure::OverHead(float by) const
{
    const Box& painted = Object().Find<ClickBox>()->box;
    const Affine drawn = _viewer ? Object().Find<BillboardSprite>()->DrawnBy(_viewer->Lens()) : Object().World();
    // The distance is divided by the scale because Point applies the transform to it again: at a
    // scale of 2, a distance of 1 goes in as 0.5.
    return drawn.Point({painted.centre.x, painted.centre.y + painted.half.y + by / Length(Object().World().y), 0});
}

void CreatureFigure::Move()
{
    Object().SetPosition(_place + _shaken - Vec3{0, _sunk, 0});
}

CreatureLook::Frame CreatureFigure::Wanted() const
{
    CreatureLook::Frame frame = _pose ? *_pose : Look->FrameFor(IsDown, Octant(), Gait);
    // In the enhanced look a hit is shown by the flash in Color, so the frame asks for the plain
    // picture.
    frame.Rung = GameOptions::Enhanced() ? 0 : HitRung();
    return frame;
}

Task<> CreatureFigure::PlayAsync(CreatureAnimationKind kind, int runs)
{
    // Makes any play that still waits out of date. The side is also fixed here, so the run stays
    // the same when the camera moves meanwhile.
    const Turn turn = _plays.Next();
    const int octant = Octant();
    const auto frames = Look->RunOf(kind, octant);
    _isPlaying = true;
    Pace pace;
    for (int run = 0; run < runs; run++) {
        for (std::size_t i = 0; i < frames.size(); i++) {
            // A picture that can't be made ends this run early instead of holding the one before
            // for longer.
            if (!Look->Find(frames[i]))
                break;
            _pose = frames[i];
            const auto roll = static_cast<std::uint32_t>(EngineRandom().Next(std::numeric_limits<int>::max()));
            co_await pace.Hold(Look->RunTicks(kind, octant, i, roll) / GameOptions::ArenaFramesPerSecond(), Life());
            // Somebody else has started or ended a play during the wait. _pose and _isPlaying now
            // belong to them, so this play leaves without touching either.
            if (!turn.IsCurrent())
                co_return;
        }
    }
    _isPlaying = false;
    if (runs > 1)
        _pose.reset();
}

void CreatureFigure::EndPlay()
{
    _plays.Next();
    _isPlaying = false;
    _pose.reset();
}

void CreatureFigure::Tint(Rgba color, double seconds)
{
    _tint = color;
    _tintEnds = FrameLoop::Current().Now().seconds + seconds;
    Color();
}

void CreatureFigure::ShowHit(int rung)
{
    _hitRung = rung;
    _hitEnds = FrameLoop::Current().Now().seconds + 2 / GameOptions::ArenaFramesPerSecond();
}

int CreatureFigure::HitRung() const
{
    // A fall still shows the hit that caused it, until IsDown is set. Any other animation hides it
    // while it plays.
    const bool strikes = _isPlaying && _pose && _pose->Kind != CreatureAnimationKind::Death;
    return IsDown || strikes || _hitEnds <= FrameLoop::Current().Now().seconds ? 0 : _hitRung;
}

/// The colour of a hit in the enhanced look, whose pictures have no palette to exchange.
static Rgba FlashOf(int rung)
{
    constexpr std::array<Rgba, 5> colors = {{{},
                                             {0.64f, 0.28f, 0.05f, 0.5f},
                                             {0.24f, 0.35f, 0.24f, 0.64f},
                                             {0.74f, 0.71f, 0.65f, 0.4f},
                                             {0.17f, 0.42f, 0.52f, 0.8f}}};
    // The remainder keeps a larger rung inside the table: 7 gives the colour of 2.
    return rung > 0 && GameOptions::Enhanced() ? colors[static_cast<std::size_t>(rung) % colors.size()] : Rgba{};
}

void CreatureFigure::Color()
{
    if (_tintEnds <= FrameLoop::Current().Now().seconds)
        _tint = {};
    // A running tint goes before a hit; one with an alpha of 0 lets the hit through.
    Object().Find<MeshRenderer>()->flash = _tint.a > 0 ? _tint : FlashOf(HitRung());
}

/// Makes a box cover another one, too. Its depth stays.
static void Widen(Box& box, const Box& other)
{
    // Works on the edges and then turns them back into centre and half: centre 0, half 1 and
    // centre 2, half 1 reach from -1 to 3, which makes centre 1, half 2.
    for (float Vec3::* const axis : {&Vec3::x, &Vec3::y}) {
        const float low = std::min(box.centre.*axis - box.half.*axis, other.centre.*axis - other.half.*axis);
        const float high = std::max(box.centre.*axis + box.half.*axis, other.centre.*axis + other.half.*axis);
        box.centre.*axis = (low + high) / 2;
        box.half.*axis = (high - low) / 2;
    }
}

void CreatureFigure::Show(const CreatureLook::Picture& picture)
{
    // Replaces just the Drawing part of the renderer, so its flash and layer are not reset.
    static_cast<Drawing&>(*Object().Find<MeshRenderer>()) = {picture.Quad, {picture.Face}};
    Object().SetScale({picture.IsMirrored ? -1.f : 1.f, 1, 1});
    Box& clicked = Object().Find<ClickBox>()->box;
    clicked = {picture.Painted.centre, {picture.Painted.half.x, picture.Painted.half.y, clicked.half.z}};
}

void CreatureFigure::LateUpdate()
{
    // Colours run out with time, so this comes before the early return for an unchanged picture.
    Color();
    const CreatureLook::Frame wanted = Wanted();
    if (_shown == wanted)
        return;
    const auto* const picture = Look->Find(wanted);
    // Keeps the last picture on screen. _shown is not updated, so the same frame is asked for
    // again next time.
    if (!picture)
        return;
    _shown = wanted;
    Show(*picture);
    constexpr int lying = 3, upright = 4; // a fighter who steps over a body hides it
    Object().Find<MeshRenderer>()->paintLayer = wanted.Kind == CreatureAnimationKind::Death ? lying : upright;

    auto& clicked = *Object().Find<ClickBox>();
    clicked.also.clear();
    if (IsDown)
        return;
    // A pointer that rests means the same fighter all the time, also where wings beat before somebody else.
    for (const CreatureLook::Frame& frame : Look->RunOf(CreatureAnimationKind::Idle, Octant())) {
        const auto* const other = Look->Find(frame);
        // The figure's one scale mirrors all its quads, so a picture with the other mirroring
        // would take clicks on the wrong side.
        if (other && other->IsMirrored == picture->IsMirrored) { // a blow may be drawn from fewer sides
            Widen(clicked.box, other->Painted);
            clicked.also.push_back({other->Quad, {other->Face}});
        }
    }
}

} // namespace Quillmere
