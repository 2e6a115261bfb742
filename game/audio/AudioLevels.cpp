/*
 * Holds the two volumes and tells listeners of Changed when one is set. Both setters go through
 * Set, which clamps the value first.
 */
#include "game/audio/AudioLevels.hpp"

#include "engine/base/ProcessWide.hpp"
#include "game/options/GameOptions.hpp"

namespace Quillmere {

namespace {
struct Levels {
    float music = GameOptions::MusicVolume();
    float sound = GameOptions::SoundVolume();
    Signal<> changed;
};
constinit ProcessWide<Levels> _levels;

void Set(float& level, float value)
{
    level = std::clamp(value, 0.f, 1.f);
    // Raised even when the level stays the same.
    _levels->changed.Raise();
}
} // namespace

float AudioLevels::Music()
{
    return _levels->music;
}
float AudioLevels::Sound()
{
    return _levels->sound;
}
void AudioLevels::SetMusic(float level)
{
    Set(_levels->music, level);
}
void AudioLevels::SetSound(float level)
{
    Set(_levels->sound, level);
}

void AudioLevels::ResetToSaved()
{
    // Assigned without Set, so that Changed is raised once, after both levels are in place.
    _levels->music = GameOptions::MusicVolume();
    Set(_levels->sound, GameOptions::SoundVolume());
}

Signal<>& AudioLevels::Changed()
{
    return _levels->changed;
}

} // namespace Quillmere
