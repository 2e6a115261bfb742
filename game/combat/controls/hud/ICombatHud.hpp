#pragma once

#include "engine/base/Signal.hpp"
#include "engine/ui/ElementPtr.hpp"
#include "game/records/fights/EnemyNumbers.hpp"

#include <optional>

namespace Quillmere {

class Services;
struct CombatHudModel;
struct NavWidget;
enum class CombatCommand;
enum class ForecastAction;

/// An enhanced display of a fight. It shows a model, and reports what the player presses without acting on it.
class ICombatHud {
public:
    virtual ~ICombatHud() = default;

    /// Null shows the last model again.
    virtual void Show(std::shared_ptr<const CombatHudModel> model) = 0;
    virtual void Hide() = 0;
    virtual bool Shown() const = 0;
    /// The command buttons between which arrow keys move. May be empty.
    virtual std::vector<NavWidget> NavStones() = 0;

    Signal<> ConfirmPressed, CancelPressed;
    Signal<CombatCommand> StoneActivated;
    Signal<CombatCommand> StoneDescribed;            // the player asks what a command does
    Signal<std::optional<EnemyIndex>> FoeRowHovered; // none when the pointer has left the list
    Signal<EnemyIndex> FoeRowChosen;
    Signal<EnemyIndex> FoeRowHeld; // a finger rests on it
    Signal<> HeroCardRequested;
    Signal<> ResetViewPressed;
    Signal<ForecastAction> SwitchPressed; // the player wants a thrust instead of a swing, or the reverse
};

std::shared_ptr<ICombatHud> MakeCombatHud(Services& services, const Ui::ElementPtr& document, bool isPhone);

} // namespace Quillmere
