/*
 * Lets the party sleep one hour at a time, playing the announcements of each hour before the
 * caller decides about the next.
 */
#include "game/locations/rest/PartyRest.hpp"

#include "engine/tasks/Finally.hpp"
#include "game/core/session/GameClock.hpp"
#include "game/core/session/PartyUpkeepService.hpp"
#include "game/core/session/StoryProgress.hpp"
#include "game/core/session/ThisGame.hpp"

namespace Quillmere {

Task<> PartyRest::SleepAsync(int quality, std::function<Task<bool>(int hours)> goesOn, CancelToken token)
{
    GameSession& session = *_needs.Session;
    PartyUpkeepService& upkeep = *_needs.Upkeep;
    const ThisGame game(session);
    // The old quality is kept so that the cleanup below can put it back, however the sleep ends.
    const int qualityBefore = std::exchange(upkeep.RestQuality, quality);
    const auto throwIfOver = [&] {
        token.ThrowIfCancelled();
        if (game.IsOver())
            throw Errors::Cancelled();
    };
    co_await Finally(
        [&]() -> Task<> {
            bool sleeps = true;
            // The hour passes before `goesOn` is asked, so even the shortest sleep takes one hour.
            for (int hours = 1; sleeps; hours++) {
                session.Clock.AdvanceHours(1);
                co_await upkeep.PlayAnnouncementsAsync(_needs.Dialogs, token);
                // Another game may have been loaded during the wait, and `goesOn` must not be
                // asked about the old one.
                throwIfOver();
                sleeps = co_await goesOn(hours);
                throwIfOver();
            }
        },
        [&] {
            upkeep.RestQuality = qualityBefore;
            // A rest that the token cancels still counts as the last rest; one whose game is over
            // leaves no mark.
            if (!game.IsOver())
                session.Progress.LastRestTicks = session.Clock.Ticks();
        });
}

} // namespace Quillmere
