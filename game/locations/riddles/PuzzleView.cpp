/*
 * Builds the wheels and the riddle on the stage, rolls a wheel when it turns and swaps all letters
 * for readable ones. AddWheel has to come before Turn or PlaceOf for a column. Letters are
 * measured and written by whatever _letters holds, so replacing that pointer changes sizes and
 * places along with the glyphs. A wheel's Shown is its current layer, while an older one may still
 * be rolling or dissolving.
 */
#include "game/locations/riddles/PuzzleView.hpp"

#include "engine/base/Random.hpp"
#include "engine/tasks/FrameLoop.hpp"
#include "engine/ui/Inert.hpp"
#include "game/assets/PaletteColors.hpp"
#include "game/locations/rules/CipherPuzzleLayout.hpp"
#include "game/records/FontResource.hpp"

namespace Quillmere {

PuzzleView::PuzzleView(Ui::ElementPtr stage, const PuzzleFiles& files)
    : _stage(std::move(stage)), _palette(files.Palette),
      _letters(std::make_shared<CarvedLetters>(files.Unreadable, files.Palette)),
      _readable(std::make_shared<CarvedLetters>(files.Readable, files.Palette))
{
}

static Ui::ElementPtr MakeBox(int column, const Rect& place, const PaletteResource* palette)
{
    constexpr int face = 119, top = 22, left = 65, right = 177, bottom = 209;
    const auto ink = [palette](int pen) { return PaletteColors::ResolvePen(palette, pen, Ui::Transparent); };
    const auto box = Ui::Inert(fmt::format("puzzle_wheel_{}", column));
    // The hidden overflow cuts off letters that roll in from above or out below the box.
    PlaceAt(*box, place)
        .Overflow(Ui::Overflow::Hidden)
        .BackgroundColor(ink(face))
        .BorderLeftWidth(Ui::Px(CipherPuzzleLayout::Bevel.x))
        .BorderRightWidth(Ui::Px(CipherPuzzleLayout::Bevel.x))
        .BorderTopWidth(Ui::Px(CipherPuzzleLayout::Bevel.y))
        .BorderBottomWidth(Ui::Px(CipherPuzzleLayout::Bevel.y))
        .BorderTopColor(ink(top))
        .BorderLeftColor(ink(left))
        .BorderRightColor(ink(right))
        .BorderBottomColor(ink(bottom));
    return box;
}

Rect PuzzleView::BoxOf(int column) const
{
    return CipherPuzzleLayout::ColumnBox(column, _columns, CipherPuzzleLayout::GlyphBox(_letters->Font()));
}

void PuzzleView::AddWheel(int column, int columns, char32_t letter)
{
    // BoxOf centres the row of wheels by this count, so it has to be set first.
    _columns = columns;
    const Rect place = BoxOf(column);
    Wheel wheel{MakeBox(column, place, _palette.get()), place, letter, nullptr};
    wheel.Shown = Write(wheel);
    _stage->Add(wheel.Box);
    _wheels.insert_or_assign(column, std::move(wheel));
}

void PuzzleView::AddRiddle(std::u32string text, const Rect& area)
{
    _riddle = std::move(text);
    _riddleArea = area;
    _riddleShown = _letters->Write(_letters->Centered(_riddle, area));
    _stage->Add(_riddleShown);
}

Ui::ElementPtr PuzzleView::Write(const Wheel& wheel) const
{
    const std::u32string letter(1, wheel.Letter);
    const Vec2 corner =
        CipherPuzzleLayout::GlyphCorner({0, 0, wheel.Place.width, wheel.Place.height}, _letters->SizeOf(letter));
    // The layer's corner lies inside the rim, so the rim is taken off. In a box 100 wide, a letter
    // 40 wide gets x = 50 - 20 + 1 - 5 = 26.
    const Ui::ElementPtr layer = _letters->Write({{letter, corner - CipherPuzzleLayout::Bevel}});
    wheel.Box->Add(layer);
    return layer;
}

void PuzzleView::Turn(int column, char32_t letter)
{
    Wheel& wheel = _wheels.at(column);
    // Emptying the box also stops a roll still under way: its arriving letter loses its parent,
    // which ends the loop in RollAsync.
    wheel.Box->Clear();
    // Write reads the wheel's Letter, so the old letter has to be written before the new one is
    // stored.
    const Ui::ElementPtr falling = Write(wheel);
    wheel.Letter = letter;
    wheel.Shown = Write(wheel);
    Forget(RollAsync(falling, wheel.Shown));
}

Task<> PuzzleView::RollAsync(Ui::ElementPtr falling, Ui::ElementPtr arriving) const
{
    const FontResource& font = _letters->Font();
    // The two extra rows make room for the edges above and below a letter. For a Height of 20 the
    // new letter moves from -22 to 0 while the old one moves from 0 to 22, one of the font's
    // pixels each frame.
    const int travel = font.Height + 2;
    const auto down = [&font](int pixels) { return Ui::Px(static_cast<float>(pixels * font.PixelHeight)); };
    for (int pixel = 0; pixel <= travel && arriving->Parent(); pixel++) {
        falling->Style().Translate(Ui::Px(0), down(pixel));
        arriving->Style().Translate(Ui::Px(0), down(pixel - travel));
        co_await NextUpdate();
    }
    falling->Remove();
}

Task<> PuzzleView::BecomeReadableAsync()
{
    constexpr double seconds = 0.6;
    struct Piece {
        Ui::ElementPtr Old, New; // Old is null where the unreadable text was shorter
    };
    std::vector<Piece> pieces;
    std::vector<Ui::ElementPtr> outgoing;
    const auto replace = [&](Ui::ElementPtr& shown, const Ui::ElementPtr& by) {
        const auto before = shown->Children(), after = by->Children();
        // Old and new elements pair up by index. Surplus old ones get no piece and stay visible
        // until their layer is removed at the end.
        for (std::size_t i = 0; i < after.size(); i++) {
            after[i]->Style().Visibility(Ui::Visibility::Hidden);
            pieces.push_back({i < before.size() ? before[i] : nullptr, after[i]});
        }
        outgoing.push_back(std::exchange(shown, by));
    };
    // Has to come first, as BoxOf, Write and Centered below must measure with the readable font.
    // All places change before the first wait, so PlaceOf is already right while the letters
    // dissolve.
    _letters = _readable;
    for (auto& [column, wheel] : _wheels) {
        wheel.Place = BoxOf(column);
        PlaceAt(*wheel.Box, wheel.Place);
        replace(wheel.Shown, Write(wheel));
    }
    if (_riddleShown) {
        const Ui::ElementPtr riddle = _letters->Write(_letters->Centered(_riddle, _riddleArea));
        _stage->Add(riddle);
        replace(_riddleShown, riddle);
    }

    // Shuffles the pieces; a letter's edges and face are separate pieces, so they change at
    // different moments.
    for (std::size_t last = pieces.size(); last > 1; last--)
        std::swap(pieces[last - 1], pieces[EngineRandom().Next(static_cast<int>(last))]);
    const double start = FrameLoop::Current().Now().realSeconds;
    for (std::size_t changed = 0; changed < pieces.size();) {
        co_await NextUpdate();
        const double passed = std::min((FrameLoop::Current().Now().realSeconds - start) / seconds, 1.0);
        // After 0.3 of the 0.6 seconds half the pieces are due, 45 of 90. The cap at 1.0 lets a
        // late frame finish all the rest.
        for (; static_cast<double>(changed) < passed * static_cast<double>(pieces.size()); changed++) {
            pieces[changed].New->Style().Visibility(Ui::Unset);
            if (pieces[changed].Old)
                pieces[changed].Old->Style().Visibility(Ui::Visibility::Hidden);
        }
    }
    for (const Ui::ElementPtr& layer : outgoing)
        layer->Remove();
}

} // namespace Quillmere
