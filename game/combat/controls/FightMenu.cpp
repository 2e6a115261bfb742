/*
 * Shows, hides and rearranges the buttons that both fight menus share. Appear() builds them, the
 * Built signal then calls Refresh(), and that calls the derived ArrangeButtons(), which ends in
 * ShowInstead().
 */
#include "game/combat/controls/FightMenu.hpp"

#include "game/ui/framework/CanonicalStage.hpp"
#include "game/ui/framework/ScreenDocument.hpp"
#include "game/ui/framework/input/GameActions.hpp"
#include "game/ui/framework/input/LayerHost.hpp"

namespace Quillmere {

void FightMenu::OnCreate()
{
    auto& buttons = *Object().Find<UserInterfaceLoader>();
    buttons.SetButtonsTakeLongPress(true);
    Object().Find<MenuLayerHost>()->Question = [this] { return Asked(); };
    _built = buttons.Built.Connect([this](const auto&) { Refresh(); });
}

void FightMenu::Appear()
{
    Disappear();
    Object().SetActive(true);
    auto& buttons = *Object().Find<UserInterfaceLoader>();
    ReportErrors([&] { buttons.Build(); });
    // After a failed build, Built is raised by hand so that its listeners still go on. Refresh()
    // is one of them and returns at once, as there are no buttons.
    if (!buttons.IsBuilt()) // keys do without them
        buttons.Built.Raise({});
}

void FightMenu::Disappear()
{
    Object().SetActive(false);
}

void FightMenu::Refresh()
{
    auto& buttons = *Object().Find<UserInterfaceLoader>();
    // The order matters: without buttons the flag isn't touched, so it can't stay true and block
    // later calls.
    if (!buttons.IsBuilt() || std::exchange(_isArranging, true))
        return;
    // Clears the flag when the function ends, also if ArrangeButtons() throws.
    const Connection done = GiveBack([this] { _isArranging = false; });
    ArrangeButtons(buttons);
}

void FightMenu::ShowInstead(const std::vector<NavWidget>* others)
{
    if (const auto stage = CanonicalStage::Find(Object().Find<ScreenDocument>()->Root()))
        stage->Style().Display(others ? std::optional(Ui::Display::None) : Ui::Unset);
    auto& keys = *Object().Find<MenuLayerHost>();
    keys.LeavesKeysOf = others ? std::span<const GameAction>(FightActions) : OldFightActions;
    // Sets the widgets whenever `others` is given, and once more when it goes away, to bring back
    // the menu's own. Otherwise they are left alone.
    if (std::exchange(_hasOthers, others != nullptr) || others)
        keys.SetWidgets(others ? *others : Object().Find<UserInterfaceLoader>()->CurrentNavWidgets());
}

} // namespace Quillmere
