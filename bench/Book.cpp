/*
 * Measures three costly moments of a book on screen: a page that appears, a page that turns and
 * the search for a picture's edges. The first two share Leaf, which shows a page in a headless
 * game before the timing starts, and then draw a frame in each pass. The third works on a made
 * picture and needs no game.
 */
#include "engine/graphics/Renderer.hpp"
#include "engine/ui/drawing/Painter.hpp"
#include "game/assets/IResourceProviderService.hpp"
#include "game/cutscenes/book/BookSpreadBackdrop.hpp"
#include "game/cutscenes/book/BookView.hpp"
#include "game/cutscenes/book/PageEdges.hpp"
#include "game/cutscenes/book/PaintedTurn.hpp"
#include "game/options/GameOptions.hpp"
#include "game/ui/framework/letters/GameFonts.hpp"
#include "tests/support/HeadlessGame.hpp"

#include <benchmark/benchmark.h>

using namespace Quillmere;

namespace {
template <class T>
std::shared_ptr<const T> Load(HeadlessGame& game, const char* key)
{
    return game.services.Get<IResourceProviderService>().Load<const T>(key);
}

/// The fullest page of a book, again and again.
class Leaf {
public:
    Leaf()
    {
        GameOptions::Enhanced.Set(true);
        const auto book = Load<BookResource>(_game, "C11.BOK");
        _page = book->Pages.at(1);
        _parchment = Load<Sprite>(_game, "BOOK.SCX");
        _game.Finish(_view->ShowAsync(false));
        Show();
        _game.Frames(3);
    }

    void Show()
    {
        // A new layout is made at each call, and the panel is updated at the end, so the caller
        // only has to draw.
        auto& fonts = _game.services.Get<GameFonts>();
        _view->ShowPage(_page, BookLayout::Of(_page, _page.Paragraphs, {}, fonts.BookFont(), fonts.GameFont()),
                        {.Palette = {Black}}, _parchment);
        _game.panel.Update();
    }

    HeadlessGame& Game() { return _game; }

private:
    // Must stay above `_view`, whose initializer takes it from this game's services.
    HeadlessGame _game;
    std::shared_ptr<BookView> _view = _game.services.Share<BookView>();
    std::shared_ptr<const Sprite> _parchment;
    Page _page;
};

/// The frame in which a page appears: it is laid out, built, styled and drawn. Must stay below 10 ms.
void BookPageShown(benchmark::State& state)
{
    Leaf leaf;
    auto& renderer = leaf.Game().services.Get<Renderer>();
    for (auto _ : state) {
        leaf.Show();
        renderer.BeginFrame();
        leaf.Game().panel.Draw(renderer);
    }
}
BENCHMARK(BookPageShown)->Unit(benchmark::kMillisecond);

/// A whole frame in the middle of a turn. Must stay below 1 ms.
void BookPageTurned(benchmark::State& state)
{
    Leaf leaf;
    HeadlessGame& game = leaf.Game();
    auto& renderer = game.services.Get<Renderer>();
    const auto& table = game.services.Get<BookSpreadBackdrop>();
    const OpenBook open = table.Open().value();
    // The screen is grabbed once, ahead of the loop. Both books of the turn are the same one, so
    // only `part` changes from frame to frame.
    const PaintedTurn turn{renderer.GrabScreen(), game.panel.Root().Layout().box, open, open, table.Crease()};
    const Ui::ElementPtr cover = game.panel.Open("turn", 12);
    float part = 0;
    // Holds `turn` and `part` by reference, so the next paint sees the new value. Both have to
    // live as long as the cover may be painted.
    cover->OnPaint([&](Ui::Painter& painter) { PaintTurn(painter, turn, part); });
    for (auto _ : state) {
        // Goes round between 0 and 1: after 33 passes it is at about 0.99, and the next gives
        // 0.02.
        part = std::fmod(part + 0.03f, 1.f);
        // The panel can't notice that `part` has changed, so the cover is marked for painting.
        cover->Repaint();
        game.panel.Update();
        renderer.BeginFrame();
        game.panel.Draw(renderer);
    }
}
BENCHMARK(BookPageTurned)->Unit(benchmark::kMillisecond);

/// Finds the edges of a page's picture, before it is first seen. Must stay below 30 ms.
void BookEdgesMeasured(benchmark::State& state, int width, int height)
{
    Image image{width, height, {}};
    // Paper with a black strip on the right: at a width of 320 the paper ends at 320 * 24 / 25 =
    // 307, which leaves 13 black columns; at 1600 it ends at 1536 and leaves 64.
    for (int i = 0; i < width * height; i++)
        image.pixels.push_back(i % width < width * 24 / 25 ? Pixel{220, 200, 160, 255} : Pixel{0, 0, 0, 255});
    const auto page = std::make_shared<Texture>("page", std::move(image));
    for (auto _ : state) {
        // New in each pass, so that nothing found in the pass before can be reused.
        PageEdges edges;
        benchmark::DoNotOptimize(edges.EdgeOf(page));
        benchmark::DoNotOptimize(edges.WithTearsOpen(page));
    }
}
BENCHMARK_CAPTURE(BookEdgesMeasured, Old, 320, 200)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(BookEdgesMeasured, OfAMod, 1600, 1200)->Unit(benchmark::kMillisecond);
} // namespace
