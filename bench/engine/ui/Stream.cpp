/*
 * Times the steps that bring a user interface to the screen: turning laid-out elements into
 * vertices, sending these to the renderer, and measuring wrapped text. BusyScreen builds and lays
 * out its panel once, so the two drawing benchmarks start from finished boxes.
 */
#include "engine/graphics/Renderer.hpp"
#include "engine/ui/Panel.hpp"
#include "engine/ui/drawing/ElementDrawing.hpp"
#include "engine/ui/widgets/Label.hpp"

#include <benchmark/benchmark.h>

using namespace Quillmere;
using namespace Quillmere::Ui;

namespace {
/// 500 elements, 200 of them wrapped texts of 60 letters: a busy screen.
struct BusyScreen {
    BusyScreen()
    {
        const auto document = panel.Open("busy", 0);
        for (int i = 0; i < 100; i++) {
            const auto row = std::make_shared<Element>();
            row->Style().Position(Position::Absolute).Width(Px(150)).Height(Px(110));
            // A grid of ten by ten that fills the 1600 by 1200 of the stream. Row 37, for example,
            // lies at left 7 × 160 = 1120 and top 3 × 120 = 360.
            row->Style().Left(Px(static_cast<float>(i % 10) * 160)).Top(Px(static_cast<float>(i / 10) * 120));
            row->Style().BackgroundColor(Rgba{0.2f, 0.2f, 0.3f, 1}).BorderWidth(Px(5)).BorderColor(White);
            document->Add(row);
            for (int k = 0; k < 4; k++) {
                // Even numbers give texts and odd ones thin bars, two of each in a row. The common
                // type is a pointer to Element, hence the cast below.
                const auto label = k % 2 == 0 ? std::make_shared<Label>() : std::make_shared<Element>();
                if (const auto text = std::dynamic_pointer_cast<Label>(label))
                    text->SetText("A lantern, a coil of rope and two bits of flint, all damp...");
                else
                    label->Style().Height(Px(4)).BackgroundColor(White);
                label->Style().FontSize(Px(16)).FlexShrink(0);
                row->Add(label);
            }
        }
        panel.Update();
    }

    Panel panel;
};

void VertexStream(benchmark::State& state)
{
    BusyScreen screen;
    Atlas atlas;
    DrawList list(atlas);
    for (auto _ : state) {
        list.Stream().Begin(1600, 1200);
        DrawElement(list, screen.panel.Root(), {});
    }
    // Begin opens every round, so these counts describe the stream of the last round and not a
    // sum.
    state.counters["vertices"] = static_cast<double>(list.Stream().Screen().vertices.size());
    state.counters["batches"] = static_cast<double>(list.Stream().Screen().batches.size());
}
BENCHMARK(VertexStream)->Unit(benchmark::kMicrosecond);

/// Uses a small screen, since filling pixels is the GPU's work and would cost processor time here.
void SendStream(benchmark::State& state)
{
    BusyScreen screen;
    Atlas atlas;
    DrawList list(atlas);
    // Filled once before the loop, so that drawing the elements isn't part of the timing.
    list.Stream().Begin(1600, 1200);
    DrawElement(list, screen.panel.Root(), {});
    Renderer renderer(16, 12);
    for (auto _ : state)
        list.Stream().Send(renderer);
}
BENCHMARK(SendStream)->Unit(benchmark::kMicrosecond);

/// Measures 200 texts, as the first layout does.
void MeasureTexts(benchmark::State& state)
{
    const Panel panel;
    const TextRun runs[] = {{"A lantern, a coil of rope and two bits of flint, all damp..."}};
    const TextStyle style{panel.FindFont(""), panel.LastFace(), 16};
    for (auto _ : state) {
        // A new TextLayout for each text, so no layout object is reused. The width of 140 is a
        // row's 150 less two borders of 5.
        for (int i = 0; i < 200; i++)
            benchmark::DoNotOptimize(TextLayout(runs, style).Height(140));
    }
}
BENCHMARK(MeasureTexts)->Unit(benchmark::kMicrosecond);
} // namespace
