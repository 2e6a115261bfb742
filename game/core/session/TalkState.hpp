#pragma once

#include "engine/base/HoldCount.hpp"

namespace Quillmere {

struct TalkState {
    HoldCount DialogsPlaying;
    bool DialogTimeSkipInProgress = false;
    bool DialogTimeSkipAutoAdvanced = false;
};

} // namespace Quillmere
