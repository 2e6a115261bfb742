#pragma once

#include "engine/base/HoldCount.hpp"

namespace Quillmere {

struct TalkState {
    HoldCount DialogsPlaying;
    HoldCount LastWords; // that nobody need wait for: what follows the talk may begin while they are read

    /// Set while time goes by that a dialogue takes.
    struct TimeSkip {
        bool InProgress = false;
        bool AutoAdvanced = false;
        bool IsRest = false; // the party sleeps as in a camp
    } Skip;
};

} // namespace Quillmere
