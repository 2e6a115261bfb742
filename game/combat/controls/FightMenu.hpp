#pragma once

#include "engine/scene/SceneObject.hpp"
#include "game/log/Logger.hpp"
#include "game/ui/framework/IActionHandler.hpp"
#include "game/ui/framework/templates/UserInterfaceLoader.hpp"

namespace Quillmere {

/// Base of the old game's two menus in a fight, whose buttons lie over the travel screen.
class FightMenu : public Component, public IActionHandler {
public:
    void OnCreate() override;

protected:
    /// Opens the menu above all other screens. An open menu closes first.
    void Appear();
    void Disappear();
    bool IsShown() const { return Object().IsActiveSelf(); }

    /// Calls ArrangeButtons. Does nothing while the menu has no buttons.
    void Refresh();
    /// The number of the question that the menu asks now, as for an input layer.
    virtual int Asked() const { return 1; }
    /// Sets which buttons show, and where.
    virtual void ArrangeButtons(UserInterfaceLoader& buttons) = 0;
    /// Hides the buttons, and lets arrow keys move between `others`. Null shows the buttons again.
    void ShowInstead(const std::vector<NavWidget>* others);

    const Logger _logger;

    explicit FightMenu(std::string_view category) : _logger(category) {}

private:
    Connection _built;
    bool _hasOthers = false;
    bool _isArranging = false; // true while ArrangeButtons runs: its changes would call it again
};

} // namespace Quillmere
