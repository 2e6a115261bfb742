/*
 * Declares the functions that register the fight's menus and make its HUD.
 */
#pragma once

#include "engine/ui/ElementPtr.hpp"

namespace Quillmere {

class ICombatHud;
class Services;

void ComposeFightMenus(Services& services);

std::shared_ptr<ICombatHud> MakeCombatHud(Services& services, const Ui::ElementPtr& document, bool isPhone);

} // namespace Quillmere
