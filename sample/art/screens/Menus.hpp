#pragma once

#include "sample/art/places/Landscape.hpp"

namespace Quillmere::Sample {

/// The stone behind the first menu, with the hill and the title in it. The lamp burns at night.
void TitleMenu(Picture&, Hour);

} // namespace Quillmere::Sample
