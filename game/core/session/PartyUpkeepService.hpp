#pragma once

#include "engine/tasks/Cancel.hpp"
#include "engine/tasks/OwnsFlows.hpp"
#include "engine/tasks/Task.hpp"
#include "game/log/Logger.hpp"
#include "game/records/state/GlobalKeys.hpp"
#include "game/rules/party/ConditionAnnouncements.hpp"
#include "game/rules/party/UpkeepEngine.hpp"

#include <deque>

namespace Quillmere {

class GameSession;
class IDialogManager;

/// Tires the party each hour and feeds it each day. Notices about this wait for PlayAnnouncementsAsync.
class PartyUpkeepService : public OwnsFlows {
public:
    static constexpr int EventAuxValueGlobal = GlobalKeys::DialogNote;
    static constexpr int CountGlobal = GlobalKeys::DialogSubject;

    explicit PartyUpkeepService(std::shared_ptr<GameSession> session);

    int RestQuality = 0; // how well the party rests, in percent; 0 while it doesn't rest
    bool ExhaustionEnabled = true;

    /// Pass true before several hours go by at once, and false afterwards: then the party is called to rest only once.
    void SetOneEventDialogPerBatch(bool one);

    const std::deque<ConditionAnnouncements::Announcement>& PendingAnnouncements() const { return _pending; }
    void ForgetAnnouncements();
    void QueueSkillNotice();
    /// Shows all queued dialogues. A second call at the same time only waits for the first.
    Task<> PlayAnnouncementsAsync(std::shared_ptr<IDialogManager> dialogs, CancelToken token = {});

private:
    void OnHourElapsed();
    void OnDayElapsed(int dayCompleted);
    void ForEachActiveMember(const std::function<void(int character, ActorStats&, ActorConditions&)>& run);
    void QueueRestPrompt(ExhaustionLevel level, bool nobodyFell);
    void QueueAnnouncements();
    bool IsOutdated(const ConditionAnnouncements::Announcement& news) const;
    Task<> PlayQueue(std::shared_ptr<IDialogManager> dialogs, CancelToken token);

    std::shared_ptr<GameSession> _session;
    Logger _logger = Logger::For<PartyUpkeepService>();
    std::deque<ConditionAnnouncements::Announcement> _pending;
    bool _oneEventDialogPerBatch = false;
    bool _batchHasPrompt = false;
    bool _isAnnouncing = false;
    Connection _hours;
    Connection _days;
    Connection _loaded;
};

} // namespace Quillmere
