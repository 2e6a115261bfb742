/*
 * Writes one sound of the game to a file, as notes or as a wave. The command picks a payload for
 * the card and, unless the name ends in .wav, writes its notes unchanged. Otherwise Render turns
 * the payload into stereo floats, preferring a sample to notes, and WaveOf packs them as 16-bit
 * PCM. The header, the rendering and the printed length share Rate, so they agree.
 */
#include "engine/base/ByteWriter.hpp"
#include "engine/base/Errors.hpp"
#include "engine/base/Files.hpp"
#include "engine/base/Text.hpp"
#include "game/audio/SoundBank.hpp"
#include "game/audio/SoundBenchRender.hpp"
#include "game/resources/ResourceProviderFactory.hpp"
#include "tools/dev/Command.hpp"

using namespace Quillmere;

namespace {
constexpr int Rate = 44100;

Data WaveOf(std::span<const float> stereo)
{
    constexpr int channels = 2, bytesAFrame = 4;
    // The span already counts both channels, so only the two bytes a sample are left to multiply:
    // one second is 88200 floats and 176400 bytes.
    const auto size = static_cast<std::int64_t>(stereo.size() * 2);
    ByteWriter wave;
    // The 36 is what follows this size field besides the samples: 4 for WAVE, 24 for the format
    // chunk and 8 for the data header.
    wave.Text("RIFF", 4).U32(size + 36).Text("WAVE", 4);
    wave.Text("fmt ", 4).U32(16).U16(1).U16(channels).U32(Rate).U32(Rate * bytesAFrame).U16(bytesAFrame).U16(16);
    wave.Text("data", 4).U32(size);
    // A sample beyond full loudness would not fit in 16 bits, so it is clamped before scaling: 1.5
    // becomes 32767 and -1.5 becomes -32767.
    for (const float sample : stereo)
        wave.U16(std::lround(std::clamp(sample, -1.f, 1.f) * 32767));
    return wave.Take();
}

// Needs a payload with a sample or notes; the command has already thrown when both are absent.
std::vector<float> Render(const SfxPayload& payload)
{
    if (payload.Wav) {
        if (auto sound = SoundBenchRender::DecodeWav(*payload.Wav, Rate))
            return *std::move(sound);
        throw Errors::InvalidData("The sample can't be read.");
    }
    constexpr float longest = 600;
    const auto font = SoundBank::FontOrNull();
    if (!font)
        throw Errors::NotFound("There is no sound bank to play notes with.");
    return SoundBenchRender::RenderMidi(font, *payload.Midi, Rate, {.MaxSeconds = longest});
}
} // namespace

COMMAND(Sound, "sound", "FOLDER NUMBER (OUT.mid | OUT.wav) [CARD]",
        "writes a sound or a song as the game plays it, or as an old sound card did: 0, 7, 12, 18 or 19")
{
    if (arguments.size() < 3 || arguments.size() > 4)
        throw Tools::WrongUse();
    const int card = arguments.size() == 4 ? ParseInt(arguments[3]) : SoundBenchRender::GamesChoice;
    const bool wantsWave = Lower(Path(arguments[2]).extension().string()) == ".wav";
    const auto sound =
        ResourceProviderFactory::CreateResourceProvider(arguments[0])->GetResource<AudioResource>(arguments[1]);
    const SfxPayload payload = SoundBenchRender::Payload(*sound, card, wantsWave);
    if (!payload.Wav && !payload.Midi)
        throw Errors::NotFound(fmt::format("Sound {} has nothing to play for this card.", sound->Id));
    if (!wantsWave && !payload.Midi)
        throw Errors::NotFound(fmt::format("Sound {} has no notes, only a sample; name a .wav file.", sound->Id));
    if (!wantsWave) {
        WriteFile(arguments[2], *payload.Midi);
        return 0;
    }
    const std::vector<float> rendered = Render(payload);
    // Halved because two floats make one stereo frame: 882000 floats are 10.0 s.
    fmt::print("{:.1f} s, loudest {:.2f}\n", static_cast<double>(rendered.size()) / 2 / Rate,
               SoundBenchRender::Peak(rendered));
    WriteFile(arguments[2], WaveOf(rendered));
    return 0;
}
