/*
 * Moves the game's time, which is stored in SessionValues, and runs the timers. Advance changes
 * the time, raises the day and hour signals and then hands the same ticks to TickTimers.
 * TickTimersOnly and ExpireTimers get there without moving the time. TickTimers takes ended timers
 * off the list before End carries out their effects, which are a signal for lights and a story
 * flag for flag timers. Spell timers show in the palette mask instead, through ShowSpell.
 */
#include "game/core/session/GameClock.hpp"

#include "engine/base/Numbers.hpp"
#include "game/core/session/SessionValues.hpp"
#include "game/core/session/StoryValues.hpp"
#include "game/records/saves/SaveGameStateData.hpp"
#include "game/records/state/GameTime.hpp"
#include "game/rules/SpellPaletteEvents.hpp"
#include "game/world/model/rules/WorldLight.hpp"

namespace Quillmere {

static bool Has(TimerFlag flags, TimerFlag flag)
{
    return (static_cast<int>(flags) & static_cast<int>(flag)) != 0;
}

GameClock::GameClock(SessionValues& game, StoryValues& story) : _game(game), _story(story) {}
GameClock::~GameClock() = default;

std::int64_t GameClock::Ticks() const
{
    return _game.Progress.GameTimeIn2Seconds;
}

int GameClock::Day() const
{
    return GameTime::DayOf(Ticks());
}

int GameClock::HourOfDay() const
{
    return GameTime::HourOfDay(Ticks());
}

int GameClock::MinuteOfHour() const
{
    return GameTime::MinuteOfHour(Ticks());
}

void GameClock::Advance(std::int64_t ticks)
{
    if (ticks < 1)
        return;
    const int day = Day();
    const int hour = HourOfDay();
    _game.Progress.GameTimeIn2Seconds += ticks;
    // Compared before any signal is raised, since a listener to DayElapsed could move the clock.
    // From 23:50 to 00:10, DayElapsed comes first and HourElapsed second.
    const bool isAnotherHour = HourOfDay() != hour;
    if (Day() != day)
        DayElapsed.Raise(day);
    if (isAnotherHour)
        HourElapsed.Raise();
    TickTimers(ticks);
}

void GameClock::AdvanceHours(int hours)
{
    for (; hours > 0; hours--)
        Advance(GameTime::UnitsPerHour);
}

void GameClock::TickTimersOnly(std::int64_t ticks)
{
    if (ticks > 0)
        TickTimers(ticks);
}

/// Ends newer timers first: when two end together, the effect of the older one stays.
void GameClock::TickTimers(std::int64_t elapsed)
{
    std::vector<Entry> ended; // a signal may change the list
    for (std::size_t i = _timers.size(); i-- > 0;) {
        Entry& timer = _timers[i];
        // Stops at 0, so that the tests for ended timers below can compare with 0: 5 ticks left
        // minus 30 gives 0, not -25.
        timer.Remaining = std::max<std::int64_t>(timer.Remaining - elapsed, 0);
        ShowSpell(timer);
        if (timer.Remaining == 0)
            ended.push_back(timer);
    }
    // Ended timers go before their effects run. A listener that schedules the same type and key
    // then starts a new timer instead of finding the ended one, and their places are free again.
    std::erase_if(_timers, [](const Entry& timer) { return timer.Remaining == 0; });
    for (const Entry& timer : ended)
        End(timer);
}

void GameClock::End(const Entry& timer)
{
    using namespace LightSourceDecay;
    // A light's key is its source. The signal is raised only for sources that use up item charges;
    // other lights just end.
    if (timer.Type == TimerType::Light && SpendsItemChargesAt(static_cast<Source>(timer.Key), timer.Remaining))
        ItemLightSpent.Raise();
    else if (timer.Type == TimerType::SetFlag || timer.Type == TimerType::ClearFlag)
        _story.SetGlobalFlag(timer.Key, timer.Type == TimerType::SetFlag);
}

void GameClock::ShowSpell(const Entry& timer)
{
    // Also called with 0 remaining when a spell ends, so that the mask follows the end as well as
    // the start.
    if (timer.Type == TimerType::Spell)
        _game.Spells.PaletteEventMask =
            SpellPaletteEvents::Apply(_game.Spells.PaletteEventMask, timer.Key, timer.Remaining);
}

bool GameClock::ScheduleTimer(TimerType type, int key, std::int64_t ticks, TimerFlag how)
{
    const auto same = std::ranges::find_if(_timers, [&](const Entry& timer) { return timer.Is(type, key); });
    const bool changes = Has(how, TimerFlag::Overwrite) || Has(how, TimerFlag::Accumulate);
    if (changes && same != _timers.end()) {
        // With 100 ticks left and 50 scheduled, Accumulate gives 150 and Overwrite gives 50. If
        // both flags are set, Accumulate decides. With neither, a second timer for the same key is
        // added beside the first.
        same->Remaining = ticks + (Has(how, TimerFlag::Accumulate) ? same->Remaining : 0);
        ShowSpell(*same);
        return true;
    }
    // Checked only for a new entry, so a timer that already runs can be changed even when the list
    // is full.
    if (!HasRoomFor(1))
        return false;
    _timers.push_back({type, key, ticks});
    ShowSpell(_timers.back());
    return true;
}

int GameClock::ExpireTimers(TimerType type, int key)
{
    int expired = 0;
    for (Entry& timer : _timers) {
        if (timer.Is(type, key)) {
            timer.Remaining = 0;
            expired++;
        }
    }
    // Ticking by 0 ends the timers just set to 0, with their usual effects, and takes no time from
    // the others.
    if (expired > 0)
        TickTimers(0);
    return expired;
}

std::int64_t GameClock::RemainingTicks(TimerType type, int key) const
{
    const auto timer = std::ranges::find_if(_timers, [&](const Entry& entry) { return entry.Is(type, key); });
    return timer == _timers.end() ? 0 : timer->Remaining;
}

bool GameClock::HasTimer(TimerType type, int key) const
{
    return std::ranges::any_of(_timers, [&](const Entry& timer) { return timer.Is(type, key); });
}

std::vector<SaveGameTimerData> GameClock::PendingTimers() const
{
    std::vector<SaveGameTimerData> pending;
    for (const Entry& timer : _timers)
        pending.push_back({.Type = timer.Type,
                           .Flag = timer.Flag,
                           .Key = Wrap<std::int16_t>(timer.Key),
                           .Time = Wrap<std::int32_t>(timer.Remaining)});
    return pending;
}

void GameClock::LoadTimers(std::span<const SaveGameTimerData> timers, int count)
{
    _timers.clear();
    const std::size_t most = std::min(timers.size(), MaxTimers);
    // The count comes from the save and may not fit: -1 loads nothing, and 50 loads no more than
    // the save's list has, at most 20.
    for (const SaveGameTimerData& saved : timers.first(std::clamp<std::size_t>(std::max(count, 0), 0, most))) {
        const bool isFlag = saved.Type == TimerType::SetFlag || saved.Type == TimerType::ClearFlag;
        if (saved.Time > 0) // only keys of flags are unsigned
            _timers.push_back(
                {saved.Type, isFlag ? Wrap<std::uint16_t>(saved.Key) : saved.Key, saved.Time, saved.Flag});
    }
}

} // namespace Quillmere
