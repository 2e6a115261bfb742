#pragma once

#include "engine/graphics/Texture.hpp"
#include "game/records/Area.hpp"

#include <array>

namespace Quillmere {

/// The full-screen pictures on which a scene is drawn, and rectangles that are saved from them. Areas are in pixels of
/// 1600 x 1200. An unknown picture or slot throws IndexOutOfRange.
class SceneLayers {
public:
    static constexpr int Previous = 0;   // what the last frame showed, or this one behind words
    static constexpr int Drawn = 1;      // what this frame draws on
    static constexpr int Background = 2; // what each frame starts from. Only a scene's own commands use picture 3.

    struct Picture {
        std::shared_ptr<Target> Pens, Colors; // indexes into the palette, and above them pictures in full colour
    };

    SceneLayers(int width, int height);

    Picture& At(int number);
    const Picture& At(int number) const;
    Vec2 ScaleFromOriginal() const;

    void BeginFrame();
    /// Whether something has been drawn since the frame began.
    bool HasDrawn() const { return DrawingsSoFar() != _drawingsBefore; }
    void Fill(int number, int pen);
    void Copy(int from, int to);
    void CopyArea(int from, int to, const Area& area);

    /// Saves a part of the drawn picture in a slot, and replaces what was there.
    void SaveRect(int slot, const Area& area);
    /// Draws a slot's part at its old place. An empty slot does nothing.
    void RestoreRect(int slot);
    void FreeRect(int slot);

private:
    struct SavedRect {
        Picture Content;
        int X = 0, Y = 0; // pixels from the bottom left
    };

    Picture NewPicture(int width, int height) const;
    SavedRect& Saved(int slot);
    long DrawingsSoFar() const;
    /// All pixels that the area touches, counted from the bottom left.
    Rect PixelsOf(const Area& area) const;

    int _width, _height;
    std::array<Picture, 4> _pictures;
    std::array<SavedRect, 12> _saved;
    long _drawingsBefore = 0;
};

} // namespace Quillmere
