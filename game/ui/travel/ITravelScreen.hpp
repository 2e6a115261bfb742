#pragma once

#include "engine/base/Geometry.hpp"
#include "engine/tasks/Task.hpp"

namespace Quillmere {

/// A text that shows for a moment over a place in the world, such as the damage of a blow. It changes its colour from
/// pen to pen; pens are indices into the palette.
struct FloatingText {
    std::function<Vec3()> Where;
    std::string Text;
    std::vector<int> Pens;
};
class ITravelScreen {
public:
    virtual ~ITravelScreen() = default;

    // Called by towns, which show instead of this screen
    virtual Task<> ShowAsync(bool fade) = 0;
    virtual Task<> HideAsync(bool fade) = 0;
    virtual bool IsVisible() const = 0;
    virtual void FloatText(FloatingText) {}
};

} // namespace Quillmere
