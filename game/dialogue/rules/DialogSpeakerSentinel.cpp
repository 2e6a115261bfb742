/*
 * Turns an entry's raw actor number into the actor to show, and remembers the last speaker inside
 * and outside the party for entries that refer back to them. Begin resets both before the first
 * Resolve of a dialogue.
 */
#include "game/dialogue/rules/DialogSpeakerSentinel.hpp"

namespace Quillmere {

void DialogSpeakerSentinel::Begin(int chapterSpeaker)
{
    PartySpeaker = chapterSpeaker + 1;
    NpcSpeaker = 0;
}

int DialogSpeakerSentinel::Resolve(int rawActorNumber, int chapterSpeaker, std::span<const int> slotKinds)
{
    NewPrimaryActor.reset();
    // The low byte counts, so -1 reads as 255, the last party speaker.
    int actor = rawActorNumber & 0xFF;
    // Replaced first, so that the chapter's speaker passes through ResolveMember below and is
    // remembered.
    if (actor == ChapterSpeaker)
        actor = chapterSpeaker + 1;
    if (actor == CurrentNpcSpeaker)
        return NpcSpeaker;
    if (actor == CurrentPartySpeaker)
        return PartySpeaker;
    if (IsCombatSpeakerSlot(actor)) {
        const auto slot = static_cast<std::size_t>(actor - FirstCombatSpeakerSlot);
        // Character 2 becomes actor 3. CreatureActor and NoActor become 255 and 256, which show
        // nobody.
        const int member = slot < slotKinds.size() ? slotKinds[slot] + 1 : 0;
        return member >= 1 && member <= LastPartyActorNumber ? ResolveMember(member) : 0;
    }
    if (actor >= 1 && actor <= LastPartyActorNumber)
        return ResolveMember(actor);
    if (actor > 0)
        NpcSpeaker = actor;
    return std::max(actor, 0);
}

bool DialogSpeakerSentinel::IsCombatSpeakerSlot(int speakerId)
{
    return speakerId >= FirstCombatSpeakerSlot && speakerId < CurrentNpcSpeaker;
}

int DialogSpeakerSentinel::ResolveMember(int actorNumber)
{
    NewPrimaryActor = actorNumber - 1;
    return PartySpeaker = actorNumber;
}

} // namespace Quillmere
