#pragma once

#include "engine/ui/widgets/Label.hpp"

namespace Quillmere {

/// A text on one line gets smaller letters when it is wider than its room. Without a room that is the label's own
/// width.
void FitLine(Ui::Label& label, float room = 0);

} // namespace Quillmere
