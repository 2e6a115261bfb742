/*
 * Turns a sound's variant for one card into stereo samples at a chosen rate. Payload picks a
 * sample or notes; a sample then goes through DecodeWav, notes through RenderMidi. Both apply the
 * gain and end in Repeat, so MaxSeconds limits a single pass of the notes and the result can be
 * longer. No state is kept between calls.
 */
#include "game/audio/SoundBenchRender.hpp"

#include "engine/audio/Sequencer.hpp"
#include "engine/base/Numbers.hpp"
#include "game/audio/rules/WavePcm.hpp"

#include <charconv>

namespace Quillmere {

std::string SoundBenchRender::DriverName(std::uint8_t driver)
{
    // The enum has a fixed underlying type, so a byte without an enumerator is still a valid
    // value. It matches no case and reaches the line after the switch.
    switch (static_cast<SoundDriver>(driver)) {
    case SoundDriver::SoundBlaster:
        return "Sound Blaster";
    case SoundDriver::GeneralMidi:
        return "General MIDI";
    case SoundDriver::MT32:
        return "MT-32";
    case SoundDriver::PcSpeaker:
        return "PC speaker";
    case SoundDriver::Tandy:
        return "Tandy";
    }
    return fmt::format("0x{:02X}", driver);
}

static bool IsMusic(const AudioResource& sound)
{
    // An id that doesn't start with a number leaves 0 here and so counts as an effect. "1008" is
    // music, "63" is not.
    int number = 0;
    std::from_chars(sound.Id.data(), sound.Id.data() + sound.Id.size(), number);
    return number > 1000;
}

SfxPayload SoundBenchRender::Payload(const AudioResource& sound, int driver, bool preferSample)
{
    // The result points into `sound`, which must outlive it. A named card gets only its own
    // variant, without the fallback to other cards that the game's choice has.
    if (driver == GamesChoice)
        return IsMusic(sound) ? SfxPayload{.Midi = NotesOf(sound)} : SfxPayload::Of(sound, GameDriver);
    const auto* const variant = VariantOf(sound, static_cast<SoundDriver>(driver));
    if (!variant)
        return {};
    if (preferSample && variant->WavData)
        return {.Wav = &*variant->WavData};
    return {.Midi = variant->MidiData ? &*variant->MidiData : nullptr};
}

std::vector<float> SoundBenchRender::RenderMidi(std::shared_ptr<const SoundFont> bank,
                                                std::span<const std::byte> midiFile, int rate, const Options& options)
{
    constexpr int blockFrames = 1024;
    constexpr std::uint8_t noteOn = 0x90;
    const auto song = MidiFile::Parse(midiFile);
    // Counted in frames. Whole blocks are written, so the result can run over by less than one
    // block: 30 seconds at 22050 are 661500 frames, which take 646 blocks or 661504 frames.
    const auto limit = Truncate<std::int64_t>(options.MaxSeconds * static_cast<float>(rate));
    if (rate < 1 || limit < 1)
        return {};
    Synthesizer synthesizer(std::move(bank), rate);
    Sequencer sequencer(synthesizer);
    if (std::abs(options.Velocity - 1) > 0.001f) {
        sequencer.hook = [&options](MidiMessage& message) {
            // A note-on with velocity 0 means a release in MIDI. Releases are therefore left
            // alone, and a soft note is kept at 1 or more: 1 at factor 0.25 would round to 0 and
            // never sound.
            if ((message.status & 0xF0) == noteOn && message.b > 0)
                message.b = static_cast<std::uint8_t>(
                    std::clamp(RoundEven<int>(options.Velocity * static_cast<float>(message.b)), 1, 127));
        };
    }
    sequencer.Play(song, false);
    std::vector<float> sound, left(blockFrames), right(blockFrames);
    // One more second is rendered after the song's end, so that the last notes can fade. At 44100
    // that makes 44 blocks.
    int tail = rate;
    for (std::int64_t written = 0; written < limit && tail > 0; written += blockFrames) {
        if (sequencer.Ended())
            tail -= blockFrames;
        sequencer.Render(left, right);
        for (int i = 0; i < blockFrames; i++) {
            sound.push_back(left[i] * options.Gain);
            sound.push_back(right[i] * options.Gain);
        }
    }
    return Repeat(std::move(sound), options.Repeats);
}

std::optional<std::vector<float>> SoundBenchRender::DecodeWav(std::span<const std::byte> file, int rate,
                                                              const Options& options)
{
    const auto clip = WavePcm::Decode(file);
    if (!clip || clip->samples.empty() || rate < 1)
        return {};
    // Counted in frames, one sample for each channel. An incomplete frame at the end is dropped.
    const auto length = static_cast<std::int64_t>(clip->samples.size()) / clip->channels;
    const std::int64_t frames = length * rate / clip->rate;
    std::vector<float> sound;
    sound.reserve(static_cast<std::size_t>(frames) * 2);
    for (std::int64_t i = 0; i < frames; i++) {
        // The place in the clip, between two frames as a rule. From 11025 to 44100, i = 2 gives
        // 0.5, halfway between frames 0 and 1. After the last frame there is nothing to blend
        // with, so it is blended with itself.
        const double place = static_cast<double>(clip->rate) * static_cast<double>(i) / rate;
        const auto frame = std::min(Truncate<std::int64_t>(place), length - 1);
        const auto next = std::min(frame + 1, length - 1);
        const auto part = static_cast<float>(place - static_cast<double>(frame));
        for (const int side : {0, 1}) {
            // Mono goes to both sides. Of more than two channels, the first two are heard.
            const int channel = std::min(side, clip->channels - 1);
            const float a = clip->samples[frame * clip->channels + channel];
            const float b = clip->samples[next * clip->channels + channel];
            sound.push_back((a + (b - a) * part) * options.Gain);
        }
    }
    return Repeat(std::move(sound), options.Repeats);
}

std::vector<float> SoundBenchRender::Repeat(std::vector<float> once, int times)
{
    // 0 and negative numbers also give the sound once.
    if (times < 2)
        return once;
    std::vector<float> all;
    all.reserve(once.size() * static_cast<std::size_t>(times));
    for (int i = 0; i < times; i++)
        all.insert(all.end(), once.begin(), once.end());
    return all;
}

float SoundBenchRender::Peak(std::span<const float> samples)
{
    float peak = 0;
    for (const float sample : samples)
        peak = std::max(peak, std::abs(sample));
    return peak;
}

} // namespace Quillmere
