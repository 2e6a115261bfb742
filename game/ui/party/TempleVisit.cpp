/*
 * Works out who in the party needs a cure and what it costs, and carries the cure out. Conditions
 * and wounds are read from the session at each question and not cached, so the next answer
 * reflects a cure. Opening, FirstMember and MemberAfter pass IsAfflicted, and the first two also
 * IsWounded, to the temple rules; CureAsync charges what BillFor returns.
 */
#include "game/ui/party/TempleVisit.hpp"

#include "engine/tasks/Finally.hpp"
#include "game/core/session/MarchingParty.hpp"
#include "game/core/session/PartyMembers.hpp"
#include "game/core/session/StoryProgress.hpp"
#include "game/core/session/ThisGame.hpp"
#include "game/dialogue/IDialogManager.hpp"

namespace Quillmere {

int TempleVisit::PartySize() const
{
    return static_cast<int>(_session->Marching.ActivePartyIndices.size());
}

int TempleVisit::CharacterOf(int member) const
{
    const bool isThere = member >= 0 && member < PartySize();
    return isThere ? _session->Marching.ActivePartyIndices[member] : -1;
}

std::int64_t TempleVisit::PriceFor(int member) const
{
    // A member without conditions costs 0, and IsAfflicted then counts him as healthy.
    const ActorConditions* const conditions = _session->Party.ConditionsOf(CharacterOf(member));
    return conditions ? TempleHeal::Price(*conditions, _pricePercent) : 0;
}

int TempleVisit::WoundsOf(int member) const
{
    PartyMembers& party = _session->Party;
    const int character = CharacterOf(member);
    if (!party.StatsOf(character))
        return 0;
    return StatEngine::HealthPoolDeficit(party.EffectivePool(character), party.EffectivePoolMax(character));
}

TempleHealMenu::AsksMember TempleVisit::IsAfflicted() const
{
    // The function holds `this`, so it must not outlive the visit.
    return [this](int member) { return PriceFor(member) != 0; };
}

TempleHealMenu::AsksMember TempleVisit::IsWounded() const
{
    return [this](int member) { return WoundsOf(member) > 0; };
}

TempleHealOpening TempleVisit::Opening() const
{
    const auto any = [this](const TempleHealMenu::AsksMember& asks) {
        // Starting from -1 puts the search before place 0, so the first member is asked, too.
        return !TempleHealMenu::ClosesAfter(TempleHealMenu::NextNeedy(-1, PartySize(), asks), PartySize());
    };
    return TempleHealEntry::Decide(any(IsAfflicted()), any(IsWounded()), _mode);
}

int TempleVisit::FirstMember() const
{
    return TempleHealMenu::OpeningSlot(PartySize(), IsAfflicted(), IsWounded(), _mode);
}

std::optional<int> TempleVisit::MemberAfter(int member) const
{
    // Only afflictions count here: a member who has nothing but wounds is passed over, whatever
    // the mode.
    const int next = TempleHealMenu::NextNeedy(member, PartySize(), IsAfflicted());
    return TempleHealMenu::ClosesAfter(next, PartySize()) ? std::nullopt : std::optional(next);
}

std::int64_t TempleVisit::BillFor(int member) const
{
    return TempleHealMenu::BillFor(PriceFor(member), WoundsOf(member), _mode);
}

Task<bool> TempleVisit::CureAsync(int member, std::shared_ptr<IDialogManager> dialogs, CancelToken life)
{
    const int character = CharacterOf(member);
    const std::int64_t bill = BillFor(member);
    GameSession& game = *_session;
    if (game.Progress.PartyGold < bill) {
        co_await dialogs->ShowById(TempleHealMenu::CannotAffordDialog, life);
        co_return false;
    }
    // Taken before the wait, so that IsOver can tell afterwards whether this game has ended; then
    // nobody is cured.
    const ThisGame thisGame(*_session);
    // Nothing waits between the check and the payment, so the gold can't change in between. With
    // 100 gold, a bill of 100 is accepted and leaves 0.
    game.Progress.PartyGold -= static_cast<int>(bill);
    // The second function runs even when the dialogue fails or is cancelled through `life`, so a
    // cure that is paid for isn't lost.
    co_await Finally([&]() -> Task<> { co_await dialogs->ShowById(TempleHealMenu::CuredDialog, life); },
                     [&] {
                         // The stats are looked up after the wait, but for the character chosen
                         // before it, so a change in the party's order can't cure somebody else.
                         ActorStats* const stats = _session->Party.StatsOf(character);
                         if (!stats || thisGame.IsOver())
                             return;
                         game.Progress.LastRestTicks = game.Progress.GameTimeIn2Seconds;
                         TempleHealMenu::Cure(*stats, *_session->Party.ConditionsOf(character), _mode);
                     });
    co_return true;
}

} // namespace Quillmere
