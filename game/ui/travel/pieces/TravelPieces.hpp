#pragma once

#include "engine/base/Geometry.hpp"
#include "engine/base/Signal.hpp"
#include "engine/ui/ElementPtr.hpp"

namespace Quillmere {

class GameSession;
class IResourceProviderService;
class IWorldRuntime;
class WorldViewport;

/// The world on a screen while `Shown` is kept. Marks may be added to the element.
struct WorldPicture {
    Ui::ElementPtr Element;
    Connection Shown;
};
/// Shows pieces of the travel screen on other screens, while the connection is kept. All are always up to date.
class TravelPieces {
public:
    struct Needs {
        std::shared_ptr<GameSession> Session;
        std::shared_ptr<IResourceProviderService> Resources;
        std::shared_ptr<IWorldRuntime> World;
        std::shared_ptr<WorldViewport> Viewport;
    };
    explicit TravelPieces(Needs needs) : _needs(std::move(needs)) {}

    /// What the world's camera sees, in the screen's old window or in a canonical rectangle.
    WorldPicture ShowWorld(Ui::ElementPtr documentRoot, std::optional<Rect> place);
    Connection ShowHeads(Ui::ElementPtr documentRoot, int firstActionId); // in its places from there on
    Connection ShowCompass(Ui::ElementPtr documentRoot, Rect place);
    Connection ShowSpellStrip(Ui::ElementPtr documentRoot);
    /// Rings round heads, while the player wants rings. The heads are by place in the party; null for a missing one.
    Connection ShowRings(std::vector<Ui::ElementPtr> heads);

private:
    const Needs _needs;
};

} // namespace Quillmere
