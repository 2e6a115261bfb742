#pragma once

#include "engine/audio/Synthesizer.hpp"
#include "game/audio/SoundDriver.hpp"

/// Renders sounds without playing them, so that developers can compare the old sound cards. In the results, samples for
/// left and right alternate.
namespace Quillmere::SoundBenchRender {

inline constexpr int GamesChoice = -1; // as `driver`: the variant that the game itself plays
inline constexpr SoundDriver GameDriver = SoundDriver::SoundBlaster;

struct Options {
    float Gain = 1;
    float Velocity = 1; // factor for how hard notes are struck
    int Repeats = 1;
    float MaxSeconds = 30; // longest duration, without repeats

    bool operator==(const Options&) const = default;
};
BOOST_DESCRIBE_STRUCT(Options, (), (Gain, Velocity, Repeats, MaxSeconds))

/// "General MIDI"; "0x05" for an unknown card. Unused.
std::string DriverName(std::uint8_t driver);
SfxPayload Payload(const AudioResource& sound, int driver, bool preferSample);
/// Throws InvalidData for a damaged file.
std::vector<float> RenderMidi(std::shared_ptr<const SoundFont> bank, std::span<const std::byte> midiFile, int rate,
                              const Options& options);
/// None for a file that can't be read.
std::optional<std::vector<float>> DecodeWav(std::span<const std::byte> file, int rate, const Options& options = {});
std::vector<float> Repeat(std::vector<float> once, int times);
float Peak(std::span<const float> samples);

} // namespace Quillmere::SoundBenchRender
