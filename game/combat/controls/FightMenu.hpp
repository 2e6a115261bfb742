#pragma once

#include "engine/scene/SceneObject.hpp"
#include "game/log/Logger.hpp"
#include "game/ui/framework/IActionHandler.hpp"
#include "game/ui/framework/templates/UserInterfaceLoader.hpp"

namespace Quillmere {

/// One of the old menus of a fight: stones over the travel screen, which stays in use around them.
class FightMenu : public Component, public IActionHandler {
public:
    void OnCreate() override;

protected:
    /// Comes up above all that is open.
    void Appear();
    void Disappear();
    bool IsShown() const { return Object().IsActiveSelf(); }

    /// Changes the stones to what they are now. When they have been built, and whenever that changes.
    void Refresh();
    virtual void Dress(UserInterfaceLoader& stones) = 0;
    /// Hides the stones, and leads keys over other places. Null: they are back.
    void ShowInstead(const std::vector<NavWidget>* others);

    const Logger _logger;

    explicit FightMenu(std::string_view category) : _logger(category) {}

private:
    /// A copy of the old game may lack the menu.
    Task<> LeaveItToKeysAsync();

    Connection _built;
    bool _hasOthers = false;
    bool _isDressing = false; // each change of a stone tells of the places anew
};

} // namespace Quillmere
