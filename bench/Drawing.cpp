/*
 * Measures the drawing of one indexed picture, upright and skewed, onto a surface of 1600 by 1200
 * that is made for this benchmark alone. One pixel is read back in each pass, so the time includes
 * the GPU's work and not only the handing over of commands.
 */
#include "game/assets/drawing/Drawing.hpp"

#include "engine/graphics/Canvas.hpp"
#include "game/assets/IndexedTexture.hpp"

#include <benchmark/benchmark.h>

using namespace Quillmere;

namespace {
class Surface final : public IDrawingSurface {
public:
    Target& CurrentIndexedBuffer() const override { return _indexed; }
    Target& CurrentDirectBuffer() const override { return _direct; }
    // The method hides the type of the same name, hence the namespace.
    Quillmere::ClipArea ClipArea() const override { return {}; }
    Vec2 ScaleFromOriginal() const override { return {1, 1}; }
    const std::vector<Rgba>& CurrentPalette() const override { return _palette; }

private:
    // Mutable because const methods hand these targets out for drawing.
    mutable Target _indexed{"pens", 1600, 1200}, _direct{"colours", 1600, 1200};
    std::vector<Rgba> _palette;
};

/// One person of an animation, with the lines that it writes to the log.
void DrawPerson(benchmark::State& state, float skew)
{
    IndexedTexture person(
        std::make_shared<Texture>("person", Image{200, 360, std::vector<Pixel>(200 * 360, {9, 0, 0, 255})}),
        {0.125f, 0.3f});
    person.IsIndexed = true;
    const Surface to;
    for (auto _ : state) {
        Drawing::DrawImageWithSkew(person, 100, 100, Orientation::Normal, {1, 1}, skew, skew, to);
        benchmark::DoNotOptimize(to.CurrentIndexedBuffer().Read(Rect{0, 0, 1, 1}));
    }
}
} // namespace

BENCHMARK_CAPTURE(DrawPerson, upright, 0)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(DrawPerson, skewed, -20)->Unit(benchmark::kMicrosecond);
