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
        std::function<std::shared_ptr<ICombatHud>(Ui::ElementPtr root, bool isPhone)> MakeHud; // for a document
        FightPointer::Needs Pointer;
    };
    /// The stage is that of the document, and the world is seen in an element of it.
    EnhancedFightView(Needs needs, Ui::ElementPtr root, Ui::ElementPtr stage, Ui::ElementPtr world);
    EnhancedFightView(const EnhancedFightView&) = delete;
    ~EnhancedFightView();

    /// Once a frame.
    void Refresh();
    /// Such a fight is seen now.
    bool IsOn() const { return _control != nullptr; }
    /// The player turns the view.
    bool IsDragging() const { return IsOn() && _pointer.IsDragging(); }
    /// A click on the world. False when it is for somebody else.
    bool Click(bool isPrimary);

private:
    void Begin(std::shared_ptr<Fight> fight);
    void End();
    void Show();

    const Needs _needs;
    const Ui::ElementPtr _root, _stage, _world;
    FightPointer _pointer;
    std::shared_ptr<ICombatHud> _hud; // from the first such fight on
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
    double _nextPicture = 0; // when it is due; at once when something has changed
};

} // namespace Quillmere
