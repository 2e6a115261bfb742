/*
 * Has the party's best musician play at an inn and pays for the performance. Experience, gold and
 * the amount for the dialogue are settled before the dialogue opens. The song then plays behind
 * it, and the cleanup passes on both the song and the track from before. Being thrown out comes
 * last, once dialogue and music are done with.
 */
#include "game/locations/services/StageService.hpp"

#include "engine/tasks/Finally.hpp"
#include "game/audio/IMidiPlaybackManager.hpp"
#include "game/audio/rules/MusicSelection.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/MarchingParty.hpp"
#include "game/core/session/PartyMembers.hpp"
#include "game/core/session/StoryProgress.hpp"
#include "game/core/session/StoryValues.hpp"
#include "game/dialogue/IDialogManager.hpp"
#include "game/locations/rules/Barding.hpp"
#include "game/log/Logger.hpp"
#include "game/records/locations/GdsScene.hpp"
#include "game/records/saves/SaveGameContainerShopData.hpp"
#include "game/records/state/GlobalKeys.hpp"
#include "game/rules/items/RuntimeContainer.hpp"

namespace Quillmere {

Task<> StageService::RunAsync(std::shared_ptr<ILocationPlace> place)
{
    const auto inn = place->Goods();
    if (!inn || !inn->Shop) {
        Logger::For<StageService>().LogWarning("Location {Scene}: barding hotspot with no container.",
                                               place->Scene().Id);
        co_return;
    }
    const PartyMembers::Extreme best = _needs.Session->Party.PartyExtreme(ActorAttribute::Barding);
    _needs.Session->Marching.EventActor = best.Member; // the dialogue names the musician
    const int fund = inn->Shop->BardingReward;
    const Barding::Performance performance = Barding::Play(fund, inn->Shop->BardingDifficulty, best.Value);
    if (performance.Experience > 0)
        _needs.Session->Party.BroadcastSkillUse(ActorAttribute::Barding, performance.Experience);
    if (performance.Reward > 0)
        Pay(performance.Reward, *inn);

    // Uses the fund as it was before Pay emptied it, so the performance that earns the money still
    // has its song.
    const bool isHeard = fund != 0;
    const int song = MusicSelection::ForTavernPerformance(best.Value);
    // Asked before the song starts; afterwards the earlier track could no longer be learned this
    // way.
    const int before = co_await _needs.Music->PlayTrackAsync(MusicPlayback::QueryOnly);
    co_await Finally(
        [&]() -> Task<> {
            if (isHeard)
                co_await _needs.Music->PlayTrackAsync(song);
            co_await _needs.Dialogs->ShowByIdLeavingLastPage(performance.Dialog, place->Left());
        },
        [&]() -> Task<> {
            if (isHeard)
                co_await FollowSongAsync(_needs.Music, song, before);
        });
    if (performance.ThrownOut)
        place->Leave(place->Scene().NextSceneLetter);
}

// Empties the fund whatever the reward: with 50 put aside and a reward of 30, the party gains 30
// and the inn keeps 0 on offer. The next performance there finds no fund and plays no song.
void StageService::Pay(int reward, RuntimeContainer& inn) const
{
    _needs.Session->Progress.PartyGold += reward;
    _needs.Session->Story.SetGlobalValue(GlobalKeys::DialogAmount, reward);
    *inn.Shop = inn.Shop->WithBardingReward(0);
    inn.Changed();
}

} // namespace Quillmere
