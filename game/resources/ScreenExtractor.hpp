#pragma once

#include "game/records/BackgroundImage.hpp"

namespace Quillmere::ScreenExtractor {

/// Any .SCX: a picture that fills one of the two old screens.
BackgroundImage Extract(std::string_view id, Stream& resourceStream);

} // namespace Quillmere::ScreenExtractor
