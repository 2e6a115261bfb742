#pragma once

#include "engine/base/Geometry.hpp"
#include "engine/tasks/Task.hpp"

namespace Quillmere {

/// Rises and fades, one pen after the other.
struct FloatingText {
    std::function<Vec3()> Where;
    std::string Text;
    std::vector<int> Pens;
};
class ITravelScreen {
public:
    virtual ~ITravelScreen() = default;

    // For towns, which show themselves in its place
    virtual Task<> ShowAsync(bool fade) = 0;
    virtual Task<> HideAsync(bool fade) = 0;
    virtual bool IsVisible() const = 0;
    virtual void FloatText(FloatingText) {}
};

} // namespace Quillmere
