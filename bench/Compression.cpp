/*
 * Compares the game's old packing methods with zlib on a drawn screen of 64,000 bytes. Unpack
 * times one method; Inflate times zlib on a screen that is given more specks until zlib gains no
 * more than that method does. Both report the speed in unpacked bytes and the ratio, so that the
 * two can be set side by side.
 */
#include "game/resources/Compression.hpp"
#include "engine/base/Errors.hpp"
#include "engine/base/Random.hpp"
#include "sample/writer/Compression.hpp"

#include <benchmark/benchmark.h>
#include <zlib.h>

using namespace Quillmere;

namespace {
/// A picture of flat shapes, 320 by 200, where so many of a thousand pixels are specks of other pens.
Data DrawScreen(int specks)
{
    // The fixed seed gives the same screen for the same number of specks.
    Random random(1);
    Data screen(320 * 200);
    for (std::size_t i = 0; i < screen.size(); i++) {
        // Blocks 23 wide and 17 high, whose pens change along both directions: the pixel at 50, 40
        // is in column 2 and row 2, which gives shape 4 and pen 20.
        const std::size_t shape = i % 320 / 23 + i / 320 / 17;
        screen[i] = static_cast<std::byte>(random.Next(1000) < specks ? random.Next(256) : 16 + shape % 8);
    }
    return screen;
}

double Ratio(const Data& unpacked, const Data& packed)
{
    return static_cast<double>(unpacked.size()) / static_cast<double>(packed.size());
}

Data Deflated(const Data& data)
{
    // The bound is the most that compress can need; the call then sets `size` to what it used.
    uLongf size = compressBound(data.size());
    Data packed(size);
    compress(reinterpret_cast<Bytef*>(packed.data()), &size, reinterpret_cast<const Bytef*>(data.data()), data.size());
    packed.resize(size);
    return packed;
}

void Report(benchmark::State& state, const Data& unpacked, const Data& packed)
{
    state.SetBytesProcessed(state.iterations() * static_cast<std::int64_t>(unpacked.size()));
    state.counters["ratio"] = Ratio(unpacked, packed);
}

void Unpack(benchmark::State& state, CompressionType type)
{
    const Data screen = DrawScreen(static_cast<int>(state.range(0)));
    // The cast holds only while both enumerations give a method the same number.
    const Data packed = Sample::Pack(static_cast<Sample::Packing>(type), screen);
    if (Decompress(type, packed, packed.size()) != screen)
        throw Errors::InvalidData();
    for (auto _ : state)
        benchmark::DoNotOptimize(Decompress(type, packed, packed.size()));
    Report(state, screen, packed);
}

/// For comparison: zlib with a screen that has more specks, until it packs no better than the old methods.
void Inflate(benchmark::State& state, CompressionType type)
{
    int specks = static_cast<int>(state.range(0));
    Data screen = DrawScreen(specks);
    const double ratio = Ratio(screen, Sample::Pack(static_cast<Sample::Packing>(type), screen));
    Data packed = Deflated(screen);
    // The first pass draws the same screen again, each later one with one more speck in a
    // thousand. At 1,000 there is nothing left to add.
    for (; Ratio(screen, packed) > ratio && specks < 1000; specks++) {
        screen = DrawScreen(specks);
        packed = Deflated(screen);
    }
    for (auto _ : state) {
        Data unpacked(screen.size());
        // uncompress reads the room from `size` and writes the length back, so it is set anew each
        // time.
        uLongf size = unpacked.size();
        uncompress(reinterpret_cast<Bytef*>(unpacked.data()), &size, reinterpret_cast<const Bytef*>(packed.data()),
                   packed.size());
        benchmark::DoNotOptimize(unpacked);
    }
    Report(state, screen, packed);
}
} // namespace

// The arguments are specks in a thousand: none, 3% and 20%.
BENCHMARK_CAPTURE(Unpack, Rle, CompressionType::Rle)->Arg(0)->Arg(30)->Arg(200);
BENCHMARK_CAPTURE(Inflate, LikeRle, CompressionType::Rle)->Arg(0)->Arg(30)->Arg(200);
BENCHMARK_CAPTURE(Unpack, Lzw, CompressionType::Lzw)->Arg(0)->Arg(30)->Arg(200);
BENCHMARK_CAPTURE(Inflate, LikeLzw, CompressionType::Lzw)->Arg(0)->Arg(30)->Arg(200);
BENCHMARK_CAPTURE(Unpack, Lzss, CompressionType::Lzss)->Arg(0)->Arg(30)->Arg(200);
BENCHMARK_CAPTURE(Inflate, LikeLzss, CompressionType::Lzss)->Arg(0)->Arg(30)->Arg(200);
