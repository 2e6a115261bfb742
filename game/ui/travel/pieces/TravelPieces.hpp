#pragma once

#include "engine/base/Geometry.hpp"
#include "engine/base/Signal.hpp"
#include "engine/ui/ElementPtr.hpp"

namespace Quillmere {

class GameSession;
class IResourceProviderService;
class IWorldRuntime;
class IWorldViewport;

/// An element that shows the world until `Shown` ends. Callers may add marks to it.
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
        std::shared_ptr<IWorldViewport> Viewport;
    };
    explicit TravelPieces(Needs needs) : _needs(std::move(needs)) {}

    /// Shows the world in a rectangle of canonical pixels or, when `place` is unset, in the travel screen's window.
    WorldPicture ShowWorld(Ui::ElementPtr documentRoot, std::optional<Rect> place);
    Connection ShowHeads(Ui::ElementPtr documentRoot, int firstActionId); // the place of the first portrait
    Connection ShowCompass(Ui::ElementPtr documentRoot, Rect place);
    Connection ShowSpellStrip(Ui::ElementPtr documentRoot);
    /// Shows rings around portraits, if the player wants them. `heads` are in the party's order; a missing one is null.
    Connection ShowRings(std::vector<Ui::ElementPtr> heads);

private:
    const Needs _needs;
};

} // namespace Quillmere
