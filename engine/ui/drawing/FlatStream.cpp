/*
 * Gathers a frame's triangles into one list of vertices and indices, split into batches wherever
 * the texture or the needed scissor changes. Begin resets it, Use and the clip calls set the state
 * that the next Add takes up, and Send draws the result. A group is a tail of these lists:
 * EndGroup either fades its vertices in place or moves them to a layer with its own target and
 * leaves one rectangle instead. Pushes and pops, and begins and ends of groups, have to pair up.
 */
#include "engine/ui/drawing/FlatStream.hpp"

#include "engine/base/Numbers.hpp"
#include "engine/graphics/Canvas.hpp"
#include "engine/graphics/Renderer.hpp"

namespace Quillmere::Ui {

namespace {
constexpr std::size_t MostCompared = 32; // rectangles in a group; more are taken to overlap
constexpr float Touching = 0.01f;        // lines of a text may overlap by this much because of rounding

// A size that is not a number does not count as empty, because its comparisons are false.
bool IsEmpty(const Rect& rect)
{
    return rect.width <= 0 || rect.height <= 0;
}

// Compares each pair once, at most 496 pairs for 32 rectangles. A wrong yes merely costs a layer,
// while a wrong no would let lower shapes show through a fading group.
bool Overlap(std::span<const Rect> things)
{
    if (things.size() > MostCompared)
        return true;
    for (std::size_t i = 0; i < things.size(); i++) {
        for (std::size_t k = 0; k < i; k++) {
            const Rect shared = things[i].Intersect(things[k]);
            if (shared.width > Touching && shared.height > Touching)
                return true;
        }
    }
    return false;
}

// Needs at least one vertex, since the first one starts the bound.
Rect Around(std::span<const FlatVertex> vertices)
{
    Vec2 from = vertices[0].place, to = from;
    for (const auto& [place, uv, color] : vertices) {
        from = {std::min(from.x, place.x), std::min(from.y, place.y)};
        to = {std::max(to.x, place.x), std::max(to.y, place.y)};
    }
    return {from.x, from.y, to.x - from.x, to.y - from.y};
}
} // namespace

void FlatStream::Begin(int width, int height)
{
    _screen.vertices.clear();
    _screen.indices.clear();
    _screen.batches.clear();
    _held.clear();
    _texture = nullptr;
    _isNewBatch = true;
    _clips.clear();
    _groups.clear();
    _covered.clear();
    // Last frame's layers stay for one more frame so that MakeTarget can take over their targets;
    // those left from the frame before are released here.
    _oldLayers = std::exchange(_layers, {});
    _clip = {0, 0, static_cast<float>(width), static_cast<float>(height)};
}

void FlatStream::PushClip(const Rect& rect)
{
    _clips.push_back(_clip);
    _clip = _clip.Intersect(rect);
}

void FlatStream::PopClip()
{
    _clip = _clips.back();
    _clips.pop_back();
}

bool FlatStream::Shows(const Rect& rect) const
{
    return !IsEmpty(rect.Intersect(_clip));
}

bool FlatStream::IsCut(const Rect& rect) const
{
    return rect.x < _clip.x || rect.y < _clip.y || rect.Right() > _clip.Right() || rect.Bottom() > _clip.Bottom();
}

// Batches keep bare pointers, so `_held` owns the textures until the next Begin and Send can be
// repeated.
void FlatStream::Use(const TexturePtr& texture)
{
    if (_texture == texture.get())
        return;
    _texture = texture.get();
    _held.push_back(texture);
}

void FlatStream::UsePlain()
{
    // Plain colours can use the white spot of any page of letters, best the present one.
    if (!_atlas.Owns(_texture))
        UseLetters(_atlas.Current());
}

void FlatStream::Prepare(bool scissor)
{
    if (!_isNewBatch) {
        // Triangles that need no scissor lie inside the clip, so one does them no harm.
        const FlatBatch& last = _screen.batches.back();
        // A batch with a scissor takes more triangles only under the very same clip; one without
        // takes only those that need no scissor.
        const bool fits = last.clip ? *last.clip == _clip : !scissor;
        if (fits && last.texture == _texture)
            return;
    }
    const auto* target = dynamic_cast<const Target*>(_texture);
    _screen.batches.push_back({.texture = _texture,
                               .first = static_cast<std::uint32_t>(_screen.indices.size()),
                               .clip = scissor ? std::optional(_clip) : std::nullopt,
                               .premultiplied = target && target->Use() == Target::For::Flat});
    _isNewBatch = false;
}

void FlatStream::Add(const Rect& rect, const Rect& part, Pixel color)
{
    Rect to = rect, from = part;
    // Rectangles are cut here instead of by a scissor, so they can share a batch across different
    // clips. With a clip that starts at 25, a rectangle from 0 to 100 showing 0 to 1 becomes 25 to
    // 100 showing 0.25 to 1. An empty rest returns before the division, so the size is not zero
    // there.
    if (IsCut(rect)) {
        to = rect.Intersect(_clip);
        if (IsEmpty(to))
            return;
        const Vec2 perPixel{part.width / rect.width, part.height / rect.height};
        from = {part.x + (to.x - rect.x) * perPixel.x, part.y + (to.y - rect.y) * perPixel.y, to.width * perPixel.x,
                to.height * perPixel.y};
    }
    Prepare(false);
    const auto first = static_cast<std::uint32_t>(_screen.vertices.size());
    _screen.vertices.insert(_screen.vertices.end(), {{{to.x, to.y}, {from.x, from.y}, color},
                                                     {{to.Right(), to.y}, {from.Right(), from.y}, color},
                                                     {{to.Right(), to.Bottom()}, {from.Right(), from.Bottom()}, color},
                                                     {{to.x, to.Bottom()}, {from.x, from.Bottom()}, color}});
    _screen.indices.insert(_screen.indices.end(), {first, first + 1, first + 2, first, first + 2, first + 3});
    _screen.batches.back().count += 6;
}

Rect FlatStream::Add(std::span<const FlatVertex> vertices, std::span<const std::uint32_t> indices)
{
    const Rect bound = vertices.empty() ? Rect{} : Around(vertices);
    if (!Shows(bound))
        return bound;
    // Free triangles are not cut, so those whose bound crosses the clip need a scissor.
    Prepare(IsCut(bound));
    const auto first = static_cast<std::uint32_t>(_screen.vertices.size());
    _screen.vertices.insert(_screen.vertices.end(), vertices.begin(), vertices.end());
    // Indices count from the caller's first vertex: with 8 vertices already in the stream, index 2
    // becomes 10.
    for (const std::uint32_t index : indices)
        _screen.indices.push_back(first + index);
    _screen.batches.back().count += static_cast<std::uint32_t>(indices.size());
    return bound;
}

void FlatStream::BeginGroup()
{
    _groups.push_back({_screen.vertices.size(), _screen.indices.size(), _screen.batches.size(), _covered.size()});
    // Keeps the group's triangles out of an earlier batch, so that EndGroup can split the list
    // exactly at this point.
    _isNewBatch = true;
}

void FlatStream::Covered(const Rect& rect)
{
    // Only the visible part is noted, so things that overlap outside the clip do not force a
    // layer.
    if (!_groups.empty() && Shows(rect))
        _covered.push_back(rect.Intersect(_clip));
}

void FlatStream::EndGroup(float opacity)
{
    const Group group = _groups.back();
    _groups.pop_back();
    if (_screen.batches.size() == group.batches)
        return;
    const auto covered = std::span(_covered).subspan(group.covered);
    // Where nothing overlaps, fading each vertex looks the same as fading the whole: an alpha of
    // 200 at opacity 0.5 becomes 100. The rectangles stay in `_covered`, because an enclosing
    // group has to compare them with its own.
    if (!Overlap(covered)) {
        for (std::size_t i = group.vertices; i < _screen.vertices.size(); i++) {
            std::uint8_t& alpha = _screen.vertices[i].color.a;
            alpha = RoundEven<std::uint8_t>(static_cast<float>(alpha) * opacity);
        }
        JoinBatches(group.batches);
        return;
    }

    const Rect bound = Around(std::span(_screen.vertices).subspan(group.vertices)).Intersect(_clip);
    // Whole pixels make the target's pixels fall exactly on the screen's: a bound from 10.4 to
    // 20.2 gets corner 10 and width 11.
    const Vec2 corner{std::floor(bound.x), std::floor(bound.y)};
    const int width = Ceiling(bound.Right() - corner.x), height = Ceiling(bound.Bottom() - corner.y);
    // The group's rectangles give way to the single one that is reported at the end.
    _covered.resize(group.covered);
    Triangles taken = TakeFrom(group, corner);
    if (width <= 0 || height <= 0) // only possible when places are not-a-number: then nothing is seen
        return;
    const Layer& layer = _layers.emplace_back(std::move(taken), MakeTarget(width, height));

    const Rect place{corner.x, corner.y, static_cast<float>(width), static_cast<float>(height)};
    // This changes the current texture, so callers have to choose theirs again after EndGroup.
    Use(layer.target);
    Add(place, {0, 0, 1, 1}, {255, 255, 255, RoundEven<std::uint8_t>(opacity * 255)});
    Covered(place);
}

/// Removes a group from the end of the stream. Its places then count from `corner`.
FlatStream::Triangles FlatStream::TakeFrom(const Group& group, Vec2 corner)
{
    const auto cut = [](auto& all, std::size_t from) {
        const auto start = all.begin() + static_cast<std::ptrdiff_t>(from);
        std::remove_reference_t<decltype(all)> part(start, all.end());
        all.erase(start, all.end());
        return part;
    };
    Triangles taken{cut(_screen.vertices, group.vertices), cut(_screen.indices, group.indices),
                    cut(_screen.batches, group.batches)};
    for (FlatVertex& vertex : taken.vertices)
        vertex.place -= corner;
    for (std::uint32_t& index : taken.indices)
        index -= static_cast<std::uint32_t>(group.vertices);
    for (FlatBatch& batch : taken.batches) {
        // Offsets shift like the indices above: a batch that began at 36 in a group that began at
        // 30 now begins at 6.
        batch.first -= static_cast<std::uint32_t>(group.indices);
        if (batch.clip)
            batch.clip =
                Rect{batch.clip->x - corner.x, batch.clip->y - corner.y, batch.clip->width, batch.clip->height};
    }
    // The list of batches may be empty now, and Prepare must not look at its last one.
    _isNewBatch = true;
    return taken;
}

std::shared_ptr<Target> FlatStream::MakeTarget(int width, int height)
{
    for (Layer& old : _oldLayers) {
        // Taking the pointer out keeps two layers of a frame from sharing a target. The old
        // contents do no harm, as a new layer has no `edits` yet and Send clears and redraws it.
        if (old.target && old.target->Width() == width && old.target->Height() == height)
            return std::exchange(old.target, nullptr);
    }
    return std::make_shared<Target>("fading", width, height);
}

/// Joins two batches around the begin of a group, if they are alike.
void FlatStream::JoinBatches(std::size_t second)
{
    // If the enclosing group starts at this same batch, joining would pull its first triangles
    // into a batch outside it, and that group could no longer be cut off.
    if (second == 0 || (!_groups.empty() && _groups.back().batches == second))
        return;
    FlatBatch& before = _screen.batches[second - 1];
    const FlatBatch& batch = _screen.batches[second];
    if (batch.texture != before.texture || batch.clip != before.clip)
        return;
    before.count += batch.count;
    _screen.batches.erase(_screen.batches.begin() + static_cast<std::ptrdiff_t>(second));
}

void FlatStream::Send(Renderer& renderer)
{
    const auto draw = [&](const Triangles& triangles, Target* to) {
        renderer.DrawFlat(triangles.vertices, triangles.indices, triangles.batches, to);
    };
    // Inner groups end first and so stand first, which means a target is filled before a later
    // layer or the screen shows it.
    for (Layer& layer : _layers) {
        long edits = 0;
        bool isShown = layer.target->HasContents();
        for (const FlatBatch& batch : layer.triangles.batches) {
            edits += batch.texture->Edits();
            isShown = isShown && !dynamic_cast<const Target*>(batch.texture); // a target's contents may have changed
        }
        // When the same frame is sent again, a layer whose textures have had no edits since keeps
        // its picture.
        if (isShown && layer.edits == edits)
            continue;
        layer.edits = edits;
        Canvas(*layer.target).Clear();
        draw(layer.triangles, layer.target.get());
    }
    draw(_screen, nullptr);
}

} // namespace Quillmere::Ui
