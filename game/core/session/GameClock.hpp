#pragma once

#include "engine/base/Signal.hpp"
#include "game/records/GameTimers.hpp"

namespace Quillmere {

struct SessionValues;
struct SaveGameTimerData;
class StoryValues;

/// Moves game time forward, in ticks of two seconds, and runs the timers of spells, lights and story flags.
class GameClock {
public:
    static constexpr std::size_t MaxTimers = 20;

    GameClock(SessionValues& game, StoryValues& story);
    ~GameClock();

    std::int64_t Ticks() const;
    int Day() const;
    int HourOfDay() const;
    int MinuteOfHour() const;

    // `Advance` raises these two at most once each, before it runs the timers.
    Signal<> HourElapsed;
    Signal<int> DayElapsed; // the number of the day that has ended
    /// A carried light, such as a torch, has burnt down.
    Signal<> ItemLightSpent;

    void Advance(std::int64_t ticks);
    /// Advances hour by hour, so that HourElapsed is raised for each.
    void AdvanceHours(int hours);
    void TickTimersOnly(std::int64_t ticks);

    /// `key` is the number of a light, a lasting spell or a flag, as `type` says. False when there are too many timers.
    bool ScheduleTimer(TimerType type, int key, std::int64_t ticks, TimerFlag how = {});
    bool HasRoomFor(int count) const { return _timers.size() + static_cast<std::size_t>(count) <= MaxTimers; }
    /// Returns how many timers with this type and key it has ended.
    int ExpireTimers(TimerType type, int key);
    /// 0 when no such timer runs.
    std::int64_t RemainingTicks(TimerType type, int key) const;
    bool HasTimer(TimerType type, int key) const;

    std::vector<SaveGameTimerData> PendingTimers() const;
    /// Replaces all timers by the first `count` of a save.
    void LoadTimers(std::span<const SaveGameTimerData> timers, int count);

private:
    struct Entry {
        TimerType Type;
        int Key;
        std::int64_t Remaining;
        TimerFlag Flag{}; // means nothing any more, but old saves have it

        bool Is(TimerType type, int key) const { return Type == type && Key == key; }
    };

    void TickTimers(std::int64_t elapsed);
    void ShowSpell(const Entry&);
    void End(const Entry&);

    SessionValues& _game;
    StoryValues& _story;
    std::vector<Entry> _timers;
};

} // namespace Quillmere
