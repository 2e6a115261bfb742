#pragma once

#include "engine/graphics/WorldCamera.hpp"
#include "engine/scene/Handle.hpp"
#include "engine/tasks/Generation.hpp"
#include "game/combat/creatures/CreatureLook.hpp"

namespace Quillmere {

/// A creature or a member that stands, walks or lies in a zone. The player sees the side that is towards the camera.
class CreatureFigure final : public Component {
public:
    CreatureFigure(std::shared_ptr<CreatureLook> look, Handle<WorldCamera> viewer)
        : Look(std::move(look)), _viewer(std::move(viewer))
    {
    }

    const std::shared_ptr<CreatureLook> Look;
    std::uint16_t Heading = 0; // 65536 is a full turn
    bool IsDown = false;
    int HitRung = 0; // above 0: in the colour of a hit, see ShowHit
    CreatureGait Gait;

    /// In the parent's coordinates. A figure that shakes or has sunk into the ground is drawn beside its place.
    Vec3 Place() const { return _place; }
    void StandAt(Vec3 place);
    void Shake(Vec3 by);
    void Sink(float by);
    /// Pulls the picture towards a colour, as far as its alpha says, for so many seconds. The newest tint counts.
    void Tint(Rgba color, double seconds = std::numeric_limits<double>::infinity());
    /// Gives the picture the colour of a hit for two frames of a fight. A fighter who strikes has his own colours
    /// again; one who falls keeps that of the hit for the first picture.
    void ShowHit(int rung);

    /// The eighth of a turn from which the camera sees the figure now.
    int Octant() const;
    /// One of the steps with which a creature crosses the zone.
    void Step();
    void Advance() { Look->Advance(Gait, Octant()); }

    /// Plays a blow, a shot, a pose or a fall, as seen from the side that is towards the camera now. Ends at once when
    /// there are no pictures. After one run, and after each fall, the last picture stays until EndPlay. Another play
    /// ends this one.
    Task<> PlayAsync(CreatureAnimationKind kind, int runs = 1);
    void EndPlay();
    bool IsPlaying() const { return _isPlaying; }

    CreatureLook::Frame Wanted() const;
    void Show(const CreatureLook::Picture& picture);
    void LateUpdate() override;

private:
    void Move();
    void Color();

    const Handle<WorldCamera> _viewer;
    std::optional<CreatureLook::Frame> _shown;
    std::optional<CreatureLook::Frame> _pose; // in place of standing or walking
    Generation _plays;
    bool _isPlaying = false;
    Vec3 _place, _shaken;
    float _sunk = 0;
    Rgba _tint;
    double _tintEnds = 0, _hitEnds = 0;
    int _walked = 0; // thirds of a frame
};

} // namespace Quillmere
