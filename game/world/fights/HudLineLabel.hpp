#pragma once

#include "engine/ui/widgets/Label.hpp"
#include "game/combat/view/CombatPanelContent.hpp"

namespace Quillmere {

class GameFontText;

/// A line of a fight's panel, in black letters at a canonical place.
std::shared_ptr<Ui::Label> HudLineLabel(const HudPanelLine& line, Vec2 place, const GameFontText& letters);

} // namespace Quillmere
