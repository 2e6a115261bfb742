#pragma once

namespace Quillmere {

struct EnhancedFontLayout {
    float EmPerLinePitch = 0.757f; // size of the drawn letters beside the old font's lines
};

} // namespace Quillmere
