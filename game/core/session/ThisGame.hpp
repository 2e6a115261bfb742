#pragma once

#include "game/core/session/GameSession.hpp"

namespace Quillmere {

/// Tells a coroutine, after each of its waits, whether another game has been loaded meanwhile.
class ThisGame {
public:
    explicit ThisGame(GameSession& session) : _loaded(session.Loaded.Connect([this] { _isOver = true; })) {}
    ThisGame(const ThisGame&) = delete;

    bool IsOver() const { return _isOver; }

private:
    bool _isOver = false;
    const Connection _loaded;
};

} // namespace Quillmere
