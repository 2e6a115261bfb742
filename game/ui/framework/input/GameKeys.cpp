/*
 * Looks at single keys where the state of a whole action isn't enough: AnyKeyWentDown compares the
 * controls that went down with the action's bindings, and CheatChord asks the keyboard directly,
 * whatever the player has bound.
 */
#include "game/ui/framework/input/GameKeys.hpp"

#include "engine/input/Controls.hpp"

namespace Quillmere {

bool GameKeys::AnyKeyWentDown(GameAction action) const
{
    return std::ranges::any_of(_devices->AllWentDown(), [&](Control key) { return (*_actions)[action].Binds(key); });
}

bool GameKeys::CheatChord() const
{
    const auto isDown = [this](Controls::Key key) { return _devices->IsDown({Device::Keyboard, key}); };
    const bool isAlt = isDown(Controls::LeftAlt) || isDown(Controls::RightAlt);
    return isAlt && isDown(Controls::RightShift) && !isDown(Controls::LeftShift) && !isDown(Controls::LeftCtrl) &&
           !isDown(Controls::RightCtrl);
}

} // namespace Quillmere
