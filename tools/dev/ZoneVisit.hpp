#pragma once

#include "game/core/Game.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/world/play/WorldRuntime.hpp"

namespace Quillmere::Tools {

/// A zone of a copy of the old game, entered without a window.
class ZoneVisit {
public:
    /// By "1/10,16:12,14", or by the number of a zone, where the party then stands as a new game has it. 90 degrees is
    /// the east.
    ZoneVisit(const std::string& folder, const std::string& place, int degrees, std::optional<int> hour = {});

    GameSession& Session() { return _game.services.Get<GameSession>(); }
    WorldRuntime& World() { return _game.services.Get<WorldRuntime>(); }
    std::shared_ptr<IResourceProviderService> Resources() { return _game.services.Share<IResourceProviderService>(); }
    void Frame();
    /// What the camera sees.
    void WritePicture(const Path& file);

private:
    Game _game;
};

} // namespace Quillmere::Tools
