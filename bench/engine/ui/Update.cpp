/*
 * Times the life of a panel's page: making its elements, resolving their styles, laying them out,
 * then quiet frames and finding the element at a point. MakePage builds the same page of cards for
 * all of them, and Screen supplies an open document and a long style sheet. Work that belongs to
 * another phase is done before the loop or while the clock is paused.
 */
#include "engine/ui/Panel.hpp"
#include "engine/ui/style/StyleSheet.hpp"
#include "engine/ui/widgets/Label.hpp"

#include <benchmark/benchmark.h>

using namespace Quillmere;
using namespace Quillmere::Ui;

namespace {

/// A sheet as long as that of the whole game.
std::shared_ptr<const StyleSheet> LongSheet()
{
    std::string text = "Label { white-space: normal; color: #eeddcc }"
                       ".page { flex-direction: row; flex-wrap: wrap; padding: 10px }"
                       ".card { width: 150px; margin: 4px; padding: 4px; border-width: 2px }"
                       ".card:hover { background-color: #ffffff20 }"
                       ".title { font-size: 20px } .note { font-size: 14px; margin: 2px 0 }"
                       ".line { height: 3px; background-color: #ffffff }";
    // No element of MakePage has one of these classes, so the rules only add to what has to be
    // searched. For i = 7 the text is ".other7 { color: #112233; left: 7px; flex-grow: 1 }".
    for (int i = 0; i < 300; ++i)
        text += fmt::format(".other{} {{ color: #112233; left: {}px; flex-grow: 1 }}", i, i);
    return StyleSheet::Parse(text, "bench.css");
}

/// 1 + 99 × 5 elements, 198 of them texts that wrap.
ElementPtr MakePage()
{
    const auto page = std::make_shared<Element>("page");
    page->SetClass("page");
    for (int i = 0; i < 99; ++i) {
        const auto card = std::make_shared<Element>(fmt::format("card_{}", i));
        card->SetClass("card");
        card->Style().FlexShrink(0).BorderColor(White);
        // Each card gets a handler of its own, so the cost of storing one is part of making a
        // page.
        card->OnClick([i](Click&) { benchmark::DoNotOptimize(i); });
        const auto title = std::make_shared<Label>(), note = std::make_shared<Label>();
        title->SetClass("title");
        title->SetText("Rope and lantern");
        note->SetClass("note");
        note->SetText("Two bits of flint, all of it damp, and a tin of oil");
        card->Add(title);
        card->Add(note);
        for (int k = 0; k < 2; ++k) {
            const auto line = std::make_shared<Element>();
            line->SetClass("line");
            line->Style().Width(Percent(50));
            card->Add(line);
        }
        page->Add(card);
    }
    return page;
}

struct Screen {
    // Stands above document, which is opened from it while the members are initialized. The sheet
    // follows in the constructor's body, when the document is already open.
    Panel panel;
    ElementPtr document = panel.Open("screen", 0);

    Screen() { panel.AddSheet(LongSheet()); }
};

void Make(benchmark::State& state)
{
    // The page is dropped at the end of the statement, so freeing its elements is timed as well.
    for (auto _ : state)
        benchmark::DoNotOptimize(MakePage());
}
BENCHMARK(Make)->Unit(benchmark::kMicrosecond);

void Styles(benchmark::State& state)
{
    Screen screen;
    const auto page = MakePage();
    for (auto _ : state) {
        state.PauseTiming();
        // The same page leaves the document and comes back, so no round pays for making elements.
        // In the first round it has no parent yet.
        page->Remove();
        screen.document->Add(page);
        state.ResumeTiming();
        // Asks 99 × 4 = 396 elements for their styles. The cards themselves aren't asked directly.
        for (const ElementPtr& card : page->Children())
            for (const ElementPtr& child : card->Children())
                benchmark::DoNotOptimize(child->Resolved());
    }
}
BENCHMARK(Styles)->Unit(benchmark::kMicrosecond);

/// Styles and lays out a new page, whose texts are measured for the first time.
void FirstUpdate(benchmark::State& state)
{
    Screen screen;
    for (auto _ : state) {
        state.PauseTiming();
        // Dropping the old page and building the new one both happen while the clock is paused.
        screen.document->Clear();
        screen.document->Add(MakePage());
        state.ResumeTiming();
        screen.panel.Update();
    }
}
BENCHMARK(FirstUpdate)->Unit(benchmark::kMicrosecond);

/// Every box gets another width, so every text is wrapped anew.
void LayoutRound(benchmark::State& state)
{
    Screen screen;
    const auto page = MakePage();
    screen.document->Add(page);
    screen.panel.Update();
    float width = 150;
    for (auto _ : state) {
        state.PauseTiming();
        // Starts with 151, climbs to 201 and falls back to 150, so two rounds in a row never have
        // the same width.
        width = width > 200 ? 150 : width + 1;
        for (const ElementPtr& card : page->Children())
            card->Style().Width(Px(width));
        // Resolves the cards' changed styles before the clock runs, which leaves the layout to the
        // timed Update. It's a loop of its own so that all widths are set first.
        for (const ElementPtr& card : page->Children())
            card->Resolved();
        state.ResumeTiming();
        screen.panel.Update();
    }
}
BENCHMARK(LayoutRound)->Unit(benchmark::kMicrosecond);

void QuietFrame(benchmark::State& state)
{
    Screen screen;
    screen.document->Add(MakePage());
    screen.panel.Update();
    for (auto _ : state) {
        // Nothing changes between rounds, and the first styling and layout were done above. What
        // remains is the cost of a frame with nothing to do.
        screen.panel.RunTimers(1 / 60.0);
        screen.panel.Update();
    }
}
BENCHMARK(QuietFrame)->Unit(benchmark::kNanosecond);

void Pick(benchmark::State& state)
{
    Screen screen;
    screen.document->Add(MakePage());
    // Gives the elements their boxes, without which there would be nothing to find at the point.
    screen.panel.Update();
    for (auto _ : state)
        benchmark::DoNotOptimize(screen.panel.Pick({800, 600}));
}
BENCHMARK(Pick)->Unit(benchmark::kMicrosecond);

void MakePanel(benchmark::State& state)
{
    for (auto _ : state)
        Panel();
}
BENCHMARK(MakePanel)->Unit(benchmark::kMicrosecond);

} // namespace
