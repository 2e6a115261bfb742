/*
 * Carries out what the player asks for while travelling by passing it to the services in `_needs`:
 * packs and sheets, following a road, camping, the full map. The methods that open a screen return
 * its task, so the caller can wait until it ends. ServeWorld and TellNews are meant to be called
 * again and again, and do nothing while there is no flow to pump or a reason to keep quiet. The
 * state kept here is `_isCamping`, which stops a second camp from opening over the first.
 */
#include "game/ui/travel/TravelCommands.hpp"

#include "engine/tasks/Finally.hpp"
#include "game/core/IGameFlow.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/MarchingParty.hpp"
#include "game/core/session/PartyUpkeepService.hpp"
#include "game/core/session/PendingTeleport.hpp"
#include "game/core/session/StoryProgress.hpp"
#include "game/core/session/TalkState.hpp"
#include "game/dialogue/IDialogManager.hpp"
#include "game/locations/ICampMenu.hpp"
#include "game/locations/ILocationScenePlayer.hpp"
#include "game/ui/framework/input/GameKeys.hpp"
#include "game/ui/inventory/IPackVisits.hpp"
#include "game/ui/party/IPartyScreens.hpp"
#include "game/ui/travel/map/FullMapView.hpp"
#include "game/world/fights/IEncounters.hpp"
#include "game/world/play/IPartyMovement.hpp"
#include "game/world/play/IWorldRuntime.hpp"

namespace Quillmere {

Task<> TravelCommands::OpenMemberAsync(int actionId)
{
    if (_needs.Keys->Shift())
        return ShowSheetAsync(actionId);
    // Action ids of portraits start at FirstMember, so action 2 is member 0 and action 4 is member
    // 2.
    return _needs.Packs->OpenMemberAsync(actionId - FirstMember);
}

Task<> TravelCommands::ShowSheetAsync(int actionId)
{
    const int member = actionId - FirstMember;
    // In a party of two, action 4 gives member 2, which isn't below the size, so no sheet opens.
    // `cmp_less` compares the signed index with the unsigned size by value.
    if (std::cmp_less(member, _needs.Session->Marching.ActivePartyIndices.size()))
        return _needs.Sheets->ShowSheetAsync(member);
    return {};
}

void TravelCommands::ToggleFollowRoad()
{
    IPartyMovement* const party = _needs.World->Movement();
    // FollowsRoad is false when there is no movement, so `party` can't be null in this branch.
    if (FollowsRoad())
        party->DisengageTravel();
    else if (party)
        party->TryEngageTravel();
}

bool TravelCommands::FollowsRoad() const
{
    const IPartyMovement* const party = _needs.World->Movement();
    return party && party->IsTravelling();
}

Task<> TravelCommands::EncampAsync()
{
    constexpr int watched = 101;
    if (_isCamping)
        co_return;
    // This comes before the flag is set: while the dialogue plays, IsCamping stays false.
    if (_needs.Encounters->CampIsWatched()) {
        co_await _needs.Dialogs->ShowById(watched);
        co_return;
    }
    co_await Meanwhile(_isCamping, [&] { return _needs.Camp->OpenAsync(); });
}

Task<> TravelCommands::OpenFullMapAsync()
{
    return _needs.FullMap->OpenAsync();
}

void TravelCommands::ServeWorld()
{
    // The flow is asked for anew at each call and may be null, so don't keep the pointer.
    if (IGameFlow* const flow = _needs.Flow())
        flow->PumpWorldLoop();
}

void TravelCommands::TellNews(CancelToken left)
{
    const GameSession& game = *_needs.Session;
    const IGameFlow* const flow = _needs.Flow();
    // Nothing is queued on this way out, so a later call starts afresh. A missing flow doesn't
    // count as busy.
    if (game.Talk.DialogsPlaying > 0 || game.Progress.PartyDeathState != 0 ||
        game.Progress.ChapterTransitionPending != 0 || game.Teleport.HasAnything() || _needs.Places->IsOpen() ||
        (flow && flow->Busy()))
        return;
    // Queue first, so that the check below can already find what this adds.
    _needs.Upkeep->QueueSkillNotice();
    if (!_needs.Upkeep->PendingAnnouncements().empty())
        Forget(_needs.Upkeep->PlayAnnouncementsAsync(_needs.Dialogs, std::move(left)));
}

} // namespace Quillmere
