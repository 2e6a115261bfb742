#pragma once

#include "engine/base/HoldCount.hpp"

namespace Quillmere {

/// What dialogues do at this moment.
struct TalkState {
    HoldCount DialogsPlaying;
    bool DialogTimeSkipInProgress = false;
    bool DialogTimeSkipAutoAdvanced = false;
};

} // namespace Quillmere
