/*
 * Keeps what an element's paint function recorded and replays it at each drawing. Repaint marks
 * the record as old; Draw also compares the element's size and colours with those of the last run,
 * and runs the function again only if something differs.
 */
#include "engine/ui/drawing/Painting.hpp"

#include "engine/base/Log.hpp"
#include "engine/ui/HoldsItself.hpp"

namespace Quillmere::Ui {

namespace {
void Note(std::vector<float>& seen, const Rgba& color)
{
    seen.insert(seen.end(), {color.r, color.g, color.b, color.a});
}

template <class T>
void Note(std::vector<float>&, const T&)
{
    // Only colours make a painting old.
}

std::vector<float> Seen(const Element& element)
{
    const Rect& box = element.Layout().box;
    const ResolvedStyle& look = element.Resolved();
    std::vector<float> seen{box.width, box.height};
#define PROPERTY(Accessor, field, ...) Note(seen, look.field);
#include "engine/ui/style/StyleProperties.def"
    return seen;
}
} // namespace

void Element::OnPaint(Handler<Painter&> paint)
{
    RefuseToHoldItself(*this, paint);
    _painting = std::make_shared<Painting>(Painting{std::move(paint)});
    LooksChanged();
}

void Element::Repaint()
{
    if (_painting)
        _painting->isOld = true;
    LooksChanged();
}

void Painting::Draw(DrawList& list, const Element& element)
{
    std::vector<float> now = Seen(element);
    if (isOld || now != seen) {
        // Cleared before the run, so a Repaint from inside the paint function holds for the next
        // drawing.
        isOld = false;
        seen = std::move(now);
        strokes.clear();
        Painter painter(*this);
        try {
            run(painter);
        } catch (...) {
            // Strokes recorded before the exception are still drawn, and the function is not
            // retried until something changes.
            ReportLostError(Log(""), std::current_exception());
        }
    }
    for (const auto& stroke : strokes)
        stroke(list);
}

} // namespace Quillmere::Ui
