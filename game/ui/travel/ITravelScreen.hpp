#pragma once

#include "engine/base/Geometry.hpp"
#include "engine/tasks/Task.hpp"

namespace Quillmere {

/// A text that shows for a moment over a place in the world, such as the damage of a blow.
struct FloatingText {
    std::function<Vec3()> Where;
    std::string Text;
    std::vector<int> Pens; // palette indices: the text takes each colour for a moment, then disappears
};
class ITravelScreen {
public:
    virtual ~ITravelScreen() = default;

    virtual Task<> ShowAsync(bool fade) = 0;
    virtual Task<> HideAsync(bool fade) = 0;
    virtual bool IsVisible() const = 0;
    virtual void FloatText(FloatingText) {}
};

} // namespace Quillmere
