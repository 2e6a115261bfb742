/*
 * Runs the enhanced display of a fight over the travel screen. Refresh compares the current fight
 * with `_control`, whose presence means that the display is on, and calls Begin or End to follow
 * it; then it lets the pointer act and draws through Show. Begin borrows things from the screen
 * and the old menus (the window, the ground element, key handling), and End gives them back. The
 * display itself is kept between fights.
 */
#include "game/ui/travel/fight/EnhancedFightView.hpp"

#include "engine/tasks/FrameLoop.hpp"
#include "game/combat/controls/ICombatMenu.hpp"
#include "game/combat/controls/IShootMenu.hpp"
#include "game/combat/controls/hud/CombatHudModel.hpp"
#include "game/combat/controls/hud/EnhancedCombatController.hpp"
#include "game/combat/controls/hud/ICombatHud.hpp"
#include "game/combat/controls/hud/PhoneHud.hpp"
#include "game/combat/staging/IArena.hpp"
#include "game/dialogue/IDialogManager.hpp"
#include "game/text/UiTemplates.hpp"
#include "game/ui/framework/NavWidget.hpp"
#include "game/ui/framework/input/GameKeys.hpp"
#include "game/ui/travel/pieces/TravelPieces.hpp"
#include "game/world/fights/FightInView.hpp"
#include "game/world/play/WorldViewport.hpp"

namespace Quillmere {

EnhancedFightView::EnhancedFightView(Needs needs, Ui::ElementPtr root, Ui::ElementPtr stage, Ui::ElementPtr world)
    : _needs(std::move(needs)), _root(std::move(root)), _stage(std::move(stage)), _world(std::move(world)),
      _pointer(_needs.Pointer)
{
}

EnhancedFightView::~EnhancedFightView()
{
    End();
}

void EnhancedFightView::End()
{
    // Refresh comes here in each frame without an enhanced fight, so a second End must do nothing.
    if (!_control)
        return;
    _changed.End();
    _control.reset();
    // These handlers use `_control`, which is gone now, and this view, which may go next.
    _needs.Menu->KeyIntercept = _needs.Quarrels->KeyIntercept = {};
    _needs.Menu->GiveWay(nullptr, {});
    _needs.Quarrels->UseEnhancedDisplay(false, {});
    _hud->Hide();
    _moved.RestoreAll();
    _world->MoveTo(0);
    _window.End();
}

void EnhancedFightView::Begin(std::shared_ptr<Fight> fight)
{
    const bool isPhone = PhoneHud::IsOn(*_needs.Pointer.Pointer);
    // A display from an earlier fight is used again unless the player has changed between phone
    // and other controls.
    if (!_hud || isPhone != _isPhone) {
        _isPhone = isPhone;
        _hud = _needs.MakeHud(_root, isPhone);
        _reset = _hud->ResetViewPressed.Connect([arena = _needs.Pointer.Arena] { arena->ResetView(); });
    }
    _window = _needs.Pointer.Viewport->FillWindow();
    // Raises the land above the other children of the stage; End puts it back at the bottom.
    _world->MoveTo(_stage->Children().size());
    if (const auto ground = _root->Find(GroundName)) // clicks count wherever the land is seen
        _moved.Move(ground, _world, "enhanced-hud__world", true);
    // The handler looks `_control` up when a key comes, so it may be set before the controller
    // exists, but no key may arrive until Begin is done.
    _needs.Menu->KeyIntercept = _needs.Quarrels->KeyIntercept = [this](int key) { return _control->Key(key); };
    // This holds a reference into `_needs`, so the menus must let go of it before the view dies.
    // End sees to that.
    const auto movesView = [&needs = _needs.Pointer] {
        return needs.Keys->IsPressed(GameAction::PanArena) && needs.Arena->CanPan();
    };
    _needs.Menu->GiveWay(std::make_shared<const std::vector<NavWidget>>(_hud->NavStones()), movesView);
    _needs.Quarrels->UseEnhancedDisplay(true, movesView);
    _control = std::make_unique<EnhancedCombatController>(std::move(fight), *_hud, isPhone);
    // A change makes the picture due at once, without waiting for the rest of the quarter second.
    _changed = _control->Changed.Connect([this] { _nextPicture = 0; });
    _pointer.Begin();
}

void EnhancedFightView::Refresh()
{
    const std::shared_ptr<Fight> fight = _needs.Fight->Current;
    if (!fight && _control && _needs.Fight->ArenaShown())
        return; // the fight was lost: the display stays until the last dialogue has ended
    if (!fight || !_needs.Fight->IsEnhanced() || !_needs.Fight->ArenaShown()) // removed while the screen is dark
        return End();
    // When one fight follows another directly, the old controller is dropped and a new one made
    // within the same call.
    if (_control && _control->Of != fight)
        End();
    if (!_control)
        Begin(fight);
    // The pointer goes first, so that a picture drawn below can already show what it did.
    _pointer.Tick(*_control, *_stage, FrameLoop::Current().Now().step);
    if (_needs.Dialogs->PageOverTheWorld() || !fight->Encounter().Current) // nobody's turn yet
        _hud->Hide();
    else
        Show();
}

/// Updates the display, but not while something moves on the board.
void EnhancedFightView::Show()
{
    constexpr double atLeastEvery = 0.25;
    if (_hud->Shown() && _needs.Fight->ArenaBusy()) {
        _control->RevealedLines(); // lines of the log appear in time, since the fight may end before the board is still
        // The player has picked a target and the board is moving. The question would stay up until
        // it is still, so a copy of the model gets the plain sentence about whose turn it is. The
        // exchange empties `_question`, so this happens once for each question.
        if (_question && !_control->Picking()) {
            auto answered = std::make_shared<CombatHudModel>(*std::exchange(_question, {}));
            answered->Sentence = UiTemplates::Format(UiTemplates::HudTurnOf, {{"name", answered->Hero->Name}});
            _hud->Show(std::move(answered));
        }
        return;
    }
    const double now = FrameLoop::Current().Now().realSeconds;
    // A picture drawn at 10.0 seconds lasts until 10.25, unless a change sets the time to 0. A
    // hidden display doesn't wait.
    if (_hud->Shown() && now < _nextPicture)
        return;
    constexpr int phoneLines = 3, lines = 6;
    _nextPicture = now + atLeastEvery;
    const auto model = _control->Model(_isPhone ? phoneLines : lines);
    // Kept just while a target is being picked, for the moment when the board starts to move.
    _question = _control->Picking() ? model : nullptr;
    if (model)
        _hud->Show(model);
}

bool EnhancedFightView::Click(bool isPrimary)
{
    return _control && _pointer.Click(*_control, *_stage, isPrimary);
}

} // namespace Quillmere
