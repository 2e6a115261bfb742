/*
 * Repairs items for money and collects the time owed as bits instead of moving the clock at once.
 * Leaving passes that time in one step and then plays the upkeep's announcements.
 */
#include "game/ui/inventory/trade/MendingErrand.hpp"

#include "game/audio/IMenuSoundService.hpp"
#include "game/core/session/GameClock.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/PartyUpkeepService.hpp"
#include "game/rules/trade/ShopRepair.hpp"
#include "game/ui/inventory/PackView.hpp"
#include "game/ui/inventory/trade/ServiceDeals.hpp"

namespace Quillmere {

// Loading another game drops the hours owed, which belonged to the game before.
MendingErrand::MendingErrand(std::shared_ptr<GameSession> session, std::shared_ptr<PartyUpkeepService> upkeep,
                             RuntimeContainerPtr pack, const SaveGameContainerShopData& mender)
    : WorkErrand(std::move(pack)), _session(std::move(session)), _upkeep(std::move(upkeep)), _mender(mender),
      _otherGame(_session->Loaded.Connect([this] { _timeBits = 0; }))
{
}

Task<> MendingErrand::WorkAsync(PackView& pack, RuntimeItemPtr item)
{
    const ObjectType type = pack.KindOf(*item).ObjectType;
    if (!co_await ServiceDeals::MendAsync(ToolsOf(pack), _mender, item, pack.Shown()))
        co_return;
    // Bits are combined with OR, so a second item with the same bit adds no time.
    _timeBits |= ShopRepair::TimeBitFor(type);
    const ShopRepair::Sound sound = ShopRepair::SoundFor(type);
    pack.Tools().Old.Sound->Cue(sound.Id, sound.ExtraRepeats);
}

Task<> MendingErrand::LeaveAsync(PackView& pack)
{
    if (_timeBits == 0)
        co_return;
    End();
    co_await _upkeep->PlayAnnouncementsAsync(pack.Tools().Dialogs, pack.Life());
}

void MendingErrand::End()
{
    if (_timeBits == 0)
        return;
    _upkeep->SetOneEventDialogPerBatch(true);
    // The exchange clears the bits before the clock moves, so a second End() adds nothing.
    _session->Clock.AdvanceHours(ShopRepair::HoursFor(std::exchange(_timeBits, 0)));
    _upkeep->SetOneEventDialogPerBatch(false);
}

} // namespace Quillmere
