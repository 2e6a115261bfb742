#pragma once

#include "engine/graphics/Image.hpp"
#include "engine/tasks/FrameLoop.hpp"
#include "tests/support/Hand.hpp"
#include "tests/support/HeadlessGame.hpp"

namespace Quillmere {

/// The interface of a headless game: its frames run timers and layout, a hand touches it, and it can be seen.
class HeadlessScreen : public HeadlessGame {
public:
    explicit HeadlessScreen(int width = 1600, int height = 1200);

    Ui::Panel panel;
    Hand hand{panel};

    /// Draws it now. To look at it: WriteFile("screen.png", EncodePng(screen.Picture())).
    Image Picture();

private:
    int _width, _height;
    Connection _frames;
};

} // namespace Quillmere
