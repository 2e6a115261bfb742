/*
 * Reads WAVE files into samples from -1 to just under 1. Decode checks the header, ReadChunks
 * gathers the format and a view of the samples, and Decode converts these only if both are usable.
 * The view points into the file's bytes, so nothing is copied before the conversion.
 */
#include "game/audio/rules/WavePcm.hpp"

#include "engine/base/BinaryReader.hpp"

namespace Quillmere {

namespace {

struct WaveFile {
    int channels = 0;
    std::int32_t rate = 0;
    int bits = 0;
    std::optional<std::span<const std::byte>> data;
};

std::string_view TagAt(std::span<const std::byte> file, std::size_t place)
{
    return {reinterpret_cast<const char*>(file.data()) + place, 4};
}

/// Of several chunks of one kind the last counts.
WaveFile ReadChunks(std::span<const std::byte> file)
{
    constexpr std::size_t header = 8;
    WaveFile wave;
    Stream stream = Stream::Over(file);
    BinaryReader reader(stream);
    // The first chunk comes after "RIFF", the file's size and "WAVE", 12 bytes in all.
    for (std::size_t start = 12; start + header <= file.size();) {
        stream.Seek(static_cast<std::int64_t>(start + 4));
        const std::int32_t size = reader.I32();
        // A size beyond the end of the file stops the walk. What earlier chunks gave is kept.
        if (size < 0 || size > reader.Left())
            break;
        const std::string_view tag = TagAt(file, start);
        if (tag == "fmt " && size >= 16) {
            reader.U16(); // the encoding, which is practically always plain samples
            wave.channels = reader.U16();
            wave.rate = reader.I32();
            // Bytes per second and per frame, which follow from the other fields.
            reader.Skip(6);
            wave.bits = reader.U16();
        } else if (tag == "data") {
            wave.data = file.subspan(start + header, static_cast<std::size_t>(size));
        }
        // Chunks start at even places: one of 5 bytes takes 8 + 5 + 1 = 14.
        start += header + static_cast<std::size_t>(size) + size % 2;
    }
    return wave;
}

std::vector<float> Samples8(std::span<const std::byte> data)
{
    std::vector<float> samples;
    // 8-bit samples are unsigned with silence at 128: 0 gives -1, 255 gives about 0.99.
    for (const std::byte b : data)
        samples.push_back(static_cast<float>(std::to_integer<int>(b) - 128) / 128);
    return samples;
}

std::vector<float> Samples16(std::span<const std::byte> data)
{
    // An odd byte at the end is ignored. These samples are signed, so silence is 0.
    std::vector<float> samples(data.size() / 2);
    Stream stream = Stream::Over(data);
    BinaryReader reader(stream);
    for (float& sample : samples)
        sample = static_cast<float>(reader.I16()) / 32768;
    return samples;
}

} // namespace

std::optional<WavePcm::Pcm> WavePcm::Decode(std::span<const std::byte> file)
{
    // 12 bytes of file header and 8 of a first chunk's header are the least that can be read.
    if (file.size() < 20 || TagAt(file, 0) != "RIFF" || TagAt(file, 8) != "WAVE")
        return {};
    const WaveFile wave = ReadChunks(file);
    if (!wave.data || wave.channels <= 0 || wave.rate <= 0 || (wave.bits != 8 && wave.bits != 16))
        return {};
    return Pcm{wave.bits == 8 ? Samples8(*wave.data) : Samples16(*wave.data), wave.channels, wave.rate};
}

} // namespace Quillmere
