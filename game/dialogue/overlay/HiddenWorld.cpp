/*
 * Hides the world's view and the marble screens on construction and gives them back on
 * destruction, while View can be asked again after a change of screen.
 */
#include "game/dialogue/overlay/HiddenWorld.hpp"

#include "game/ui/framework/stone/EnhancedScreen.hpp"
#include "game/world/play/IWorldRuntime.hpp"

namespace Quillmere {

HiddenWorld::HiddenWorld(std::shared_ptr<Ui::Panel> panel, IWorldRuntime* world)
    : _panel(std::move(panel)), _nearSprites(world ? world->CutNearSprites() : Connection()),
      _screens(_panel->Root().FindAll([](const Ui::Element& e) { return e.HasClass(EnhancedScreen::MarbleClass); }))
{
    for (const Ui::ElementPtr& screen : _screens)
        screen->Style().Visibility(Ui::Visibility::Hidden);
    View();
}

HiddenWorld::~HiddenWorld()
{
    if (_view)
        _view->Style().Visibility(Ui::Unset);
    for (const Ui::ElementPtr& screen : _screens)
        screen->Style().Visibility(Ui::Unset);
}

const Ui::ElementPtr& HiddenWorld::View()
{
    // A view without a host has left the screen, so a new one is searched for and hidden as well.
    if (!_view || !_view->Host())
        _view = _panel->Root().Find(ViewName);
    if (_view)
        _view->Style().Visibility(Ui::Visibility::Hidden);
    return _view;
}

} // namespace Quillmere
