/*
 * Gathers from the session what dialogue texts can name. FromSession settles who speaks, builds
 * the whole context and ends with Refresh, which can be called again later to update the changing
 * part. Refresh leaves the chapter's speaker, the secondary actor, creature and key object as they
 * are.
 */
#include "game/dialogue/DialogSlotContextFactory.hpp"

#include "game/core/session/EncounterRoster.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/GameState.hpp"
#include "game/core/session/MarchingParty.hpp"
#include "game/core/session/PartyMembers.hpp"
#include "game/core/session/SessionContainers.hpp"
#include "game/core/session/StoryProgress.hpp"
#include "game/core/session/StoryValues.hpp"
#include "game/records/state/GlobalKeys.hpp"

namespace Quillmere {

static int AttributeMaximumFor(GameSession& session, int actorId, int attribute)
{
    const ActorStats* stats = session.Party.StatsOf(actorId);
    // The null test must come first, as it guards the access to All. An unknown actor or an index
    // out of range gives 0.
    const bool exists = stats && attribute >= 0 && std::cmp_less(attribute, stats->All.size());
    return exists ? stats->All[attribute].Max : 0;
}

void DialogSlotContextFactory::Refresh(DialogSlotContext& context, GameSession& session)
{
    const auto& party = session.Marching.ActivePartyIndices;
    context.PartyRoster.assign(party.begin(), party.end());
    const int actor = session.Marching.EventActor;
    // Only a new actor resets the current one. With primary 1 and current 4, an EventActor of 1
    // leaves 4 in place, while 2 sets both to 2. A negative one changes nothing.
    if (actor >= 0 && actor != context.PrimaryActorId)
        context.CurrentActorId = context.PrimaryActorId = actor;
    context.TertiaryActorId = session.Story.DialogTertiaryActorId();
    context.PartyMoneyInGroats = session.Progress.PartyGold;
    context.QuotedAmount = session.Story.GetGlobalValue(GlobalKeys::DialogAmount).value_or(0);
    context.Global30015 = session.Story.GetGlobalValue(GlobalKeys::DialogValue).value_or(0);
    context.Global30018 = session.Story.GetGlobalValue(GlobalKeys::DialogNote).value_or(0);
}

DialogSlotContext DialogSlotContextFactory::FromSession(const std::shared_ptr<GameSession>& session)
{
    StoryValues& story = session->Story;
    GameSession& game = *session;
    const int speaker = story.GetGlobalValue(GlobalKeys::ChapterSpeaker).value_or(0);
    int primary = story.GetGlobalValue(GlobalKeys::EventActor).value_or(speaker);
    const auto& party = game.Marching.ActivePartyIndices;
    // The session is corrected along with the local value, because Refresh reads EventActor from
    // there and could bring the absent actor back. With an empty party there is nobody to check
    // against, so the actor stays.
    if (!party.empty() && std::ranges::find(party, primary) == party.end())
        game.Marching.EventActor = primary = speaker;

    // The lookups hold the shared pointer, so the session lives at least as long as they do, and
    // they read its state when called, not now.
    DialogSlotContext context{
        .ChapterSpeakerId = speaker,
        .CurrentActorId = primary,
        .PrimaryActorId = primary,
        .SecondaryActorId = story.DialogSecondaryActorId(),
        .CreatureType = story.DialogCreatureType(),
        .KeyObjectId = story.DialogKeyObjectId(),
        .IsRestEncounter = game.State.OpenShopRunsAnInn,
        .CreatureNameOf = [session](int type) { return session->Roster.CreatureNameOf(type); },
        .ObjectNameOf = [session](int object) { return session->Containers.ObjectInfo()->KindOf(object).Name; },
        .AttributeValueOf = [session](int actor,
                                      int attribute) { return AttributeMaximumFor(*session, actor, attribute); },
        .Random = EngineRandom().AsDice(),
    };
    // Names are added in the order of the characters, so a character's index is also the position
    // of the name.
    for (int character = 0; character < session->Party.Count(); character++)
        context.ActorNames.push_back(session->Party.NameOf(character));
    Refresh(context, *session);
    return context;
}

} // namespace Quillmere
