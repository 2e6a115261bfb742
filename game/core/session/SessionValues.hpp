#pragma once

#include "game/core/session/GameState.hpp"
#include "game/core/session/MarchingParty.hpp"
#include "game/core/session/PartySpells.hpp"
#include "game/core/session/PendingTeleport.hpp"
#include "game/core/session/SessionPlace.hpp"
#include "game/core/session/StoryProgress.hpp"
#include "game/core/session/TalkState.hpp"

namespace Quillmere {

/// The plain values of GameSession. Only its parts use this record; other code includes the one that it needs.
struct SessionValues {
    StoryProgress Progress;
    SessionPlace Place;
    MarchingParty Marching;
    PartySpells Spells;
    PendingTeleport Teleport;
    GameState State;
    TalkState Talk;
};

} // namespace Quillmere
