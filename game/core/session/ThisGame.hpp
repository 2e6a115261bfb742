#pragma once

#include "game/core/session/GameSession.hpp"

namespace Quillmere {

/// The game in which a flow began. After each wait the flow asks whether that game is over.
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
