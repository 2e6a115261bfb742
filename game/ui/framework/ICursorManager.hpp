#pragma once

#include "engine/base/Geometry.hpp"
#include "engine/base/Signal.hpp"

namespace Quillmere {

class ICursorManager {
public:
    virtual ~ICursorManager() = default;

    virtual Connection Hide() { return {}; }
    virtual void WarpTo(Vec2) {} // canonical
};

} // namespace Quillmere
