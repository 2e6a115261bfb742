#pragma once

#include "game/records/dialogue/Dialog.hpp"

namespace Quillmere {

class GameSession;

/// Lets the time pass that dialogues take.
class DialogTime {
public:
    explicit DialogTime(std::shared_ptr<GameSession> session) : _session(std::move(session)) {}

    /// How long an entry takes, in ticks of two seconds of the game's time.
    static std::int64_t AccumulatedTicks(const DialogEntry& entry);
    /// Advances the clock hour by hour. The party doesn't get tired, and sleeps as in a camp when it takes more than 12
    /// hours. `autoAdvanced` says that an entry has closed by itself. Then the party eats nothing.
    void SpendDialogTime(std::int64_t ticks, bool autoAdvanced);

private:
    std::shared_ptr<GameSession> _session;
};

} // namespace Quillmere
