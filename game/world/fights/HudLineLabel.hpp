#pragma once

#include "engine/ui/widgets/Label.hpp"
#include "game/combat/view/CombatPanelContent.hpp"

namespace Quillmere {

class GameFontText;

/// A line of a fight's panel, in black letters. `place`, in pixels of 1600 x 1200, replaces the line's X and Y.
std::shared_ptr<Ui::Label> HudLineLabel(const HudPanelLine& line, Vec2 place, const GameFontText& letters);

} // namespace Quillmere
