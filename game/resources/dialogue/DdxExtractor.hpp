/*
 * Declares the function that turns a DDX stream into a Dialog.
 */
#pragma once

#include "engine/base/Stream.hpp"
#include "game/records/dialogue/Dialog.hpp"

namespace Quillmere::DdxExtractor {

Dialog Extract(std::string_view id, Stream& resourceStream);

} // namespace Quillmere::DdxExtractor
