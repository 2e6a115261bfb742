#pragma once

#include <optional>
#include <span>

namespace Quillmere {

/// Finds out who speaks. Entries also name "the party's speaker", "the one before" or "the one in a text slot".
class DialogSpeakerSentinel {
public:
    static constexpr int CurrentPartySpeaker = 255;
    static constexpr int ChapterSpeaker = 254;
    static constexpr int CurrentNpcSpeaker = 253;
    static constexpr int FirstCombatSpeakerSlot = 240;
    static constexpr int LastPartyActorNumber = 6;

    int PartySpeaker = 0;               // 1 to 6
    int NpcSpeaker = 0;                 // 0: nobody has spoken yet
    std::optional<int> NewPrimaryActor; // the place in the roster that the last Resolve came to, if it was one

    /// Begins a dialogue. The chapter's speaker is given by its place in the roster, as in `Resolve`.
    void Begin(int chapterSpeaker);
    /// The number of the actor to show, 0 for nobody. Slots hold places in the roster, or more than 5 for others.
    int Resolve(int rawActorNumber, int chapterSpeaker, std::span<const int> slotKinds);

    static bool IsCombatSpeakerSlot(int speakerId);

private:
    int ResolveMember(int actorNumber);
};

} // namespace Quillmere
