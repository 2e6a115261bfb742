#pragma once

#include "engine/base/Stream.hpp"
#include "game/records/books/BookResource.hpp"

namespace Quillmere::BokExtractor {

// Markers in the text of a page.
inline constexpr int EndOfPage = 0xF0;
inline constexpr int StartOfParagraph = 0xF1;
inline constexpr int StartOfTextSegment = 0xF4;

BookResource Extract(std::string_view id, Stream& resourceStream);

} // namespace Quillmere::BokExtractor
