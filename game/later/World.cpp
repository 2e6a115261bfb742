#include "game/later/Later.hpp"
#include "game/world/play/IEncounterActorSprites.hpp"
#include "game/world/play/IGroundBagSpawner.hpp"
#include "game/world/play/IWorldViewport.hpp"
#include "game/world/triggers/IHotspotService.hpp"
#include "game/world/triggers/IWorldInteractionHandler.hpp"

namespace Quillmere {

namespace {
/// Knows the old screen's window, and no other.
class OldWindow final : public IWorldViewport {
public:
    Area CanonicalRect() const override { return {65, 66, 1470, 606}; }
    float FocalLength() const override { return 1470; }
    Rect ToScreenRect(Rect stage) const override
    {
        const Area window = CanonicalRect();
        const float x = stage.width / 1600, y = stage.height / 1200;
        return {stage.x + static_cast<float>(window.X) * x,
                stage.y + static_cast<float>(1200 - window.Y - window.Height) * y, static_cast<float>(window.Width) * x,
                static_cast<float>(window.Height) * y};
    }
    Vec2 RenderTextureSize(Rect stage) const override
    {
        const Rect window = ToScreenRect(stage);
        return {window.width, window.height};
    }
};
} // namespace

void Later::ComposeWorld(Services& services)
{
    Add<OldWindow, IWorldViewport>(services);
    Idle<IGroundBagSpawner>(services);
    Idle<IHotspotService>(services);
    Idle<IEncounterActorSprites>(services);
    Idle<WorldInteractionHandlers>(services);
}

} // namespace Quillmere
