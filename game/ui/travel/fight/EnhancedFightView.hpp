#pragma once

#include "engine/base/Signal.hpp"
#include "engine/ui/ElementPtr.hpp"
#include "game/ui/framework/MovedElements.hpp"
#include "game/ui/travel/fight/FightPointer.hpp"

namespace Quillmere {

class Fight;
class ICombatHud;
class ICombatMenu;
class IDialogManager;
class IShootMenu;
class FightInView;
struct CombatHudModel;

/// Shows fights in the enhanced look on the travel screen: a display over the world replaces the old frame and buttons.
class EnhancedFightView {
public:
    struct Needs {
        std::shared_ptr<FightInView> Fight;
        std::shared_ptr<ICombatMenu> Menu;
        std::shared_ptr<IShootMenu> Quarrels;
        std::shared_ptr<IDialogManager> Dialogs;
        std::function<std::shared_ptr<ICombatHud>(Ui::ElementPtr root, bool isPhone)> MakeHud;
        FightPointer::Needs Pointer;
    };
    /// Takes the travel screen's document, the element with its content (see CanonicalStage), and the one that shows
    /// the land.
    EnhancedFightView(Needs needs, Ui::ElementPtr root, Ui::ElementPtr stage, Ui::ElementPtr world);
    EnhancedFightView(const EnhancedFightView&) = delete;
    ~EnhancedFightView();

    void Refresh();
    bool IsOn() const { return _control != nullptr; }
    bool IsDragging() const { return IsOn() && _pointer.IsDragging(); }
    /// Handles a click on the world. False when the caller has to handle it.
    bool Click(bool isPrimary);

private:
    void Begin(std::shared_ptr<Fight> fight);
    void End();
    void Show();

    const Needs _needs;
    const Ui::ElementPtr _root, _stage, _world;
    FightPointer _pointer;
    std::shared_ptr<ICombatHud> _hud; // null before the first enhanced fight
    bool _isPhone = false;
    Connection _reset;
    Connection _window; // while it is connected, the world fills the window
    MovedElements _moved;
    std::unique_ptr<EnhancedCombatController> _control;
    Connection _changed;

    std::shared_ptr<const CombatHudModel> _question; // what shows, if it asks for a target
    double _nextPicture = 0;                         // when the display is drawn again; 0: at once
};

} // namespace Quillmere
