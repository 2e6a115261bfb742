/*
 * Applies the hourly and daily toll on the party and tells the player what came of it. Signals of
 * the clock run the rules and put dialogues into a queue, which PlayAnnouncementsAsync later shows
 * one by one, oldest first, leaving out news that a cure has overtaken. PartyMembers leaves its
 * news as bits in PartyDirtyFlags and as story flags; the methods that fill the queue take the
 * bits away. Loading a game empties the queue.
 */
#include "game/core/session/PartyUpkeepService.hpp"

#include "engine/tasks/Finally.hpp"
#include "engine/tasks/Wait.hpp"
#include "game/core/session/GameClock.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/MarchingParty.hpp"
#include "game/core/session/PartyMembers.hpp"
#include "game/core/session/SessionContainers.hpp"
#include "game/core/session/StoryProgress.hpp"
#include "game/core/session/StoryValues.hpp"
#include "game/core/session/TalkState.hpp"
#include "game/dialogue/IDialogManager.hpp"
#include "game/rules/party/ChangedAttributes.hpp"
#include "game/rules/party/SkillImprovedNotice.hpp"

namespace Quillmere {

using enum ActorAttribute;

// The parameter has been moved from by the time the signals are connected, so they are reached
// through _session, which must be declared before the connections.
PartyUpkeepService::PartyUpkeepService(std::shared_ptr<GameSession> session)
    : _session(std::move(session)), _hours(_session->Clock.HourElapsed.Connect([this] { OnHourElapsed(); })),
      _days(_session->Clock.DayElapsed.Connect([this](int day) { OnDayElapsed(day); })),
      _loaded(_session->Loaded.Connect([this] { ForgetAnnouncements(); }))
{
}

// What waits here speaks of characters and events of the game before.
void PartyUpkeepService::ForgetAnnouncements()
{
    _pending.clear();
    _batchHasPrompt = false;
}

// Also forgets the prompt already queued, so calling this again with true allows one more.
void PartyUpkeepService::SetOneEventDialogPerBatch(bool one)
{
    _oneEventDialogPerBatch = one;
    _batchHasPrompt = false;
}

void PartyUpkeepService::ForEachActiveMember(
    const std::function<void(int character, ActorStats&, ActorConditions&)>& run)
{
    // A copy, so that run may change the party without upsetting the loop.
    const auto party = _session->Marching.ActivePartyIndices;
    for (const int character : party) {
        // StatsOf and ConditionsOf look the character up in the same way, so this one null test
        // does for both.
        ActorStats* stats = _session->Party.StatsOf(character);
        if (stats)
            run(character, *stats, *_session->Party.ConditionsOf(character));
        else
            _logger.LogWarning("Upkeep skipped for character {Character}: no runtime state.", character);
    }
}

void PartyUpkeepService::OnHourElapsed()
{
    GameSession& game = *_session;
    const int restQuality = game.Talk.Skip.IsRest ? UpkeepEngine::PartialRestQuality : RestQuality;
    // Only waking hours exhaust. During rest or any other skip of time, the level stays Rested
    // however long ago the last rest was.
    const bool awake = ExhaustionEnabled && restQuality == 0 && !game.Talk.Skip.InProgress;
    const ExhaustionLevel level =
        awake ? UpkeepEngine::ExhaustionAfter(game.Progress.GameTimeIn2Seconds - game.Progress.LastRestTicks)
              : ExhaustionLevel::Rested;
    bool nobodyFell = true;
    ForEachActiveMember([&](int character, ActorStats& stats, ActorConditions& conditions) {
        // Read before the hour's toll, so that somebody who was already down doesn't count as
        // falling now.
        const bool stood = !conditions.Has(ActorCondition::NearDeath);
        UpkeepEngine::ApplyHour(stats[Health], stats[Stamina], conditions, character, restQuality);
        // While Draining, ApplyExhaustion runs for each member, even for those already down.
        // Because stood comes last, it decides only whether a fall counts.
        if (level == ExhaustionLevel::Draining &&
            !UpkeepEngine::ApplyExhaustion(stats[Health], stats[Stamina], character, conditions) && stood)
            nobodyFell = false;
    });
    QueueRestPrompt(level, nobodyFell);
    QueueAnnouncements();
}

void PartyUpkeepService::OnDayElapsed(int dayCompleted)
{
    GameSession& game = *_session;
    ForEachActiveMember([&](int character, ActorStats& stats, ActorConditions& conditions) {
        if (UpkeepEngine::IsGrowthDay(dayCompleted)) {
            UpkeepEngine::ApplyPeriodicGrowth(stats[Health], stats[Stamina]);
            // Growth goes past ModifyStatOf, so the marks for abilities 0 and 1 are set by hand.
            for (const int half : {0, 1})
                _session->Story.SetGlobalFlag(ChangedAttributes::FlagFor(character, half), true);
        }
        game.Marching.EventActor = character;
        // The meal is left out only when a skip is in progress and was also advanced
        // automatically. A skip without AutoAdvanced still uses up rations.
        if (!game.Talk.Skip.InProgress || !game.Talk.Skip.AutoAdvanced) {
            const RuntimeContainerPtr pack = _session->Containers.GetActorInventory(character);
            const Meal meal = UpkeepEngine::ConsumeRations(pack.get(), conditions, *_session->Containers.ObjectInfo());
            if (meal != Meal::Rations)
                _logger.LogInformation("Character {Character} ate {Meal} today.", character, ToText(meal));
        }
        // Comes after the meal, so it works on the conditions that the meal has left.
        UpkeepEngine::ApplyDailyNearDeathRecovery(conditions);
    });
}

void PartyUpkeepService::QueueRestPrompt(ExhaustionLevel level, bool nobodyFell)
{
    // Tired asks in any case, Draining only in an hour when nobody fell.
    const bool isDue = level == ExhaustionLevel::Tired || (level == ExhaustionLevel::Draining && nobodyFell);
    if (!isDue || (_oneEventDialogPerBatch && _batchHasPrompt) || _session->Progress.EveryoneIsDown())
        return;
    _pending.push_back({.DialogId = UpkeepEngine::RestPromptDialog});
    _batchHasPrompt = true;
}

void PartyUpkeepService::QueueAnnouncements()
{
    GameSession& game = *_session;
    if ((game.Marching.PartyDirtyFlags & PartyMembers::ConditionCaught) == 0)
        return;
    // Cleared before the test below. News held back there keeps its story flags and waits until
    // the next caught condition sets the bit again.
    game.Marching.PartyDirtyFlags &= ~PartyMembers::ConditionCaught;
    if (!PartyDownStates::ConditionEventsSweep(game.Progress.Down()))
        return;
    StoryValues& story = _session->Story;
    const auto told = ConditionAnnouncements::Drain(
        game.Marching.ActivePartyIndices, [&](int key) { return story.GetGlobalValue(key).value_or(0) != 0; },
        [&](int key) { story.SetGlobalFlag(key, false); });
    _pending.insert(_pending.end(), told.begin(), told.end());
}

void PartyUpkeepService::QueueSkillNotice()
{
    GameSession& game = *_session;
    // Unlike the bit for conditions, this one stays set while everyone is down, so the notice can
    // still come later.
    if ((game.Marching.PartyDirtyFlags & PartyMembers::StatisticRose) == 0 || game.Progress.EveryoneIsDown())
        return;
    game.Marching.PartyDirtyFlags &= ~PartyMembers::StatisticRose;
    const auto notice = SkillImprovedNotice::For(
        game.Marching.ActivePartyIndices, [&](int key) { return _session->Story.GetGlobalValue(key).value_or(0); });
    if (notice)
        _pending.push_back({.DialogId = notice->DialogId, .FirstActor = notice->Actor, .AuxValue = notice->Attribute});
}

Task<> PartyUpkeepService::PlayAnnouncementsAsync(std::shared_ptr<IDialogManager> dialogs, CancelToken token)
{
    // A second caller waits for the running playback instead of taking from the same queue.
    // Without a dialogue manager, nothing is shown and the queue stays as it is.
    if (_isAnnouncing)
        co_await Until([this] { return !_isAnnouncing; }, token);
    else if (dialogs)
        co_await Meanwhile(_isAnnouncing, [&] { return PlayQueue(dialogs, token); });
}

/// Whether the party has been cured meanwhile. While somebody lies near death, the news tells why.
bool PartyUpkeepService::IsOutdated(const ConditionAnnouncements::Announcement& news) const
{
    const auto isThere = [this](ActorCondition condition) {
        return std::ranges::any_of(_session->Marching.ActivePartyIndices,
                                   [&](int character) { return _session->Party.RankOf(character, condition) > 0; });
    };
    // Looks for the condition that this dialogue tells of. News that belongs to no condition is
    // never outdated.
    const auto told = std::ranges::find_if(AllActorConditions, [&](ActorCondition condition) {
        return ConditionAnnouncements::DialogFor(condition) == news.DialogId;
    });
    // Asks about the whole active party, so the news stays as long as any member still has the
    // condition.
    return told != std::end(AllActorConditions) && !isThere(*told) && !isThere(ActorCondition::NearDeath);
}

Task<> PartyUpkeepService::PlayQueue(std::shared_ptr<IDialogManager> dialogs, CancelToken token)
{
    while (!_pending.empty()) {
        // Copied and removed before the wait, because the queue can grow or be emptied while a
        // dialogue is showing.
        const auto announcement = _pending.front();
        _pending.pop_front();
        if (IsOutdated(announcement))
            continue;
        // Set just before showing, since each entry overwrites the values of the last. One without
        // an actor leaves them alone.
        if (announcement.FirstActor >= 0) {
            _session->Marching.EventActor = announcement.FirstActor;
            _session->Story.SetDialogSecondaryActorId(announcement.SecondActor);
            _session->Story.SetGlobalValue(CountGlobal, announcement.Count);
        }
        if (announcement.AuxValue >= 0)
            _session->Story.SetGlobalValue(EventAuxValueGlobal, announcement.AuxValue);
        co_await dialogs->ShowById(announcement.DialogId, token);
    }
}

} // namespace Quillmere
