#pragma once

#include "game/core/session/DialogCount.hpp"

namespace Quillmere {

/// What dialogues do at this moment, for those who wait for them.
struct TalkState {
    DialogCount DialogsPlaying;
    bool DialogTimeSkipInProgress = false;
    bool DialogTimeSkipAutoAdvanced = false;
};

} // namespace Quillmere
