#pragma once

#include "game/records/BackgroundImage.hpp"

namespace Quillmere::ScreenExtractor {

/// Reads a .SCX file: a picture that fills the old screen.
BackgroundImage Extract(std::string_view id, Stream& resourceStream);

} // namespace Quillmere::ScreenExtractor
