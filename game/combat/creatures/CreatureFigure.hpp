#pragma once

#include "engine/graphics/WorldCamera.hpp"
#include "engine/scene/Handle.hpp"
#include "engine/tasks/Generation.hpp"
#include "game/combat/creatures/CreatureLook.hpp"

namespace Quillmere {

/// A creature or a member that stands, walks or lies in a zone. One sees the side that is towards the camera.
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

    /// In its parent. It is drawn elsewhere while it shakes, or sinks into the ground.
    Vec3 Place() const { return _place; }
    void StandAt(Vec3 place);
    void Shake(Vec3 by);
    void Sink(float by);
    /// Pulled towards this colour, as far as its alpha says, for so many seconds. The newest one counts.
    void Tint(Rgba color, double seconds = std::numeric_limits<double>::infinity());
    /// In the colour of a hit for two frames of a fight. Who strikes has its own colours, and who falls keeps that of
    /// the hit for the first picture.
    void ShowHit(int rung);

    /// From which eighth one sees him now.
    int Octant() const;
    /// One of the steps with which he crosses the zone.
    void Step();
    void Advance() { Look->Advance(Gait, Octant()); }

    /// Strikes, shoots, raises its hands or falls, as seen from the side that one sees now. What has no pictures is
    /// over at once. After one run the last picture stays until EndPlay, and so it does after a fall. Another play
    /// takes its place; then this one ends.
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
    std::optional<CreatureLook::Frame> _pose; // in place of standing and walking
    Generation _plays;
    bool _isPlaying = false;
    Vec3 _place, _shaken;
    float _sunk = 0;
    Rgba _tint;
    double _tintEnds = 0, _hitEnds = 0;
    int _walked = 0; // thirds of a frame
};

} // namespace Quillmere
