/*
 * Bundles the services, input state and layout numbers that a fight's display hands down to its
 * parts, so that each part takes one argument and copies from it just what it needs later.
 */
#pragma once

#include "game/records/fights/EnhancedCombatLayout.hpp"

#include <functional>
#include <memory>
#include <string>

namespace Quillmere {

class Devices;
class EnhancedArt;
class GameActions;
class IResourceProviderService;
class IWindow;
class TouchInputState;

struct HudNeeds {
    std::shared_ptr<IResourceProviderService> Resources;
    std::shared_ptr<EnhancedArt> Art;
    std::shared_ptr<Devices> Hands;
    std::shared_ptr<GameActions> Keys;
    std::shared_ptr<TouchInputState> Touch;
    std::function<std::string(int actionId)> ButtonImage; // key of the picture on a command's button; "" for none
    std::shared_ptr<IWindow> Window;
    EnhancedCombatLayout Layout{};
};

} // namespace Quillmere
