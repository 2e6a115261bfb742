#pragma once

#include "engine/base/Signal.hpp"
#include "game/records/GameTimers.hpp"

namespace Quillmere {

struct SessionValues;
struct SaveGameTimerData;
class StoryValues;

/// Moves game time forward, and ends what lasts for a while: spells, lights and flags. A tick is two seconds.
class GameClock {
public:
    static constexpr std::size_t MaxTimers = 20;

    GameClock(SessionValues& game, StoryValues& story);
    ~GameClock();

    std::int64_t Ticks() const;
    int Day() const;
    int HourOfDay() const;
    int MinuteOfHour() const;

    // `Advance` raises both once at most, after time has moved and before timers are counted down.
    Signal<> HourElapsed;   // another hour of the day has begun
    Signal<int> DayElapsed; // with the day that has ended
    /// The light that the party carries has burnt down.
    Signal<> ItemLightSpent;

    void Advance(std::int64_t ticks);
    /// Advances hour by hour, so that HourElapsed is raised for each.
    void AdvanceHours(int hours);
    /// Counts the timers down without moving time.
    void TickTimersOnly(std::int64_t ticks);

    /// Starts a timer; its key is a light, a spell's event or a flag. With `how` the first timer of the same type and
    /// key takes the new time, or adds it. False when there are too many.
    bool ScheduleTimer(TimerType type, int key, std::int64_t ticks, TimerFlag how = {});
    /// Whether `count` more timers can be started.
    bool HasRoomFor(int count) const { return _timers.size() + static_cast<std::size_t>(count) <= MaxTimers; }
    /// Ends all timers of this type and key, and gives their number.
    int ExpireTimers(TimerType type, int key);
    /// For the first timer of this type and key; 0 when there is none.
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
