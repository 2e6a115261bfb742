#pragma once

#include "game/audio/IMenuSoundService.hpp"

#include <vector>

namespace Quillmere {

/// Stands in for the loudspeaker: remembers the short sounds by their numbers.
class ScriptedSounds final : public IMenuSoundService {
public:
    void Cue(int sound, int) override { heard.push_back(sound); }
    void CueSoftly(int sound, float loudness) override
    {
        Cue(sound, 0);
        softly.push_back(loudness);
    }
    Task<> CueAndWaitAsync(int sound, int repeat) override
    {
        Cue(sound, repeat);
        return {};
    }
    void StopCue(int sound) override { stopped.push_back(sound); }

    std::vector<int> heard, stopped;
    std::vector<float> softly; // how loud those were that aren't as loud as others
};

} // namespace Quillmere
