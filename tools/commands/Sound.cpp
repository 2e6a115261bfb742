#include "engine/audio/Sequencer.hpp"
#include "engine/base/ByteWriter.hpp"
#include "engine/base/Errors.hpp"
#include "engine/base/Files.hpp"
#include "engine/base/Text.hpp"
#include "game/records/sounds/AudioResource.hpp"
#include "game/resources/ResourceProviderFactory.hpp"
#include "tools/dev/Command.hpp"

using namespace Quillmere;

namespace {
constexpr std::uint8_t UsualCard = 7; // the game plays what this kind of sound card played

/// Plays a song once, with the instruments that the game has.
Data Render(std::span<const std::byte> midiFile)
{
    constexpr int rate = 44100, channels = 2, bytesAFrame = 4;
    constexpr double dyingAway = 1.5;
    const auto song = MidiFile::Parse(midiFile);
    const auto frames = static_cast<std::size_t>((song->seconds + dyingAway) * rate);
    std::vector<float> left(frames), right(frames);
    Synthesizer synthesizer(SoundFont::Parse(ReadFile(SoundFont::GeneralBank(), 1 << 30)), rate);
    Sequencer sequencer(synthesizer);
    sequencer.Play(song, false);
    sequencer.Render(left, right);

    const auto size = static_cast<std::int64_t>(frames * bytesAFrame);
    ByteWriter wave;
    wave.Text("RIFF", 4).U32(size + 36).Text("WAVE", 4);
    wave.Text("fmt ", 4).U32(16).U16(1).U16(channels).U32(rate).U32(rate * bytesAFrame).U16(bytesAFrame).U16(16);
    wave.Text("data", 4).U32(size);
    for (std::size_t i = 0; i < frames; i++) {
        for (const float sample : {left[i], right[i]})
            wave.U16(std::lround(std::clamp(sample, -1.f, 1.f) * 32767));
    }
    return wave.Take();
}
} // namespace

COMMAND(Sound, "sound", "FOLDER NUMBER (OUT.mid | OUT.wav)", "writes a sound or a song for other players")
{
    if (arguments.size() != 3)
        throw Tools::WrongUse();
    const auto sound =
        ResourceProviderFactory::CreateResourceProvider(arguments[0])->GetResource<AudioResource>(arguments[1]);
    const auto version = sound->Variants.find(UsualCard);
    if (version == sound->Variants.end())
        throw Errors::NotFound(fmt::format("Sound {} has no version for card {}.", sound->Id, UsualCard));
    const auto& [midi, wave, flags] = version->second;
    const std::string extension = Lower(Path(arguments[2]).extension().string());
    if (extension == ".wav" && wave)
        WriteFile(arguments[2], *wave);
    else if (!midi)
        throw Errors::NotFound(fmt::format("Sound {} has no notes, only a sample; name a .wav file.", sound->Id));
    else
        WriteFile(arguments[2], extension == ".wav" ? Render(*midi) : *midi);
    return 0;
}
