#pragma once

#include "game/core/session/HoldCount.hpp"

namespace Quillmere {

/// What dialogues do at this moment.
struct TalkState {
    HoldCount DialogsPlaying;
    bool DialogTimeSkipInProgress = false;
    bool DialogTimeSkipAutoAdvanced = false;
};

} // namespace Quillmere
