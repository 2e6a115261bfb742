#pragma once

#include "game/log/Logger.hpp"
#include "game/records/dialogue/Dialog.hpp"

namespace Quillmere {

class GameSession;

/// What dialogues write into the story's memory, now or later, and the time that passes in them.
class DialogTime {
public:
    explicit DialogTime(std::shared_ptr<GameSession> session) : _session(std::move(session)) {}

    void ApplyEffect(const Effect* effect);
    void ApplyEntryEffects(const DialogEntry& entry);
    void ApplyTimerAction(const SetTimerAction& action);
    void ApplyEntryTimers(const DialogEntry& entry);

    /// How long an entry takes. A tick of the game's clock is two seconds.
    static std::int64_t AccumulatedTicks(const DialogEntry& entry);
    /// Lets time pass hour by hour. Nobody gets tired, and more than half a day counts as a rest. Nobody eats when it
    /// passes by itself, without the player.
    void SpendDialogTime(std::int64_t ticks, bool autoAdvanced);

private:
    std::shared_ptr<GameSession> _session;
    Logger _logger = Logger::For<DialogTime>();
};

} // namespace Quillmere
