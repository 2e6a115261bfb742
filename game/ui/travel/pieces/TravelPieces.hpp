#pragma once

#include "game/ui/travel/pieces/ITravelPieces.hpp"

namespace Quillmere {

class GameSession;
class IResourceProviderService;
class IWorldRuntime;
class IWorldViewport;

class TravelPieces final : public ITravelPieces {
public:
    struct Needs {
        std::shared_ptr<GameSession> Session;
        std::shared_ptr<IResourceProviderService> Resources;
        std::shared_ptr<IWorldRuntime> World;
        std::shared_ptr<IWorldViewport> Viewport;
    };
    explicit TravelPieces(Needs needs) : _needs(std::move(needs)) {}

    WorldPicture ShowWorld(Ui::ElementPtr documentRoot, std::optional<Rect> place) override;
    Connection ShowHeads(Ui::ElementPtr documentRoot, int firstActionId) override;
    Connection ShowCompass(Ui::ElementPtr documentRoot, Rect place) override;
    Connection ShowSpellStrip(Ui::ElementPtr documentRoot) override;
    Connection ShowRings(std::vector<Ui::ElementPtr> heads) override;

private:
    const Needs _needs;
};

} // namespace Quillmere
