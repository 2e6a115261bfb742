#pragma once

#include "engine/graphics/WorldCamera.hpp"
#include "engine/scene/Handle.hpp"
#include "game/combat/creatures/CreatureLook.hpp"

namespace Quillmere {

/// Somebody who stands, walks or lies in a zone. One sees the side that is towards the camera.
class CreatureFigure final : public Component {
public:
    CreatureFigure(std::shared_ptr<CreatureLook> look, Handle<WorldCamera> viewer)
        : Look(std::move(look)), _viewer(std::move(viewer))
    {
    }

    const std::shared_ptr<CreatureLook> Look;
    std::uint16_t Heading = 0; // 65536 is a full turn
    bool IsDown = false;
    int HitRung = 0; // above 0: in the colour of a hit
    CreatureGait Gait;

    /// From which eighth one sees him now.
    int Octant() const;
    /// One of the steps with which he crosses the zone.
    void Step();
    void Advance() { Look->Advance(Gait, Octant()); }

    CreatureLook::Frame Wanted() const;
    void Show(const CreatureLook::Picture& picture);
    void LateUpdate() override;

private:
    const Handle<WorldCamera> _viewer;
    std::optional<CreatureLook::Frame> _shown;
    int _walked = 0; // thirds of a frame
};

} // namespace Quillmere
