/*
 * Finds the picture key of a menu's button from its action id, using a table read from the menu's
 * template at the first request.
 */
#include "game/combat/controls/hud/ButtonPictures.hpp"

#include "game/assets/IResourceProviderService.hpp"
#include "game/records/screens/UserInterface.hpp"
#include "game/ui/framework/templates/ScreenFinder.hpp"

namespace Quillmere {

std::string ButtonPictures::Of(int actionId)
{
    if (actionId < 0)
        return UiElement::IconKeyForCombined(UiElement::BlankStone);
    if (!_icons) {
        // Made before the load, so a template that fails to load leaves an empty table and isn't
        // tried again. Each id then gives an empty string.
        _icons.emplace();
        if (const auto menu = _resources->Load<const UserInterface>(_finder->FilesOf(_menu).Template)) {
            // If two entries share an action id, the first one keeps its icon.
            for (const UiElement& entry : menu->MenuEntries)
                _icons->emplace(entry.ActionId, entry.IconBase);
        }
    }
    const auto icon = _icons->find(actionId);
    return icon == _icons->end() ? std::string() : UiElement::IconKeyForCombined(icon->second);
}

} // namespace Quillmere
