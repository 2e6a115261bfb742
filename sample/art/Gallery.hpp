#pragma once

#include "sample/writer/Picture.hpp"

#include <functional>
#include <string>
#include <string_view>

namespace Quillmere::Sample {

/// Pictures of one size that follow each other in a set.
struct PictureRun {
    int count = 0;
    int width = 0; // old pixels
    int height = 0;
};

/// Draws a picture of a set into `to`, which is clear and has its size already.
using Drawing = std::function<void(Picture& to, int number)>;

struct DrawnFile {
    std::string name;      // "BICONS1", without its ending
    bool isScreen = false; // true for a single picture, false for a set
    std::vector<Picture> pictures;
    std::vector<int> plain; // numbers of pictures that show only a stone with their number
};

/// Draws all files, in the order of their names.
std::vector<DrawnFile> DrawAll();

/// The sizes of a set's pictures, without drawing them.
const std::vector<PictureRun>& RunsOf(std::string_view name);

struct SetAdded {
    SetAdded(std::string_view name, std::vector<PictureRun> runs);
};

struct DrawingAdded {
    /// Without numbers the drawing is a screen.
    DrawingAdded(std::string_view place, Drawing, std::string_view name);
    DrawingAdded(std::string_view place, Drawing, std::string_view name, int number);
    DrawingAdded(std::string_view place, Drawing, std::string_view name, int first, int last);
};

} // namespace Quillmere::Sample

#define GALLERY_JOIN2(A, B) A##B
#define GALLERY_JOIN(A, B) GALLERY_JOIN2(A, B)

/// Defines a set of pictures by runs of equal size: PICTURES("POINTER", {2, 14, 14}). Pictures that nobody draws become
/// stones with their number on them.
#define PICTURES(...)                                                                                                  \
    static const Quillmere::Sample::SetAdded GALLERY_JOIN(pictures, __COUNTER__)(PICTURES_(__VA_ARGS__))
#define PICTURES_(Name, ...)                                                                                           \
    Name,                                                                                                              \
    {                                                                                                                  \
        __VA_ARGS__                                                                                                    \
    }

/// Draws a screen, one picture of a set, or several in a row. Nothing else needs to know of it. Screens have 320 by 200
/// pixels; those of books have 640 by 350, and 16 pens.
///
///     DRAW("OPTIONS0") { Stone(to, ...); }
///     DRAW("INVSHP1", 84) { Torch().DrawOn(to, ItemView); }
///     DRAW("HEADS", 0, 5) { Head(number).DrawOn(to, ...); }
#define DRAW(...) DRAW_(__COUNTER__, __VA_ARGS__)
#define DRAW_(Number, ...)                                                                                             \
    static void GALLERY_JOIN(Draw, Number)(Quillmere::Sample::Picture&, int);                                          \
    static const Quillmere::Sample::DrawingAdded GALLERY_JOIN(drawn, Number)(__FILE__, GALLERY_JOIN(Draw, Number),     \
                                                                             __VA_ARGS__);                             \
    static void GALLERY_JOIN(Draw, Number)(Quillmere::Sample::Picture & to, [[maybe_unused]] int number)
