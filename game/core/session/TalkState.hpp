#pragma once

#include "game/core/session/HoldCount.hpp"

namespace Quillmere {

struct TalkState {
    HoldCount DialogsPlaying;
    bool DialogTimeSkipInProgress = false;
    bool DialogTimeSkipAutoAdvanced = false;
};

} // namespace Quillmere
