#pragma once

#include "engine/tasks/Cancel.hpp"
#include "engine/tasks/OwnsFlows.hpp"
#include "engine/tasks/Task.hpp"
#include "game/rules/trade/TempleHeal.hpp"

namespace Quillmere {

class GameSession;
class IDialogManager;

/// A party asks a temple for help: who needs it, what it costs, and the cure itself. Members are counted by place in
/// the party.
class TempleVisit final : public OwnsFlows {
public:
    TempleVisit(std::shared_ptr<GameSession> session, int pricePercent, int mode)
        : _session(std::move(session)), _pricePercent(pricePercent), _mode(mode)
    {
    }

    TempleHealOpening Opening() const;
    int FirstMember() const;
    /// The next member who needs help.
    std::optional<int> MemberAfter(int member) const;
    int CharacterOf(int member) const; // -1 for nobody
    std::int64_t BillFor(int member) const;

    /// A cure that was paid for happens even if the screen closes meanwhile. False when the party can't pay.
    Task<bool> CureAsync(int member, std::shared_ptr<IDialogManager> dialogs, CancelToken life = {});

private:
    int PartySize() const;
    std::int64_t PriceFor(int member) const;
    int WoundsOf(int member) const;
    TempleHealMenu::AsksMember IsAfflicted() const;
    TempleHealMenu::AsksMember IsWounded() const;

    const std::shared_ptr<GameSession> _session;
    const int _pricePercent;
    const int _mode;
};

} // namespace Quillmere
