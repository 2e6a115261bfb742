/*
 * Times the decoding of packed pictures, single screens as well as a set of 27. The files are
 * drawn and encoded before the loop, so that only the extractors are measured.
 */
#include "sample/writer/Pictures.hpp"
#include "game/resources/BitmapExtractor.hpp"
#include "game/resources/ScreenExtractor.hpp"

#include <benchmark/benchmark.h>

using namespace Quillmere;

namespace {
Sample::Picture Draw(int width, int height, int pens)
{
    Sample::Picture picture(width, height);
    for (int y = 0; y < height; y++) {
        // Mixes blocks of 23 by 17 pixels with a fine pattern, so that neighbours often differ: at
        // x 23, y 17 it is 1 + 1 + 391 % 3, which is pen 3.
        for (int x = 0; x < width; x++)
            picture.Set(x, y, static_cast<Sample::Pen>((x / 23 + y / 17 + x * y % 3) % pens));
    }
    return picture;
}

/// A full-screen picture from its packed bytes to canonical pixels.
void DecodeScreen(benchmark::State& state, int width, int height, int pens)
{
    const Data file = Sample::EncodeScreen(Draw(width, height, pens));
    for (auto _ : state) {
        // Each pass reads from a new stream, as the last one has been read already.
        Stream stream = Stream::Over(file);
        benchmark::DoNotOptimize(ScreenExtractor::Extract("FRAME.SCX", stream));
    }
}

void DecodeSet(benchmark::State& state)
{
    const Data file = Sample::EncodeImageSet(
        std::vector<Sample::SetPicture>(27, {.picture = Draw(40, 52, 256), .packed = true}), Sample::SetPacking::Lzss);
    for (auto _ : state) {
        Stream stream = Stream::Over(file);
        benchmark::DoNotOptimize(BitmapExtractor::Extract("MOT0.BMX", stream));
    }
}
} // namespace

BENCHMARK_CAPTURE(DecodeScreen, Vga, 320, 200, 256)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(DecodeScreen, Ega, 640, 350, 16)->Unit(benchmark::kMillisecond);
BENCHMARK(DecodeSet)->Unit(benchmark::kMillisecond);
