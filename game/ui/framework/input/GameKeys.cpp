#include "game/ui/framework/input/GameKeys.hpp"

#include "engine/input/Controls.hpp"

namespace Quillmere {

bool GameKeys::CheatChord() const
{
    const auto isDown = [this](Controls::Key key) { return _devices->IsDown({Device::Keyboard, key}); };
    const bool isAlt = isDown(Controls::LeftAlt) || isDown(Controls::RightAlt);
    return isAlt && isDown(Controls::RightShift) && !isDown(Controls::LeftShift) && !isDown(Controls::LeftCtrl) &&
           !isDown(Controls::RightCtrl);
}

} // namespace Quillmere
