#pragma once

#include "engine/base/Stream.hpp"

namespace Quillmere {

/// A folder with the made-up copy of the old game. It is written when it is first asked for, and then only read.
const Path& SampleGame();

} // namespace Quillmere
