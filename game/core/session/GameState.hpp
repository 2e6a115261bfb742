#pragma once

#include <cstdint>
#include <vector>

namespace Quillmere {

/// Plain values of the running game, read and written by much of it. A write has no effect of its own.
struct GameState {
    int Chapter = 0;
    int PartyGold = 0;                         // in groats, 10 to the crown
    std::int64_t GameTimeIn2Seconds = 0;       // see GameTime; GameClock moves it
    std::int64_t LastRestTicks = 0;            // when the party last rested or was healed
    int PaletteEventMask = 0;                  // see SpellPaletteEvents
    std::uint8_t PartyDeathState = 0;          // see PartyDownState
    std::uint8_t ChapterTransitionPending = 0; // 1 ends the chapter
    std::vector<std::uint8_t> ActivePartyIndices;

    // What dialogues, triggers and places leave for each other
    int EventActor = -1; // the character that the current event is about
    int DialogsPlaying = 0;
    int EstablishmentFund = 0; // the money of the place that the party is in
    bool OpenShopRunsAnInn = false;
    bool HotspotPassRequested = false; // run the triggers around the party once no dialogue plays
    bool CameraLiftRequested = false;
    bool DialogTimeSkipInProgress = false;
    bool DialogTimeSkipAutoAdvanced = false;
};

} // namespace Quillmere
