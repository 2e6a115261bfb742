#pragma once

#include "engine/ui/widgets/Label.hpp"

namespace Quillmere {

/// A caption followed by a value. The value begins at `valueX`, or farther right when the caption is long.
Ui::ElementPtr CaptionedLine(Vec2 place, float valueX, const Ui::ElementPtr& caption, const Ui::ElementPtr& value);

} // namespace Quillmere
