#pragma once

#include "engine/tasks/Cancel.hpp"
#include "engine/tasks/OwnsFlows.hpp"
#include "engine/tasks/Task.hpp"
#include "game/rules/trade/TempleHeal.hpp"

namespace Quillmere {

class GameSession;
class IDialogManager;

/// The party in a temple: who needs a cure, what it costs, and the cure itself. `member` is a place in the party.
class TempleVisit final : public OwnsFlows {
public:
    TempleVisit(std::shared_ptr<GameSession> session, int pricePercent, int mode)
        : _session(std::move(session)), _pricePercent(pricePercent), _mode(mode)
    {
    }

    TempleHealOpening Opening() const;
    int FirstMember() const;
    /// The next member who needs a cure; unset after the last one.
    std::optional<int> MemberAfter(int member) const;
    int CharacterOf(int member) const; // -1 for an empty place
    std::int64_t BillFor(int member) const;

    /// Returns false when the party can't pay. Once it has paid, the cure happens even if the screen closes meanwhile.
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
