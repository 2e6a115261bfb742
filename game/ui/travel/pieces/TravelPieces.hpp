#pragma once

#include "engine/base/Geometry.hpp"
#include "engine/base/Signal.hpp"
#include "engine/ui/ElementPtr.hpp"

namespace Quillmere {

class GameSession;
class IResourceProviderService;
class IWorldRuntime;
class WorldViewport;

/// The element of old templates that takes the clicks on the land.
inline constexpr std::string_view GroundName = "hotspot_192";

/// An element that shows the world until `Shown` ends. Callers may put other elements on it.
struct WorldPicture {
    Ui::ElementPtr Element;
    Connection Shown;
};
/// Shows parts of the travel screen on any screen. Each part keeps itself up to date until its Connection ends.
class TravelPieces {
public:
    struct Needs {
        std::shared_ptr<GameSession> Session;
        std::shared_ptr<IResourceProviderService> Resources;
        std::shared_ptr<IWorldRuntime> World;
        std::shared_ptr<WorldViewport> Viewport;
    };
    explicit TravelPieces(Needs needs) : _needs(std::move(needs)) {}

    /// `place` is in pixels of 1600 x 1200. Without it, the world fills the same rectangle as on the travel screen.
    WorldPicture ShowWorld(Ui::ElementPtr documentRoot, std::optional<Rect> place);
    /// Puts portraits into the template's buttons, the first one into the button with the id `firstActionId`.
    Connection ShowHeads(Ui::ElementPtr documentRoot, int firstActionId);
    Connection ShowCompass(Ui::ElementPtr documentRoot, Rect place);
    Connection ShowSpellStrip(Ui::ElementPtr documentRoot);
    /// Shows stamina, health and conditions as rings around the portraits, if the player wants them. `heads` are in the
    /// party's order; a missing one is null.
    Connection ShowRings(std::vector<Ui::ElementPtr> heads);

private:
    const Needs _needs;
};

} // namespace Quillmere
