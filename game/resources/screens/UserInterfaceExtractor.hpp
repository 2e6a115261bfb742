#pragma once

#include "engine/base/Stream.hpp"
#include "game/records/screens/UserInterface.hpp"

/// Screens with their buttons.
namespace Quillmere::UserInterfaceExtractor {

UserInterface Extract(std::string_view id, Stream& resourceStream);

/// An unknown number means a menu.
Colorset ToColorset(int raw);

} // namespace Quillmere::UserInterfaceExtractor
