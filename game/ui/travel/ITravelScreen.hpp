#pragma once

#include "engine/base/Geometry.hpp"
#include "game/ui/framework/IScreen.hpp"

namespace Quillmere {

/// Rises and fades, one pen after the other.
struct FloatingText {
    std::function<Vec3()> Where;
    std::string Text;
    std::vector<int> Pens;
};
class ITravelScreen : public IScreen {
public:
    virtual bool IsVisible() const = 0;
    virtual void FloatText(FloatingText) {}
    virtual void SetCombatBackdrop(std::string) {} // a picture's key; empty for none
};

} // namespace Quillmere
