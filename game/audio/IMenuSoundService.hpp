#pragma once

#include "engine/tasks/Task.hpp"

namespace Quillmere {

/// Plays the old game's short sounds by their numbers. The second number says how often a sound is repeated.
class IMenuSoundService {
public:
    virtual ~IMenuSoundService() = default;

    virtual void Cue(int, int = 0) {}
    virtual void CueSoftly(int, float) {}                       // with its loudness, from 0 to 1
    virtual Task<> CueAndWaitAsync(int, int = 0) { return {}; } // ends after the last repeat
    virtual void StopCue(int) {}
    virtual void Warmup() {} // loads the click of buttons before it is needed
};

} // namespace Quillmere
