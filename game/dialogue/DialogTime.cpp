#include "game/dialogue/DialogTime.hpp"

#include "game/core/session/GameClock.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/StoryProgress.hpp"
#include "game/core/session/StoryValues.hpp"
#include "game/core/session/TalkState.hpp"
#include "game/records/state/GameTime.hpp"
#include "game/rules/Conditions.hpp"

namespace Quillmere {

void DialogTime::ApplyEffect(const Effect* effect)
{
    StoryValues& story = _session->Story;
    const bool isApplied = Conditions::Apply(
        effect, [&](int key, int value) { story.SetGlobalValue(key, value); },
        [&](int flag, std::uint32_t ticks) {
            _session->Clock.ScheduleTimer(TimerType::ClearFlag, flag, ticks, TimerFlag::Overwrite);
        });
    if (const auto* bits = dynamic_cast<const SetFlagBitsEffect*>(effect); bits && !isApplied)
        _logger.LogWarning("Dialog effect SetFlagBits(group {Group}, {Count} bits) is not applied — the group's key "
                           "arithmetic is unconfirmed. It does not occur in shipped data, so this is an override or a "
                           "decoder change.",
                           bits->Group, bits->Bits.size());
}

void DialogTime::ApplyEntryEffects(const DialogEntry& entry)
{
    for (const DialogActionPtr& action : entry.Actions) {
        if (const auto* global = dynamic_cast<const GlobalEffectAction*>(action.get()))
            ApplyEffect(global->Effect.get());
    }
}

void DialogTime::ApplyTimerAction(const SetTimerAction& action)
{
    const auto* flag = dynamic_cast<const SetFlagEffect*>(action.OnExpiry.get());
    const int key = flag ? flag->Flag : action.TimerTarget.value_or(0);
    if (!_session->Clock.ScheduleTimer(action.Type, key, action.Time, action.Flag))
        _logger.LogWarning("Timer pool full; dropped {TimerType} timer for key {Key} ({Ticks} ticks).", action.Type,
                           key, action.Time);
}

void DialogTime::ApplyEntryTimers(const DialogEntry& entry)
{
    for (const DialogActionPtr& action : entry.Actions) {
        if (const auto* timer = dynamic_cast<const SetTimerAction*>(action.get()))
            ApplyTimerAction(*timer);
    }
}

std::int64_t DialogTime::AccumulatedTicks(const DialogEntry& entry)
{
    constexpr int secondsPerTick = 2;
    std::int64_t ticks = 0;
    for (const DialogActionPtr& action : entry.Actions) {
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
    const bool isRest = ticks > restingSkip;
    game.Talk.Skip = {.InProgress = true, .AutoAdvanced = autoAdvanced, .IsRest = isRest};
    const Connection skip = GiveBack([&] { game.Talk.Skip = {}; });
    for (std::int64_t left = ticks; left > 0; left -= GameTime::UnitsPerHour) {
        if (isRest)
            game.Progress.LastRestTicks = game.Progress.GameTimeIn2Seconds;
        _session->Clock.Advance(std::min<std::int64_t>(GameTime::UnitsPerHour, left));
    }
    if (isRest)
        game.Progress.LastRestTicks = game.Progress.GameTimeIn2Seconds;
}

} // namespace Quillmere
