#pragma once

#include "game/core/session/DialogCount.hpp"
#include "game/core/session/PendingTeleport.hpp"
#include "game/records/FullMapIcon.hpp"
#include "game/records/world/WorldPlacement.hpp"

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

    // Where the party is
    std::uint8_t PreviousZone = 0;
    std::uint8_t CurrentZone = 0;
    bool CurrentZoneUnderground = false; // as the world found it
    std::int32_t PositionX = 0;          // in world units
    std::int32_t PositionY = 0;
    std::int32_t PositionZ = 0;
    std::int16_t Rotation = 0; // 65536 is a full turn
    bool IsAutoTravelling = false;
    int SubTileStepCount = 0; // since the party entered this cell
    int TileBoundaryCrossed = 1;
    std::int16_t LastSeenStepSpeed = 0;
    std::int16_t LastSeenGridStride = 0;
    std::int64_t MapCameraZ = 0;    // the height from which the map was last seen
    int MapCameraZone = -1;         // and in which zone; -1: in none
    FullMapIcon MapMarker;          // the party's mark on the full map
    std::int16_t MapIcon = 0;       // the same in the old head of saves
    std::int16_t HeaderWorldX = -1; // the same in old pixels; -1: no mark
    std::int16_t HeaderWorldY = -1;

    int WorldX() const { return WorldPlacement::TileOf(PositionX); }
    int WorldY() const { return WorldPlacement::TileOf(PositionY); }

    // Who is in the party
    std::vector<std::uint8_t> ActivePartyIndices; // characters, in party order
    std::vector<std::uint8_t> ActivePartySlots;   // the save's list; only those past the party count, and are old
    int PartyDirtyFlags = 0;                      // what the party hasn't heard of yet, see PartyMembers
    int CastMenuCasterSlot = -1;                  // who cast last, and from which school
    int CastMenuSchool = -1;

    // What dialogues, triggers and places leave for each other
    int EventActor = -1; // the character that the current event is about
    DialogCount DialogsPlaying;
    PendingTeleport Teleport;
    int EstablishmentFund = 0; // the money of the place that the party is in
    bool OpenShopRunsAnInn = false;
    bool HotspotPassRequested = false; // run the triggers around the party once no dialogue plays
    bool CameraLiftRequested = false;
    bool DialogTimeSkipInProgress = false;
    bool DialogTimeSkipAutoAdvanced = false;
};

} // namespace Quillmere
