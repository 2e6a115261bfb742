#pragma once

#include "engine/base/Geometry.hpp"
#include "engine/tasks/Task.hpp"

namespace Quillmere {

/// A text that rises over the world and fades, from pen to pen.
struct FloatingText {
    std::function<Vec3()> Where;
    std::string Text;
    std::vector<int> Pens;
};
class ITravelScreen {
public:
    virtual ~ITravelScreen() = default;

    // For towns, which take the screen's place
    virtual Task<> ShowAsync(bool fade) = 0;
    virtual Task<> HideAsync(bool fade) = 0;
    virtual bool IsVisible() const = 0;
    virtual void FloatText(FloatingText) {}
};

} // namespace Quillmere
