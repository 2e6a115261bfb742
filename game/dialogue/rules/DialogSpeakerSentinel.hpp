#pragma once

#include <optional>
#include <span>

namespace Quillmere {

/// Finds out who speaks. Instead of an actor, an entry of a dialogue can name the last speaker, the chapter's speaker
/// or a slot of DialogSlotTable. Actors 1 to 6 are the characters 0 to 5.
class DialogSpeakerSentinel {
public:
    static constexpr int CurrentPartySpeaker = 255;
    static constexpr int ChapterSpeaker = 254;
    static constexpr int CurrentNpcSpeaker = 253;
    static constexpr int FirstCombatSpeakerSlot = 240;
    static constexpr int LastPartyActorNumber = 6;

    int PartySpeaker = 0;               // the party member who spoke last, 1 to 6
    int NpcSpeaker = 0;                 // the last speaker outside the party; 0 for none yet
    std::optional<int> NewPrimaryActor; // the character, 0 to 5, whom Resolve has just made PartySpeaker

    /// Call this when a dialogue begins. `chapterSpeaker` is a character, from 0 to 5.
    void Begin(int chapterSpeaker);
    /// Returns the number of the actor to show, 0 for nobody. `slotKinds` are DialogSlotTable::Kinds.
    int Resolve(int rawActorNumber, int chapterSpeaker, std::span<const int> slotKinds);

    static bool IsCombatSpeakerSlot(int speakerId);

private:
    int ResolveMember(int actorNumber);
};

} // namespace Quillmere
