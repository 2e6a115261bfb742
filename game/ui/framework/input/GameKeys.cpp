#include "game/ui/framework/input/GameKeys.hpp"

#include "engine/input/Controls.hpp"

namespace Quillmere {

GameplayInput GameKeys::Now() const
{
    using enum GameAction;
    const GameActions& actions = *_actions;
    const auto isHeldOrLetGo = [&](GameAction action) {
        return actions[action].IsPressed() || actions[action].WentUp();
    };
    return {
        .Move = actions[Move].Value(),
        .Look = actions[Look].Value(),
        .PanArena = actions[PanArena].Value(),
        .Vertical = static_cast<float>(actions[Ascend].IsPressed() - actions[Descend].IsPressed()),
        .Zoom = actions[Zoom].Number(),
        .Run = actions[Run].IsPressed(),
        .Ctrl = actions[Ctrl].IsPressed(),
        .Shift = isHeldOrLetGo(LeftShift) || isHeldOrLetGo(RightShift),
        .RightShift = isHeldOrLetGo(RightShift),
        .ToggleCombatOverlayPressed = actions[ToggleCombatOverlay].WentDown(),
        .SwingPressed = actions[Swing].WentDown(),
        .MapNorthUpPressed = actions[MapNorthUp].WentDown(),
        .CheatChord = IsCheatChordHeld(),
        .CheatKey = actions[CheatCentral].IsPressed(),
        .CheatKeyPressed = actions[CheatCentral].WentDown(),
        .RevealRareCredits = actions[RevealRareCredits].IsPressed(),
        .RevealRareCreditsPressed = actions[RevealRareCredits].WentDown(),
    };
}

/// Right Shift and an Alt key, and none of the others.
bool GameKeys::IsCheatChordHeld() const
{
    const auto isDown = [this](Controls::Key key) { return _devices->IsDown({Device::Keyboard, key}); };
    using namespace Controls;
    return isDown(RightShift) && (isDown(LeftAlt) || isDown(RightAlt)) && !isDown(LeftShift) && !isDown(LeftCtrl) &&
           !isDown(RightCtrl);
}

} // namespace Quillmere
