/*
 * Draws the figure of a school and changes it into that of another. Draw replaces the shared list
 * of lines and asks for a repaint, and the paint callback strokes what the list then holds. Show
 * sets a school at once, while ChangeAsync steps through the trails of a morph by the clock. Both
 * take a new turn from _changes, which ends a morph still under way.
 */
#include "game/ui/spells/SigilView.hpp"

#include "engine/tasks/FrameLoop.hpp"
#include "engine/ui/drawing/Painter.hpp"
#include "game/assets/PaletteColors.hpp"

namespace Quillmere {

using namespace CastRingSigil;

/// Draws a line of light: faint and wide, with a bright middle.
static void StrokeLight(Ui::Painter& painter, float strength)
{
    painter.Stroke({0.85f, 0.02f, 0, 0.2f * strength}, 9, Ui::Cap::Round);
    painter.Stroke({1, 0.06f, 0.02f, 0.4f * strength}, 5, Ui::Cap::Round);
    painter.Stroke({1, 0.24f, 0.14f, 0.95f * strength}, 2.6f, Ui::Cap::Round);
}

SigilView::SigilView(Ui::Element& ground, std::shared_ptr<const PaletteResource> palette, bool glows)
    : _palette(std::move(palette)), _glows(glows)
{
    _paper->SetClass("cast-sigil");
    _paper->SetPicking(Ui::Picking::Ignore);
    _paper->Style().Position(Ui::Position::Absolute).Inset(Ui::Px(0));
    // Holds the shared list instead of this view, so a paint after the view's end still finds its
    // lines. Draw must therefore change the list's contents and not swap the list.
    _paper->OnPaint([lines = _lines, glows](Ui::Painter& painter) {
        for (const auto& [figure, color] : *lines) {
            painter.Begin();
            painter.Move(ToCanonical(figure.X[0], figure.Y[0]));
            for (std::size_t i = 1; i < VertexCount; i++)
                painter.Line(ToCanonical(figure.X[i], figure.Y[i]));
            painter.Close();
            if (glows)
                StrokeLight(painter, color.a);
            else
                painter.Stroke(color, StrokeWidth);
        }
    });
    ground.Add(_paper);
}

Rgba SigilView::InkOf(int pen) const
{
    // Only the alpha matters here, since StrokeLight brings its own reds. It rises from 1 /
    // TrailLength at the first trail pen by the same step for each further pen.
    if (_glows)
        return {1, 1, 1, static_cast<float>(pen - TrailFirstPen + 1) / TrailLength};
    return PaletteColors::ResolvePen(_palette.get(), pen, {1, 0, 0, 1});
}

void SigilView::Draw(std::vector<Lines> lines)
{
    *_lines = std::move(lines);
    _paper->Repaint();
}

void SigilView::Rest()
{
    Draw(Has(_school) ? std::vector{Lines{FigureOf(_school), InkOf(RestingPen)}} : std::vector<Lines>());
}

void SigilView::Show(int school)
{
    _changes.Next();
    _school = school;
    Rest();
}

Task<> SigilView::ChangeAsync(int school)
{
    constexpr double trailsPerSecond = 70;
    const int from = std::exchange(_school, school);
    const Turn turn = _changes.Next();
    // Without two different figures there is nothing to morph: the loop is skipped and Rest shows
    // the new school or clears the paper.
    const auto trails = Has(from) && Has(school) && from != school ? Morph(from, school) : std::vector<Trail>();
    const double start = FrameLoop::Current().Now().realSeconds;
    for (std::size_t step = 0; step < trails.size();) {
        std::vector<Lines> lines;
        // The number of lines so far picks the pen, so the figures of a trail get successive pens.
        for (const Figure& figure : trails[step])
            lines.push_back({figure, InkOf(TrailFirstPen + static_cast<int>(lines.size()))});
        Draw(std::move(lines));
        co_await NextUpdate();
        // A later call already owns _school and the paper, and going on would draw over its
        // figure.
        if (!turn.IsCurrent())
            co_return;
        step = static_cast<std::size_t>((FrameLoop::Current().Now().realSeconds - start) * trailsPerSecond);
    }
    Rest();
}

} // namespace Quillmere
