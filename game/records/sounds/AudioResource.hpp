#pragma once

#include "engine/base/Records.hpp"
#include "game/records/IResource.hpp"

namespace Quillmere {

enum class AudioType { SoundEffect, Music };
BOOST_DESCRIBE_ENUM(AudioType, SoundEffect, Music)

enum class AudioFormat { Midi, Wav };
BOOST_DESCRIBE_ENUM(AudioFormat, Midi, Wav)

/// Channel numbers with a special meaning in old sounds.
namespace AudioChannel {
inline constexpr int DigitisedSample = 254;
inline constexpr int EndOfList = 255;
} // namespace AudioChannel

/// What one kind of old sound card plays.
struct AudioDataResource {
    std::optional<Data> MidiData; // a MIDI file
    std::optional<Data> WavData;  // a WAVE file
    std::map<std::uint8_t, std::uint8_t> ChannelFlags;

    /// Wav when there is data for both.
    std::optional<AudioFormat> Format() const
    {
        return WavData ? std::optional(AudioFormat::Wav) : MidiData ? std::optional(AudioFormat::Midi) : std::nullopt;
    }

    bool operator==(const AudioDataResource&) const = default;
};
BOOST_DESCRIBE_STRUCT(AudioDataResource, (), (MidiData, WavData, ChannelFlags, Format))

/// A sound or a song of the archive ZAZ.IR.
struct AudioResource {
    static constexpr ResourceType Type = ResourceType::SND;

    std::string Id; // its number
    Quillmere::AudioType AudioType{};
    bool IsLooping = false;
    std::string Name;
    std::map<std::uint8_t, AudioDataResource> Variants; // by kind of sound card

    bool operator==(const AudioResource&) const = default;
};
BOOST_DESCRIBE_STRUCT(AudioResource, (), (Id, AudioType, IsLooping, Name, Variants))
extern template const TypeInfo& TypeOf<AudioResource>();

} // namespace Quillmere
