/*
 * Builds two kinds of sound file in memory: a SoundFont with one looped square wave, and MIDI
 * files from raw track bytes. The bank grows from the inside out, because a RIFF chunk states its
 * size before its data: Chunk writes one chunk, ListOf joins several under a list type, and
 * SquareBank wraps the lists in the outer RIFF.
 */
#include "tests/support/SquareBank.hpp"

#include "engine/base/ByteWriter.hpp"

namespace Quillmere {

static void Chunk(ByteWriter& to, std::string_view name, const Data& data)
{
    // Data of odd length get a zero byte behind them that the size doesn't count: 7 bytes take up
    // 8, but the size says 7.
    to.Text(name, 4).U32(static_cast<std::int64_t>(data.size())).Bytes(data).Zeros(data.size() % 2);
}

static Data ListOf(std::string_view name, std::initializer_list<std::pair<std::string_view, ByteWriter>> chunks)
{
    ByteWriter list;
    list.Text(name, 4);
    for (const auto& [chunk, data] : chunks)
        Chunk(list, chunk, data.Result());
    return list.Take();
}

Data SquareBank()
{
    // 44100 / 100 = 441 Hz, which the sample's header below gives to key 69.
    constexpr int period = 100; // frames, at 44100 a second
    constexpr int frames = 10 * period;
    constexpr int instrument = 41;
    constexpr int sampleId = 53;
    constexpr int loops = 54;

    ByteWriter samples;
    for (int i = 0; i < frames; i++)
        samples.U16(i % period < period / 2 ? 8000 : -8000);
    // The format wants 46 silent frames after a sample.
    samples.Zeros(46 * 2);

    ByteWriter presets, instruments, headers;
    // The tables of presets, instruments and samples each end with a closing record. Its index
    // tells where the zones of the last real one stop, here after one zone.
    presets.Text("Square", 20).U16(0).U16(0).U16(0).Zeros(12).Text("EOP", 20).U16(0).U16(0).U16(1).Zeros(12);
    instruments.Text("Square", 20).U16(0).Text("EOI", 20).U16(1);
    // The loop runs from frame 100 to frame 900. These are eight whole periods, so the wave goes
    // on without a jump.
    headers.Text("Square", 20).U32(0).U32(frames).U32(period).U32(frames - period).U32(44100);
    headers.U8(69).U8(0).U16(0).U16(1).Text("EOS", 46);

    const auto version = ByteWriter().U16(2).U16(1);
    const auto name = ByteWriter().TextAndZero("Square!");
    ByteWriter file;
    Chunk(file, "LIST", ListOf("INFO", {{"ifil", version}, {"isng", name}, {"INAM", name}}));
    Chunk(file, "LIST", ListOf("sdta", {{"smpl", samples}}));
    // The instrument's zone has two generators, so its closing bag says 2. The sample's number has
    // to be the last generator of the zone.
    Chunk(file, "LIST",
          ListOf("pdta", {{"phdr", presets},
                          {"pbag", ByteWriter().U16(0).U16(0).U16(1).U16(0)},
                          {"pmod", ByteWriter().Zeros(10)},
                          {"pgen", ByteWriter().U16(instrument).U16(0).Zeros(4)},
                          {"inst", instruments},
                          {"ibag", ByteWriter().U16(0).U16(0).U16(2).U16(0)},
                          {"imod", ByteWriter().Zeros(10)},
                          {"igen", ByteWriter().U16(loops).U16(1).U16(sampleId).U16(0).Zeros(4)},
                          {"shdr", headers}}));
    ByteWriter riff;
    // The outer size also counts the four letters of "sfbk".
    riff.Text("RIFF", 4).U32(static_cast<std::int64_t>(file.Size() + 4)).Text("sfbk", 4).Bytes(file.Result());
    return riff.Take();
}

Data SongOf(int division, std::initializer_list<std::initializer_list<int>> tracks)
{
    // Writes the top byte first: 480 in two bytes becomes 1 and 224.
    const auto highFirst = [](ByteWriter& to, std::int64_t value, int bytes) {
        while (bytes-- > 0)
            to.U8(value >> 8 * bytes & 0xFF);
    };
    ByteWriter file;
    file.Text("MThd", 4);
    highFirst(file, 6, 4);
    highFirst(file, 1, 2);
    highFirst(file, static_cast<std::int64_t>(tracks.size()), 2);
    highFirst(file, division, 2);
    for (const auto& track : tracks) {
        file.Text("MTrk", 4);
        highFirst(file, static_cast<std::int64_t>(track.size()), 4);
        // Each number is one byte and goes in as it is, so the caller also brings the delta times
        // and the end of the track.
        for (const int value : track)
            file.U8(value);
    }
    return file.Take();
}

} // namespace Quillmere
