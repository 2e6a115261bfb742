#pragma once

#include "engine/graphics/Listed.hpp"

namespace Quillmere {

/// Makes an object clickable.
class ClickBox final : public Listed<ClickBox> {
public:
    Box box; // in the object's coordinates
    bool enabled = true;
};

} // namespace Quillmere
