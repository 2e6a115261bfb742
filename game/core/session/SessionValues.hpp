#pragma once

#include "game/core/session/GameState.hpp"
#include "game/core/session/MarchingParty.hpp"
#include "game/core/session/PartySpells.hpp"
#include "game/core/session/PendingTeleport.hpp"
#include "game/core/session/SessionPlace.hpp"
#include "game/core/session/StoryProgress.hpp"
#include "game/core/session/TalkState.hpp"

namespace Quillmere {

/// The plain values of GameSession, for its own parts and for saves. Other code includes only the header of the value
/// that it needs, such as SessionPlace.hpp.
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
