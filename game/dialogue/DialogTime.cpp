/*
 * Adds up the time that an entry's actions take and spends it on the session's clock. While it
 * passes, Talk.Skip describes the kind of skip to whatever reads it.
 */
#include "game/dialogue/DialogTime.hpp"

#include "game/core/session/GameClock.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/StoryProgress.hpp"
#include "game/core/session/TalkState.hpp"
#include "game/records/state/GameTime.hpp"

namespace Quillmere {

std::int64_t DialogTime::AccumulatedTicks(const DialogEntry& entry)
{
    constexpr int secondsPerTick = 2;
    std::int64_t ticks = 0;
    for (const DialogActionPtr& action : entry.Actions) {
        // Each action is rounded down by itself: two of 3 seconds give 1 + 1 = 2 ticks, not 3.
        if (const auto* time = dynamic_cast<const AdvanceTimeAction*>(action.get()))
            ticks += time->Seconds / secondsPerTick;
    }
    return ticks;
}

void DialogTime::SpendDialogTime(std::int64_t ticks, bool autoAdvanced)
{
    constexpr std::int64_t restingSkip = 12 * GameTime::UnitsPerHour;
    if (ticks < 1)
        return;
    GameSession& game = *_session;
    // Exactly twelve hours don't count as rest yet.
    const bool isRest = ticks > restingSkip;
    game.Talk.Skip = {.InProgress = true, .AutoAdvanced = autoAdvanced, .IsRest = isRest};
    // Clears Skip on leaving the method, also when Advance throws.
    const Connection skip = GiveBack([&] { game.Talk.Skip = {}; });
    // The last step takes what remains: two and a half hours pass as 1, 1 and a half.
    for (std::int64_t left = ticks; left > 0; left -= GameTime::UnitsPerHour) {
        // Moving the last rest along before each step keeps it at most an hour behind the clock;
        // the line after the loop covers the last step.
        if (isRest)
            game.Progress.LastRestTicks = game.Progress.GameTimeIn2Seconds;
        _session->Clock.Advance(std::min<std::int64_t>(GameTime::UnitsPerHour, left));
    }
    if (isRest)
        game.Progress.LastRestTicks = game.Progress.GameTimeIn2Seconds;
}

} // namespace Quillmere
