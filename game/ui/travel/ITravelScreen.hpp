#pragma once

#include "engine/base/Geometry.hpp"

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

    virtual void FloatText(FloatingText) {}
};

} // namespace Quillmere
