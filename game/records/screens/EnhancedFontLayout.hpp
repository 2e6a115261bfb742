#pragma once

namespace Quillmere {

struct EnhancedFontLayout {
    float EmPerLinePitch = 0.757f; // size of the smooth letters, as a part of the old font's line height
};

} // namespace Quillmere
