/*
 * Holds the scene's pictures as pairs of targets, one of palette indexes and one of full colours,
 * and copies parts between them. BeginFrame has to run before a frame draws: it keeps the finished
 * picture as Previous, refills Drawn from Background and notes the count of drawings with which
 * HasDrawn compares. Areas are measured from the top left in the original size; PixelsOf turns
 * them into window pixels from the bottom left before a copy.
 */
#include "game/cutscenes/state/SceneLayers.hpp"

#include "engine/base/Errors.hpp"
#include "engine/base/Numbers.hpp"
#include "engine/graphics/Canvas.hpp"
#include "game/assets/Canonical.hpp"
#include "game/assets/drawing/DrawingUtils.hpp"
#include "game/log/Logger.hpp"

namespace Quillmere {

namespace {
// Serves const and changeable lists alike, since auto& takes over the constness of the element.
template <class List>
auto& Pick(List& list, int number, const char* what)
{
    if (number < 0 || number >= std::ssize(list))
        throw Errors::IndexOutOfRange(fmt::format("There is no {} {}, only 0 to {}.", what, number, list.size() - 1));
    return list[number];
}

/// A layer takes no memory on the GPU until something is drawn on it. Most scenes draw nothing in full colour.
void CopyLayer(const Target& from, const Rect& part, Target& to, int x, int y)
{
    // An empty source still has to be copied over a target with contents, or old colours would
    // stay above the new pens.
    if (from.HasContents() || to.HasContents())
        Copy(from, part, to, x, y);
}

// Both halves take the same part and offset, because the colours must stay exactly above their
// pens.
void CopyBoth(const SceneLayers::Picture& from, const Rect& part, const SceneLayers::Picture& to, int x, int y)
{
    CopyLayer(*from.Pens, part, *to.Pens, x, y);
    CopyLayer(*from.Colors, part, *to.Colors, x, y);
}
} // namespace

SceneLayers::SceneLayers(int width, int height) : _width(width), _height(height)
{
    const Logger logger("CutsceneState");
    logger.LogDebug("Initialize: Entered.");
    logger.LogDebug("Initialize: ContainerImage dimensions: {Width}x{Height}.", width, height);
    logger.LogDebug("Initialize: _buffers array created with size {NrOfBuffers}.", _pictures.size());
    for (std::size_t i = 0; i < _pictures.size(); i++) {
        logger.LogDebug("Initialize: Creating BufferPair {BufferIndex}.", i);
        _pictures[i] = NewPicture(width, height);
    }
}

auto SceneLayers::NewPicture(int width, int height) const -> Picture
{
    constexpr TextureKind numbers{.holds = Holds::Data};
    return {std::make_shared<Target>("scene-pens", width, height, Target::For::Flat, numbers),
            std::make_shared<Target>("scene-colours", width, height)};
}

auto SceneLayers::At(int number) -> Picture&
{
    return Pick(_pictures, number, "picture");
}

auto SceneLayers::At(int number) const -> const Picture&
{
    return Pick(_pictures, number, "picture");
}

auto SceneLayers::Saved(int slot) -> SavedRect&
{
    return Pick(_saved, slot, "saved rectangle");
}

Vec2 SceneLayers::ScaleFromOriginal() const
{
    return {static_cast<float>(_width) / Canonical::Width, static_cast<float>(_height) / Canonical::Height};
}

Rect SceneLayers::PixelsOf(const Area& area) const
{
    const Vec2 scale = ScaleFromOriginal();
    const Rect all{0, 0, static_cast<float>(_width), static_cast<float>(_height)};
    // Rounds outwards, so that partly covered pixels count. At a factor of 0.5, a start of 3 and a
    // size of 4 span 1.5 to 3.5 and give 1 to 4.
    const auto along = [](int from, int size, float factor) {
        // Adding in double keeps a large start plus size from overflowing an int.
        const int end = Saturate<int>(static_cast<double>(from) + size);
        return std::pair(static_cast<float>(DrawingUtils::FloorScaled(from, factor)),
                         static_cast<float>(DrawingUtils::CeilScaled(end, factor)));
    };
    const auto [left, right] = along(area.X, area.Width, scale.x);
    const auto [top, bottom] = along(area.Y, area.Height, scale.y);
    // Turns y around: in a window 600 high, top 0 and bottom 150 become y 450 with height 150.
    // Callers must still check that something is left after the cut.
    return Rect{left, all.height - bottom, right - left, bottom - top}.Intersect(all);
}

void SceneLayers::BeginFrame()
{
    // Swaps the targets without copying pixels. This must come before the copy, which would
    // otherwise overwrite the picture that Previous should keep.
    std::swap(At(Previous), At(Drawn));
    Copy(Background, Drawn);
    // Counted last, because the swap changes which targets are counted and the copy may count as
    // drawing.
    _drawingsBefore = DrawingsSoFar();
}

long SceneLayers::DrawingsSoFar() const
{
    const Picture& drawn = At(Drawn);
    return DrawingsInto(*drawn.Pens) + DrawingsInto(*drawn.Colors);
}

void SceneLayers::Fill(int number, int pen)
{
    const Picture& picture = At(number);
    // A pen is stored in red as a share of 255, so pen 51 becomes 0.2.
    Canvas(*picture.Pens).Clear({static_cast<float>(pen) / 255, 0, 0, 1});
    // Colours left from before would cover the new pen.
    if (picture.Colors->HasContents())
        Canvas(*picture.Colors).Clear();
}

void SceneLayers::Copy(int from, int to)
{
    CopyArea(from, to, {0, 0, Canonical::Width, Canonical::Height});
}

void SceneLayers::CopyArea(int from, int to, const Area& area)
{
    // Both numbers are looked up first, so an unknown one throws even if the area is empty.
    const Picture& source = At(from);
    const Picture& target = At(to);
    const Rect part = PixelsOf(area);
    if (from != to && part.width > 0 && part.height > 0)
        CopyBoth(source, part, target, Truncate(part.x), Truncate(part.y));
}

void SceneLayers::SaveRect(int slot, const Area& area)
{
    SavedRect& saved = Saved(slot);
    // Emptied first, so that an area outside the screen leaves an empty slot and not the old
    // content.
    saved = {};
    const Rect part = PixelsOf(area);
    if (!(part.width > 0 && part.height > 0))
        return;
    saved = {NewPicture(Truncate(part.width), Truncate(part.height)), Truncate(part.x), Truncate(part.y)};
    CopyBoth(At(Drawn), part, saved.Content, 0, 0);
}

void SceneLayers::RestoreRect(int slot)
{
    const SavedRect& saved = Saved(slot);
    // Null pens mark an empty slot. The content stays after drawing, so a slot can be restored
    // repeatedly.
    if (const auto& pens = saved.Content.Pens)
        CopyBoth(saved.Content, {0, 0, static_cast<float>(pens->Width()), static_cast<float>(pens->Height())},
                 At(Drawn), saved.X, saved.Y);
}

void SceneLayers::FreeRect(int slot)
{
    Saved(slot) = {};
}

} // namespace Quillmere
