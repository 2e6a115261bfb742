#pragma once

#include "game/core/Game.hpp"

namespace Quillmere::Tools {

/// The whole game without a display, on a copy of the old one. What it saves goes away with it.
class HiddenGame {
    const Path _folder;
    Game _game;

public:
    /// `change` puts services of a command in the places of the game's.
    explicit HiddenGame(const Path& gameFolder, const std::function<void(Services&)>& change = {}, int width = 1600,
                        int height = 1200);
    HiddenGame(const HiddenGame&) = delete;
    ~HiddenGame();

    Services& services = _game.services;
};

} // namespace Quillmere::Tools
