#pragma once

#include "engine/graphics/Flat.hpp"
#include "engine/ui/drawing/Atlas.hpp"

#include <span>

namespace Quillmere {
class Renderer;
class Target;
} // namespace Quillmere

namespace Quillmere::Ui {

/// The triangles of a frame in the order of drawing. All places are pixels from the top left.
class FlatStream {
public:
    explicit FlatStream(Atlas& atlas) : _atlas(atlas) {}

    void Begin(int width, int height);

    /// Hides what lies outside, until PopClip.
    void PushClip(const Rect& wholePixels);
    void PopClip();
    bool Shows(const Rect&) const;
    bool IsCutDown(const Rect& rect) const { return rect.y < _clip.y || rect.Bottom() > _clip.Bottom(); }

    /// All that is drawn until EndGroup fades as one picture.
    void BeginGroup();
    void EndGroup(float opacity);
    /// Tells the open groups where something was drawn. A group whose rectangles overlap needs a picture of its own.
    void Covered(const Rect&);

    // These say what the next triangles show. For a plain colour, each `uv` must be Atlas::White
    void Use(const TexturePtr&);
    void UseLetters(int page) { Use(_atlas.Page(page)); }
    void UsePlain();

    /// Adds an upright rectangle. `part` is the part of the texture that it shows, from 0 to 1.
    void Add(const Rect&, const Rect& part, Pixel);
    /// Returns the bound of the triangles.
    Rect Add(std::span<const FlatVertex>, std::span<const std::uint32_t> indices);

    /// Draws the frame. May be called again.
    void Send(Renderer&);

    struct Triangles {
        std::vector<FlatVertex> vertices;
        std::vector<std::uint32_t> indices;
        std::vector<FlatBatch> batches;
    };
    const Triangles& Screen() const { return _screen; }

private:
    /// A group that overlaps itself: drawn into a picture of its own first.
    struct Layer {
        Triangles triangles;
        std::shared_ptr<Target> target;
        std::optional<long> edits; // Texture::Edits of all its textures, when it was drawn
    };
    /// Where a group begins.
    struct Group {
        std::size_t vertices, indices, batches, covered;
    };

    void Prepare(bool scissor);
    bool IsCut(const Rect&) const;
    Triangles TakeFrom(const Group&, Vec2 corner);
    std::shared_ptr<Target> MakeTarget(int width, int height);
    void JoinBatches(std::size_t second);

    Atlas& _atlas;
    Triangles _screen;
    const Texture* _texture = nullptr;
    std::vector<TexturePtr> _held; // the textures of this frame
    bool _isNewBatch = true;

    Rect _clip;
    std::vector<Rect> _clips;
    std::vector<Group> _groups;
    std::vector<Rect> _covered;             // the rectangles of the open groups
    std::vector<Layer> _layers, _oldLayers; // groups within groups come first
};

} // namespace Quillmere::Ui
