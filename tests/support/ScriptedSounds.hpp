#pragma once

#include "game/audio/IMenuSoundService.hpp"

#include <vector>

namespace Quillmere {

/// Stands in for the loudspeaker: remembers the short sounds by their numbers.
class ScriptedSounds final : public IMenuSoundService {
public:
    void Cue(int sound, int) override { heard.push_back(sound); }
    Task<> CueAndWaitAsync(int sound, int repeat) override
    {
        Cue(sound, repeat);
        return {};
    }
    void StopCue(int sound) override { stopped.push_back(sound); }

    std::vector<int> heard, stopped;
};

} // namespace Quillmere
