/*
 * Handles the sound commands. Loading only checks that the sound can be had, and throws if not;
 * playing queues it in state.Requests.Audio and merely logs a missing one; stopping goes straight
 * to the music player and also removes the sound from state.Loops. A sound's number, written as a
 * string, is its key in all of these.
 */
#include "engine/base/Errors.hpp"
#include "game/audio/IMidiPlaybackManager.hpp"
#include "game/cutscenes/commands/AnimationCommandMap.hpp"
#include "game/cutscenes/state/CutsceneState.hpp"
#include "game/log/Logger.hpp"
#include "game/records/sounds/AudioResource.hpp"

namespace Quillmere {

void AddSounds(AnimationCommandMap& map)
{
    using namespace FrameCommands;
    // Static, so the handlers can use it without a capture after AddSounds has returned.
    static const Logger logger("SoundExtensions");

    map.On<LoadSoundResource>([](const auto& c, CutsceneState&) {
        if (c.Filename != "ZAZ.IR")
            throw Errors::InvalidOperation("Only the ZAZ.IR sound resource is supported, but got " + c.Filename);
    });
    map.On<LoadSound>([](const auto& c, CutsceneState& state) {
        if (!state.Resources->template Get<AudioResource>(std::to_string(c.SoundId)))
            throw Errors::InvalidOperation(fmt::format("Sound ID {} not found in resources.", c.SoundId));
    });
    map.On<PlaySound>([](const auto& c, CutsceneState& state) {
        if (auto sound = state.Resources->template Get<AudioResource>(std::to_string(c.SoundId)))
            state.Requests.Audio.push_back(std::move(sound));
        else if (state.LocateFault())
            logger.LogWarning("Sound {SoundId} is not available; nothing played.", c.SoundId);
    });
    map.On<StopSound, StopSoundPlayback>([](const auto& c, CutsceneState& state) {
        state.Music().StopSound(std::to_string(c.SoundId));
        state.Loops.erase(std::to_string(c.SoundId));
        // decltype(c) tells the two commands apart, so that StopSoundPlayback logs nothing.
        if (std::is_same_v<decltype(c), const StopSound&> && !state.IsRepeating)
            logger.LogInformation("Requested to stop sound with ID: {SoundId}", c.SoundId);
    });
}

} // namespace Quillmere
