#pragma once

#include "engine/graphics/Image.hpp"
#include "game/core/Game.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/world/play/WorldRuntime.hpp"

namespace Quillmere::Tools {

/// A zone of a copy of the old game, entered without the game's screens.
class ZoneVisit {
public:
    /// `place` is a cell such as "1/10,16:12,14", or just the number of a zone. 90 degrees is the east. Without a
    /// window the zone is only drawn for pictures.
    ZoneVisit(const std::string& folder, const std::string& place, int degrees = 0, std::optional<int> hour = {},
              const std::shared_ptr<Window>& window = nullptr);

    Services& Needs() { return _game.services; }
    GameSession& Session() { return Needs().Get<GameSession>(); }
    WorldRuntime& World() { return Needs().Get<WorldRuntime>(); }
    void Frame();
    void WritePicture(const Path& file);
    Image Picture(int width, int height);

private:
    Game _game;
};

} // namespace Quillmere::Tools
