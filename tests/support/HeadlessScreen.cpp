/*
 * Ties a panel to the layout phase of each frame, where timers run before the layout that shows
 * their effects.
 */
#include "tests/support/HeadlessScreen.hpp"

#include "engine/graphics/Renderer.hpp"

namespace Quillmere {

HeadlessScreen::HeadlessScreen(int width, int height)
    : _width(width), _height(height), _frames(FrameLoop::Current().Each(FramePhase::Layout, [this] {
          panel.RunTimers(FrameLoop::Current().Now().step);
          panel.Update();
      }))
{
    panel.SetWindow(width, height);
}

Image HeadlessScreen::Picture()
{
    // Takes in changes made since the last frame.
    panel.Update();
    Renderer renderer(_width, _height);
    renderer.BeginFrame();
    panel.Draw(renderer);
    return renderer.ReadScreen();
}

} // namespace Quillmere
