/*
 * Runs the dialogues around a price by writing the subject and the amount into the story's
 * variables, showing the dialogue and reading the answer back from there. Offers and plain
 * statements share SayAsync, while a yes-or-no question gets its answer straight from the dialog
 * manager. Cancelling throws before any answer is returned.
 */
#include "game/ui/inventory/trade/PriceTalk.hpp"

#include "game/core/session/GameSession.hpp"
#include "game/core/session/MarchingParty.hpp"
#include "game/core/session/StoryValues.hpp"
#include "game/dialogue/IDialogManager.hpp"
#include "game/log/Logger.hpp"
#include "game/records/state/GlobalKeys.hpp"

#include <limits>

namespace Quillmere::PriceTalk {

namespace {

// Story variables in which the dialogues leave the player's answers
constexpr int Accepted = 260, Haggles = 262;

// Has to run before the dialogue is shown. A customer of -1 leaves the character of the last
// dialogue in place, and without `wording` the old value stays too.
void Prepare(GameSession& session, const Subject& about, std::optional<int> wording)
{
    session.Story.SetDialogKeyObjectId(about.Object);
    if (about.Customer >= 0) {
        session.Story.SetDialogSecondaryActorId(about.Customer);
        session.Marching.EventActor = about.Customer;
    }
    if (wording)
        session.Story.SetGlobalValue(GlobalKeys::DialogSubject, *wording);
}

/// A variable that was never written counts as a yes, because some dialogues only write a no.
bool IsSet(GameSession& session, int key)
{
    return session.Story.GetGlobalValue(key).value_or(1) != 0;
}

} // namespace

std::optional<int> Payable(std::int64_t price, const Subject& about)
{
    // Checked in 64 bits, since 3000000000 would not survive the cast to int.
    if (price >= 0 && price <= std::numeric_limits<int>::max())
        return static_cast<int>(price);
    Logger("Trade").LogWarning("Nothing is sold: {Price} groats for object {Object} fit into no purse.", price,
                               about.Object);
    return {};
}

Task<Answer> OfferAsync(DealTools tools, int dialog, Subject about, int groats, std::optional<int> wording)
{
    tools.Session->Story.SetGlobalValue(GlobalKeys::DialogAmount, groats);
    // IsSet takes an unwritten variable for a yes, so without this such a page could end as
    // Haggle.
    tools.Session->Story.SetGlobalFlag(Haggles, false); // who can't pay may get a page without answers
    co_await SayAsync(tools, dialog, about, wording);
    // Acceptance is read first and wins over haggling.
    if (IsSet(*tools.Session, Accepted))
        co_return Answer::Yes;
    co_return IsSet(*tools.Session, Haggles) ? Answer::Haggle : Answer::No;
}

Task<bool> AskAsync(DealTools tools, int dialog, Subject about, int groats, std::string ownWords)
{
    Prepare(*tools.Session, about, {});
    tools.Session->Story.SetGlobalValue(GlobalKeys::DialogAmount, groats);
    const bool agrees = co_await tools.Dialogs->ShowConfirmById(dialog, std::move(ownWords), tools.Life);
    tools.Life.ThrowIfCancelled();
    co_return agrees;
}

Task<> SayAsync(DealTools tools, int dialog, Subject about, std::optional<int> wording)
{
    Prepare(*tools.Session, about, wording);
    co_await tools.Dialogs->ShowById(dialog, tools.Life);
    tools.Life.ThrowIfCancelled();
}

} // namespace Quillmere::PriceTalk
