#pragma once

#include "game/records/sounds/AudioResource.hpp"

namespace Quillmere::Sample {

/// An event of a track, such as the begin of a note: 144, its pitch and its loudness.
struct SoundEvent {
    int delay = 0; // ticks since the event before; 32 are a quarter note
    int status = 0;
    std::vector<int> data;
};

struct SoundTrack {
    int channel = 0;
    std::vector<SoundEvent> events;
    int rest = 0; // ticks from the last event to the end
};

struct SoundSample {
    int rate = 0; // samples a second
    Data samples; // 128 is silence
};

/// The form of a sound for one kind of old sound card.
struct SoundVersion {
    int card = 0;
    std::vector<SoundTrack> tracks;
    std::optional<SoundSample> sample;
};

struct Sound {
    int number = 0;
    std::string name;
    bool loops = false;
    std::vector<SoundVersion> versions;
};

Data EncodeSound(const Sound&);
Data Encode(const AudioResource&);
/// Writes ZAZ.IR: all sounds, and their names at the end.
Data EncodeSoundArchive(std::span<const Sound>);

} // namespace Quillmere::Sample
