#pragma once

#include "engine/base/Stream.hpp"
#include "game/records/screens/UserInterface.hpp"

/// Reads the layout of a screen with its buttons.
namespace Quillmere::UserInterfaceExtractor {

UserInterface Extract(std::string_view id, Stream& resourceStream);

/// Returns Colorset::Menu for an unknown number.
Colorset ToColorset(int raw);

} // namespace Quillmere::UserInterfaceExtractor
