#pragma once

#include "game/rules/PartyDownState.hpp"

#include <cstdint>

namespace Quillmere {

struct StoryProgress {
    int Chapter = 0;
    std::uint8_t ChapterTransitionPending = 0; // 1 ends the chapter
    std::uint8_t PartyDeathState = 0;          // as saves and stories know it
    int PartyGold = 0;                         // in groats, 10 to the crown
    std::int64_t GameTimeIn2Seconds = 0;       // see GameTime; GameClock moves it
    std::int64_t LastRestTicks = 0;            // when the party last rested or was healed

    PartyDownState Down() const { return static_cast<PartyDownState>(PartyDeathState); }
    /// Whether all members are near death. GameSession::PartyIsDown says whether that ends the game.
    bool EveryoneIsDown() const { return PartyDownStates::EndsTheLoop(Down()); }
};

} // namespace Quillmere
