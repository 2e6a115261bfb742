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

/// The travel screen's part in an enhanced fight: a display over the world in place of the old frame and stones, and
/// the pointer over the board.
class EnhancedFightView {
public:
    struct Needs {
        std::shared_ptr<FightInView> Fight;
        std::shared_ptr<ICombatMenu> Stones;
        std::shared_ptr<IShootMenu> Quarrels;
        std::shared_ptr<IDialogManager> Dialogs;
        std::function<std::shared_ptr<ICombatHud>(Ui::ElementPtr root, bool isPhone)> MakeHud;
        FightPointer::Needs Pointer;
    };
    /// Root and stage are the travel screen's; `world` is the element that shows the land.
    EnhancedFightView(Needs needs, Ui::ElementPtr root, Ui::ElementPtr stage, Ui::ElementPtr world);
    EnhancedFightView(const EnhancedFightView&) = delete;
    ~EnhancedFightView();

    /// Once a frame.
    void Refresh();
    /// Whether an enhanced fight is seen now.
    bool IsOn() const { return _control != nullptr; }
    /// Whether the player turns the view.
    bool IsDragging() const { return IsOn() && _pointer.IsDragging(); }
    /// False when the click is for others.
    bool Click(bool isPrimary);

private:
    void Begin(std::shared_ptr<Fight> fight);
    void End();
    void Show();

    const Needs _needs;
    const Ui::ElementPtr _root, _stage, _world;
    FightPointer _pointer;
    std::shared_ptr<ICombatHud> _hud; // from the first enhanced fight on
    bool _isPhone = false;
    Connection _reset;
    Connection _window; // which the world fills, before all that the old screen has
    MovedElements _moved;
    std::unique_ptr<EnhancedCombatController> _control;
    Connection _changed;

    struct Turn {
        const void* Who = nullptr;
        int Round = 0;

        bool operator==(const Turn&) const = default;
    } _turn;
    double _nextPicture = 0; // 0: at once, since something has changed
};

} // namespace Quillmere
