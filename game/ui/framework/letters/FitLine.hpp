#pragma once

#include "engine/ui/widgets/Label.hpp"

namespace Quillmere {

/// Keeps a label on one line, with smaller letters if it is wider than `room`. 0 stands for the label's own width.
void FitLine(Ui::Label& label, float room = 0);

} // namespace Quillmere
