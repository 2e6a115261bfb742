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
    /// Opens the menu above all that is open.
    void Appear();
    void Disappear();
    bool IsShown() const { return Object().IsActiveSelf(); }

    /// Dresses the stones, as when they have been built. To be called when their looks change.
    void Refresh();
    virtual void Dress(UserInterfaceLoader& stones) = 0;
    /// Hides the stones, and leads keys over other places. Null: the stones are back.
    void ShowInstead(const std::vector<NavWidget>* others);

    const Logger _logger;

    explicit FightMenu(std::string_view category) : _logger(category) {}

private:
    /// For a copy of the old game that lacks the menu.
    Task<> LeaveItToKeysAsync();

    Connection _built;
    bool _hasOthers = false;
    bool _isDressing = false; // keeps changed stones from being dressed once more
};

} // namespace Quillmere
