#pragma once

#include "engine/base/Geometry.hpp"
#include "engine/base/Signal.hpp"
#include "engine/ui/ElementPtr.hpp"

namespace Quillmere {

class GameSession;
class IResourceProviderService;
class IWorldRuntime;
class IWorldViewport;

/// The element is for marks upon it.
struct WorldPicture {
    Ui::ElementPtr Element;
    Connection Shown;
};
/// Pieces of the travel screen for others. They keep themselves up to date.
class TravelPieces {
public:
    struct Needs {
        std::shared_ptr<GameSession> Session;
        std::shared_ptr<IResourceProviderService> Resources;
        std::shared_ptr<IWorldRuntime> World;
        std::shared_ptr<IWorldViewport> Viewport;
    };
    explicit TravelPieces(Needs needs) : _needs(std::move(needs)) {}

    /// What the world's camera sees, in the screen's old window or in a canonical rectangle.
    WorldPicture ShowWorld(Ui::ElementPtr documentRoot, std::optional<Rect> place);
    Connection ShowHeads(Ui::ElementPtr documentRoot, int firstActionId); // in the screen's places from there on
    Connection ShowCompass(Ui::ElementPtr documentRoot, Rect place);
    Connection ShowSpellStrip(Ui::ElementPtr documentRoot);
    /// Round these heads, by place in the party, while the player wants rings. Null where there is none.
    Connection ShowRings(std::vector<Ui::ElementPtr> heads);

private:
    const Needs _needs;
};

} // namespace Quillmere
