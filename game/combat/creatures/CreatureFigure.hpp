#pragma once

#include "engine/graphics/WorldCamera.hpp"
#include "engine/scene/Handle.hpp"
#include "engine/tasks/Generation.hpp"
#include "engine/tasks/Task.hpp"
#include "game/combat/creatures/CreatureLook.hpp"

namespace Quillmere {

/// A creature or a party member in a zone, drawn as a flat picture of the side that faces the camera.
class CreatureFigure final : public Component {
public:
    CreatureFigure(std::shared_ptr<CreatureLook> look, Handle<WorldCamera> viewer)
        : Look(std::move(look)), _viewer(std::move(viewer))
    {
    }

    const std::shared_ptr<CreatureLook> Look;
    std::uint16_t Heading = 0; // 65536 is a full turn
    bool IsDown = false;
    CreatureGait Gait;

    /// Where the figure stands, in the parent's coordinates. Shake and Sink only change where it is drawn.
    Vec3 Place() const { return _place; }
    void StandAt(Vec3 place);
    void Shake(Vec3 by);
    void Sink(float by);
    /// How high the figure reaches above where it stands. Old pictures have wide clear edges, which don't count.
    float Height() const;
    /// The place that the camera sees so far above the figure's head, whichever way the picture leans.
    Vec3 OverHead(float by) const;
    /// Mixes a colour into the picture, as strongly as its alpha says. A new tint replaces the one before.
    void Tint(Rgba color, double seconds = std::numeric_limits<double>::infinity());
    /// Draws the figure in the colour of a hit for a moment. `rung` is the colour's number in HitReaction.
    void ShowHit(int rung);
    /// The colour that shows a hit now; 0: none. Blows and bodies have their own colours.
    int HitRung() const;

    /// From which of eight sides the camera sees the figure now.
    int Octant() const;
    /// To be called for each step of a creature that roams the zone: moves its legs.
    void Step();
    void Advance() { Look->Advance(Gait, Octant()); }

    /// Plays an animation, in place of the one that is playing. With one run, its last picture stays until EndPlay.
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
    std::optional<CreatureLook::Frame> _pose; // none while the figure stands or walks
    Generation _plays;
    bool _isPlaying = false;
    Vec3 _place, _shaken;
    float _sunk = 0;
    Rgba _tint;
    double _tintEnds = 0;
    int _hitRung = 0;
    double _hitEnds = 0;
    int _walked = 0;
};

} // namespace Quillmere
